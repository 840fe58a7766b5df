/*
 * Checks how GetRealDamage turns a fixed base damage of 100 into the damage dealt, depending on
 * mission type, card, agent bonuses, health and armour. DamageIn sets the mission type and
 * computes, so whatever else counts must be in place before it is called. These settings live in
 * singletons shared by the tests, which is why the constructor takes off the armour first.
 */
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "tests/player/GunFixture.h"

namespace {

using enum FightAdditionType;

class RealDamageTest : public GunFixture {
 protected:
  static float DamageIn(MissionType type) {
    GameController::Instance().missionType = type;
    return WeaponProperty{.damage = 100, .range = 600}.GetRealDamage();
  }

  // Those of the table with these ids, at level 0.
  static void Wear(const std::vector<std::string>& pieces) {
    EquipMentDatas record;
    for (const std::string& id : pieces) record.BeEqulist.push_back({id});
    EquipmentManager::Instance().Load(record);
  }

  RealDamageTest() { Wear({}); }
};

TEST_F(RealDamageTest, TooShortARangeCountsOnlyInTheCampaignAndTheCardEverywhere) {
  MissionEntity farAway = *ConfigManager::Instance().lstMissionEntity.begin();
  farAway.range = 601;
  GameController::Instance().SetCurMissionEntity(&farAway);
  mission.CardEquiped = std::make_shared<FightAddition>(自身伤害提升, 50);

  // The card gives 100 * 1.5 = 150, and a range of 600 against 601 takes a fifth off: 120.
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Main), 120);
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Special), 120);
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Pvp), 150);
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Agent), 150);
}

TEST_F(RealDamageTest, AnAgentsCardsFollowHisWeaponAndHisHealth) {
  AgentMgr::Instance().fightAddTotalDic = {
      {狙击枪伤害提升, 100}, {火箭筒伤害提升, 900}, {满血伤害提升, 20}, {血量越低伤害越高, 5}, {爆头伤害提升, 30}};
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Main), 100);
  EXPECT_EQ(WeaponManager::GetHeadDamageBuff(), 0);

  // The weapon's entry doubles 100 to 200, and full health multiplies that by 1.2. With 65 percent
  // lost, six whole tenths at 5 each give 200 * 1.3 = 260.
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Agent), 240);
  EXPECT_EQ(WeaponManager::GetHeadDamageBuff(), 30);
  player.curHp = 0.99f * player.maxHp;
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Agent), 200);
  player.curHp = 0.35f * player.maxHp;
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Agent), 260);
}

TEST_F(RealDamageTest, ArmourHelpsAgainstOtherPlayersAndTheWholeSnowmansSuitWithRockets) {
  Wear({"12", "112", "212", "312"});
  const float attack = EquipmentManager::Instance().GetBonusByType(AttributeprimeType::攻击力提升百分比);
  EXPECT_GT(attack, 0);
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Pvp), 100 + attack);
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Main), 100);

  Take("201");
  // Four matching pieces add 5; swapping one for 301 loses it.
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Main), 105);
  Wear({"12", "112", "212", "301"});
  EXPECT_FLOAT_EQ(DamageIn(MissionType::Main), 100);
}

}  // namespace
