#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/objects/Panel.h"

// Tells the player when his progress is no longer being saved. The notice lies above all windows and outlasts scenes
// until he closes it; the game goes on beneath it.
class StorageWatch : public Component {
 public:
  void OnFrame() override;

 private:
  bool isFailing = false;
  Ref<ui::Panel> notice;

  DESCRIBE(StorageWatch, (Component))
};
