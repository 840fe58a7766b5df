#pragma once

#include <functional>

#include "game/ui/records/ActionItemBase.h"

// The argument of `WindWindow`.
struct windGuidBase : ActionItemBase {
  enum class Lesson { Wind, Drop };

  Lesson GuidSelectIndex = Lesson::Wind;
  std::function<void()> CloseAction;  // may be empty
};
