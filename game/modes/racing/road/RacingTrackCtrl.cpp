/*
 * Sets a building's panes off their walls, then watches the car from step to step to report the
 * end of the road piece and later remove it.
 */
#include "game/modes/racing/road/RacingTrackCtrl.h"

#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"

namespace {

constexpr float kNearEnd = 10;
constexpr float kRoadKeptBehind = 50;

}  // namespace

void RacingTrackCtrl::OnCreate() {
  for (const WindowTrans& pane : windowTransList) PlacePane(pane);
  GameObjectUtil::SetLayer(Object(), Layer_Building);
}

void RacingTrackCtrl::PlacePane(const WindowTrans& pane) const {
  const float yaw = pane.rot.y;
  // A pane at another yaw stays where it was modelled.
  if (!pane.windowObj || (yaw != 0 && yaw != 90 && yaw != 180)) return;
  pane.windowObj->SetLocalPosition(pane.pos + Quat::Euler({0, yaw, 0}) * Vec3::Forward * windowOffset);
}

void RacingTrackCtrl::OnStep() {
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  if (!race || !race->carCtrl || !RacingCtrl::IsSniping()) return;

  const float ahead = End().z - race->carCtrl->Object().Position().z;
  if (!carPassing && ahead > 0 && ahead < kNearEnd) {
    // Reported once, within the last 10 metres; the piece itself stays until its end is more than
    // 50 metres behind.
    carPassing = true;
    race->RegisterPassTrack();
  } else if (ahead < -kRoadKeptBehind) {
    race->RemoveTrack(*this);
  }
}
