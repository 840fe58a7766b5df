/*
 * Follows the bullet from the muzzle to the wound and checks its pace, its path and the choice of
 * film. The staged tests turn or wall in the victim of a KillStage, fire with Kill and sample the
 * film frame by frame; the last test fires the player's own weapon in a level instead. Positions
 * and steps are read from the live film object, so a test has to look at them while the film is
 * running.
 */
#include <gmock/gmock.h>

#include <array>

#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/NpcModelController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/XRayEnding.h"
#include "game/player/weapons/WeaponController.h"
#include "tests/player/KillStage.h"
#include "tests/support/LevelStage.h"

namespace {

TEST(KillFlight, ATapHurriesTheBulletAndTheNextLeadsOnButBothLeaveTheMomentInWhichItStrikes) {
  enum class Thumb { Rests, Taps, Swipes };  // as one does who still aims
  // Returns three spans: from the first touch to the opening of the X-ray, from there to the
  // strike, and from the strike to its closing. They are taken in real time, since the game's
  // clock runs slowed down.
  const auto secondsOf = [](std::string_view shot, Thumb thumb) {
    const auto touch = [thumb] {
      constexpr int kThumb = 1;
      if (thumb == Thumb::Rests) return;
      Input().FingerDown(kThumb, {});
      // Down and up come without a frame between them. A tap lifts where it landed, a swipe 50
      // further on, and only the tap may hurry the film.
      Input().FingerUp(kThumb, {thumb == Thumb::Swipes ? 50.0f : 0.0f, 0});
    };
    KillStage stage(shot);
    stage.Kill(HumanBone::Head);
    stage.Advance(0.6);
    const auto* const xRay = stage.film->Object().Find<XRayEnding>();
    touch();
    const double start = Time().RealTime();
    EXPECT_TRUE(stage.AdvanceUntil([&] { return xRay->CurStep() != XRayEnding::Step::Waiting; }));
    const double opened = Time().RealTime();
    EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
    const double struck = Time().RealTime();
    stage.Advance(0.5);
    touch();
    // Compares by order, so a step after Closing ends the wait too. The order of the values in
    // Step therefore matters here.
    EXPECT_TRUE(stage.AdvanceUntil([&] { return xRay->CurStep() >= XRayEnding::Step::Closing; }));
    return std::array{opened - start, struck - opened, Time().RealTime() - struck};
  };
  for (const std::string_view shot : {"Chase", "Unaware", "Wayside"}) {
    SCOPED_TRACE(shot);
    const auto [flight, strike, wound] = secondsOf(shot, Thumb::Rests);
    const auto [hurried, seen, shortened] = secondsOf(shot, Thumb::Taps);
    EXPECT_LT(hurried, flight / 3);
    // The span around the strike has to be the same with and without taps, however much the spans
    // before and after it shrink.
    EXPECT_NEAR(seen, strike, 0.1);
    EXPECT_LT(shortened, wound - 0.1);
    EXPECT_NEAR(secondsOf(shot, Thumb::Swipes)[0], flight, 0.1);
  }
}

TEST(KillFlight, WhoLooksItsWaySeesTheBulletCome) {
  for (const bool looks : {true, false}) {
    KillStage stage;
    if (!looks) stage.victim.Object().Turn(Quat::AngleAxis(180, Vec3::Up));
    stage.Kill(HumanBone::Head);
    float mouth = 0;
    ASSERT_TRUE(stage.AdvanceUntil([&] {
      // Returning before the face is read keeps the value of the last frame before the strike,
      // which is the one judged below.
      if (stage.IsPassed()) return true;
      mouth = stage.victim.npcModelCtrl->smr_Default->features[0].x;
      return false;
    }));
    EXPECT_EQ(mouth > 0.4f, looks);
  }
}

TEST(KillFlight, ABulletThroughAnArmGoesOnIntoTheChest) {
  for (const float turned : {0.0f, 90.0f}) {
    KillStage stage;
    stage.victim.Object().Turn(Quat::AngleAxis(turned, Vec3::Up));
    // Facing the sniper he is hit in the leg, with no trunk behind it, and no bones are shown.
    // Turned by a quarter he has his side to the sniper, so the shot through the arm can go on
    // into the chest and the X-ray appears.
    stage.Kill(turned == 0 ? HumanBone::LeftLowerLeg : HumanBone::LeftLowerArm);
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
    EXPECT_EQ(stage.ShowsBones(), turned != 0);
  }
}

TEST(KillFlight, WhomABulletReachesThroughASlitIsAwaitedWhereOneSeesHim) {
  for (const std::string_view shot : kFilms) {
    SCOPED_TRACE(shot);
    KillStage stage(shot);
    // Boards before him and on both sides, with a gap for the bullet.
    for (const float side : {-1.0f, 1.0f}) {
      // Each board reaches from 5 cm to 2.05 m off the middle, which leaves a gap of 10 cm: wide
      // enough for the bullet, while the view from the front is mostly blocked.
      stage.Wall({side * 1.05f, 1.5f, 0.6f}, {2, 3, 0.1f});
      stage.Wall({side * 2, 1.5f, -0.5f}, {0.1f, 3, 2.2f});
    }
    stage.Kill(HumanBone::Spine);
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.IsPassed(); }));
    EXPECT_FALSE(Physics().Between(stage.film->Object().Position(), stage.At("head"), LayerMask::Of({Layer_Scene})));
  }
}

