// What the player's classes offer to content and to developers, and no mission uses.
#include "attic/player/CameraSky.h"
#include "attic/player/MissionEffectCtrl.h"
#include "attic/player/MouseTouchController.h"
#include "attic/player/PlayerBullet.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/input/InputState.h"
#include "engine/tween/Tweener.h"
#include "game/combat/HitInfo.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/effects/NightVision.h"
#include "game/npc/sceneprops/ScenePropCollider.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/progression/weapons/UpgradeAdvisor.h"
#include "tests/player/GunFixture.h"

namespace {

class SpareParts : public GunFixture {
 protected:
  SceneObject& thing = mission.Object().AddChild("Thing");
  CameraPlayer& view = *CameraPlayer::Instance;
};

TEST_F(SpareParts, TheMouseDragsOnlyWhileHeldAndScalesAlways) {
  std::string heard;
  float scaled = 0;
  thing.Add<MouseTouchController>().Init({.begin = [&] { heard += "begin "; },
                                          .move = [&](Vec2 way) { heard += ToText(RoundToInt(way.x)) + " "; },
                                          .end = [&] { heard += "end"; },
                                          .scale = [&](float distance) { scaled += distance; }});
  // Before the button is down the move is not reported, but the wheel is.
  Input().MouseMove({100, 100});
  Input().MouseWheel(2);
  Frames(2);
  Input().MouseButton(true);
  Frames();
  Input().MouseMove({130, 100});
  Frames();
  Input().MouseButton(false);
  Frames(2);
  // The first held frame reports 0, not the way from an earlier place; 30 pixels count as 3 and 2
  // steps of the wheel as 0.2, a tenth in both cases.
  EXPECT_EQ(heard, "begin 0 3 end");
  EXPECT_FLOAT_EQ(scaled, 0.2f);
}

TEST_F(SpareParts, TheSkyFollowsAViewThatTheMouseTurnsFurtherInAMatch) {
  const Camera& sky = thing.Add<Camera>();
  thing.Add<CameraSky>();
  Take(kSelfLoader);
  GameController::Instance().missionType = MissionType::Pvp;
  // Far more than the view can turn, so it stops at 75, the limit in a match.
  view.AroundByMouseInput({0, -1e4});
  Advance(1);
  EXPECT_NEAR(view.CurrentAngles.x, 75, 0.1);
  EXPECT_LT(Angle(thing.Forward(), view.Object().Forward()), 0.1f);
  EXPECT_EQ(sky.fieldOfView, view.FieldOfView());
}

TEST_F(SpareParts, TheSwayCanBeTriedAtTheHip) {
  Take(kSelfLoader);
  // Open starts the sway and Down has to end it, so the order matters.
  for (const WeaponState state : {WeaponState::Open, WeaponState::Down}) {
    view.StartTestBreathing(state);
    Advance(1);
    const Vec2 before = view.CurrentAngles;
    Advance(0.4);
    EXPECT_EQ(Distance(view.CurrentAngles, before) > 1e-3f, state == WeaponState::Open);
  }
}

TEST_F(SpareParts, TheKillCameraShakesByKind) {
  CameraKill& camera = *CloneTemplate("Prefabs/CameraKill/Chase", &thing)->Find<CameraKill>();
  camera.Object().SetActive(true);
  camera.shakeShoot = {};
  camera.shakeHit = {.eulerAngle = Vec3::One, .duration = 0.2f};
  camera.DoShake(CameraKill::ShakeType::Shoot);
  EXPECT_FALSE(Tweens().IsTweening(camera.Object()));
  bool over = false;
  // The callback comes at the end of the shake, after 0.2 s, with some room for frames.
  camera.DoShake(CameraKill::ShakeType::Hit, [&] { over = true; });
  EXPECT_TRUE(AdvanceUntil([&] { return over; }, 0.3));
}

TEST_F(SpareParts, TheReticleComesBackOnlyInTheScope) {
  SightCtrl& sight = *player.sightCtrl;
  WeaponController& gun = Take(kSelfLoader);
  // At the hip the end of a reload must not bring the reticle up; in the scope a reload takes it
  // away until the sight is reported as raised again.
  sight.ReloadCompleted();
  EXPECT_FALSE(sight.cameraUI->IsEnabled());
  gun.SetCross(1);
  Advance(1);
  sight.ReloadStart();
  EXPECT_FALSE(sight.cameraUI->IsEnabled());
  sight.WeaponSightChangedCallback(1);
  EXPECT_TRUE(sight.cameraUI->IsEnabled());

  sight.SetTargetInAim(true);
  EXPECT_TRUE(sight.greenHints.at(0)->IsActive() && !sight.redHints.at(0)->IsActive());
}

TEST_F(SpareParts, AGunTriesScopesAndRemembersThePropThatItHit) {
  WeaponController& gun = Take(kSelfLoader);
  for (const auto& [zoom, model] : {std::pair(6, "scope_3"), {5, "scope_0"}, {16, "scope_5"}}) {
    gun.CreateScope(zoom);
    // One child after each call: the new scope replaces the last.
    ASSERT_EQ(gun.scopePoint->ChildCount(), 1);
    EXPECT_THAT(gun.scopePoint->Child(0)->name, testing::StartsWith(model));
  }

  gun.DoShoot();
  EXPECT_FALSE(gun.GetLastPropHitInfo());
  SceneObject& box = *CloneTemplate("SceneProps/ElectricBox", &mission.Object());
  Frames(2);
  // The box's own position need not be its middle, so the centre of its bounds is subtracted to
  // bring that middle 3 in front of the view. The frames before let the bounds become current.
  box.SetPosition(view.Object().ToWorld({0, 0, 3}) - box.FindAllBelow<Renderer>().at(0)->WorldBounds().Center());
  Advance(2);
  gun.DoShoot();
  EXPECT_TRUE(gun.GetLastPropHitInfo());
}

TEST_F(SpareParts, ABulletTakesItsTimeAndCallsBackOnce) {
  PlayerBullet& bullet = thing.Add<PlayerBullet>();
  bullet.trail = &thing.Add<TrailRenderer>();
  int arrivals = 0;
  bullet.Init({}, {0, 0, 30}, [&] { ++arrivals; });
  Advance(0.2);
  // Covering 20 in 0.2 s is a speed of 100, so the flight of 30 takes 0.3 s; the tolerance covers
  // the steps of the frames.
  EXPECT_NEAR(thing.Position().z, 20, 2.1);
  EXPECT_EQ(bullet.trail->time, bullet.trailTimeMax);
  Advance(1);
  EXPECT_EQ(arrivals, 1);
  EXPECT_FALSE(thing.IsActive());
}

TEST_F(SpareParts, ASpawnedEffectPlaysForTheWholeMission) {
  SceneObject& shelf = mission.Object().AddChild("Shelf");
  MissionEffectCtrl& spawner = thing.Add<MissionEffectCtrl>();
  spawner.effectEntityId = "103";
  spawner.parentContainer = &shelf;
  Advance(20);
  // Adds up the particles of all streams, since one of them may be empty at the moment of looking.
  int alive = 0;
  for (const ParticleSystem* const stream : thing.FindAllBelow<ParticleSystem>()) alive += stream->ParticleCount();
  EXPECT_GT(alive, 0);
  EXPECT_EQ(thing.layer, Layer_Particle);
  // The spawner's own object is what ends up under the shelf, not a copy of it.
  EXPECT_EQ(thing.Parent(), &shelf);
}

TEST_F(SpareParts, NightVisionTakesALookAndIsOff) {
  NightVision& effect = *view.nightVision;
  Take(kSelfLoader).HandleNightVision();
  EXPECT_TRUE(effect.ChangesPicture());
  // Init takes new settings and also switches the effect off.
  effect.Init({.contrast = 3});
  EXPECT_TRUE(effect.contrast == 3 && !effect.ChangesPicture());
}

TEST_F(SpareParts, AWeaponApartFromTheCatalogueHasThePlayersUpgrades) {
  WeaponManager& weapons = WeaponManager::Instance();
  const auto listed = weapons.GetWeaponData(kSelfLoader);
  listed->Upgrade(ComponentCategory::ammo);
  const auto apart = weapons.InitWeaponData(kSelfLoader);
  EXPECT_NE(apart, listed);
  weapons.SetCurWeaponData(apart);
  // The upgrade was made on the listed weapon, yet the separate one has it too: equal properties
  // in different objects.
  EXPECT_EQ(weapons.GetCurWeaponProperty(), *listed->weaponProperty);
  EXPECT_NE(weapons.curWeaponID, kSelfLoader);
  EXPECT_FALSE(weapons.InitWeaponData("0"));
  // The draw is random, so one alone would prove little.
  for (int draw = 0; draw < 40; ++draw) {
    const WeaponEntity* const drawn = WeaponManager::GetWeaponEntity(WeaponManager::RandomRPG());
    ASSERT_TRUE(drawn && drawn->use && WeaponManager::GetWeaponType(drawn->id) == WeaponType::Special);
  }

  WeaponProperty{1, 2, 3, 4, 5, 6}.DebugInfo();
  using enum ComponentCategory;
  // Zeros are passed over and the lowest other number wins: 4 for body against 9 for muzzle.
  EXPECT_EQ(UpgradeAdvisor::GetCates({{{0, ammo}, {9, muzzle}, {4, body}, {0, grip}}}), body);
  EXPECT_EQ(UpgradeAdvisor::GetCates({}), none);
  // Errors are listed in the order of the calls: the text from DebugInfo, with the six values in
  // the order of their members, then the complaint from GetCates.
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("弹匣:1 ,伤害:2 ,范围:3 ,装填时间:4 ,稳定性:5, 缩放:6", "出bug了"));
}

}  // namespace
