// The campaign's drone missions are fair: it takes the flight itself to tell, so the level check can't.

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <iterator>
#include <utility>

#include "engine/physics/PhysicsWorld.h"
#include "game/core/ConstsHelper.h"
#include "game/core/TestNeed.h"
#include "game/mission/Viewpoint.h"
#include "game/mission/surveillance/CameraUavMonitor.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/player/PlayerController.h"
#include "tests/mission/drone/DroneStage.h"

namespace {

// Whether the view can be turned onto him, near enough to make him out, and with nothing in between.
bool HasInView(const CameraTurning& view, float narrowestView, const NpcController& person) {
  // The reach is worked out for the narrowest field of view, so he counts as near enough if he can
  // be made out at full zoom.
  const Vec3 eye = view.Object().Position();
  const Vec3 way = person.GetCenterPoint()->Position() - eye;
  if (Length(way) > Viewpoint{"", eye, narrowestView}.Reach()) return false;

  // The ranges limit the view relative to its mount, so the direction is first brought into the
  // parent's frame. In world space the result would be wrong as soon as the drone turns.
  const Vec3 angles = Quat::LookRotation(Inverse(view.Object().Parent()->Rotation()) * way).EulerAngles();
  const auto allows = [](Range range, float angle) { return range.Clamped(angle) == angle; };
  const bool turnsAllRound = dynamic_cast<const CameraUavMonitor*>(&view);
  if (!allows(view.verticalRange, DeltaAngle(0, angles.x))) return false;
  if (!turnsAllRound && !allows(view.horizontalRange, DeltaAngle(0, angles.y))) return false;

  // A ray that meets nothing counts as not seen: the first thing hit has to be the person or
  // something below him.
  const auto hit = Physics().RayNearest({eye, Normalize(way)}, Length(way), MonitorMgr::Instance().layerMask);
  return hit && hit->object->IsBelow(person.Object());  // it may be what he carries
}

class EveryDroneMission : public testing::TestWithParam<const char*> {};

// A target passes with one unbroken stretch in view, not with a sum of glimpses. For the gatling
// that is 2 * 1.5 = 3 seconds, for the monitor twice the target's own lock duration.
TEST_P(EveryDroneMission, ShowsEachTargetOnEachRoundForTwiceTheTimeThatHeTakes) {
  constexpr double kSecondsToGunDown = 1.5;  // to aim, and a burst
  constexpr double kSecondsOfBlasts = 3;
  constexpr double kLook = 0.1;
  constexpr int kRoundsToCome = 4;

  DroneStage stage;
  TestNeed::Instance().noGuid = true;
  MonitorMgr::Instance().seekInterval = kInfinity;  // a lock by chance would end the flight
  stage.PlayMission(GetParam());
  stage.mission = MainController::Instance;
  ASSERT_TRUE(stage.AwaitView());
  const UavBase& drone = stage.Uav();
  const auto& view = dynamic_cast<const CameraTurning&>(*CameraBase::LiveStandIn());
  const bool shoots = drone.Mode() == UavMode::Gatling;
  const float narrowestView = shoots ? ConstsHelper::FOVMin_Gatling.back() : ConstsHelper::FOVMin_Monitor.back();

  struct Target {
    Ref<NpcController> person;
    double unbroken = 0;  // seconds in view
    double longest = 0;
  };
  std::vector<Target> targets;
  // Targets without an NpcController are left out, since only people are looked for.
  const auto enlist = [&](const auto& rules) {
    for (const auto& rule : rules) {
      for (const Ref<SceneObject>& target : rule.Targets) {
        if (NpcController* const person = target->Find<NpcController>()) targets.push_back({person});
      }
    }
  };
  enlist(stage.mission->monitorPassElements);
  enlist(stage.mission->gatlingPassElements);
  ASSERT_FALSE(targets.empty());

  // Views are sampled every 0.1 seconds, and a leg may take at most 60 seconds. A failed assertion
  // leaves only this lambda.
  const auto watchUntilItHeadsFor = [&](int point) {
    for (int looks = 0; drone.nextPointIndex != point; ++looks) {
      ASSERT_LT(looks * kLook, 60) << "it doesn't get on";
      stage.Advance(kLook);
      for (Target& target : targets) {
        target.unbroken = HasInView(view, narrowestView, *target.person) ? target.unbroken + kLook : 0;
        target.longest = std::max(target.longest, target.unbroken);
      }
    }
  };
  // Waiting for point 0 alone would end at once if the drone were already heading there. Waiting
  // for the last point first makes sure that it gets round.
  const auto watchARound = [&] {
    for (Target& target : targets) target.unbroken = target.longest = 0;
    watchUntilItHeadsFor(static_cast<int>(drone.pathElements.size()) - 1);
    watchUntilItHeadsFor(0);
  };
  const auto isShown = [&](const Target& target) {
    return target.longest >= 2 * (shoots ? kSecondsToGunDown : target.person->monitorInfo.lockDuration);
  };
  // Enough health to outlast many rounds under fire.
  PlayerController::Instance->curHp = PlayerController::Instance->maxHp = 1e5f;
  // Some come only when those before them have fallen.
  for (std::vector<Target> waiting = targets; !waiting.empty();) {
    // Each pass of the loop deals with one wave: those shown are checked on a further round and
    // felled, and the rest wait for the next pass.
    targets = std::exchange(waiting, {});
    watchARound();
    // Up to four rounds may go by before anyone new appears. Someone must have by then, or the
    // assertion below ends the test.
    for (int rounds = 1; rounds < kRoundsToCome && std::ranges::none_of(targets, isShown); ++rounds) watchARound();
    std::ranges::copy_if(targets, std::back_inserter(waiting), std::not_fn(isShown));
    std::erase_if(targets, std::not_fn(isShown));
    ASSERT_FALSE(targets.empty()) << waiting.front().person->Object().name << " never shows himself";
    // Everyone left in targets has been shown once. This round checks that it was no lucky pass.
    watchARound();
    for (const Target& target : targets) {
      EXPECT_TRUE(isShown(target)) << target.person->Object().name << ", " << target.longest << " s";
    }
    if (waiting.empty()) return;

    // Only a gatling can clear the way for later targets. With a monitor nobody falls, so everyone
    // must have been shown in the first wave.
    ASSERT_TRUE(shoots) << waiting.front().person->Object().name;
    for (const Target& target : targets) target.person->Succumb(HitType::UavGatling, HumanBone::Spine);
    stage.Advance(kSecondsOfBlasts);
    std::erase_if(waiting,
                  [](const Target& target) { return !target.person->IsAlive(); });  // a barrel took him with it
  }
}

// The mission's name becomes the test's name, which works because it has only letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(, EveryDroneMission,
                         testing::Values("Main_01_36", "Main_01_37", "Main_01_40", "Main_02_29", "Main_03_33",
                                         "Main_03_40", "Main_04_33"),
                         [](const auto& mission) { return mission.param; });

}  // namespace
