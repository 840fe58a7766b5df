/*
 * Checks what blows, cards and campaign progress do to the player in the mission that GunFixture
 * sets up. Hurt sends a blow straight to OnHit, while UseCard puts a card in the mission and then
 * raises the notification that makes it take effect. Results are read from the player and the
 * mission.
 */
#include "game/core/notifications/CardUsed.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/campaign/MissionsManager.h"
#include "tests/player/GunFixture.h"

namespace {

using testing::ElementsAre;

class PlayerTest : public GunFixture {
 protected:
  void Hurt(float damage) { player.OnHit({.damage = damage, .hitType = HitType::Npc}); }
  void UseCard(std::shared_ptr<CardEntity> card) {
    mission.CardEquiped = std::move(card);
    EngineNotifications::RaiseCardUsed();
  }
};

TEST_F(PlayerTest, HeDiesOnceAndThenCannotShoot) {
  WeaponController& gun = Take(kSelfLoader);
  player.OnHit({.damage = 50, .hitPos = HitPos::None, .hitType = HitType::Npc});
  // The blow to HitPos::None costs nothing: 100 - 63.8 leaves 36.2, shown rounded up as 37.
  Hurt(63.8f);
  EXPECT_EQ(player.HpPercentString(), "37/100");
  EXPECT_EQ(player.GetRageRatio(), 6);

  Hurt(50);
  Hurt(50);
  EXPECT_EQ(player.curHp, 0);
  EXPECT_THAT(mission.heard, ElementsAre("failed"));
  gun.DoShoot();
  EXPECT_EQ(mission.ShootBulletNum, 0);
}

TEST_F(PlayerTest, CardsGiveHitPointsSoftenBlowsAndLendGuns) {
  UseCard(std::make_shared<FightAddition>(FightAdditionType::自身血量提升, 50));
  EXPECT_EQ(player.HpPercentString(), "150/150");

  UseCard(std::make_shared<FightAddition>(FightAdditionType::敌人伤害降低, 150));
  // A reduction of 150 is held at 99 percent, so 2 of the 200 arrive: 150 - 2 = 148.
  Hurt(200);
  EXPECT_FLOAT_EQ(player.curHp, 148);

  UseCard(std::make_shared<WeaponTrial>(110, 2));
  EXPECT_EQ(mission.Gun().weaponEntity->id, "110");
  EXPECT_EQ(mission.Gun().upgradeData->scopeLevel, 2);
  EXPECT_EQ(player.weaponContainer->ChildCount(), 1);
}

TEST_F(PlayerTest, HeCarriesHisOwnRifleOnlyAfterTheThirdLevel) {
  const auto weaponOfNewPlayer = [] {
    return CloneTemplate("Prefabs/Player/Player")->FindBelow<PlayerController>()->weaponCtrl->weaponEntity->id;
  };
  // Selecting the rifle is not enough: until the third level is passed, a new player gets 108.
  WeaponManager::Instance().SelectWeapon(kBoltRifle);
  EXPECT_EQ(weaponOfNewPlayer(), "108");
  MissionsManager::Instance().RegisterMainPass("Main_01_03");
  EXPECT_EQ(weaponOfNewPlayer(), kBoltRifle);
}

}  // namespace
