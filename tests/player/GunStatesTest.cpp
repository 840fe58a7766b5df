/*
 * Works the gun as a player would, by the scope bar (SetCross), the trigger (DoShoot) and the
 * reload (DoReload), and compares the states it passes through with the expected order. Watch
 * samples the state once a frame, and the fixture's mission counts the bullets and notes the
 * announcements. Further tests measure the reload, press at random, take the mission out of play
 * in the middle of a shot and fire every weapon of the table but the photograph camera. The last
 * one checks PoseTransition by itself, without a gun.
 */
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "game/core/ConstsHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/player/cameras/CameraWeapon.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/progression/modes/AgentMgr.h"
#include "tests/player/GunFixture.h"

namespace {

using testing::ElementsAre;
using enum WeaponState;

class GunStatesTest : public GunFixture {
 protected:
  // The states that the gun is seen in, from now on.
  std::vector<WeaponState> Watch(double seconds) {
    // The state at the call is always the first entry, so two calls in a row share one: what ends
    // the first list opens the second.
    std::vector<WeaponState> seen{mission.Gun().CurState()};
    for (int frame = 0; frame < seconds / kFrameSeconds; ++frame) {
      Frames();
      // Only changes are added, so a state that comes and goes within a single frame is not seen.
      if (mission.Gun().CurState() != seen.back()) seen.push_back(mission.Gun().CurState());
    }
    return seen;
  }

  WeaponController& TakeAndAim(const std::string& weaponId) {
    WeaponController& gun = Take(weaponId);
    gun.SetCross(1);
    Advance(1);
    return gun;
  }

