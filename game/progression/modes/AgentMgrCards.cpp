// The cards that an agent run has collected, and what they do.

#include <algorithm>
#include <array>

#include "engine/base/Random.h"
#include "game/core/AudioManager.h"
#include "game/progression/CardMgr.h"
#include "game/progression/modes/AgentMgr.h"

namespace {

// A run's first box always holds the first.
constexpr auto kGoldBoxes =
    std::to_array<AgentRewardEntity>({{ItemType::Diamond, 50}, {ItemType::Coin, 5000}, {ItemType::Token, 3000}});

bool IsUnused(const FightAddition& card, FightAdditionType type) { return card.type == type && card.UsedTimes() == 0; }

template <class Card>
std::shared_ptr<CardEntity> UnusedCopyOf(const Card& card) {
  // Copied so that uses in this run are not counted on the card that was passed in.
  const auto copy = std::make_shared<Card>(card);
  copy->SetUsedTimes(0);
  return copy;
}

}  // namespace

void AgentMgr::CollectCard(const std::shared_ptr<CardEntity>& card) {
  if (const auto* const addition = dynamic_cast<const FightAddition*>(card.get())) {
    AgentCardList.push_back(UnusedCopyOf(*addition));
  } else if (const auto* const trial = dynamic_cast<const WeaponTrial*>(card.get())) {
    // Shared pointers compare by address, so only the run's own copy is found and renewed; another
    // object is added as a new copy.
    if (std::ranges::count(AgentCardList, card) > 0) {
      card->SetUsedTimes(0);
    } else {
      AgentCardList.push_back(UnusedCopyOf(*trial));
    }
    CountWeaponTrial();
  }
}

// The pointers borrow from AgentCardList and hold only while its cards stay.
std::vector<FightAddition*> AgentMgr::FightCards() const {
  std::vector<FightAddition*> cards;
  for (const std::shared_ptr<CardEntity>& card : AgentCardList) {
    if (auto* const addition = dynamic_cast<FightAddition*>(card.get())) cards.push_back(addition);
  }
  return cards;
}

// Totals are rebuilt from nothing, so lasting cards have to add themselves again at each call. A
// call also costs a card with limited uses one of them, so an extra call shortens its effect.
void AgentMgr::HandleCard2Bag() {
  fightAddTotalDic = {};
  for (FightAddition* const card : FightCards()) Apply(*card);
}

// A break leads to the count at the end; a return skips it. So a healing card whose condition is
// not met stays unused for TryRestoreHpHurt or TryRestoreHpDie, and a one-time card acts only
// while its count is 0.
void AgentMgr::Apply(FightAddition& card) {
  using enum FightAdditionType;
  const auto once = [&card](const auto& act) {
    if (card.UsedTimes() == 0) act();
  };
  const auto pay = [&](ItemType type) { once([&] { Pay({type, ToInt(card.value)}); }); };
  const auto shield = [&](void (IAgentPlayer::*add)(float)) {
    once([&] {
      if (player) (*player.*add)(card.value);
      AudioManager::Instance().PlaySound(UISound::SelectAmrorSound);
    });
  };

  switch (card.type) {
    case 低血量时自动回复血量:
      if (!player || !player->IsLowOnHp()) return;
      [[fallthrough]];
    case 立即回复血量: once([&] { HealBy(card); }); break;
    case 血量为0恢复所有血量:
      if (!player || player->IsAlive()) return;
      once([&] { player->AddHpAll(); });
      break;
    case 钞票掉落: pay(ItemType::Coin); break;
    case 钻石掉落: pay(ItemType::Diamond); break;
    case 代币掉落: pay(ItemType::Token); break;
    case 神秘宝箱: once([&] { Pay(GetGoldboxReward()); }); break;
    case 最大护盾: shield(&IAgentPlayer::AddMaxShield); break;
    case 护盾恢复: shield(&IAgentPlayer::AddCurShield); break;
    case 敌人产出翻倍:
      if (CurLevel()) once([&] { CurLevel()->doubleDrop = true; });
      break;
    default:
      if (card.IsUsedUp()) return;
      AddToTotal(card);
  }
  card.SetUsedTimes(card.UsedTimes() + 1);
}

void AgentMgr::AddToTotal(const FightAddition& card) {
  using enum FightAdditionType;
  const bool isFactor = card.type == 敌人伤害降低 || card.type == 敌人血量降低;
  // Factors start at 1 and multiply, sums start at 0 and add: two cards of 20 give 0.8 * 0.8 =
  // 0.64 for enemy damage, but 40 for an additive type.
  const float before = fightAddTotalDic.ValueOr(card.type, isFactor ? 1 : 0);
  fightAddTotalDic[card.type] = isFactor ? before * (1 - card.value / 100) : before + card.value;
}

void AgentMgr::HealBy(const FightAddition& card) const {
  if (player) player->AddHp(PlayerMaxHp() * card.value / 100);
}

AgentRewardEntity AgentMgr::GetGoldboxReward() const {
  // Apply pays before it raises the count, so the box being opened does not yet count as opened.
  // Raising the count first would make the first box random.
  const auto isOpened = [](const FightAddition* card) {
    return card->type == FightAdditionType::神秘宝箱 && card->UsedTimes() > 0;
  };
  return kGoldBoxes[std::ranges::any_of(FightCards(), isOpened) ? Random().Index(kGoldBoxes.size()) : 0];
}

void AgentMgr::TryRestoreHpHurt() {
  for (FightAddition* const card : FightCards()) {
    // Health is asked for again at each card, so a second one is kept if the first healed enough.
    if (!IsUnused(*card, FightAdditionType::低血量时自动回复血量) || !player || !player->IsLowOnHp()) continue;
    card->SetUsedTimes(1);
    HealBy(*card);
  }
}

bool AgentMgr::TryRestoreHpDie() {
  for (FightAddition* const card : FightCards()) {
    if (!IsUnused(*card, FightAdditionType::血量为0恢复所有血量) || !player) continue;
    card->SetUsedTimes(1);
    player->AddHpAll();
    // One card is spent at a time; others wait for the next fatal hit.
    return true;
  }
  return false;
}

std::shared_ptr<WeaponTrial> AgentMgr::GetWeaponTrial() const {
  for (auto card = AgentCardList.rbegin(); card != AgentCardList.rend(); ++card) {
    if (auto trial = std::dynamic_pointer_cast<WeaponTrial>(*card)) return trial;
  }
  return nullptr;
}

int AgentMgr::GetCardCollectedAmount(FightAdditionType type, CardQuality quality) const {
  const auto matches = [&](const FightAddition* card) { return card->type == type && card->quality == quality; };
  return static_cast<int>(std::ranges::count_if(FightCards(), matches));
}

bool AgentMgr::CheckCardInterval() const {
  const int interval = CardMgr::Instance().agentPurpleInterval;
  // Ids start at 0, so an interval of 5 picks ids 4 and 9. An interval of 0 turns this off and has
  // to be caught before the remainder is taken.
  return CurLevel() && interval != 0 && (CurLevel()->id + 1) % interval == 0;
}

AgentMgr::Cards AgentMgr::SortAgentCardList() const {
  // A copy is sorted because GetWeaponTrial relies on the order of collection. The stable sort
  // keeps that order among cards of equal quality.
  Cards cards = AgentCardList;
  std::ranges::stable_sort(cards, std::greater(), &CardEntity::quality);
  return cards;
}
