// The command of a race. tests/scripts/README.md tells of it.
#include <algorithm>

#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Windows.h"
#include "engine/physics/BoxCollider.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/road/RacingObstacleSpringboard.h"
#include "game/modes/racing/zombies/RacingZombieCtrl.h"

namespace {

constexpr float kAnticipation = 0.45f;  // seconds for which the car drifts on once the thumb is lifted
// Within this distance of the ramp's middle, to either side, no arrow is held.
constexpr float kNearEnough = 0.6f;

constexpr float kSecondsAhead = 1.4f;  // that far he looks for a gap
// Added to half the car's width, so the gap has to be wider than the car by this much on both
// sides.
constexpr float kElbowRoom = 0.5f;

// Tells whether the event has come that a script drives for. Empty places in the pool count as no
// zombie, so an empty pool means "alone". An unknown word fails on the first call, before any
// arrow is touched.
bool HasHappened(std::string_view what, const RacingCarCtrl& car) {
  const auto claws = [](const Ref<RacingZombieCtrl>& zombie) {
    return zombie && zombie->CurStateID() == StateID::Attack;
  };
  if (what == "jump") return car.State == RacingCarCtrl::CarState::Jumping;
  if (what == "clinger") return std::ranges::any_of(car.attachZombiesPool, claws);
  if (what != "alone") Fail("one drives until 'jump', 'clinger' or 'alone'");
  return std::ranges::none_of(car.attachZombiesPool, claws);
}

// Empty while no ramp lies ahead, or the car is heading for it.
std::string_view ArrowTowardsRamp(const RacingCtrl& race) {
  const Vec3 place = race.carCtrl->Object().Position();
  for (const Ref<RacingObstacleCtrl>& obstacle : race.obstacleList) {
    const Vec3 way = obstacle->Object().Position() - place;
    if (way.z < 0 || !obstacle->Object().Find<RacingObstacleSpringboard>()) continue;
    // Allows for the drift after the thumb is lifted: with the ramp 2 to the right and a sideways
    // speed of 4, 2 - 1.8 leaves 0.2. That is near enough, so the arrow is let go before the car
    // is in line.
    const float aside = way.x - race.carCtrl->Speed.x * kAnticipation;
    // The first ramp in the list that isn't behind the car decides. Later ones aren't looked at.
    if (std::abs(aside) < kNearEnough) break;
    return aside < 0 ? "RacingFightPanel/btn_leftarrow" : "RacingFightPanel/btn_rightarrow";
  }
  return {};
}

// Towards the nearest way past what stands ahead.
std::string_view ArrowTowardsGap(const RacingCtrl& race) {
  const RacingCarCtrl& car = *race.carCtrl;
  const Vec3 place = car.Object().Position();
  const float drifted = place.x + car.Speed.x * kAnticipation / 2;
  const float halfWidth = car.Object().Find<BoxCollider>()->size.x / 2 + kElbowRoom;
  const auto isFree = [&](float x) {
    return std::ranges::none_of(race.obstacleList, [&](const Ref<RacingObstacleCtrl>& obstacle) {
      const Vec3 way = obstacle->PlaceAfter(0.5f) - place;
      const BoxCollider* const box = obstacle->Object().Find<BoxCollider>();
      const bool isSolid = box && !box->isTrigger && obstacle->Object().IsActive();
      // Counts from a little behind the car, so that it doesn't swerve into something it is still
      // passing, to the distance it covers in the time ahead: 28 at a speed of 20.
      return isSolid && way.z > -3 && way.z < car.Speed.z * kSecondsAhead &&
             std::abs(place.x + way.x - x) < box->size.x / 2 + halfWidth;
    });
  };
  // Searches outwards from where the car drifts to, in steps of 0.5, so the first free place is
  // the nearest. At equal distance the right side is tried first. If the starting point itself is
  // free, no arrow is needed.
  for (float aside = 0; aside < 2 * RacingCarCtrl::kRoadHalfWidth; aside += 0.5f) {
    for (const float x : {drifted + aside, drifted - aside}) {
      if (std::abs(x) > RacingCarCtrl::kRoadHalfWidth || !isFree(x)) continue;
      if (aside == 0) return {};
      return x < drifted ? "RacingFightPanel/btn_leftarrow" : "RacingFightPanel/btn_rightarrow";
    }
  }
  return {};
}

// Given a number, he dodges obstacles for that many seconds of game time, and stops early without
// failing if the race ends. Given a word, he steers for ramps until that event comes, and fails if
// the race ends first.
void Drive(ScriptedPlayer& player, Arguments arguments) {
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  std::string_view held;
  const auto hold = [&](std::string_view arrow) {
    if (arrow == held) return;
    // The free finger can press only one arrow at a time, so the old one is let go first. If the
    // new arrow can't be touched, `held` stays empty and the next frame tries again.
    if (!std::exchange(held, {}).empty()) player.hand.Release(Hand::Finger::Free);
    if (const std::optional<Vec2> spot = arrow.empty() ? std::nullopt : TouchSpotOf(arrow)) {
      player.hand.Press(Hand::Finger::Free, *spot);
      held = arrow;
    }
  };
  const std::optional<float> seconds = TryParse<float>(arguments[0]);
  if (seconds) {
    for (const double end = Time().GameTime() + *seconds; RacingCtrl::IsSniping() && Time().GameTime() < end;
         player.Frames(1)) {
      hold(ArrowTowardsGap(*race));
    }
    // Lifts the finger, so that later taps and drags find it free.
    return hold({});
  }
  for (;; player.Frames(1)) {
    // Checked in every round before the car is touched. Without it, a race that is over or stands
    // still would leave the loop waiting for an event that can't come.
    if (!race || !RacingCtrl::IsSniping() || Time().Scale() == 0) Fail("no race is running");
    if (HasHappened(arguments[0], *race->carCtrl)) return hold({});
    hold(ArrowTowardsRamp(*race));
  }
}

}  // namespace

std::span<const Command> RacingCommands() {
  static constexpr Command kCommands[] = {{"drive", 1, 1, Drive}};
  return kCommands;
}
