/*
 * Plays a duel between a gunner with a rocket launcher and the player, and checks what stops a
 * rocket and whom it hurts. The fixture's level gives one hit a cost of 30 health, so the loss
 * counts the hits. Most tests first wait for the first rocket in flight and then interfere with
 * it, by a bullet, another rocket, a new position or the end of the mission. Their waits are
 * fitted to the eight seconds between shots.
 */
#include <gmock/gmock.h>

#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/core/Layers.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/player/weapons/rockets/PlayerMissileCtrl.h"
#include "game/player/weapons/rockets/RPGCtrl.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/support/LevelStage.h"

namespace {

// A man with a launcher, 40 m before the player, who fires at once and then every eight seconds.
class Rockets : public testing::Test, public LevelStage {
 protected:
  Rockets() {
    Play(R"(<PassElement Targets="**/Gunner"/>)", R"(
      <object name="Gunner" template="Npc/Person" position="0 0 -20" angles="0 180 0">
        <NpcController propId="221" defaultAnimId="117"/>
        <RPG><RPGAction type="Player" attackAnimId="314" waitAnimId="117" attackInterval="8" attackToPlayer="30"/></RPG>
      </object>)");
  }

  PlayerController& Player() const { return *mission->PlayerCtrl(); }
  float HpLost() const { return Player().maxHp - Player().curHp; }
  // Has been under way for half a second.
  Ref<NpcMissileCtrl> AwaitRocket() {
    // The shot thus falls at about 0.4 seconds and the next one at about 8.4. The result is null
    // unless exactly one rocket is in the air, so callers assert it first.
    Advance(0.9);
    const std::vector<NpcMissileCtrl*> rockets = Objects().FindAll<NpcMissileCtrl>();
    return rockets.size() == 1 ? rockets.front() : nullptr;
  }
};

TEST_F(Rockets, OneClimbsToThePlayerAndHurtsHimOnce) {
  const Ref<NpcMissileCtrl> rocket = AwaitRocket();
  ASSERT_TRUE(rocket);
  EXPECT_EQ(HpLost(), 0);
  ASSERT_TRUE(AdvanceUntil([&] { return !rocket; }, 3));
  // At most 0.9 + 3 + 3 = 6.9 seconds have passed by the end of this, before the second shot, so a
  // loss of 30 means a single hit by a single rocket.
  Advance(3);
  EXPECT_EQ(HpLost(), 30);
  EXPECT_EQ(Npc("Gunner").curHp, Npc("Gunner").maxHp);
  EXPECT_FALSE(Objects().FindObject("Smoke"));
}

TEST_F(Rockets, ABulletBringsOneDown) {
  const Ref<NpcMissileCtrl> rocket = AwaitRocket();
  ASSERT_TRUE(rocket);
  Player().playerCamera->Object().LookAt(rocket->Object().Position());
  Player().weaponCtrl->DoShoot();
  Advance(0.2);
  EXPECT_FALSE(rocket);
  // Long enough for the rocket to have arrived had it survived, yet too early for the next one.
  Advance(4);
  EXPECT_EQ(HpLost(), 0);
}

TEST_F(Rockets, OneOfThePlayersMeetsItAndBothBurstWithoutHarm) {
  Player().ChangeWeapon(WeaponManager::Instance().InitWeaponData("201", 0));
  const Ref<NpcMissileCtrl> rocket = AwaitRocket();
  ASSERT_TRUE(rocket);
  // With a radius of 100 m the gunner, 40 m from the player, would be within reach of the burst,
  // so his full health shows that this burst harms nobody there.
  Player().weaponCtrl.As<RPGCtrl>()->missileParam.damageRadius = 100;
  Player().weaponCtrl->DoShoot();
  const Ref<PlayerMissileCtrl> answer = Objects().FindAll<PlayerMissileCtrl>().at(0);
  // Set 2 m ahead of the oncoming rocket, so that the two meet within the 0.2 seconds allowed.
  answer->Object().SetPosition(rocket->Object().Position() + rocket->Object().Forward() * 2);
  Advance(0.2);
  EXPECT_FALSE(rocket);
  EXPECT_FALSE(answer);
  EXPECT_EQ(Npc("Gunner").curHp, Npc("Gunner").maxHp);
}

TEST_F(Rockets, OnePassesThroughTheManWhoFiredIt) {
  const Ref<NpcMissileCtrl> rocket = AwaitRocket();
  ASSERT_TRUE(rocket);
  // Forward leads from the player towards the gunner, as the wall test also relies on, so the
  // rocket starts behind its owner and has to fly through him.
  rocket->Object().SetPosition(Npc("Gunner").GetCenterPoint()->Position() + Vec3::Forward);
  Advance(0.3);
  EXPECT_TRUE(rocket);
}

TEST_F(Rockets, AWallShieldsThePlayerUnlessHeIsRightBehindIt) {
  SceneObject& wall = Objects().Create("Wall");
  wall.layer = Layer_Scene;
  wall.SetPosition(Player().Object().Position() + Vec3::Forward * 4);
  wall.Add<BoxCollider>().size = {20, 20, 0.1f};
  // Covers the first rocket, which bursts on a wall 4 m away without reaching the player.
  Advance(6);
  EXPECT_EQ(HpLost(), 0);
  wall.SetPosition(Player().Object().Position() + Vec3::Forward);
  // Ends at about 14 seconds: the second rocket has come, the third is not due before 16.4, and so
  // exactly 30 is lost through a wall 1 m away.
  Advance(8);
  EXPECT_EQ(HpLost(), 30);
}

TEST_F(Rockets, NoneStrikesAPlayerWhoHasWon) {
  const Ref<NpcMissileCtrl> rocket = AwaitRocket();
  ASSERT_TRUE(rocket);
  // He is the sole target, so his death decides the mission and the rocket in flight is removed.
  Strike("Gunner", HitType::Bullet);
  Advance(0.5);
  EXPECT_THAT(states, testing::Contains(MissionState::KillCam));
  EXPECT_FALSE(rocket);
  EXPECT_EQ(HpLost(), 0);
}

TEST_F(Rockets, AManWhoIsShotAsHeTakesAimDoesNotFire) {
  // Without this his death would win the mission, which by itself removes rockets and would hide a
  // shot fired after death. The strike comes at 0.1 seconds, ahead of the shot at about 0.4.
  mission->passElements.clear();
  Advance(0.1);
  Strike("Gunner", HitType::Bullet);
  Advance(5);
  EXPECT_EQ(HpLost(), 0);
}

}  // namespace
