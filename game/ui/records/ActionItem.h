#pragma once

#include <functional>

// What goes on after stamina has been bought.
struct ActionItem {
  std::function<void()> yesAction;
};
