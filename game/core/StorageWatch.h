#pragma once

#include "engine/scene/Component.h"

// Tells the player, once in a run, that his progress is not being saved. The notice lies above all windows and outlasts
// scenes until he closes it; the game goes on beneath it.
class StorageWatch : public Component {
 public:
  void OnFrame() override;

  DESCRIBE(StorageWatch, (Component))
};
