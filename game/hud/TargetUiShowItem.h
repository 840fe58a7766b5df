#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Object;
class Panel;
}  // namespace ui

// Points toward a target outside the scope's picture; from the hip, toward one outside the screen.
class TargetUiShowItem : public Component {
 public:
  void Init(SceneObject& followed, ui::Panel& tip, ui::Object& scopePicture);
  // Disposes the tip.
  void Hide();

  void OnLateFrame() override;

 private:
  Ref<SceneObject> targetObj;
  Ref<ui::Panel> target;
  Ref<ui::Object> mirror;
};
