/*
 * Reads an XML file into a tree of `Blueprint`s. `ReadElement` copies a node's tag and attributes,
 * has `SpellOut` replace short forms by the attributes they stand for, and goes on to the
 * children. The attributes can then be looked up, replaced or taken out by name; `Set` keeps each
 * name single.
 */
#include "engine/ui/format/Blueprint.h"

#include <algorithm>
#include <array>

#include "engine/ui/format/Values.h"

namespace ui {
namespace {

void SpellOut(Blueprint& element, std::string_view name, std::string_view value) {
  const auto set = [&](std::string_view longName, std::string_view text) {
    // Goes through `Set`, so of `size` and `width` on one element the one written later decides
    // the width.
    element.Set({std::string(longName), std::string(text), element.source});
  };
  const std::vector<std::string_view> words = Words(value);
  // "100" gives both sides 100, "100 50" a width of 100 and a height of 50. With more words it
  // stays an attribute called `size`.
  if (name == "size" && (words.size() == 1 || words.size() == 2)) {
    set("width", words.front());
    set("height", words.back());
  } else if (const auto sides = name == "inset" ? ClockwiseSides(value) : std::nullopt) {
    // The order must match that of `ClockwiseSides`.
    constexpr std::array kNames{"top", "right", "bottom", "left"};
    for (size_t side = 0; side < kNames.size(); ++side) set(kNames[side], (*sides)[side]);
  } else {
    set(name, value);
  }
}

Blueprint ReadElement(const std::shared_ptr<const XmlFile>& file, XmlElement node) {
  // The source comes first because `SpellOut` copies it into the attributes. It shares ownership
  // of the file.
  Blueprint element{std::string(node.Name()), {file, node}, {}, {}};
  const std::vector<XmlElement::NamedValue> attributes = node.Attributes();
  for (const auto& [name, value] : attributes) {
    // Each occurrence reports itself; the last value holds.
    if (std::ranges::count(attributes, name, &XmlElement::NamedValue::name) > 1) node.Report("{0} is set twice", name);
    SpellOut(element, name, value);
  }
  if (!Trim(node.Text()).empty()) node.Report("stray text \"{0}\"", Trim(node.Text()));
  for (const XmlElement& child : node.Children()) element.children.push_back(ReadElement(file, child));
  return element;
}

}  // namespace

std::optional<Blueprint> Blueprint::Read(const std::string& path) {
  const std::shared_ptr<const XmlFile> file = XmlFile::Open(path);
  return file ? std::optional(ReadElement(file, file->Root())) : std::nullopt;
}

const Blueprint::Attribute* Blueprint::Find(std::string_view name) const {
  const auto found = std::ranges::find(attributes, name, &Attribute::name);
  return found == attributes.end() ? nullptr : &*found;
}

std::string_view Blueprint::ValueOf(std::string_view name) const {
  const Attribute* attribute = Find(name);
  // An attribute that is missing and one set to nothing look alike here; `Find` tells them apart.
  return attribute ? attribute->value : std::string_view();
}

void Blueprint::Set(const Attribute& attribute) {
  const auto found = std::ranges::find(attributes, attribute.name, &Attribute::name);
  if (found == attributes.end()) return attributes.push_back(attribute);
  *found = attribute;
}

std::optional<Blueprint::Attribute> Blueprint::Take(std::string_view name) {
  const auto found = std::ranges::find(attributes, name, &Attribute::name);
  if (found == attributes.end()) return std::nullopt;
  // Moved out before the erase, which destroys the element and shifts those behind it, so pointers
  // from `Find` don't outlast this call.
  Attribute taken = std::move(*found);
  attributes.erase(found);
  return taken;
}

bool Blueprint::IsObject() const {
  return tag != "when" && tag != "controller" && tag != "transition" && tag != "part" && tag != "slot";
}

}  // namespace ui
