/*
 * Reads XML content through pugixml and ties mistakes to a file and line. Open parses a file and
 * hands out the XmlFile that owns both the text and the node tree; Root and Children then give
 * light elements that point into it. An element's Place turns its node's offset into a line number
 * by way of the file, which is why each carries a pointer to it.
 */
#include "engine/storage/XmlFile.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"

std::string_view XmlElement::Name() const { return pugi::xml_node(node).name(); }

// This is the first piece of text directly inside the element: "a" for a<b/>c, and empty when
// there is none.
std::string_view XmlElement::Text() const { return pugi::xml_node(node).child_value(); }

std::optional<std::string_view> XmlElement::Attribute(std::string_view name) const {
  for (const pugi::xml_attribute attribute : pugi::xml_node(node).attributes()) {
    if (attribute.name() == name) return attribute.value();
  }
  return std::nullopt;
}

std::vector<XmlElement::NamedValue> XmlElement::Attributes() const {
  std::vector<NamedValue> attributes;
  for (const pugi::xml_attribute attribute : pugi::xml_node(node).attributes()) {
    // Looking up a name finds the first attribute that bears it, so a repeat differs from what is
    // found. It is reported but still listed, while Attribute returns the first.
    if (pugi::xml_node(node).attribute(attribute.name()) != attribute) Report("'{0}' is set twice", attribute.name());
    attributes.push_back({attribute.name(), attribute.value()});
  }
  return attributes;
}

std::vector<XmlElement> XmlElement::Children() const {
  std::vector<XmlElement> children;
  for (const pugi::xml_node child : pugi::xml_node(node).children()) {
    if (child.type() == pugi::node_element) children.push_back({*file, child.internal_object()});
  }
  return children;
}

std::string XmlElement::Place() const { return file->PlaceAt(pugi::xml_node(node).offset_debug()); }

void XmlElement::ReportText(const std::string& mistake) const { Log::ErrorOnce("{0}: {1}", Place(), mistake); }

XmlFile::XmlFile(std::string_view path, std::string text)
    : path(path), text(std::move(text)), document(std::make_unique<pugi::xml_document>()) {}

// Defined here because the header only declares xml_document, and unique_ptr needs the complete
// type to delete it.
XmlFile::~XmlFile() = default;

std::unique_ptr<XmlFile> XmlFile::Open(std::string_view path) {
  std::optional<std::string> text = Files().Read(path);
  if (!text) return nullptr;
  std::unique_ptr<XmlFile> file(new XmlFile(path, std::move(*text)));
  // load_buffer parses a copy, so `text` keeps its line breaks for PlaceAt to count.
  const pugi::xml_parse_result result = file->document->load_buffer(file->text.data(), file->text.size());
  if (!result) {
    Log::ErrorOnce("{0}: {1}", file->PlaceAt(result.offset), result.description());
    return nullptr;
  }
  // The parser accepts what follows an end tag that came too early.
  if (const pugi::xml_node surplus = file->document->document_element().next_sibling()) {
    Log::ErrorOnce("{0}: <{1}> stands after the end of the file's root", file->PlaceAt(surplus.offset_debug()),
                   surplus.name());
  }
  return file;
}

XmlElement XmlFile::Root() const { return {*this, document->document_element().internal_object()}; }

std::string XmlFile::PlaceAt(std::ptrdiff_t offset) const {
  const std::string_view before = std::string_view(text).substr(0, static_cast<std::size_t>(offset));
  return Format("content/{0}:{1}", path, 1 + std::ranges::count(before, '\n'));
}
