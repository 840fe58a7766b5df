/*
 * Drives the player's view by touch and checks how it turns, sways, kicks and settles, how the
 * reticle agrees with where the shot lands, and how the special cameras behave. Fingers go into
 * the input state and show in CurrentAngles after frames have run. Scope takes a gun and looks
 * through it; RayThroughMark then sets up a hill and picks a reticle mark, and PutHead places a
 * small target on that line. A resting finger stills the sway, which is why exact measurements
 * keep one down.
 */
#include "engine/input/InputState.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/World.h"
#include "game/core/GameManager.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/CameraWeapon.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/cameras/SightGradElement.h"
#include "game/results/SceneVeil.h"
#include "tests/player/GunFixture.h"
#include "tests/support/AllocationCounter.h"

namespace {

class SniperView : public GunFixture {
 protected:
  static constexpr int kThumb = 1;
  static constexpr Vec2 kHome{500, 300};

  void Press() {
    thumb = kHome;
    Input().FingerDown(kThumb, thumb);
    Frames();
  }
  void Slide(Vec2 pixels) {
    Input().FingerMove(kThumb, thumb += pixels);
    Frames();
  }
  void Lift() {
    Input().FingerUp(kThumb, thumb);
    Frames();
  }
  // How far the view has turned once it has settled, with the finger still down.
  Vec2 TurnOf(Vec2 pixelsPerFrame, int frames = 1) {
    Press();
    // The resting finger stops the sway, so the difference holds nothing but the drag.
    Advance(1);
    const Vec2 before = view.CurrentAngles;
    for (int i = 0; i < frames; ++i) Slide(pixelsPerFrame);
    Advance(1);
    const Vec2 turn = view.CurrentAngles - before;
    Lift();
    return turn;
  }
  // To the right and to the left in turns, by a finger that reports its place 240 times a second and lifts on the way.
  // The next one holds the breath while the view settles.
  float TurnOfStroke(float pixels, float seconds, int framesPerSecond) {
    constexpr double kReport = 1.0 / 240;
    // Turns the side over before using it. Strokes to left and right cancel out, which keeps a
    // long series away from the limits of the view, and the result is multiplied by the side again
    // so that it comes out positive.
    pixels *= side = -side;
    const float before = view.CurrentAngles.y;
    Input().FingerDown(kThumb, kHome);
    // A frame gathers the reports since the last one: at 60 a second the first is due after 6.7 ms
    // and runs with the report at 8.3 ms, and later ones take about four reports.
    double nextFrame = 0.4 / framesPerSecond;
    for (double time = kReport; time < seconds; time += kReport) {
      Input().FingerMove(kThumb, kHome + Vec2{pixels * static_cast<float>(time / seconds), 0});
      if (time < nextFrame) continue;
      game->Frame(1.0 / framesPerSecond, Picture::Skip);
      nextFrame += 1.0 / framesPerSecond;
    }
    // The last bit of the way arrives together with the lift, and at a slow frame rate a single
    // frame may see almost the whole stroke. The turn must not lose any of it.
    Input().FingerUp(kThumb, kHome + Vec2{pixels, 0});
    for (int i = 0; i < 2; ++i) game->Frame(1.0 / framesPerSecond, Picture::Skip);
    Press();
    Advance(1.5);
    Lift();
    return (view.CurrentAngles.y - before) * side;
  }
  WeaponController& Scope(float bar, const std::string& weaponId = kSelfLoader) {
    player.ChangeWeapon(WeaponManager::Instance().InitWeaponData(weaponId, 3));
    // The change of guns has to finish before the scope is raised.
    Advance(1);
    mission.Gun().SetCross(bar);
    Advance(1.5);
    return mission.Gun();
  }
  // Eight feet count for one unit of the world. The hill's middle is at 240 and it is 1 thick, so
  // its face is at 239.5: 239.5 * 8 = 1916.
  static constexpr float kFeetToHill = 1916;

