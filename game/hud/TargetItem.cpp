/*
 * Keeps a marker on a followed object and, for a guide, fits its height and size to the camera's
 * field of view. `InitTarget` must come first, since `ShowTarget` and `HideTarget` use the marker
 * unchecked.
 */
#include "game/hud/TargetItem.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/stage/Markers.h"
#include "engine/ui/stage/Stage.h"

namespace {

constexpr float kWideView = 50;  // degrees
constexpr float kLowestGuide = 0.3f;
constexpr float kHighestGuide = 1.2f;
constexpr float kSmallestGuide = 0.5f;
constexpr float kLargestGuide = 1.2f;

}  // namespace

// At 50 degrees the height is 1; at 10 it would be 0.2 and is held at 0.3.
float TargetItem::GuideHeight(float fieldOfView) { return Clamp(fieldOfView / kWideView, kLowestGuide, kHighestGuide); }

// At 50 degrees the scale is 0.5, at 25 it is 1, and at 10 it would be 1.3 and is held at 1.2.
float TargetItem::GuideScale(float fieldOfView) {
  return Clamp((kWideView - fieldOfView) / kWideView + kSmallestGuide, kSmallestGuide, kLargestGuide);
}

void TargetItem::InitTarget(SceneObject& followed, Vec3 offset, ui::Object& marker, Kind markerKind) {
  targetObj = &followed;
  target = &marker;
  kind = markerKind;
  Ui().WorldMarkers().Follow(marker, followed, offset);
  // Fits a guide at once instead of at the next late frame.
  OnLateFrame();
}

void TargetItem::ShowTarget() { target->SetVisible(true); }

void TargetItem::HideTarget(bool destroy) {
  if (destroy) {
    target->Dispose();
  } else {
    target->SetVisible(false);
  }
}

void TargetItem::OnLateFrame() {
  const Camera* const camera = Ui().WorldMarkers().View();
  // The fitted angle starts at 0, so the first real angle differs and is fitted. After that, work
  // is done only when the zoom changes.
  if (kind != Kind::Guide || !targetObj || !camera || camera->fieldOfView == fittedFieldOfView) return;
  fittedFieldOfView = camera->fieldOfView;
  target->SetScale(GuideScale(fittedFieldOfView));
  Ui().WorldMarkers().Follow(*target, *targetObj, {0, GuideHeight(fittedFieldOfView), 0});
}
