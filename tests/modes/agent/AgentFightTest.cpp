#include <gmock/gmock.h>

#include <set>

#include "engine/animation/HumanBone.h"
#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "game/core/EngineNotifications.h"
#include "game/core/EventsManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/hud/HurtTipItem.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/progression/CardMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "tests/support/AgentStage.h"

namespace {

class AgentFight : public testing::Test, public AgentStage {
 protected:
  static constexpr char kFirstRoom[] = "Agent_fountain_1";
  static constexpr char kLauncher[] = "202";

  static bool Shows(PanelName panel) { return FairyUIManager::Instance().PanelIsShow(panel); }
  static int Owned(ItemType type) { return ItemManager::Instance().GetItem(type); }
  // A bomb's, which no suit weakens.
  static void Hurt(float damage) { Agent().OnHit({.damage = damage, .hitType = HitType::NpcBomb}); }
  static void Fell(NpcController& foe) { foe.Succumb(HitType::Bomb, HumanBone::Spine); }
  static void Arm(const char* weapon) { Agent().ChangeWeapon(WeaponManager::Instance().InitWeaponData(weapon, 0)); }
  static void GetUp() {
    FairyUIManager::Instance().DestroyPanel(PanelName::AgentFailedWindow);
    Agent().OnRevive();
  }