  // Where the reticle's camera shows the mark with that number: pixels from the screen's centre.
  std::optional<Vec2> MarkOf(const SceneObject& original, float value) const {
    for (const SightGradElement* mark : sight.containerGrad->FindAllBelow<SightGradElement>()) {
      if (mark->Object().name != original.name || mark->Value() != value) continue;
      const Vec3 seen = sight.cameraUI->WorldToScreenPoint(mark->Object().Position());
      return Vec2{seen.x, seen.y} - sight.cameraUI->ScreenCenter();
    }
    return std::nullopt;
  }

  // Through the mark for 800 feet, before a hill that is farther away.
  Ray RayThroughMark() {
    mission.UseBallistics = true;
    sight.SetZoomFactor(5);
    Put("Hill", Tag_Building, 240).Object().Find<BoxCollider>()->size = {100, 100, 1};
    Frames(2);
    EXPECT_NEAR(sight.CurrentDistance(), kFeetToHill, 5);
    // Relies on the reticle having a mark for 800 at zoom 5.
    return view.camera->ScreenPointToRay(view.camera->ScreenCenter() + *MarkOf(*sight.vGrad, 800));
  }
  Dummy& PutHead(Vec3 position) {
    Dummy& head = Put("Target", Tag_NpcBody, 0);
    head.Object().layer = Layer_Npc;
    // So small that a shot off by more than 0.15 to a side misses it.
    head.Object().Find<BoxCollider>()->size = {0.3f, 0.3f, 0.02f};
    head.Object().SetPosition(position);
    Frames(2);
    return head;
  }

