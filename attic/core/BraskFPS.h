#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace ui {
class Text;
}

// The frames of each half second, in a label above all windows. Its object outlives the scene.
class BraskFPS : public Component {
 public:
  Vec2 position;
  Color fontColor{1, 0, 0};
  float fontSize = 14;

  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  Ref<ui::Text> label;
  int count = 0;
  float time = 0;

  DESCRIBE(BraskFPS, (Component), position, fontColor, fontSize)
};
