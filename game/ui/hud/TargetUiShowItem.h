#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class Camera;

namespace ui {
class Object;
class Panel;
}  // namespace ui

// Tells whether a target is inside the scope's picture, and turns toward it.
class TargetUiShowItem : public Component {
 public:
  void Init(SceneObject& followed, Camera* camera, ui::Panel& tip, ui::Object& scopePicture);

  void OnLateFrame() override;

 private:
  Ref<SceneObject> targetObj;
  Ref<Camera> watchCamera;
  Ref<ui::Panel> target;
  Ref<ui::Object> mirror;
};
