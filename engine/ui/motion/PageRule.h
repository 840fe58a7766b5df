#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/Ref.h"

namespace ui {

class Controller;
class Object;

// Gives an object the value of an attribute.
using Setter = std::function<void(Object&)>;

// Holds while a controller is on one of some pages.
struct PageTest {
  Ref<Controller> controller;
  std::uint64_t pages = 0;  // one bit each
};

// Holds while all its tests do.
using PageCondition = std::vector<PageTest>;

// How one attribute of one object depends on pages. It writes only when another case comes to hold, so what code has
// set meanwhile survives the pages that don't concern it.
class PageRule {
 public:
  struct Case {
    PageCondition condition;
    Setter set;
  };

  // The last case that holds wins; the first should always hold. Applies it, and leaves it with its controllers.
  static void Install(Object& target, std::vector<Case> cases);

  PageRule(Object& target, std::vector<Case> cases);
  void Apply();
  bool IsOrphaned() const { return !target; }

 private:
  Ref<Object> target;
  std::vector<Case> cases;
  const Case* applied = nullptr;
};

}  // namespace ui
