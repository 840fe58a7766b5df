#pragma once

#include <memory>
#include <string_view>
#include <utility>
#include <vector>

namespace ui {

class Object;

// What a tag of a window's file stands for.
struct Element {
  std::string_view tag;
  std::unique_ptr<Object> (*make)();
  bool (*accepts)(const Object& object);  // whether an object of a bound class can take its place
  std::vector<std::pair<std::string_view, std::string_view>>
      implied;  // the attributes that it has unless told otherwise
  bool arrangesOnly = false;
  bool hasDefaultSkin = false;
};

const Element* FindElement(std::string_view tag);

}  // namespace ui
