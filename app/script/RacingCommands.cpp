// The command of a race. tests/scripts/README.md tells of it.
#include <algorithm>

#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Windows.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/road/RacingObstacleSpringboard.h"
#include "game/modes/racing/zombies/RacingZombieCtrl.h"

namespace {

constexpr float kAnticipation = 0.45f;  // seconds for which the car drifts on once the thumb is lifted
constexpr float kNearEnough = 0.6f;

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
    const float aside = way.x - race.carCtrl->Speed.x * kAnticipation;
    if (std::abs(aside) < kNearEnough) break;
    return aside < 0 ? "RacingFightPanel/btn_leftarrow" : "RacingFightPanel/btn_rightarrow";
  }
  return {};
}

void Drive(ScriptedPlayer& player, Arguments arguments) {
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  std::string_view held;
  const auto hold = [&](std::string_view arrow) {
    if (arrow == held) return;
    if (!std::exchange(held, {}).empty()) player.hand.Release(Hand::Finger::Free);
    if (const std::optional<Vec2> spot = arrow.empty() ? std::nullopt : TouchSpotOf(arrow)) {
      player.hand.Press(Hand::Finger::Free, *spot);
      held = arrow;
    }
  };
  for (;; player.Frames(1)) {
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
