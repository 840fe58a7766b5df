/*
 * Deals the cards offered before a mission and those an agent picks from during a run. Before a
 * mission a fixed plan comes first, chosen by how often the player has selected a card; without
 * one, cards are drawn at random from copies of the configured lists. The agent's deal filters
 * `agentFightList` by use and by the cards already held, sorts it into pools by quality and draws
 * a quality and then a card for each slot. Both draw through `DrawCard`, which takes a card out of
 * its pool so that it can't be dealt twice.
 */
#include "game/progression/CardMgr.h"

#include <algorithm>
#include <map>

#include "engine/base/Log.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/AgentCardEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/UPlayerUtils.h"

namespace {

// Each mission type has a counter of its own, and `GetCardPlan` follows it.
std::string SelectionsKey(MissionType type) { return Format("Card_Select_Times_{0}", type); }

// Moves a card from the pool to the deal. Null if there is none left.
template <class Card, class Weight>
std::shared_ptr<Card> DrawCard(CardMgr::Pool<Card>& pool, CardList& deal, Weight weightOf) {
  // An empty pool leaves the deal as it is, so a deal can end up with fewer cards than slots.
  if (pool.empty()) return nullptr;
  std::vector<int> weights;
  for (const auto& card : pool) weights.push_back(weightOf(*card));
  // The weights stand in the order of the pool, so the place drawn among them is also the card's
  // place. The pointer is copied before the erase, which invalidates the iterator.
  const auto place = pool.begin() + GameUtil::Odds(weights);
  std::shared_ptr<Card> drawn = *place;
  deal.push_back(drawn);
  pool.erase(place);
  return drawn;
}

constexpr auto kEvenly = [](const auto&) { return 1; };
constexpr auto kByOdds = [](const auto& card) { return card.odds; };

template <class Card>
std::shared_ptr<CardEntity> CardAt(const CardMgr::Pool<Card>& pool, int index) {
  return index >= 0 && index < std::ssize(pool) ? pool[index] : nullptr;
}

// "3,60|19,40"
std::vector<FightAddition::RelateSet> ParseRelations(std::string_view text) {
  // The example gives two relations: card 3 adds 60 to the odds and card 19 adds 40.
  std::vector<FightAddition::RelateSet> relations;
  if (text.empty()) return relations;
  for (const std::string_view relation : SplitViews(text, '|')) {
    const std::vector<std::string_view> parts = SplitViews(relation, ',');
    if (parts.size() < 2) throw std::runtime_error(Format("the relation \"{0}\" has no odds", relation));
    relations.push_back({.id = ParseInt(parts[0]), .oddsAdd = ParseInt(parts[1])});
  }
  return relations;
}

// In the next room.
WeaponType GunOfAgent() {
  const std::shared_ptr<WeaponTrial> loan = AgentMgr::Instance().GetWeaponTrial();
  // A loan that is used up goes back before the next room, so the player's own weapon counts then.
  if (loan && !loan->IsUsedUp()) return WeaponManager::GetWeaponType(ToText(loan->id));
  return WeaponManager::Instance().curWeaponData->WeaponTypeGet();
}

bool HasForGood(FightAdditionType type) {
  // The list can hold other kinds of card, hence the cast. A disposable card is ignored, because
  // its effect ends with the next card and a lasting one of its type is still worth having.
  return std::ranges::any_of(AgentMgr::Instance().AgentCardList, [type](const auto& card) {
    const auto* const addition = dynamic_cast<const FightAddition*>(card.get());
    return addition && addition->type == type && !addition->disposable;
  });
}

// Nobody is glad of a plaster without a wound.
bool IsOfUse(const FightAddition& card) {
  constexpr float kHardlyHurt = 0.9f;
  const AgentMgr& agent = AgentMgr::Instance();
  const bool isShieldWorn = agent.PlayerCurShield() < agent.PlayerMaxShield();
  switch (card.type) {
    // With a maximum of 200, health of 170 makes a healing card useful and 190 doesn't. At full
    // health it is still of use if the shield is worn and the player holds the card that links
    // health and shield.
    case FightAdditionType::立即回复血量:
      return agent.playerCurHp < kHardlyHurt * AgentMgr::PlayerMaxHp() ||
             (isShieldWorn && HasForGood(FightAdditionType::血量护盾转化));
    case FightAdditionType::护盾恢复: return isShieldWorn;
    // One of these is as good as two.
    case FightAdditionType::子弹无限:
    case FightAdditionType::子弹范围伤害:
    case FightAdditionType::血量护盾转化:
    case FightAdditionType::伤害必暴击: return !HasForGood(card.type);
    case FightAdditionType::狙击枪伤害提升:
    // Cards for one sort of gun are offered only if the agent will carry that gun in the next
    // room.
    case FightAdditionType::狙击枪概率范围伤害: return GunOfAgent() == WeaponType::Sniper;
    case FightAdditionType::火箭筒伤害提升:
    case FightAdditionType::火箭筒伤害范围提升: return GunOfAgent() == WeaponType::Special;
    default: return true;
  }
}

// These types count as one group in `AreOfAKind`, so a hand has at most one of them.
bool OnlyPays(FightAdditionType type) {
  switch (type) {
    case FightAdditionType::钞票掉落增加:
    case FightAdditionType::钞票掉落:
    case FightAdditionType::钻石掉落:
    case FightAdditionType::代币掉落:
    case FightAdditionType::神秘宝箱:
    case FightAdditionType::敌人产出翻倍: return true;
    default: return false;
  }
}

// Between such two there is nothing to choose.
bool AreOfAKind(const FightAddition& one, const FightAddition& other) {
  return one.type == other.type || (OnlyPays(one.type) && OnlyPays(other.type));
}

std::shared_ptr<FightAddition> CardOfRow(const AgentCardEntity& row) {
  // The table gives type and quality as numbers, so the order of both enums is part of its format:
  // a value moved in the enum changes what existing rows mean.
  auto card = std::make_shared<FightAddition>(static_cast<FightAdditionType>(row.type), row.value);
  card->quality = static_cast<CardQuality>(row.quality);
  card->url = row.url;
  card->odds = row.odds;
  card->disposable = row.disposable;
  card->relatesSet = ParseRelations(row.relateSet);
  card->cardType = row.cardType;
  card->cardDesc = row.cardDesc;
  card->showOn = row.showOn;
  return card;
}

}  // namespace

