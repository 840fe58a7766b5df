#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Object;
class Panel;
}  // namespace ui

// Tells whether a target is inside the scope's picture, and turns toward it.
class TargetUiShowItem : public Component {
 public:
  void Init(SceneObject& followed, ui::Panel& tip, ui::Object& scopePicture);

  void OnLateFrame() override;

 private:
  Ref<SceneObject> targetObj;
  Ref<ui::Panel> target;
  Ref<ui::Object> mirror;
};
