#include "game/hud/TargetUiShowItem.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/stage/Markers.h"
#include "engine/ui/stage/Stage.h"

void TargetUiShowItem::Init(SceneObject& followed, ui::Panel& tip, ui::Object& scopePicture) {
  targetObj = &followed;
  target = &tip;
  mirror = &scopePicture;
}

void TargetUiShowItem::OnLateFrame() {
  const Camera* const camera = Ui().WorldMarkers().View();
  if (!targetObj || !camera) return;

  const Vec3 seen = camera->WorldToViewportPoint(targetObj->Position());
  const bool behind = seen.z < 0;
  // Right and up from the middle. What is behind the camera is projected to the opposite side.
  const Vec2 away = Vec2{seen.x - 0.5f, seen.y - 0.5f} * Ui().Size() * (behind ? -1.0f : 1.0f);
  const bool inScope = !behind && Length(away) < mirror->Size().x / 2;
  target->GetController("targetTipStat").SetPage(inScope);
  if (!inScope) target->SetRotation(Degrees(std::atan2(away.x, away.y)));
}