  CameraPlayer& view = *player.PlayerCameraCtrl();
  SightCtrl& sight = *player.sightCtrl;
  Vec2 thumb;
  float side = 1;
};

TEST_F(SniperView, TheReticleDoesNotShowThroughThePause) {
  Scope(1);
  SceneVeil& veil = Objects().Create("Pause").Add<SceneVeil>();
  Advance(0.1);
  EXPECT_FALSE(sight.cameraUI->IsRunning());
  veil.SetEnabled(false);
  EXPECT_TRUE(sight.cameraUI->IsRunning());
}

TEST_F(SniperView, ADragTurnsTheVeryNextPictureWithinTheCone) {
  GameManager::Instance().SetSensitivityNormal(1);
  Press();
  Slide({40, 0});
  EXPECT_GT(view.Object().Forward().x, std::sin(Radians(0.5f)));
  Lift();

  EXPECT_LT(Distance(TurnOf({0, 40}), {-2, 0}), 1e-3f);
  GameManager::Instance().SetYAxis(true);
  EXPECT_LT(Distance(TurnOf({0, 40}), {2, 0}), 1e-3f);
  // At 2 degrees for 40 pixels these slides ask for 100 degrees of pitch, so it is the cone that
  // stops the view at 20 and 45.
  TurnOf({100, 100}, 20);
  EXPECT_LT(Distance(view.CurrentAngles, {20, 45}), 1e-3f);

  mission.SetCurMissionState(MissionState::Pass);
  EXPECT_EQ(TurnOf({-40, -40}), Vec2());
}

TEST_F(SniperView, KeepsTheDirectionThatTheLevelGaveItAlsoInPvp) {
  for (const MissionType type : {MissionType::Main, MissionType::Pvp}) {
    GameController::Instance().missionType = type;
    SceneObject& placed = *CloneTemplate("Prefabs/Player/Player", &mission.Object());
    placed.SetPose({40, 30, -8}, Quat::Euler(350, 179, 0));
    // This second player reads the same fingers as the fixture's, so TurnOf turns it too: 40
    // pixels take 179 to 182.
    const CameraPlayer& other = *placed.FindBelow<CameraPlayer>();
    Frames(2);
    TurnOf({40, 0});
    EXPECT_LT(Distance(other.Object().Position(), {40, 30, -8}), 1e-3f);
    EXPECT_LT(Angle(other.Object().Rotation(), Quat::Euler(350, 182, 0)), 0.1f);
  }
}

TEST_F(SniperView, OnlyTheFirstFingerLooksAndACancelledOneLetsGo) {
  Press();
  Input().FingerDown(2, kHome);
  Frames();
  Input().FingerMove(2, kHome + Vec2{100, 0});
  Advance(0.5);
  EXPECT_EQ(view.CurrentAngles, Vec2());

  // Were the cancelled finger still held as the first, the next press would be ignored like the
  // second finger above.
  Input().CancelTouches();
  Frames(2);
  EXPECT_NEAR(TurnOf({40, 0}).y, 3, 1e-3f);
}

TEST_F(SniperView, AStrokeTurnsTheViewAlikeAtAnyFrameRateAndSpeed) {
  GameManager& settings = GameManager::Instance();
  settings.SetSensitivityNormal(1);
  for (const bool throughScope : {false, true}) {
    if (throughScope) {
      Scope(1);
      TurnOf({1, 0});  // stills the sway
    }
    for (const float pixels : {15.0f, 80.0f, 200.0f}) {
      const float turn = TurnOfStroke(pixels, /*seconds=*/0.2f, /*framesPerSecond=*/60);
      // A short stroke through the scope is for careful aiming, and turns the view by about two thirds.
      const float full = pixels / FingerTouchController::kRate * view.Sensitivity();
      EXPECT_GT(turn, (throughScope ? 0.6f : 0.999f) * full);
      EXPECT_LT(turn, (throughScope && pixels < 20 ? 0.7f : 1.001f) * full);
      for (const int framesPerSecond : {8, 15, 30, 120}) {
        for (const float seconds : {0.05f, 0.2f, 1.5f}) {
          EXPECT_NEAR(TurnOfStroke(pixels, seconds, framesPerSecond), turn, 1e-3f)
              << pixels << " pixels in " << seconds << " s at " << framesPerSecond;
        }
      }
    }
  }

  settings.SetSensitivityScope(0.5f);
  const float slow = TurnOfStroke(15, 0.5f, 60);
  settings.SetSensitivityScope(2);
  EXPECT_NEAR(TurnOfStroke(15, 0.5f, 60), 4 * slow, 1e-3f);
}

TEST_F(SniperView, ThroughTheScopeAFingerThatHasRestedAimsCarefullyAgain) {
  // The comma runs Scope first, so the field of view is read with the bar already set.
  EXPECT_FLOAT_EQ((Scope(0.5f), view.FieldOfView()), 28.5f);
  EXPECT_FLOAT_EQ((Scope(1), view.FieldOfView()), 7);
  Press();
  // Ten slides make a long stroke of 200 pixels. After a rest without lifting, the next 10 pixels
  // again turn the view by less than 0.7 of the full amount.
  for (int i = 0; i < 10; ++i) Slide({20, 0});
  Advance(1);
  const float before = view.CurrentAngles.y;
  Slide({10, 0});
  Advance(1);
  EXPECT_LT(view.CurrentAngles.y - before, 0.7f * 10 / FingerTouchController::kRate * view.Sensitivity());
}

TEST_F(SniperView, BreathesUnlessAFingerRestsAndKicksWithTheShot) {
  WeaponController& gun = Scope(1);
  const auto moves = [&] {
    Advance(0.6);
    const Vec2 before = view.CurrentAngles;
    Advance(0.4);
    return Distance(view.CurrentAngles, before) > 1e-3f;
  };
  EXPECT_TRUE(moves());
  Press();
  EXPECT_FALSE(moves());
  Lift();
  EXPECT_TRUE(moves());

  const float pitch = view.CurrentAngles.x;
  gun.DoShoot();
  Advance(0.12);
  EXPECT_LT(view.CurrentAngles.x, pitch - 0.15f);
  Advance(0.5);
  EXPECT_TRUE(moves());

  const AllocationCounter allocations;
  Frames(30);
  EXPECT_EQ(allocations.Count(), 0);
}

TEST_F(SniperView, TheShotLandsOnTheMarkOfItsDistanceAndWind) {
  Scope(1);
  EXPECT_EQ(sight.GetShootOffset(), Vec2());
  EXPECT_FALSE(sight.crossHairs->IsActive());

  // The rifle's zoom is below 8: its readings of the wind are multiples of 5.
  mission.UseBallistics = true;
  // The wind of -77 reads as -80, not as the nearer -75, and the drift is looked up at the mark of
  // that reading.
  mission.Wind = -77;
  Put("Wall", Tag_Building, 200);
  for (const auto& [width, height] : {std::pair{1280, 720}, {2400, 1080}}) {
    Rendering().SetScreenSize(width, height);
    for (const float zoom : {3.5f, 5.0f, 7.0f}) {
      sight.SetZoomFactor(zoom);
      Frames(2);
      ASSERT_EQ(sight.CurrentDistance(), 1600);
      ASSERT_EQ(sight.Wind(), -80);
      const std::optional<Vec2> drop = MarkOf(*sight.vGrad, 1600);
      const std::optional<Vec2> drift = MarkOf(*sight.hGrad, -80);
      ASSERT_TRUE(drop && drift) << zoom;
      EXPECT_LT(Distance(sight.GetShootOffset(), *drop + *drift), 0.1f) << zoom;
    }
  }
  const Vec2 offset = sight.GetShootOffset();
  EXPECT_TRUE(offset.x < 0 && offset.y < 0);
  // A distance below zero leaves the last offset as it was.
  sight.SetCurrentDistance(-1);
  EXPECT_EQ(sight.GetShootOffset(), offset);
}

TEST_F(SniperView, ATargetHeldOnItsMarkIsHitWhateverStandsBehindIt) {
  WeaponController& gun = Scope(1);
  Press();
  const Ray throughMark = RayThroughMark();
  // At 50 he is 400 feet away but stands on the mark for 800, so the sight keeps the hill's
  // distance. At 100 the distance and the mark agree, and the sight switches to him.
  Dummy& target = PutHead(throughMark.PointAt(50));
  EXPECT_NEAR(sight.CurrentDistance(), kFeetToHill, 5) << "400 feet away, he is on the wrong mark";

  target.Object().SetPosition(throughMark.PointAt(100));
  Frames(2);
  EXPECT_EQ(sight.CurrentDistance(), 800);
  gun.DoShoot();
  Advance(1);
  EXPECT_EQ(target.blows.size(), 1u);
}

TEST_F(SniperView, ARocketOnItsWayDoesNotSpoilTheAimOfTheNext) {
  WeaponController& launcher = Scope(1, "202");
  Press();
  PutHead(RayThroughMark().PointAt(100));
  ASSERT_EQ(sight.CurrentDistance(), 800);
  launcher.DoShoot();
  for (int frame = 0; frame < 60; ++frame) {
    // The rocket flies ahead of the gun while the sight goes on measuring; the reading must stay
    // with the target and not jump to the rocket.
    Frames();
    ASSERT_EQ(sight.CurrentDistance(), 800) << frame;
  }
}

TEST_F(SniperView, FliesToItsLockTargetOnce) {
  int arrivals = 0;
  view.LockTarget(Put("Opponent", Tag_Npc, 200).Object(), [&] { ++arrivals; });
  // Two seconds leave time for a second call, which must not come. The view comes to rest at
  // lockKeepDis from a point 1.15 above the target.
  Advance(2);
  EXPECT_EQ(arrivals, 1);
  EXPECT_NEAR(Distance(view.Object().Position(), {0, 1.15f, 200}), view.lockKeepDis, 0.01f);
}

TEST_F(SniperView, TheDeathCameraFindsAFreeSightAndGivesTheTimeBack) {
  CameraDeath& death = *CloneTemplate("Prefabs/CameraDeath")->Find<CameraDeath>();
  SceneObject& victim = mission.Object().AddChild("Victim");
  victim.SetPosition({0, 0, 50});
  Put("Wall", Tag_Building, 49);
  death.SetTarget(&victim);
  Frames();

  mission.SetCurMissionState(MissionState::DeathCam);
  EXPECT_EQ(mission.CurMissionState(), MissionState::Pass);
  EXPECT_TRUE(death.IsLive());
  EXPECT_FALSE(CameraWeapon::Instance->IsLive());
  // The wall stands at 49, before the victim at 50, so the camera has to end up on his side of it.
  EXPECT_GT(death.Object().Position().z, 49);
  EXPECT_LT(Time().Scale(), 1);
  Destroy(death.Object());
  EXPECT_EQ(Time().Scale(), 1) << "also when the mission is left meanwhile";
}

}  // namespace