  float SecondsOfReload() {
    const double start = Time().GameTime();
    mission.Gun().DoReload();
    // Looks once a frame, so the result may be a little longer than the reload itself; the tests
    // allow 0.05 seconds for it.
    AdvanceUntil([this] { return !mission.Gun().IsReloading(); });
    return static_cast<float>(Time().GameTime() - start);
  }
};

TEST_F(GunStatesTest, TheScopeNarrowsTheViewAndHidesTheGunUntilItIsPutDown) {
  WeaponController& gun = Take(kBoltRifle);
  // A bar exactly at the threshold must not lift the gun yet.
  gun.SetCross(WeaponController::kLiftThreshold);
  EXPECT_THAT(Watch(0.5), ElementsAre(Idle));

  gun.SetCross(1);
  EXPECT_THAT(Watch(1), ElementsAre(Lift, Open));
  EXPECT_FLOAT_EQ(player.playerCamera->fieldOfView, ConstsHelper::FOVMin[0]);
  EXPECT_FALSE(player.weaponCamera->IsEnabled());

  gun.SetCross(0);
  EXPECT_THAT(Watch(1), ElementsAre(Down, Idle));
  EXPECT_FLOAT_EQ(player.playerCamera->fieldOfView, ConstsHelper::FOVDefault);
  EXPECT_TRUE(player.weaponCamera->IsEnabled());
}

TEST_F(GunStatesTest, AScopeThatIsPutDownHalfWayTurnsBackWhereItIs) {
  WeaponController& gun = Take(kBoltRifle);
  gun.SetCross(1);
  // Short enough to stop in the middle of the lift. One frame after the turn the gun must still be
  // near this place, which rules out a jump to the open pose before it goes down.
  Advance(0.15);
  const Vec3 halfWay = gun.Object().LocalPosition();
  gun.SetCross(0);
  Frames();
  EXPECT_LT(Distance(gun.Object().LocalPosition(), halfWay), 0.05f);
  EXPECT_THAT(Watch(1), ElementsAre(Down, Idle));
  EXPECT_LT(Distance(gun.Object().LocalPosition(), gun.idleTrans.pos), 1e-4f);
  EXPECT_EQ(gun.Mode(), AimMode::Normal);
}

TEST_F(GunStatesTest, TheBoltTakesTheScopeDownAndLocksTheTriggerUntilItIsHome) {
  WeaponController& gun = TakeAndAim(kBoltRifle);
  gun.DoShoot();
  EXPECT_THAT(Watch(0.75), ElementsAre(Fire)) << "the victim falls in the scope";
  EXPECT_THAT(Watch(0.6), ElementsAre(Fire, Down, LS));
  // Both presses come while the bolt is worked and must have no effect: no reload is noted, and at
  // the end just one bullet is missing.
  gun.DoShoot();
  gun.DoReload();
  EXPECT_THAT(mission.heard, ElementsAre("button off"));
  EXPECT_THAT(Watch(2), ElementsAre(LS, Lift, Open));
  // Nothing empties heard, so it still begins with the entry from before.
  EXPECT_THAT(mission.heard, ElementsAre("button off", "button on"));
  EXPECT_EQ(gun.CurBulletNum, gun.CurClipSize() - 1);
}

TEST_F(GunStatesTest, TheLastBulletLeadsThroughAReloadBackToTheScope) {
  WeaponController& gun = TakeAndAim(kBoltRifle);
  gun.CurBulletNum = 1;
  gun.DoShoot();
  // With the clip empty the reload takes the place of the bolt's state LS. That is why no "button
  // off" is heard, only "button on" once the gun is ready.
  EXPECT_THAT(Watch(6), ElementsAre(Fire, Down, Reload, Lift, Open));
  EXPECT_THAT(mission.heard, ElementsAre("reload", "button on"));
  EXPECT_EQ(gun.CurBulletNum, gun.CurClipSize());
  EXPECT_EQ(gun.Mode(), AimMode::Scope);
}

TEST_F(GunStatesTest, TheBarAndTheTriggerWaitForAReload) {
  WeaponController& gun = Take(kSelfLoader);
  const int budget = gun.BulletAmount;
  gun.DoReload();
  // The two presses during the reload fare differently. The bar's place is kept, so the gun lifts
  // afterwards, but the trigger is forgotten: Fire appears in neither list.
  gun.SetCross(1);
  gun.DoShoot();
  EXPECT_THAT(Watch(2), ElementsAre(Reload));
  EXPECT_EQ(gun.BulletAmount, budget);
  EXPECT_THAT(Watch(2), ElementsAre(Reload, Lift, Open));
}

TEST_F(GunStatesTest, ASelfLoaderStaysAtTheEyeUnlessTheBarFellDuringTheShot) {
  WeaponController& gun = TakeAndAim(kSelfLoader);
  gun.DoShoot();
  EXPECT_THAT(Watch(1), ElementsAre(Fire, Open));
  gun.DoShoot();
  // The bar falls while the gun is still in Fire, and is obeyed only when the shot is over.
  gun.SetCross(0);
  EXPECT_THAT(Watch(1), ElementsAre(Fire, Down, Idle));
}

TEST_F(GunStatesTest, AReloadLastsAsLongAsTheStatsSayAndAnAgentsCardsAtMostHalveIt) {
  const float stated = Take(kBoltRifle).GetWeaponReloadTime();
  EXPECT_NEAR(SecondsOfReload(), stated, 0.05f);

  GameController::Instance().missionType = MissionType::Agent;
  // Even an addition of 500 may only halve the time: a stated 3 seconds would become 1.5. Set back
  // to 0, the full time must return although the mission is still an agent's.
  AgentMgr::Instance().fightAddTotalDic[FightAdditionType::换弹速度提升] = 500;
  EXPECT_NEAR(SecondsOfReload(), stated / 2, 0.05f);
  AgentMgr::Instance().fightAddTotalDic[FightAdditionType::换弹速度提升] = 0;
  EXPECT_NEAR(SecondsOfReload(), stated, 0.05f);
}

TEST_F(GunStatesTest, NoOrderOfPressesLocksAGun) {
  // The fixed seed repeats the same presses on every run, so a failing round can be reproduced.
  RandomGenerator chance(7);
  for (const char* const weaponId : {kBoltRifle, kSelfLoader}) {
    WeaponController& gun = Take(weaponId);
    for (int round = 0; round < 20; ++round) {
      for (int press = 0; press < 25; ++press) {
        const int button = chance.Range(0, 10);
        // Six of the numbers move the bar, three pull the trigger and one reloads. An odd number
        // raises the bar and an even one lowers it: 5 gives 1, 4 gives 0.
        if (button < 6) gun.SetCross(static_cast<float>(button % 2));
        if (button >= 6 && button < 9) gun.DoShoot();
        if (button == 9) gun.DoReload();
        // The pause may be no frame at all, so several presses can fall into the same one.
        Frames(chance.Range(0, 24));
      }
      const bool wantsScope = round % 2 == 0;
      // Whatever came before, the last place of the bar must win once there was time to finish a
      // shot and a reload. Even rounds end at the eye, odd ones at the hip.
      gun.SetCross(wantsScope ? 1 : 0);
      Advance(6);
      ASSERT_EQ(gun.CurState(), wantsScope ? Open : Idle) << weaponId << ", round " << round;
      ASSERT_EQ(gun.Mode(), wantsScope ? AimMode::Scope : AimMode::Normal) << weaponId << ", round " << round;
      // The right state alone does not show that the trigger is free, so each round ends with a
      // shot, which the next round's presses then run into.
      gun.DoShoot();
      ASSERT_TRUE(gun.IsFire()) << weaponId << ", round " << round;
    }
    gun.SetCross(0);
    Advance(6);
  }
}

TEST_F(GunStatesTest, AShotThatEndsOutsidePlayLeavesTheGunReady) {
  WeaponController& gun = Take(kBoltRifle);
  gun.DoShoot();
  mission.SetCurMissionState(MissionState::Revive);
  // The shot runs out while the mission is in Revive. Back in play, neither scope nor trigger may
  // still wait for it.
  Advance(4);
  mission.SetCurMissionState(MissionState::Sniping);
  gun.SetCross(1);
  Advance(1);
  EXPECT_EQ(gun.Mode(), AimMode::Scope);
  gun.DoShoot();
  EXPECT_TRUE(gun.IsFire());
}

TEST_F(GunStatesTest, NeitherReticleNorGunComesBackOverTheDeathCamera) {
  WeaponController& gun = Take(kBoltRifle);
  gun.SetCross(1);
  Advance(1);
  gun.DoShoot();
  mission.SetCurMissionState(MissionState::DeathCam);
  mission.SetCurMissionState(MissionState::Pass);
  // The bar stays up, so the gun goes down for the bolt and back to the scope by itself. Each of
  // the two changes would normally bring back a view, the gun's or the reticle's.
  for (const AimMode mode : {AimMode::Normal, AimMode::Scope}) {
    ASSERT_TRUE(AdvanceUntil([&] { return gun.Mode() == mode; }));
    EXPECT_FALSE(player.sightCtrl->cameraUI->IsEnabled() || player.WeaponCameraCtrl()->IsLive());
  }
}

TEST_F(GunStatesTest, AfterAWalkTheGunComesBackToTheHip) {
  WeaponController& gun = Take(kBoltRifle);
  gun.Idle2Move();
  Advance(2);
  EXPECT_LT(Distance(gun.Object().LocalPosition(), gun.moveTrans.pos), 1e-4f);
  EXPECT_FALSE(gun.IsOpen());

  gun.Ready2Idle();
  Advance(2);
  EXPECT_LT(Distance(gun.Object().LocalPosition(), gun.idleTrans.pos), 1e-4f);
  EXPECT_EQ(gun.CurState(), WeaponState::Idle);
}

TEST_F(GunStatesTest, EveryWeaponOfTheTableFiresAndComesBack) {
  for (const WeaponEntity& row : ConfigManager::Instance().lstWeaponEntity) {
    if (row.id == ConstsHelper::PHOTOGRAPH_CAMERA_ID) continue;  // takes no new film
    WeaponController& gun = Take(row.id);
    gun.CurBulletNum = 1;
    gun.DoShoot();
    // The shot empties the clip, and in this fixture only a completed reload or a change of weapon
    // fills it, so a full clip means that the gun has come through both.
    EXPECT_TRUE(AdvanceUntil([&] { return gun.CurBulletNum == gun.CurClipSize(); })) << row.name;
  }
}

TEST(PoseTransitionTest, PosesWithoutALengthOrATimeStillEndAtTheirGoal) {
  const TransInfo here{.pos = {1, 0, 0}, .rot = {}, .curve = {{0, 0}, {1, 0.5f}}};
  const TransInfo there{.pos = {3, 0, 0}, .rot = {0, 90, 0}};
  // The goal has no curve and so gives no time to move in; in the next line start and goal are the
  // same and give no distance. Both must be at the goal at once.
  EXPECT_EQ(PoseTransition(here, there, here.pos).Position(), there.pos);
  EXPECT_EQ(PoseTransition(here, here, there.pos).Position(), here.pos);
  // The curve only rises to 0.5, so a y of 2 lies beyond it and must give the x of its end, 1.
  EXPECT_NEAR(here.GetCurveXbyY(2), 1, 1e-3f);
}

}  // namespace
