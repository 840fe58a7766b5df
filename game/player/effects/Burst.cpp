/*
 * Plays a burst at a place for nine seconds. If the player looks through a scope whose picture is
 * small there, another effect is played instead, sized by the picture and not by the burst.
 */
#include "game/player/effects/Burst.h"

#include "game/mission/MissionCtrl.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/effects/EffectManager.h"
#include "game/player/weapons/WeaponController.h"

namespace {

constexpr float kSeconds = 9;
constexpr char kSeenThroughScope[] = "195";
constexpr float kCloseLens = 2.5f;  // metres, for a burst of the usual size
constexpr float kShareOfLens = 0.75f;

// Of the scope's picture at that place, in metres. 0 without a scope before the eye.
float HeightOfLens(Vec3 place) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const PlayerController* const player = mission ? mission->PlayerCtrl() : nullptr;
  const CameraPlayer* const view = player ? player->PlayerCameraCtrl() : nullptr;
  if (!view || !view->IsLive() || !player->weaponCtrl || player->weaponCtrl->Mode() != AimMode::Scope) return 0;
  return view->HeightAt(Distance(view->Object().Position(), place));
}

}  // namespace

void PlayBurst(std::string_view effectId, Vec3 place, float scale) {
  const float lens = HeightOfLens(place);
  // With scale 2 the limit is 5 metres: a picture 4 metres high there gets the other effect at
  // scale 0.75 * 4 = 3. A height of 0 means no scope and must not count as close.
  const bool isClose = lens > 0 && lens < kCloseLens * scale;
  EffectManager::Instance().PlayEffect(isClose ? kSeenThroughScope : effectId, nullptr, place, Vec3::Zero,
                                       isClose ? kShareOfLens * lens : scale, kSeconds);
}