  void Play(const char* row) {
    Enter(row);
    BeginFight();
  }
};

TEST_F(AgentFight, TheShieldTakesTheFirstOfABlowAndBothAreCarriedOn) {
  Play(kFirstRoom);
  const float full = Agent().maxHp;
  Agent().AddMaxShield(30);
  Hurt(50);
  Agent().AddCurShield(5);
  for (NpcController* const foe : Foes()) Fell(*foe);
  WalkOn();
  EXPECT_EQ(Agent().curHp, full - 20);
  EXPECT_EQ(Agent().curShield, 5);
  EXPECT_EQ(Agent().maxShield, 30);
  Hurt(50);
  EXPECT_EQ(Agent().curHp, full - 20) << "nothing harms him before the fight";
}

TEST_F(AgentFight, HeWalksOnWhateverHisGunIsDoing) {
  struct Case {
    const char* what;
    const char* weapon;
    float zoom;
    int bullets;
  };
  for (const Case& one : {Case{"a bolt, in the scope", "101", 1, 3}, Case{"the last bullet", "101", 1, 1},
                          Case{"a self-loader, in the scope", "103", 1, 3}, Case{"a reload at the hip", kLauncher, 0, 1}}) {
    SCOPED_TRACE(one.what);
    Play(kFirstRoom);
    Arm(one.weapon);
    Gun().weaponProperty.damage = 1000;
    Gun().SetCross(one.zoom);
    while (Foes().size() > 1) Fell(*Foes().back());
    Advance(1.5);
    for (int left = Gun().CurBulletNum; left > one.bullets; --left) EngineNotifications::RaiseShootEnter();
    FireAt(ChestOf(*Foes().front()));
    EXPECT_TRUE(WalkOn());
  }
}

TEST_F(AgentFight, APassThatComesAsHeFallsWaitsForTheReviveAndCountsOnce) {
  Play(kFirstRoom);
  for (NpcController* const foe : Foes()) Fell(*foe);
  Hurt(1000);
  Advance(2);
  EXPECT_TRUE(Shows(PanelName::AgentFailedWindow));
  EXPECT_EQ(Time().Scale(), 0);
  GetUp();
  WalkOn();
  EventsManager::Instance().ThrowEvent(MissionEventType::关卡通过);
  EXPECT_EQ(Mgr().CurLevel()->id, 1);
  EXPECT_EQ(Mgr().GetStatistics(AgentStatisticsType::Kill), 3);
  EXPECT_EQ(Mgr().GetStatistics(AgentStatisticsType::Revive), 1);
  EXPECT_EQ(Mgr().AgentRewardList.size(), 3);
}

TEST_F(AgentFight, AReviveBuysOffTheRuleThatWasBroken) {
  Play(kFirstRoom);
  NpcController& ward = *Foes().front();
  MissionCtrl::Current()->failElements.push_back({MissionFailType::目标死亡, {&ward.Object()}});
  Fell(ward);
  ASSERT_TRUE(AdvanceUntil([] { return Shows(PanelName::AgentFailedWindow); }));
  GetUp();
  WinFight();
}

TEST_F(AgentFight, TheBossesBulletIsFilmedAndHisMenFallWithHim) {
  Play("Agent_fountain_5");
  const int diamonds = Owned(ItemType::Diamond);
  Foes().front()->curHp = 1;
  FireAt(ChestOf(*Foes().front()));
  EXPECT_TRUE(AdvanceUntil([] { return State() == MissionState::KillCam; }, 1));
  ASSERT_TRUE(AdvanceUntil([] { return Shows(PanelName::AgentSuccessWindow); }, 30));
  EXPECT_EQ(Mgr().GetStatistics(AgentStatisticsType::Kill), 4);
  EXPECT_GE(Owned(ItemType::Diamond), diamonds + 5);
}

TEST_F(AgentFight, AnEndlessRecordCountsTheLastToFallAndPassesNoRegion) {
  Mgr().roundMax_Loop = 1;
  Mgr().InitAgentMission(AgentMgr::Mode::LOOP, 1);
  LoadTurn();
  do {
    BeginFight();
    WinFight();
  } while (WalkOn());
  Advance(2);
  EXPECT_EQ(AgentMgr::MaxRoundLoop(), 5);
  EXPECT_EQ(AgentMgr::MaxScoreLoop(), Mgr().GetScore(true));
  EXPECT_FALSE(AgentMgr::CheckRegionPass(1));
}

TEST_F(AgentFight, TheLauncherIsLentForThreeRoomsAndThenOfferedAgain) {
  Enter("Agent_fountain_2");
  ASSERT_TRUE(Shows(PanelName::ActivityWeaponWindow));
  Mgr().CollectCard(CardMgr::Instance().GetAgentCardWeapon(kLauncher));
  for (int room = 0; room < 3; ++room) {
    EXPECT_EQ(Shows(PanelName::ActivityRandomWindow), room > 0);
    BeginFight();
    Hurt(1000);
    GetUp();
    EXPECT_EQ(Gun().weaponEntity->id, kLauncher) << "also after a revive";
    for (NpcController* const foe : Foes()) Fell(*foe);
    WalkOn();
  }
  EXPECT_TRUE(Shows(PanelName::ActivityWeaponWindow));
  BeginFight();
  EXPECT_NE(Gun().weaponEntity->id, kLauncher);
}

TEST_F(AgentFight, RocketClubAndBombStrikeWithTheRunsAttackAndShowFromWhere) {
  for (const NpcType type : {NpcType::RPG, NpcType::Melee, NpcType::Bomb, NpcType::Sniper}) {
    SCOPED_TRACE(NameOf(type));
    Play(type == NpcType::Sniper ? "Agent_avenue_3" : "Agent_avenue_4");
    for (NpcController* const foe : Foes()) {
      if (foe->npcType != type) Fell(*foe);
    }
    const float defence = EquipmentManager::Instance().GetBonusByType(AttributeprimeType::防御力提升);
    const float expected = Mgr().GetNpcATK(type) / (type == NpcType::Bomb ? 1 : 1 + defence / 250);
    ASSERT_TRUE(AdvanceUntil([] { return !Agent().CheckFullHp(); }, 20));
    EXPECT_NEAR(Agent().maxHp - Agent().curHp, expected, 0.01f);
    EXPECT_EQ(Objects().FindAll<HurtTipItem>().size(), 1);
  }
}

TEST_F(AgentFight, ARocketCanBeShotDown) {
  Play("Agent_avenue_4");
  for (NpcController* const foe : Foes()) {
    if (foe->npcType != NpcType::RPG) Fell(*foe);
  }
  ASSERT_TRUE(AdvanceUntil([] { return !Objects().FindAll<NpcMissileCtrl>().empty(); }, 12));
  Advance(1);
  FireAt(Objects().FindAll<NpcMissileCtrl>().front()->Object().Position());
  Advance(4.5);
  EXPECT_TRUE(Agent().CheckFullHp());
}

// ---- The cards

class AgentCards : public AgentFight {
 protected:
  using Card = std::shared_ptr<FightAddition>;

