#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace ui {
class Object;
}

// A marker that follows a point of the world, as the camera of `Ui().WorldMarkers()` sees it, and is hidden while that
// is behind the camera. It sits on its marker's host, and ends with it:
//
//   marker.Host().Add<TargetItem>().InitTarget(head, offset, marker, TargetItem::Kind::Mark);
class TargetItem : public Component {
 public:
  // A guide's arrow chooses its own height, and grows and comes closer as the camera zooms in.
  enum class Kind { Mark, Guide };

  static float GuideHeight(float fieldOfView);  // metres
  static float GuideScale(float fieldOfView);

  void InitTarget(SceneObject& followed, Vec3 offset, ui::Object& marker, Kind markerKind);
  void ShowTarget();
  void HideTarget(bool destroy);

  void OnLateFrame() override;

 private:
  Ref<SceneObject> targetObj;
  Ref<ui::Object> target;
  Kind kind = Kind::Mark;
  float fittedFieldOfView = 0;
};
