#pragma once

#include <string>

#include "engine/ui/objects/Panel.h"
#include "engine/ui/stage/Stage.h"

// A new object over all windows, which lets touches through. Its maker disposes it.
template <class T>
T& MakeAboveWindows(std::string name) {
  constexpr int kAboveAllLayers = 1000;
  T& object = ui::Make<T>(std::move(name));
  object.SetOrder(kAboveAllLayers);
  object.SetTouchable(false);
  Ui().Root().AddChild(object);
  return object;
}
