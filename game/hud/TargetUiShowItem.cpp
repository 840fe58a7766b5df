#include "game/hud/TargetUiShowItem.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/stage/Markers.h"
#include "engine/ui/stage/Stage.h"

namespace {

constexpr Vec2 kControls{170, 60};

}  // namespace

void TargetUiShowItem::Init(SceneObject& followed, ui::Panel& tip, ui::Object& scopePicture) {
  targetObj = &followed;
  target = &tip;
  mirror = &scopePicture;
}

void TargetUiShowItem::Hide() { target->Dispose(); }

void TargetUiShowItem::OnLateFrame() {
  const Camera* const camera = Ui().WorldMarkers().View();
  if (!targetObj || !camera) return;

  const Vec3 seen = camera->WorldToViewportPoint(targetObj->Position());
  const bool behind = seen.z < 0;
  // Right and up from the middle. What is behind the camera is projected to the opposite side.
  const Vec2 away = Vec2{seen.x - 0.5f, seen.y - 0.5f} * Ui().Size() * (behind ? -1.0f : 1.0f);
  const bool isAiming = Ui().WorldMarkers().ShownLens();
  const Vec2 half = Ui().Size() / 2;
  const bool isOnScreen = std::abs(away.x) < half.x && std::abs(away.y) < half.y;
  const bool inScope = !behind && (isAiming ? Length(away) < mirror->Size().x / 2 : isOnScreen);
  target->GetController("targetTipStat").SetPage(inScope);
  if (inScope) return;
  target->SetRotation(Degrees(std::atan2(away.x, away.y)));
  // From the hip it stands at the edge of the screen, beside the controls.
  const Vec2 room = half - kControls;
  const float reach = std::min(room.x / std::max(std::abs(away.x), 1.0f), room.y / std::max(std::abs(away.y), 1.0f));
  ui::Object& arrow = target->Child("n44");
  arrow.SetPosition({arrow.Position().x, isAiming ? 0 : target->Size().y / 2 - Length(away) * reach});
}