// ---- The offer before a mission

CardList CardMgr::GetCards(MissionType type) const {
  // A plan takes precedence over the random draw. It is shuffled too, so its order doesn't show in
  // the offer.
  if (const CardPlan* const plan = GetCardPlan()) return GameUtil::Shuffle(ParseCardPlan(*plan));
  if (type == MissionType::Target) return GameUtil::Shuffle(DrawForTarget());
  if (type == MissionType::Special) return GameUtil::Shuffle(DrawForSpecial());
  return {};
}

const CardPlan* CardMgr::GetCardPlan() const {
  const MissionType type = GameController::Instance().missionType;
  if (type != MissionType::Special && type != MissionType::Target) return nullptr;
  const std::vector<CardPlan>& plans = type == MissionType::Special ? cardPlanList : cardPlanList2;
  // The plan sought is that of the coming selection: after 0 selections index 1, after 1 index 2.
  // The search runs from the back, so of two plans with the same index the later one wins. The
  // pointer leads into the member list and lasts as long as that is unchanged.
  const auto last = std::ranges::find(plans.rbegin(), plans.rend(), GetCardSelectedTimes(type) + 1, &CardPlan::index);
  return last == plans.rend() ? nullptr : &*last;
}

CardList CardMgr::ParseCardPlan(const CardPlan& plan) const {
  CardList cards;
  for (const auto& [category, index] : plan.cards) {
    const auto card = category == CardCategory::武器试用   ? CardAt(weaponTrialList, index)
                      : category == CardCategory::战斗加成 ? CardAt(fightAddList, index)
                                                           : CardAt(settlementAddList, index);
    // A wrong entry costs its own slot, and the rest of the plan is still dealt.
    if (card) {
      cards.push_back(card);
    } else {
      Log::Error("Card plan {0} names card {1} of {2}, which is not there", plan.index, index, category);
    }
  }
  return cards;
}

CardList CardMgr::DrawForTarget() const {
  // The draw removes cards, so it works on a copy of the list. The cards themselves are shared
  // with it.
  Pool<WeaponTrial> trials = weaponTrialList;
  CardList cards;
  for (int slot = 0; slot < cardNum; ++slot) DrawCard(trials, cards, kEvenly);
  return cards;
}

