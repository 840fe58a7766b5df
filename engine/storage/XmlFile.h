#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"

namespace pugi {
class xml_document;
struct xml_node_struct;
}  // namespace pugi

class XmlFile;

// Good, with all the texts that it hands out, as long as its file is.
class XmlElement {
 public:
  struct NamedValue {
    std::string_view name;
    std::string_view value;
  };

  std::string_view Name() const;
  std::string_view Text() const;
  std::optional<std::string_view> Attribute(std::string_view name) const;
  std::vector<NamedValue> Attributes() const;
  std::vector<XmlElement> Children() const;

  // "content/scenes/street.xml:12"
  std::string Place() const;
  // Logs a mistake with its place, once. The reader goes on, so that one run of the packing tool shows them all.
  template <class... Arguments>
  void Report(std::string_view pattern, const Arguments&... arguments) const {
    ReportText(Format(pattern, arguments...));
  }

 private:
  friend class XmlFile;

  XmlElement(const XmlFile& file, pugi::xml_node_struct* node) : file(&file), node(node) {}
  void ReportText(const std::string& mistake) const;

  const XmlFile* file;
  pugi::xml_node_struct* node;
};

class XmlFile {
 public:
  // Of Files(). Null when there is no such file, or, with a line in the log, when it is no XML.
  static std::unique_ptr<XmlFile> Open(std::string_view path);
  ~XmlFile();

  XmlElement Root() const;

 private:
  friend class XmlElement;

  XmlFile(std::string_view path, std::string text);
  std::string PlaceAt(std::ptrdiff_t offset) const;

  std::string path;
  std::string text;
  std::unique_ptr<pugi::xml_document> document;
};
