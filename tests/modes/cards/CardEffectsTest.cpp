/*
 * Checks each card of the agent table against a real shot, wound, reload or payment. The single
 * test walks through the table, puts the card at hand into `card` and calls ExpectItsEffect, which
 * picks the check by the card's type. A check mostly starts a fresh run through Begin, so cards
 * held in an earlier one don't count, and then measures hit points, shield, bullets or items.
 * Expected numbers come from the card's own value, so the table can be retuned without touching
 * most of them.
 */
#include "engine/animation/HumanBone.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "game/data/rows/AgentCardEntity.h"
#include "game/data/rows/AgentEntity.h"
#include "game/hud/GunHud.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/modes/cards/AgentYard.h"

namespace {

using enum FightAdditionType;

// One card of the table, by its place, in a real room with a real gun.
class EveryCard : public AgentYard {
 protected:
  // Enough for anyone to outlive a shot, so that the loss can be measured in full.
  static constexpr float kTough = 100000;
  static constexpr char kRifle[] = "103";
  static constexpr int kLauncher = 202;

  static WeaponController& Gun() { return *Hero().weaponCtrl; }
  static void Hold(FightAdditionType type, float value) { Take(std::make_shared<FightAddition>(type, value)); }

  // He comes into the room with so much of his 100 hit points, and takes the card.
  void Begin(float hp = 100, const std::function<void()>& before = {}) {
    Enter();
    // Hit points are set before the card is taken, since healing cards work at once. `before` runs
    // in between, when the room and its hero exist but the card has no effect yet.
    Agent().playerCurHp = Hero().curHp = hp;
    if (before) before();
    Take(card);
    Fight();
  }
  void BeginWithLauncher() {
    // The loan goes into the list ahead of the card, so the card is the last entry.
    Begin(100, [] { Agent().CollectCard(std::make_shared<WeaponTrial>(kLauncher, 0)); });
  }

  // What Mark loses by one shot, in per cent of the gun's own damage. The gun is ready again afterwards.
  float Shoot(HumanBone bone = HumanBone::Spine) {
    // Refilled for each shot, so the loss is that of this shot alone and IsHurt speaks of the
    // latest one.
    for (const char* name : {"Mark", "Beside", "Far"}) Npc(name).curHp = Npc(name).maxHp = kTough;
    Hero().playerCamera->Object().LookAt(Npc("Mark").BoneNode(bone)->Position() + Vec3::Up * 0.08f);
    Gun().PullTrigger();
    Advance(Gun().GetWeaponReloadTime() + 2);
    return (kTough - Npc("Mark").curHp) / Gun().weaponProperty.damage * 100;
  }
  static bool IsHurt(std::string_view name) { return Npc(name).curHp < kTough; }
  float SecondsToReload() {
    // One shot first, as a full clip would leave nothing to reload.
    Shoot();
    Gun().DoReload();
    const double began = Time().GameTime();
    EXPECT_TRUE(AdvanceUntil([] { return GunHud::Open->CurBullet() == Gun().CurClipSize(); }));
    return static_cast<float>(Time().GameTime() - began);
  }
  int Gains(ItemType type) {
    const int before = Has(type);
    Begin();
    return Has(type) - before;
  }

  void ExpectItsEffect();