TEST(KillFlight, AFilmSuitsTheRangeAndWhomTheBulletStrikesAndDiffersFromTheLast) {
  KillStage stage;
  stage.Advance(0.2);
  std::vector<Ref<SceneObject>> films;
  for (const std::string_view name : kFilms) {
    films.emplace_back(CloneTemplate(Format("Prefabs/CameraKill/{0}", name), &stage.mission->Object()));
  }
  std::vector<std::string> recent;
  for (const float turned : {0.0f, 180.0f}) {
    stage.victim.Object().SetRotation(Quat::AngleAxis(turned, Vec3::Up));
    for (const float metres : {14.0f, 44.0f, 130.0f}) {
      SCOPED_TRACE(Format("{0} m, turned by {1}, after {2}", metres, turned, Join(recent, "; ")));
      // The vector points towards negative z, the way bullets fly on a KillStage, and its length
      // is the range. At a turn of 180 degrees the victim therefore has his back to the sniper,
      // and only then may a film for the unaware be chosen.
      const KillFilm* const film = KillFilm::For(&stage.victim, -Vec3::Forward * metres, films, recent, 0);
      ASSERT_TRUE(film);
      // The nearest range belongs to the film and the farthest does not, so films with adjoining
      // ranges don't overlap.
      EXPECT_THAT(metres, testing::AllOf(testing::Ge(film->nearest), testing::Lt(film->farthest)));
      EXPECT_TRUE(film->star == StarOfFilm::Anyone || (turned == 180 && film->star == StarOfFilm::Unaware));
      EXPECT_THAT(recent, testing::Not(testing::Contains(film->order)));
      // Newest first, and added only after the check. By the sixth choice five orders are ruled
      // out, so the list of films has to offer enough variety at each range.
      recent.insert(recent.begin(), film->order);
    }
  }
}

TEST(KillFlight, BulletAndCameraPassThroughASlitAndStayOutOfWallsAndBody) {
  constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene});
  for (const std::string_view shot : kRides) {
    for (const float range : {12.0f, 300.0f}) {
      SCOPED_TRACE(Format("{0} at {1} m", shot, range));
      KillStage stage(shot);
      stage.Advance(0.2);
      const Vec3 chest = stage.victim.BoneNode(HumanBone::Spine)->Position();
      // A slit of 16 cm half way, with a sill just below the line of sight; the victim stands in a corner.
      for (const float side : {-1.0f, 1.0f}) stage.Wall(chest + Vec3{side * 2.08f, 0, range / 2}, {4, 4, 0.3f});
      // The sill's top is 3 cm below the height of the chest: its centre is 53 cm below and half
      // its height is 50 cm.
      stage.Wall(chest + Vec3{0, -0.53f, range / 2}, {4, 1, 0.3f});
      stage.Wall({-0.7f, 2, 0}, {0.2f, 4, 8});
      stage.Wall({0, 2, -1.9f}, {8, 4, 0.2f});
      stage.Kill(HumanBone::Spine, range);

      Vec3 camera = stage.film->Object().Position();
      Vec3 bullet = stage.film->Bullet()->Position();
      for (int frame = 0; frame < 600; ++frame) {
        stage.Frames();
        // Keeps the last position so that the whole way of a frame can be tested. Looking at
        // single positions would miss a wall that is crossed between two frames.
        const Vec3 cameraBefore = std::exchange(camera, stage.film->Object().Position());
        const Vec3 bulletBefore = std::exchange(bullet, stage.film->Bullet()->Position());
        ASSERT_FALSE(Physics().Between(cameraBefore, camera, kWalls)) << frame;
        ASSERT_FALSE(Physics().Between(bulletBefore, bullet, kWalls)) << frame;
        ASSERT_FALSE(Physics().SphereTouchesAny(camera, 0.15f, LayerMask::Of({Layer_Dead, Layer_Display}))) << frame;
      }
      // The chest's position was copied before the shot, so this measures from where he stood and
      // not from where he lies.
      EXPECT_GT(Distance(camera, chest), 1);
    }
  }
}

TEST(KillFlight, FilmsTheShotThatWinsALevelFromTheMuzzleOn) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/Mark"/>)", LevelStage::Person("Mark", "0 0 0"));
  stage.Advance(2);
  PlayerController& player = *PlayerController::Instance;
  NpcController& mark = stage.Npc("Mark");
  // With one point of health left, the hit is sure to kill and so to win the level, whatever the
  // weapon's damage.
  mark.curHp = 1;
  player.playerCamera->Object().LookAt(mark.BoneNode(HumanBone::Spine)->Position());
  player.weaponCtrl->DoShoot();

  ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.State() == MissionState::KillCam; }, 1));
  const CameraKill& film = *stage.mission->cameraKill;
  EXPECT_TRUE(film.IsLive());
  // The film has to take over at the weapon's bulletBornPoint, so that no part of the flight is
  // skipped.
  EXPECT_LT(Distance(film.Bullet()->Position(), player.weaponCtrl->bulletBornPoint->Position()), 0.3f);
  ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.State() == MissionState::Pass; }));
  EXPECT_TRUE(stage.AdvanceUntil([&] { return mark.BoneNode(HumanBone::Head)->Position().y < 0.6f; }, 6));
  EXPECT_FALSE(player.weaponCtrl->IsFire()) << "nobody works the bolt over the corpse";
}

}  // namespace