CardList CardMgr::DrawForSpecial() const {
  Pool<WeaponTrial> trials = weaponTrialList;
  std::erase_if(trials, [](const auto& trial) { return !CheckWeaponTrialAble(*trial); });
  Pool<FightAddition> fights = fightAddList;
  Pool<SettlementAddition> settlements = settlementAddList;

  CardList cards;
  for (int slot = 0; slot < cardNum; ++slot) {
    // The first slot is always for a weapon trial. For the others `cardsOdds` decides, and its
    // entries must follow the order of `CardCategory`, since the place drawn is cast to it. If the
    // chosen pool is empty, no other category steps in.
    switch (slot == 0 ? CardCategory::武器试用 : static_cast<CardCategory>(GameUtil::Odds(cardsOdds))) {
      case CardCategory::武器试用: DrawCard(trials, cards, kEvenly); break;
      case CardCategory::战斗加成: DrawCard(fights, cards, kByOdds); break;
      default: DrawCard(settlements, cards, kByOdds);
    }
  }
  return cards;
}

bool CardMgr::CheckWeaponTrialAble(const WeaponTrial& trial) {
  const WeaponEntity* const weapon = ConfigManager::Instance().GetWeaponEntity(ToText(trial.id));
  const int chapter = CampaignRoute::FarthestChapter();
  // If the farthest chapter is 3, weapons of level 3 and 4 qualify, but not 2 or 5. An id without
  // a row in the weapon table never does.
  return weapon && (weapon->level == chapter || weapon->level == chapter + 1);
}

int CardMgr::GetCardSelectedTimes(MissionType type) { return UPlayerUtils::GetInt(SelectionsKey(type)); }

void CardMgr::RegisterCardSelectedTimes(MissionType type) {
  UPlayerUtils::Save(SelectionsKey(type), GetCardSelectedTimes(type) + 1);
}

void CardMgr::SelectCard(std::shared_ptr<CardEntity> card) {
  CardSelected = std::move(card);
  const MissionType type = GameController::Instance().missionType;
  // Counting the selection moves `GetCardPlan` on to the next plan. Main and Tower missions keep
  // no count.
  if (type != MissionType::Main && type != MissionType::Tower) RegisterCardSelectedTimes(type);
}

bool CardMgr::PlaysWithOneCard() {
  const MissionType type = GameController::Instance().missionType;
  return IsMainOrSpecial(type) || type == MissionType::Target || type == MissionType::Tower;
}

// ---- The agent's cards

void CardMgr::OnCreate() {
  try {
    // Relations name a card by its place in this list, so the rows are added in the table's order
    // and none may be left out in between. A row that can't be parsed ends the loading; the cards
    // before it stay, at their right places.
    for (const AgentCardEntity& row : ConfigManager::Instance().lstAgentCardEntity) {
      agentFightList.push_back(CardOfRow(row));
    }
  } catch (const std::runtime_error& error) {
    Log::Error("Init AgentCards Ex:{0}", error.what());
  }
}

CardList CardMgr::GetAgentCardsFight(bool byAD) const {
  std::map<CardQuality, Pool<FightAddition>> pools;
  for (const auto& card : agentFightList) {
    if (IsOfUse(*card) && CheckFaRequirement(*card)) pools[card->quality].push_back(card);
  }
  // This many slots, from the first on, are sure to ask for purple or better.
  const int purpleSlots = byAD ? agentPurpleByAD : AgentMgr::Instance().CheckCardInterval() ? 1 : 0;

  CardList hand;
  for (int slot = 0; slot < cardNum; ++slot) {
    const CardQuality least = slot < purpleSlots ? CardQuality::紫色 : CardQuality::蓝色;
    // The larger of the drawn quality and the slot's minimum counts, so a drawn gold stays gold in
    // a purple slot. This needs `CardQuality` to rise from blue to gold. A quality without cards
    // gets an empty pool here, and the slot is then skipped.
    const auto drawn = DrawCard(pools[std::max(GetAgentCardQuality(), least)], hand,
                                [this](const FightAddition& card) { return GetRealOdds(card); });
    if (!drawn) continue;
    for (auto& [quality, pool] : pools) {
      // The drawn card's kin leave the pools of all qualities, or the hand could hold the same
      // bonus in blue and in gold.
      std::erase_if(pool, [&drawn](const auto& card) { return AreOfAKind(*card, *drawn); });
    }
  }
  // The sure purple cards were drawn first; shuffling hides which slots they had.
  return GameUtil::ShuffleNew(hand);
}

