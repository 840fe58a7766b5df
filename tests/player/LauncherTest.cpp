/*
 * Fires rocket launchers in a yard built for the purpose and checks whom the blast hurts, where it
 * bursts, when the rocket is filmed and how it steers. LauncherYard loads the level, arms the
 * player and waits until the launcher is ready; FireAt then aims, shoots and returns once the
 * rocket is gone, so damage can be read right after it. Mission type, target and blast radius are
 * set between building the yard and firing.
 */
#include <gmock/gmock.h>

#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/core/GameController.h"
#include "game/core/Layers.h"
#include "game/data/rows/EffectEntity.h"
#include "game/effects/EffectController.h"
#include "game/effects/rockets/Missile.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/sceneprops/ScenePropController.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/weapons/rockets/PlayerMissileCtrl.h"
#include "game/player/weapons/rockets/RPGCtrl.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/support/LevelStage.h"

namespace {

// A yard with a floor, 60 m before the player. People and car outlast any rocket, so that their losses can be read.
class LauncherYard : public LevelStage {
 public:
  static constexpr float kTough = 100000;

  explicit LauncherYard(const std::string& weaponId) {
    // Far is the only one who counts for passing, so the level isn't won by what happens to Near.
    // He keeps his ordinary health, so tests can tell by his death that a rocket or blast has
    // reached him.
    Play(R"(<PassElement Targets="**/Far"/>)", Person("Near", "4 0 0") + Person("Far", "-14 0 0") + R"(
      <object name="Car" position="0 0 6"><VehicleController maxHp="100000"/></object>
      <object name="Glider" position="-5 2 3"><VehicleController entityId="401"/></object>
      <object name="Alarm" template="Props/Hydrant" position="-4 0 -4"/>
      <object name="Bin" template="SceneProps/Bin" position="2 0 -3"><SceneTriggerPropController maxHp="1e6"/></object>)");
    SceneObject& floor = Objects().Create("Floor");
    floor.layer = Layer_Scene;
    // Half the floor's height of 1 m lies above its centre, so its top is at 0 and a shot aimed at
    // the origin bursts on the ground.
    floor.SetPosition({0, -0.5f, 0});
    floor.Add<BoxCollider>().size = {60, 1, 60};
    Npc("Near").curHp = Npc("Near").maxHp = kTough;
    Player().ChangeWeapon(WeaponManager::Instance().InitWeaponData(weaponId, 0));
    Advance(1);
    Launcher().SetCross(1);
    Advance(1);
  }

  PlayerController& Player() const { return *mission->PlayerCtrl(); }
  // Holds only with a launcher in hand, which is why the constructor changes the weapon before it
  // uses this.
  RPGCtrl& Launcher() const { return *Player().weaponCtrl.As<RPGCtrl>(); }
  float Damage() const { return Launcher().weaponProperty.GetRealDamage(); }
  template <class Kind>
  Kind& The(std::string_view name) const {
    return *mission->Object().Descendant(name)->Find<Kind>();
  }

