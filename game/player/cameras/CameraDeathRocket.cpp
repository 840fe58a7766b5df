#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/render/OutlineEffect.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/core/Layers.h"
#include "game/core/notifications/PlayInterrupted.h"
#include "game/effects/EffectManager.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/SceneryShapes.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/weapons/rockets/PlayerMissileCtrl.h"

// A rocket that may win the mission, in the midst of play: the camera flies beside it until it bursts.

namespace {

// All who are left to be dealt with lie on its way.
bool MayWin(const PlayerMissileCtrl& rocket) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const std::vector<Ref<SceneObject>> left = mission ? mission->LastTargets() : std::vector<Ref<SceneObject>>();
  return !left.empty() &&
         std::ranges::all_of(left, [&](const Ref<SceneObject>& one) { return one && rocket.MayKill(*one); });
}

}  // namespace

void CameraDeath::FollowRocket(PlayerMissileCtrl& shot) {
  constexpr float kPace = 0.55f;
  if (!MissionCtrl::IsSniping() || LiveStandIn() || !CurrentMode().rules.killCamEndsMission || !MayWin(shot)) return;
  rocket = &shot;
  shot.ShowAtOnce();
  secondsSinceRocket = 0;
  secondsWithRocket = 0;
  EngineNotifications::RaisePlayInterrupted(true);
  EffectManager::Instance().ShowBubbles(false);
  if (auto* const outlines = Object().Find<OutlineEffect>()) outlines->SetEnabled(false);  // it is a film by now
  camera->cullingMask = camera->cullingMask | LayerMask::Of({Layer_Missile});
  SetLive(true);
  Time().Slow(*this, kPace);
  FilmRocket();
}

void CameraDeath::FilmRocket() {
  constexpr Vec3 kBeside{0.62f, 0.28f, -1.35f};  // in its axes
  constexpr float kShares[] = {1, 0.6f, 0.35f};
  constexpr float kAhead = 1.8f;    // metres: what it flies to is in the picture, too
  constexpr float kFromNose = 105;  // degrees: at first one sees it come, and from where
  constexpr float kSecondsOfTurn = 1.5f;
  constexpr float kLongestEnd = 0.3f;      // real seconds until the verdict
  constexpr float kSecondsOfBurst = 0.6f;  // after a good one
  if (!rocket || !MayWin(*rocket)) {
    if (*secondsSinceRocket == 0) WatchBurst();
    *secondsSinceRocket += Time().RealDelta();
    if (*secondsSinceRocket < (hasRocketWon ? kSecondsOfBurst : kLongestEnd)) return;
    if (hasRocketWon) return Watch();
    deed.burst.reset();
    LeaveRocket();
    SetLive(false);
    EffectManager::Instance().ShowBubbles(true);
    return EngineNotifications::RaisePlayInterrupted(false);
  }
  const SceneObject& flying = rocket->Object();
  const Vec3 place = flying.Position();
  deed.burst = place;
  secondsWithRocket += Time().RealDelta();
  const float turned = SmoothStep(std::min(secondsWithRocket / kSecondsOfTurn, 1.0f));
  const Vec3 beside = Quat::Euler(0, -kFromNose * (1 - turned), 0) * kBeside;
  const auto from = [&](float share) { return place + flying.Rotation() * beside * share; };
  const auto* const free = std::ranges::find_if(kShares, [&](float share) { return Vantage::HasRoom(from(share)); });
  if (free != std::end(kShares)) Object().SetPosition(from(*free));
  Object().LookAt(place +
                  flying.Forward() * kAhead * turned * turned * turned);  // from aside it would leave the picture
}

// From so far that all of the fire fits into the picture, and whom it throws: from beside it, one would be in its
// midst.
void CameraDeath::WatchBurst() {
  constexpr Vec3 kFromBurst{6, 0.6f, -12};  // in the axes of its way: low, as the fire rises
  constexpr float kOwnRoom = 3;             // what it has struck
  constexpr float kRise = 2;
  constexpr float kPace = 0.3f;
  if (!deed.burst) return;
  const Vec3 middle = *deed.burst + Vec3::Up * kRise;
  const Vec3 wish = Quat::LookRotation(Flat(Object().Forward())) * kFromBurst;
  ShapeSceneryAround(middle, Length(wish));
  const Vec3 from = FilmStar{middle, kOwnRoom}.OffsetWithFreeSight(wish);
  if (from == Vec3::Zero) return;
  Object().SetPosition(middle + from);
  Object().LookAt(middle);
  Time().Slow(*this, kPace);
}

void CameraDeath::LeaveRocket() {
  if (std::exchange(secondsSinceRocket, std::nullopt)) Time().Release(*this);
}