  // How the card changes a number.
  static float Gain(const Card& card, const auto& measure) {
    const float before = static_cast<float>(measure());
    Take(card);
    return static_cast<float>(measure()) - before;
  }
  static float PercentMore(const Card& card, const auto& measure) {
    const float before = measure();
    return Gain(card, measure) / before * 100;
  }

  static float ShotDamage() { return Gun().weaponProperty.GetRealDamage(); }
  static float HarmOfShot(HitPos hitPos) {
    NpcController& foe = *Foes().front();
    const float before = foe.curHp;
    foe.OnHit({.damage = 10, .hitPos = hitPos, .hitType = HitType::Bullet});
    return before - foe.curHp;
  }
  static float HarmOfEnemy() {
    const float before = Agent().curHp;
    Agent().OnHit({.damage = 20, .hitType = HitType::Npc});
    return before - Agent().curHp;
  }
  float SecondsToReload() {
    const double start = Time().Now(TimeBase::Game);
    Gun().DoReload();
    AdvanceUntil([] { return !Gun().IsReloading(); });
    return static_cast<float>(Time().Now(TimeBase::Game) - start);
  }
  // Of one who stands so far beside the man who is shot at.
  bool ShotHurtsNeighbour(float metres) {
    NpcController& target = *Foes()[0];
    NpcController& neighbour = *Foes()[1];
    const Vec3 aside = Cross(Normalize(Flat(ChestOf(target) - Agent().Object().Position())), Vec3::Up);
    neighbour.Object().SetPosition(target.Object().Position() + aside * metres);
    const float before = target.curHp = neighbour.curHp = 1e5f;
    Advance(0.5);
    FireAt(ChestOf(target));
    Advance(6);
    return neighbour.curHp < before;
  }

