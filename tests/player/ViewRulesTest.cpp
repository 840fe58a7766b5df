/*
 * Runs the rules that shape what the player sees: aim offsets from recoil and breath, sight steps,
 * camera layers, shakes, fades and lights. The aim tests change a local angle pair with frame
 * times of their own, while the shake and fade tests let GameTest run frames and look at the scene
 * in between. Values that lights and shakes work from are set before the clone or the call that
 * uses them.
 */
#include <gtest/gtest.h>

#include "attic/player/BlackScreen.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/GameManager.h"
#include "game/core/Layers.h"
#include "game/core/notifications/BlackScreenEnd.h"
#include "game/core/notifications/NightVision.h"
#include "game/effects/LightAmbient.h"
#include "game/effects/LightGun.h"
#include "game/effects/Mask.h"
#include "game/effects/PostEffect_BSC.h"
#include "game/player/cameras/BreathingSetting.h"
#include "game/player/cameras/CameraShaker.h"
#include "game/player/cameras/CameraType.h"
#include "game/player/cameras/RecoilSetting.h"
#include "game/player/cameras/SightScale.h"
#include "tests/support/GameTest.h"

// The kick lowers x by 3.5 and leaves it 0.25 above the start, both scaled by the field of view
// over maxFoV. At 20 the scale is 20 / 50 = 0.4, so x dips to 10 - 1.4 = 8.6 and rests at 10.1. At
// 10 the scale is still 0.4, because minFoV bounds it.
TEST(Recoil, ShrinksWithTheZoomAndEndsAlikeAtEveryFrameRate) {
  struct Case {
    float fieldOfView, frameSeconds, scale;
  };
  for (const auto [fieldOfView, frameSeconds, scale] :
       {Case{50, 0.01f, 1}, {50, 0.05f, 1}, {20, 0.02f, 0.4f}, {10, 0.025f, 0.4f}}) {
    RecoilSetting recoil;
    recoil.maxFoV = 50;
    recoil.minFoV = 20;
    recoil.StartRecoil(fieldOfView);
    Vec2 angles{10, 7};
    float highest = angles.x;
    while (recoil.IsStart()) {
      // This runs before each step. If it began the kick anew the loop would never end, and if it
      // took over the view of 50 the zoomed cases would swing at full scale.
      recoil.StartRecoil(50);  // a second shot changes nothing
      recoil.DoRecoil(angles, frameSeconds);
      highest = std::min(highest, angles.x);
    }
    EXPECT_NEAR(highest, 10 - 3.5f * scale, 1e-3f);
    EXPECT_NEAR(angles.x, 10 + 0.25f * scale, 1e-3f);
    EXPECT_EQ(angles.y, 7);
  }
}

TEST(Breathing, WaitsThenSwaysAroundWhereTheAimRests) {
  GameTest game;
  BreathingSetting breath;
  // One object serves both resting points, so StartBreathing has to forget the first centre; a
  // stale one would pull the second sway towards 5, 40.
  for (const Vec2 rest : {Vec2{5, 40}, Vec2{-3, 12}}) {
    Vec2 angles = rest;
    breath.StartBreathing();
    breath.DoBreathing(angles, 0.19f);
    EXPECT_EQ(angles, rest);

    Vec2 least = rest;
    Vec2 most = rest;
    // Four seconds in small steps must be long enough to reach both extremes, 0.11 to either side
    // on each axis.
    for (int frame = 0; frame < 400; ++frame) {
      breath.DoBreathing(angles, 0.01f);
      least = Min(least, angles);
      most = Max(most, angles);
    }
    EXPECT_LT(Distance(least, rest - Vec2{0.11f, 0.11f}), 1e-3f);
    EXPECT_LT(Distance(most, rest + Vec2{0.11f, 0.11f}), 1e-3f);
  }
}

TEST(SightScale, HasTidySteps) {
  // The step is the first of 2, 4 or 10 times a power of ten that is greater than value / count.
  // 250 / 10 = 25 gives 40, and a quotient that is itself a step moves on: 4000 / 10 = 400 gives
  // 1000. A zero value or count falls back to 1.
  EXPECT_EQ(GetGradStepValue(250, 10), 40);
  EXPECT_EQ(GetGradStepValue(1000, 10), 200);
  EXPECT_EQ(GetGradStepValue(3999, 10), 400);
  EXPECT_EQ(GetGradStepValue(4000, 10), 1000);
  EXPECT_EQ(GetGradStepValue(0.5f, 5), 0.2f);
  EXPECT_EQ(GetGradStepValue(0, 10), 1);
  EXPECT_EQ(GetGradStepValue(100, 0), 1);
  EXPECT_EQ(DiscretizeTop(146.4f, 50), 150);
  EXPECT_EQ(SightNumber(0.1f * 9), "0.9");
}

TEST(CameraRoles, DrawTheirLayers) {
  using enum CameraType;
  // Player and Kill differ in one layer only, bit 23, which the Kill camera leaves out.
  const std::pair<CameraType, std::uint32_t> masks[] = {{Player, 0x2094A500}, {Kill, 0x2014A500},
                                                        {Racing, 0x279DB500}, {ScenePreview, 0x5A500},
                                                        {CG, 0x40008000},     {Gps, 0x400000}};
  for (const auto& [type, bits] : masks) EXPECT_EQ(CullingMaskOf(type), LayerMask{bits}) << NameOf(type);
  EXPECT_FALSE(CullingMaskOf(UI));
}

