#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/XmlFile.h"

namespace ui {

// The element of a file in which something is written.
struct Source {
  std::shared_ptr<const XmlFile> file;
  XmlElement element;

  // Logs a mistake with file and line, once however often the element is built.
  template <class... Arguments>
  void Report(std::string_view pattern, const Arguments&... arguments) const {
    element.Report(pattern, arguments...);
  }
};

// An element of a window's file, with its shorthands spelt out.
struct Blueprint {
  struct Attribute {
    std::string name;
    std::string value;
    Source source;
  };

  std::string tag;
  Source source;
  std::vector<Attribute> attributes;
  std::vector<Blueprint> children;

  // None for a file that is missing or, with a report, no XML.
  static std::optional<Blueprint> Read(const std::string& path);

  const Attribute* Find(std::string_view name) const;
  std::string_view ValueOf(std::string_view name) const;  // empty when it has none
  void Set(const Attribute& attribute);                   // in the place of one of that name
  std::optional<Attribute> Take(std::string_view name);
  // Whether it becomes an object, as opposed to saying something about its parent.
  bool IsObject() const;
};

}  // namespace ui