CardQuality CardMgr::GetAgentCardQuality() const {
  if (agentQualityList.empty()) return CardQuality::蓝色;
  const AgentLevel* const level = AgentMgr::Instance().CurLevel();
  // Entries are looked up by the level's id plus one: id 4 takes the entry with `time` 5, and
  // without a level it is 1. If no entry matches, the last one applies.
  const auto own = std::ranges::find(agentQualityList, level ? level->id + 1 : 1, &AgentQuality::time);
  std::vector<int> weights;
  for (const QualityOdds& quality : (own == agentQualityList.end() ? agentQualityList.back() : *own).oddsList) {
    weights.push_back(quality.odds);
  }
  // The place drawn is the quality itself, so each `oddsList` must run in the order of
  // `CardQuality`.
  return static_cast<CardQuality>(GameUtil::Odds(weights));
}

int CardMgr::CollectedOf(const FightAddition::RelateSet& relation) const {
  // A relation to a card that isn't in the list counts as none held.
  if (relation.id < 0 || relation.id >= std::ssize(agentFightList)) return 0;
  const FightAddition& related = *agentFightList[relation.id];
  // Type and quality must both match: a blue card doesn't count for a relation to the gold one of
  // its type.
  return AgentMgr::Instance().GetCardCollectedAmount(related.type, related.quality);
}

bool CardMgr::CheckFaRequirement(const FightAddition& card) const {
  // One related card in hand is enough, however many relations there are.
  return card.relatesSet.empty() ||
         std::ranges::any_of(card.relatesSet, [this](const auto& relation) { return CollectedOf(relation) > 0; });
}

int CardMgr::GetRealOdds(const FightAddition& card) const {
  // Odds of zero stay zero, whatever related cards are held.
  if (card.odds == 0) return 0;
  int odds = card.odds;
  // Odds of 20 with the relation "3,60" become 140 when two of card 3 are held.
  for (const FightAddition::RelateSet& relation : card.relatesSet) odds += CollectedOf(relation) * relation.oddsAdd;
  return odds;
}

std::shared_ptr<WeaponTrial> CardMgr::GetAgentCardWeapon(std::string_view id) const {
  // A weapon asked for by id is returned without comparing its damage. With an empty id, the
  // choice is random among those that clearly beat the player's own.
  if (!id.empty()) {
    const auto lent = std::ranges::find(agentWeaponList, ParseInt(id), &WeaponTrial::id);
    return lent == agentWeaponList.end() ? nullptr : *lent;
  }
  Pool<WeaponTrial> worthIt = agentWeaponList;
  std::erase_if(worthIt, [](const auto& trial) { return !BeatsOwnWeapon(*trial); });
  return worthIt.empty() ? nullptr : worthIt[GameUtil::GetRandom(0, static_cast<int>(worthIt.size()))];
}

bool CardMgr::BeatsOwnWeapon(const WeaponTrial& trial) {
  constexpr float kClearly = 1.2f;
  const WeaponManager& weapons = WeaponManager::Instance();
  const auto lent = weapons.InitWeaponData(ToText(trial.id), trial.level);
  // Against own damage of 100, a loan with 110 is turned down and one with 130 accepted. If no
  // data can be made for the weapon, it isn't offered.
  return lent && lent->weaponProperty->damage >= kClearly * weapons.GetCurWeaponProperty().damage;
}

CardMgr::Pool<FightAddition> CardMgr::GetBuffEntity(const CardList& cards) {
  Pool<FightAddition> buffs;
  for (const auto& card : cards) {
    const auto buff = std::dynamic_pointer_cast<FightAddition>(card);
    if (!buff || !buff->showOn || buff->IsUsedUp()) continue;
    // Of several cards with the same type the first in the list stands for all, so the strip shows
    // each type once.
    if (std::ranges::count(buffs, buff->type, &FightAddition::type) == 0) buffs.push_back(buff);
  }
  return buffs;
}