  // Returns when the rocket has gone.
  void FireAt(Vec3 point) {
    Player().playerCamera->Object().LookAt(point);
    Launcher().DoShoot();
    // Takes the first rocket found, so no other may be in flight when this is called. The
    // reference turns empty when the rocket is destroyed, which is what the wait below looks for.
    const Ref<PlayerMissileCtrl> rocket = Objects().FindAll<PlayerMissileCtrl>().at(0);
    EXPECT_FALSE(Launcher().Object().Descendant("rocket")->IsActive());
    EXPECT_TRUE(AdvanceUntil([&] { return !rocket; }, 11));
  }
};

TEST(Launchers, TheBlastOfEachHurtsAllThatIsNearOnce) {
  for (const char* const id : {"201", "202", "203", "204", "205", "207", "208"}) {
    SCOPED_TRACE(id);
    LauncherYard yard(id);
    yard.FireAt({0, 0, 0});
    // The tolerance of 0.1 rules out a second helping of damage as well as a weakened one: Near, 4
    // m from the burst, loses exactly one full hit.
    EXPECT_NEAR(yard.Npc("Near").curHp, yard.kTough - yard.Damage(), 0.1);
    EXPECT_EQ(yard.Npc("Near").CurHitType(), HitType::RPG);
    EXPECT_NEAR(yard.The<VehicleController>("Car").curHp, yard.kTough - yard.Damage(), 0.1);
    EXPECT_TRUE(yard.The<PropBase>("Alarm").IsTrigger());
    EXPECT_TRUE(yard.Npc("Far").IsAlive());
    // The glider hovers about 6.2 m from the burst, hardly farther than the car, yet has to
    // survive.
    EXPECT_TRUE(yard.The<VehicleController>("Glider").IsAlive());
    // A blast alone must not set off the bin, though it is only 3.6 m away. A direct hit does so
    // in the next test.
    EXPECT_FALSE(yard.The<ScenePropController>("Bin").isActive);
  }
}

TEST(Launchers, ADirectHitCountsOnceAndBreaksAnySceneProp) {
  LauncherYard yard("201");
  yard.FireAt(yard.Npc("Near").GetCenterPoint()->Position());
  EXPECT_NEAR(yard.Npc("Near").curHp, yard.kTough - yard.Damage(), 0.1);

  // The rocket on the launcher shows again once it is reloaded. Firing before that would leave
  // FireAt without a rocket to follow.
  ASSERT_TRUE(yard.AdvanceUntil([&] { return yard.Launcher().Object().Descendant("rocket")->IsActive(); }, 3));
  yard.Advance(7);
  yard.FireAt({2, 0.6f, -3});
  EXPECT_TRUE(yard.The<ScenePropController>("Bin").isActive);
}

// The fastest rocket flies a metre and a half in a frame.
TEST(Launchers, ARocketBurstsInFrontOfWhatItStrikes) {
  LauncherYard yard("208");
  const Vec3 chest = yard.Npc("Near").GetCenterPoint()->Position();
  for (const Vec3 aim : {Vec3{}, Vec3{-9, 0, -20}, chest}) {
    yard.FireAt(aim);
    const Vec3 eye = yard.Player().playerCamera->Object().Position();
    const auto bursts = Objects().FindAll<EffectController>();
    // The burst is looked up by its effect id right after the rocket has gone, while the effect
    // still exists.
    const auto burst = std::ranges::find(bursts, "139", [](const EffectController* one) { return one->entity->id; });
    ASSERT_NE(burst, bursts.end());
    // How much nearer to the eye the burst is than the point aimed at. For a point 60 m away a
    // burst at 59.5 m gives 0.5 and passes; one behind the surface gives a negative number.
    const float before = Distance(eye, aim) - Distance(eye, (*burst)->Object().Position());
    EXPECT_GT(before, 0.2) << ToText(aim.x);
    EXPECT_LT(before, 0.8) << ToText(aim.x);
    // Lets the launcher get ready again and the old burst fade, since a leftover one could be
    // found first and measured against the wrong aim.
    yard.Advance(9);
  }
}

TEST(Launchers, TheRocketThatMayWinIsFilmedUntilItHasMissed) {
  LauncherYard yard("201");
  // Unlike FireAt it returns while the rocket is still flying, so that the camera can be examined
  // in flight.
  const auto fire = [&](Vec3 point) {
    yard.Player().playerCamera->Object().LookAt(point);
    yard.Launcher().DoShoot();
    yard.Advance(0.1);
  };
  fire({20, 0, 0});
  EXPECT_EQ(CameraBase::LiveStandIn(), nullptr);
  yard.Advance(9);
  // Aims 9 m above Far, close enough to be worth filming but too high to hit him. The film then
  // has to end and give the view back to the player's camera.
  fire(yard.Npc("Far").Object().Position() + Vec3::Up * 9);
  EXPECT_NE(CameraBase::LiveStandIn(), nullptr);
  EXPECT_TRUE(yard.AdvanceUntil([] { return !CameraBase::LiveStandIn(); }, 5));
  EXPECT_TRUE(yard.Player().playerCamera->IsRunning());
}

TEST(Launchers, TheModeSaysHowFarABlastHurts) {
  {
    // The inner block destroys this yard before the next one is built, so the two never share the
    // world.
    LauncherYard yard("201");
    GameController::Instance().missionType = MissionType::Tower;
    yard.FireAt(yard.Npc("Near").GetCenterPoint()->Position());
    EXPECT_LT(yard.Npc("Near").curHp, yard.kTough);
    EXPECT_EQ(yard.The<VehicleController>("Car").curHp, yard.kTough) << "only what it touches";
  }
  LauncherYard yard("201");
  GameController::Instance().missionType = MissionType::Agent;
  // Far is 14 m from the burst and outlives the same launcher in the first test, so his death here
  // comes from the enlarged radius.
  AgentMgr::Instance().fightAddTotalDic[FightAdditionType::火箭筒伤害范围提升] = 5;
  yard.FireAt({0, 0, 0});
  EXPECT_FALSE(yard.Npc("Far").IsAlive()) << "14 m away";
}

TEST(Launchers, ARocketFollowsATargetThatTheLevelNames) {
  LauncherYard yard("201");
  yard.Launcher().target = &yard.Npc("Far").Object();
  // The aim is high and to the other side, so only steering towards the target can bring the
  // rocket to Far.
  yard.FireAt({30, 30, 0});
  EXPECT_FALSE(yard.Npc("Far").IsAlive());
}

TEST(Launchers, ARocketForShowClimbsThenFindsItsTargetAndHarmsNobody) {
  LauncherYard yard("201");
  SceneObject& rocket = Objects().Create("Rocket");
  rocket.SetPosition({4, 1, -80});
  rocket.Add<Missile>().Target = &yard.Npc("Near").Object();
  yard.Advance(0.45);
  // Near is level with the rocket or lower, so a nose that points upwards can only come from the
  // climb and not from homing.
  EXPECT_GT(rocket.Forward().y, 0.05);
  EXPECT_TRUE(yard.AdvanceUntil([&] { return Distance(rocket.Position(), {4, 0, 0}) < 1; }, 6));
  yard.Advance(8);
  EXPECT_EQ(yard.Npc("Near").curHp, yard.kTough);
}

TEST(Launchers, ARocketThatMeetsNothingVanishesWithoutABlast) {
  LauncherYard yard("201");
  // With a radius this large, a blast anywhere on the rocket's way would reach Near. His full
  // health therefore shows that there was none.
  yard.Launcher().missileParam.damageRadius = 5000;
  yard.FireAt({0, 100, 0});
  EXPECT_EQ(yard.Npc("Near").curHp, yard.kTough);
}

}  // namespace
