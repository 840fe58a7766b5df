#include "tests/player/GunFixture.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

using ShotTest = GunFixture;

TEST_F(ShotTest, ABulletGoesThroughGlassIntoTwoTargetsOnceItsTracerHasArrived) {
  WeaponController& gun = Take(kBoltRifle);
  Put("Pane", Tag_Glass, 100);
  const Dummy& first = Put("First", Tag_NpcBody, 102);
  const Dummy& second = Put("Second", Tag_NpcHead, 104);
  Put("Wall", Tag_Building, 106);
  const Dummy& sheltered = Put("Sheltered", Tag_NpcBody, 108);

  gun.DoShoot();
  EXPECT_THAT(first.blows, IsEmpty());
  Advance(0.3);
  ASSERT_THAT(first.blows, SizeIs(1));
  EXPECT_FLOAT_EQ(first.blows[0].damage, gun.weaponProperty.damage);
  EXPECT_NEAR(first.blows[0].point.z, 102, 0.02f);
  EXPECT_EQ(first.blows[0].hitType, HitType::Bullet);
  EXPECT_THAT(second.blows, SizeIs(1));
  EXPECT_THAT(sheltered.blows, IsEmpty());
}

TEST_F(ShotTest, TagsAndPenetrationDecideWhoIsHit) {
  struct Slab {
    std::string name;
    std::string_view tag;
    std::size_t blows;
  };
  struct Case {
    std::string what;
    bool penetrates;
    std::vector<Slab> slabs;
  };
  const std::vector<Case> cases = {
      {"one name is one target", true, {{"A", Tag_NpcHead, 1}, {"A", Tag_NpcBody, 0}, {"B", Tag_NpcBody, 1}}},
      {"a soft bullet stays in the first", false, {{"A", Tag_NpcBody, 1}, {"B", Tag_NpcBody, 0}}},
      {"and in glass", false, {{"A", Tag_Glass, 0}, {"B", Tag_NpcBody, 0}}},
      {"a prop stops any bullet", true, {{"A", Tag_Prop, 1}, {"B", Tag_NpcBody, 0}}},
      {"so does a missile", true, {{"A", Tag_Missile, 1}, {"B", Tag_NpcBody, 0}}},
      {"a tank, then the hull", true, {{"A", Tag_VitalPart, 1}, {"B", Tag_Vehicle, 0}, {"C", Tag_NpcBody, 0}}},
      {"what has no tag is passed", true, {{"A", "", 0}, {"B", Tag_NpcBody, 1}}},
  };
  for (const Case& each : cases) {
    WeaponController& gun = Take(kSelfLoader);
    gun.bulletPenetrate = each.penetrates;
    std::vector<Dummy*> dummies;
    for (const Slab& slab : each.slabs) dummies.push_back(&Put(slab.name, slab.tag, 2.0f + dummies.size()));
    gun.DoShoot();
    for (std::size_t i = 0; i < dummies.size(); ++i) {
      EXPECT_THAT(dummies[i]->blows, SizeIs(each.slabs[i].blows)) << each.what << ", slab " << i;
      Destroy(dummies[i]->Object());
    }
  }
}

TEST_F(ShotTest, APersonInPlainViewIsHitInTheFrameOfThePress) {
  const Dummy& far = Put("Far", Tag_NpcBody, 450);
  Take(kBoltRifle).DoShoot();
  EXPECT_THAT(far.blows, SizeIs(1));
}

TEST_F(ShotTest, ATracerOutlivesItsTargetAndItsGun) {
  Put("Pane", Tag_Glass, 300);
  Dummy& gone = Put("Gone", Tag_NpcBody, 301);
  const Dummy& stays = Put("Stays", Tag_NpcBody, 302);
  Take(kBoltRifle).DoShoot();
  Destroy(gone.Object());
  Advance(1);
  EXPECT_THAT(stays.blows, SizeIs(1));

  Take(kBoltRifle).DoShoot();
  Take(kSelfLoader);
  EXPECT_THAT(stays.blows, SizeIs(1));
}

TEST_F(ShotTest, TheGunWaitsForTheKillCameraBeforeItKicks) {
  WeaponController& gun = Take(kSelfLoader);
  EngineNotifications::KillShow.Add(&mission, [] {});
  gun.DoShoot();
  gun.DoShoot();
  Advance(1);
  EXPECT_FALSE(gun.IsFire());
  EXPECT_EQ(mission.ShootBulletNum, 1);
  EngineNotifications::RaiseKill(false);
  EXPECT_TRUE(gun.IsFire());
}

TEST_F(ShotTest, ABudgetOfThreeAllowsTwoShots) {
  WeaponController& gun = Take(kSelfLoader);
  gun.BulletAmount = 3;
  for (int press = 0; press < 3; ++press) {
    EXPECT_THAT(mission.heard, IsEmpty());
    gun.DoShoot();
    Advance(1);
  }
  EXPECT_EQ(mission.ShootBulletNum, 2);
  EXPECT_THAT(mission.heard, ElementsAre("exhausted"));
}

TEST_F(ShotTest, TheCardForUnlimitedBulletsNeverCountsInTheMainCampaign) {
  const WeaponController& gun = Take(kSelfLoader);
  mission.CardEquiped = std::make_shared<FightAddition>(FightAdditionType::子弹无限, 1);
  EXPECT_FALSE(gun.CheckBulletInfinity());
  GameController::Instance().missionType = MissionType::Special;
  EXPECT_TRUE(gun.CheckBulletInfinity());
}

}  // namespace
