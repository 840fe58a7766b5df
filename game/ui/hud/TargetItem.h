#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class Camera;

namespace ui {
class Object;
}

// A marker that follows a point of the world. It sits on its marker's host, and ends with it:
//
//   marker.Host().Add<TargetItem>().InitTarget(head, offset, marker, camera, TargetItem::Kind::Mark);
class TargetItem : public Component {
 public:
  // A guide's arrow chooses its own height, and grows and comes closer as the camera zooms in.
  enum class Kind { Mark, Guide };

  static float GuideHeight(float fieldOfView);  // metres
  static float GuideScale(float fieldOfView);

  void InitTarget(SceneObject& followed, Vec3 offset, ui::Object& marker, Camera* camera, Kind markerKind);
  void ShowTarget();
  void HideTarget(bool destroy);

  void OnLateFrame() override;

 private:
  Ref<SceneObject> targetObj;
  Ref<ui::Object> target;
  Ref<Camera> watchCamera;
  Kind kind = Kind::Mark;
};