  void ExpectEffectOf(const Card& card);
};

void AgentCards::ExpectEffectOf(const Card& card) {
  using enum FightAdditionType;
  constexpr float kClose = 0.5f;
  const float value = card->value;
  const float full = Agent().maxHp;
  const auto hp = [] { return Agent().curHp; };
  const auto shield = [] { return Agent().curShield; };
  const auto owned = [](ItemType type) { return [type] { return Owned(type); }; };
  const auto emptyShield = [] { Agent().maxShield = 100; };

  if (card->type == 火箭筒伤害提升 || card->type == 火箭筒伤害范围提升) Arm(kLauncher);
  // These two act as the fight begins.
  if (card->type == 敌人血量降低 || card->type == 进入关卡恢复护盾) {
    emptyShield();
    Take(card);
  }
  BeginFight();

  switch (card->type) {
    case 自身伤害提升:
    case 狙击枪伤害提升:
    case 火箭筒伤害提升:
    case 满血伤害提升: EXPECT_NEAR(PercentMore(card, ShotDamage), value, 1); break;
    case 血量越低伤害越高:
      Hurt(full * 0.55f);
      EXPECT_NEAR(PercentMore(card, ShotDamage), 5 * value, 1);
      break;
    case 爆头伤害提升: EXPECT_NEAR(Gain(card, [] { return HarmOfShot(HitPos::Head); }), value / 10, 0.01f); break;
    case 伤害必暴击:
      EXPECT_GT(Gain(card, [] { return HarmOfShot(HitPos::Body); }), 0);
      EXPECT_FLOAT_EQ(HarmOfShot(HitPos::Body), HarmOfShot(HitPos::Head));
      break;
    case 子弹范围伤害:
    case 狙击枪概率范围伤害:
      EXPECT_FALSE(ShotHurtsNeighbour(3.5f));
      for (int taken = 0; taken < (card->type == 子弹范围伤害 ? 1 : 4); ++taken) Take(card);
      EXPECT_TRUE(ShotHurtsNeighbour(3.5f));
      break;
    case 火箭筒伤害范围提升:
      EXPECT_FALSE(ShotHurtsNeighbour(10 + value / 2));
      Take(card);
      EXPECT_TRUE(ShotHurtsNeighbour(10 + value / 2));
      break;
    case 子弹无限:
      Take(card);
      FireAt(ChestOf(*Foes().front()));
      EXPECT_EQ(MissionCtrl::Current()->ShootBulletNum, 1);
      EXPECT_EQ(Gun().CurBulletNum, Gun().CurClipSize());
      break;
    case 换弹速度提升:
      EXPECT_NEAR(PercentMore(card, [this] { return SecondsToReload(); }), 100 / (1 + value / 100) - 100, 4);
      break;
    case 敌人血量降低:
      EXPECT_NEAR(Foes().front()->curHp, Mgr().GetNpcHp(Foes().front()->npcType) * (1 - value / 100), kClose);
      break;
    case 敌人伤害降低: EXPECT_NEAR(PercentMore(card, HarmOfEnemy), -value, kClose); break;

    case 立即回复血量:
      Hurt(full - 1);
      EXPECT_NEAR(Gain(card, hp), full * value / 100, kClose);
      break;
    case 低血量时自动回复血量:
      Hurt(full / 2);
      EXPECT_EQ(Gain(card, hp), 0);
      Hurt(full * 0.3f);
      EXPECT_NEAR(hp(), full * (0.2f + value / 100), kClose);
      break;
    case 生命回复效果提升:
      Hurt(50);
      Take(card);
      Agent().AddHp(20);
      EXPECT_NEAR(hp(), full - 30 + value / 5, kClose);
      break;
    case 嗜血:
      Hurt(50);
      Take(card);
      Fell(*Foes().front());
      EXPECT_EQ(hp(), full - 50 + value);
      break;
    case 血量为0恢复所有血量:
      Take(card);
      Hurt(1000);
      EXPECT_EQ(hp(), full);
      Hurt(1000);
      EXPECT_EQ(State(), MissionState::Revive) << "it saves him once";
      break;
    case 无敌时间:
      Take(card);
      Hurt(1000);
      GetUp();
      Advance(10 + value - 0.5);
      EXPECT_EQ(hp(), full);
      EXPECT_TRUE(AdvanceUntil([&] { return hp() < full; }, 4));
      break;

    case 护盾恢复: emptyShield(); [[fallthrough]];
    case 最大护盾: EXPECT_EQ(Gain(card, shield), value); break;
    case 进入关卡恢复护盾: EXPECT_EQ(shield(), value); break;
    case 血量护盾转化:
      emptyShield();
      Take(card);
      Agent().AddHp(20);
      EXPECT_EQ(shield(), 20);
      break;

    case 钞票掉落: EXPECT_EQ(Gain(card, owned(ItemType::Coin)), value); break;
    case 钻石掉落: EXPECT_EQ(Gain(card, owned(ItemType::Diamond)), value); break;
    case 代币掉落: EXPECT_EQ(Gain(card, owned(ItemType::Token)), value); break;
    case 神秘宝箱: EXPECT_EQ(Gain(card, owned(ItemType::Diamond)), 50); break;
    case 钞票掉落增加: {
      Mgr().RewardPool[0] = 100;
      const auto coinDrop = [] {
        GetRewardItem drop;
        while (drop.id != "Coin") drop = ItemManager::AnalysisCode(Mgr().AgentDropCount(false));
        return drop.getCount;
      };
      EXPECT_EQ(Gain(card, coinDrop), value);
      break;
    }
    case 敌人产出翻倍:
      Take(card);
      EXPECT_EQ(Mgr().AgentDropCount(true), "Item_Diamond_10");
      break;

    case 自身血量提升:
    case 子弹上限: ADD_FAILURE() << "this kind does nothing in a run, and must not be dealt";
  }
}

TEST_F(AgentCards, EveryKindInTheTableDoesWhatItSays) {
  std::set<FightAdditionType> tried;
  for (const Card& card : CardMgr::Instance().agentFightList) {
    if (!tried.insert(card->type).second) continue;
    SCOPED_TRACE(NameOf(card->type));
    Enter(kFirstRoom);
    ExpectEffectOf(card);
  }
  EXPECT_EQ(tried.size(), 30);
}

}  // namespace