TEST(CameraShaker, AnExplosionOutranksShotsAndEndsLevel) {
  GameTest game;
  auto& shaker = Objects().Create("Shaker").Add<CameraShaker>();
  SceneObject& node = shaker.Object().AddChild("Camera");
  shaker.CameraNode = &node;
  CameraShakeArgs args;
  args.Recoil = 0.5f;
  args.RecoilTime = {0.1f, 0.1f};
  args.RecoilCurve = {{0, 1}, {1, 0}};
  args.ExplodeAmplitude = {0, 0, 6};
  args.ExplodeShakePeriod = 0.4f;
  args.ExplodeShakeCounts = 2;
  game.Frames();

  shaker.OnShake(CameraShakeState::SHOOTING, args);
  game.Frames(3);
  // Three frames of a sixtieth are half of the 0.1 second push, hence half of the 0.5 recoil.
  EXPECT_NEAR(node.LocalPosition().z, -0.25f, 1e-3f);
  shaker.OnShake(CameraShakeState::SHOOTING, args);
  game.Frames(3);
  EXPECT_NEAR(node.LocalPosition().z, -0.5f, 1e-3f) << "a second shot pushes on from where the first has got to";
  game.Advance(0.2);

  shaker.OnShake(CameraShakeState::EXPLODE, args);
  shaker.OnShake(CameraShakeState::SHOOTING, args);
  game.Frames(6);
  // Six frames are a quarter of the 0.4 second period, the peak of the first swing. Twenty-four
  // more are one whole period, so the next check meets the peak of the second and last swing, at
  // half the amplitude.
  EXPECT_NEAR(DeltaAngle(0, node.LocalAngles().z), -6, 0.01f);
  game.Frames(24);
  EXPECT_NEAR(DeltaAngle(0, node.LocalAngles().z), -3, 0.01f);
  game.Advance(0.5);
  EXPECT_EQ(node.LocalRotation(), Quat());
  EXPECT_EQ(node.LocalPosition(), Vec3::Zero);
}

TEST(Fades, AMaskFinishesDarkeningBeforeItLifts) {
  GameTest game;
  Mask& mask = *CloneTemplate("Prefabs/Mask")->Find<Mask>();
  std::vector<float> calledAt;
  const auto note = [&] { calledAt.push_back(mask.bsc->brightness); };
  mask.ShowMask(note);
  game.Frames(5);
  // The hide comes while the mask is still darkening. The brightness noted by the two callbacks, 0
  // and then 1, shows that it waits its turn.
  mask.HideMask(note);
  game.Advance(3);
  EXPECT_EQ(calledAt, (std::vector<float>{0, 1}));
  EXPECT_FALSE(mask.bsc->IsEnabled());
}

TEST(Fades, ABlackScreenHoldsUntilItsEnd) {
  GameTest game;
  auto& screen = Objects().Create("Camera").Add<BlackScreen>();
  std::string story;
  const auto play = [&](BlackScreen::Hold hold) {
    screen.Play([&] { story += "black "; }, [&] { story += "end "; }, hold);
  };

  play(BlackScreen::Hold::UntilBlackScreenEnd);
  game.Advance(8);
  EXPECT_EQ(screen.darkPercent, 1);
  EngineNotifications::RaiseBlackScreenEnd();
  game.Advance(2.1);
  EXPECT_EQ(screen.darkPercent, 0);

  play(BlackScreen::Hold::ForTheInterval);
  game.Advance(7);
  // The interval has run out by now, so a late notification must neither darken the screen nor
  // call the end callback again; the story would show a third end.
  EngineNotifications::RaiseBlackScreenEnd();
  EXPECT_EQ(screen.darkPercent, 0) << "an end without a fade flashes nothing";
  EXPECT_EQ(story, "black end black end ");
}

TEST(Lights, TakeTheirSceneValuesBackAfterNightVision) {
  GameTest game;
  game.Load("empty");
  LightMgr::Instance().lightParamsAmbient.push_back({"empty", 0.7f, Color::White});
  const Light& light = *CloneTemplate("Prefabs/Lights/Ambient")->Find<Light>();
  EXPECT_EQ(light.intensity, 0.7f);
  EngineNotifications::RaiseNightVision(true);
  EXPECT_EQ(light.intensity, 3.5f);
  EngineNotifications::RaiseNightVision(false);
  EXPECT_EQ(light.intensity, 0.7f);
}

TEST(Lights, TheGunsHasTheScenesValuesAndShinesOnNothingElse) {
  GameTest game;
  game.Load("empty");
  LightMgr::Instance().lightParamsWeapon.push_back({"empty", 0.3f, Color::White});
  for (const PictureQualityType quality : {PictureQualityType::Low, PictureQualityType::High}) {
    GameManager::Instance().SetPictureQuality(quality);
    const LightGun& light = *CloneTemplate("Prefabs/Lights/WeaponLightGame")->Find<LightGun>();
    EXPECT_EQ(light.Object().Find<Light>()->intensity, 0.3f);
    EXPECT_EQ(light.lightPoint->Object().IsActive(), quality == PictureQualityType::High);
    // Inactive lamps are included because the point light is switched off at low quality and its
    // mask would otherwise go unchecked.
    for (const Light* const lamp : light.Object().FindAllBelow<Light>(Inactive::Include)) {
      EXPECT_EQ(lamp->cullingMask, LayerMask::Of({Layer_Weapon}));
    }
  }
}