  // Set by the test before each check. Begin takes it from here.
  std::shared_ptr<FightAddition> card;
};

// There is no default, so a new type needs a case of its own to be checked.
void EveryCard::ExpectItsEffect() {
  constexpr float kSlack = 0.1f;
  const float value = card->value;
  switch (card->type) {
    case 自身伤害提升:
      Begin();
      EXPECT_NEAR(Shoot(), 100 + value, kSlack);
      break;
    case 狙击枪伤害提升:
    case 火箭筒伤害提升:
      Begin();
      // Both guns are tried with either card: the gun it is meant for gains the value, the other
      // stays at 100.
      EXPECT_NEAR(Shoot(), card->type == 狙击枪伤害提升 ? 100 + value : 100, kSlack);
      BeginWithLauncher();
      EXPECT_NEAR(Shoot(), card->type == 火箭筒伤害提升 ? 100 + value : 100, kSlack);
      break;
    case 爆头伤害提升:
      Begin();
      EXPECT_NEAR(Shoot(HumanBone::Head), 100 + value, kSlack);
      EXPECT_NEAR(Shoot(), 100, kSlack);
      break;
    case 伤害必暴击:
      // A head shot gains nothing by itself, so 50 is added to it. A shot at the body that does
      // 150 has then counted as one.
      Begin(100, [] { Hold(爆头伤害提升, 50); });
      EXPECT_NEAR(Shoot(), 150, kSlack);
      break;
    case 满血伤害提升:
      Begin();
      EXPECT_NEAR(Shoot(), 100 + value, kSlack);
      Wound(1);
      EXPECT_NEAR(Shoot(), 100, kSlack);
      break;
    case 血量越低伤害越高:
      // 35 of 100 are missing, which makes three full tens, and each adds the value once.
      Begin(65);
      EXPECT_NEAR(Shoot(), 100 + 3 * value, kSlack);
      break;
    case 子弹范围伤害:
      Begin();
      Shoot();
      EXPECT_TRUE(IsHurt("Beside") && !IsHurt("Far"));
      break;
    case 狙击枪概率范围伤害: {
      Begin();
      int bursts = 0;
      // Shoot stands first because it refills Beside before he is looked at. With a value of 30,
      // say, 9 bursts are expected, and 2 to 16 pass.
      for (int shot = 0; shot < 30; ++shot) bursts += Shoot() > 0 && IsHurt("Beside");
      EXPECT_NEAR(bursts, 30 * value / 100, 7);
      break;
    }
    case 火箭筒伤害范围提升:
      BeginWithLauncher();
      Shoot();
      EXPECT_TRUE(IsHurt("Far"));
      // Takes the card away and leaves the loan, so the same launcher shows its plain reach.
      Agent().AgentCardList.pop_back();
      Agent().HandleCard2Bag();
      Shoot();
      EXPECT_TRUE(IsHurt("Beside") && !IsHurt("Far"));
      break;
    case 子弹无限:
      Begin();
      for (int shot = 0; shot < 2; ++shot) Shoot();
      EXPECT_EQ(GunHud::Open->CurBullet(), Gun().CurClipSize());
      break;
    case 换弹速度提升: {
      Enter();
      Fight();
      // Timed in a run without the card. A value of 25 would bring 2 seconds down to 2 / 1.25 =
      // 1.6.
      const float plain = SecondsToReload();
      Begin();
      EXPECT_NEAR(SecondsToReload(), plain / (1 + value / 100), 0.15);
      break;
    }

    case 敌人伤害降低:
      Begin();
      Wound(50);
      // With a value of 20 the blow of 50 costs 40, which leaves 60, or 50 + 20 / 2.
      EXPECT_NEAR(Hero().curHp, 50 + value / 2, kSlack);
      break;
    case 敌人血量降低:
      Begin();
      EXPECT_NEAR(Npc("Mark").curHp, Agent().GetNpcHp(Npc("Mark").npcType) * (1 - value / 100), kSlack);
      break;

    case 立即回复血量:
      Begin(20);
      EXPECT_EQ(Hero().curHp, 20 + value);
      break;
    case 生命回复效果提升:
      Begin(20);
      Hold(立即回复血量, 10);
      // The 10 healed grow by the value in per cent: at 50 they become 15, so 20 goes to 35.
      EXPECT_EQ(Hero().curHp, 30 + value / 10);
      break;
    case 低血量时自动回复血量:
      Begin();
      // 30 is not yet low enough and 20 is. Taking the healed amount away again leads back to 20,
      // where a second healing would show.
      Wound(70);
      EXPECT_EQ(Hero().curHp, 30);
      Wound(10);
      EXPECT_EQ(Hero().curHp, 20 + value);
      Wound(value);
      EXPECT_EQ(Hero().curHp, 20) << "once";
      break;
    case 嗜血:
      Begin(20);
      Fell("Mark");
      Advance(1);
      EXPECT_EQ(Hero().curHp, 20 + value);
      break;
    case 血量为0恢复所有血量:
      Begin();
      Wound(500);
      EXPECT_TRUE(Hero().CheckFullHp() && MissionCtrl::IsSniping());
      Wound(500);
      EXPECT_FALSE(Hero().IsAlive());
      break;
    case 无敌时间:
      Begin();
      Wound(500);
      Hero().OnRevive();
      // Half a second before the end of 10 + value seconds a wound does nothing, and half a second
      // after it the next one counts.
      Advance(10 + value - 0.5);
      Wound(10);
      Advance(1);
      Wound(1);
      EXPECT_EQ(Hero().curHp, 99);
      break;

    case 最大护盾:
      Begin();
      // The shield takes the value and the other 5 reach him.
      Wound(value + 5);
      EXPECT_EQ(Hero().curHp, 95);
      break;
    case 护盾恢复:
      // Without room in the shield there would be nothing to restore.
      Begin(100, [] { Hero().maxShield = 200; });
      EXPECT_EQ(Hero().curShield, value);
      break;
    case 进入关卡恢复护盾:
      Begin(100, [] { Hero().maxShield = 200; });
      EXPECT_EQ(Hero().curShield, 2 * value);
      break;
    case 血量护盾转化:
      Begin(90, [] { Hero().maxShield = 200; });
      // 10 of the 30 fill him up from 90, and the other 20 go to the shield.
      Hold(立即回复血量, 30);
      EXPECT_EQ(Hero().curShield, 20);
      break;

    case 钞票掉落: EXPECT_EQ(Gains(ItemType::Coin), value); break;
    case 钻石掉落: EXPECT_EQ(Gains(ItemType::Diamond), value); break;
    case 代币掉落: EXPECT_EQ(Gains(ItemType::Token), value); break;
    case 神秘宝箱: EXPECT_EQ(Gains(ItemType::Diamond), 50); break;
    case 钞票掉落增加: {
      Begin();
      // One known amount in the pool makes the sum predictable. What is dropped still varies, so
      // one match among 60 is enough.
      Agent().RewardPool.assign(1, 100);
      std::vector<std::string> drops(60);
      std::ranges::generate(drops, [] { return MissionCtrl::Current()->LootOf(Npc("Mark")); });
      EXPECT_THAT(drops, testing::Contains(Format("Item_Coin_{0}", 110 + value)));
      break;
    }
    case 敌人产出翻倍: {
      Begin();
      const int before = Has(ItemType::Diamond);
      Npc("Mark").npcType = NpcType::Boss;
      // The other two can't fall, so the diamonds are Mark's alone: a boss's 5, doubled.
      Npc("Beside").invincible2All = Npc("Far").invincible2All = true;
      Npc("Mark").curHp = 1;
      Fell("Mark");
      Advance(1);
      EXPECT_EQ(Has(ItemType::Diamond) - before, 2 * 5);
      break;
    }

    case 自身血量提升:
    // Reaching this means that the table deals a type the run has no use for.
    case 子弹上限: ADD_FAILURE() << "a card of this type does nothing in a run";
  }
}

TEST_F(EveryCard, DoesWhatItsTextSays) {
  WeaponManager::Instance().UnlockWeapon(kRifle);
  WeaponManager::Instance().SelectWeapon(kRifle);
  // No row of the table may be missing from the list, or its card would go unchecked.
  ASSERT_EQ(CardMgr::Instance().agentFightList.size(), ConfigManager::Instance().lstAgentCardEntity.GetList().size());
  for (const auto& dealt : CardMgr::Instance().agentFightList) {
    card = dealt;
    const std::string text = CardMgr::BagwindowCardDesc(*card);
    SCOPED_TRACE(Format("{0} {1}", text, card->value));
    ExpectItsEffect();

    EXPECT_EQ(Contains(text, "until your next card"), card->disposable);
    // Any further card ends a disposable one, so after this its type must add up to nothing.
    Hold(钞票掉落, 1);
    EXPECT_FALSE(card->disposable && Agent().GetFightBuffTotal(card->type) > 0) << "it outlasts the next card";
  }
}

}  // namespace
