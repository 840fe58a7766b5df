#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/core/MissionType.h"
#include "game/progression/CardEntity.h"

class MissionCtrl;

NAMED_ENUM(CardCategory,
           武器试用,   // a weapon trial
           战斗加成,   // a fight addition
           结算加成);  // a settlement addition

struct CardConf {
  CardCategory category = CardCategory::武器试用;
  int index = 0;  // in that pool

  DESCRIBE(CardConf, (), category, index)
};

// An offer that is laid down instead of drawn.
struct CardPlan {
  int index = 0;  // which of the player's offers it is, from 1
  std::vector<CardConf> cards;

  DESCRIBE(CardPlan, (), index, cards)
};

struct QualityOdds {
  CardQuality quality = CardQuality::蓝色;  // for the reader: its place in the list counts
  int odds = 0;

  DESCRIBE(QualityOdds, (), quality, odds)
};

struct AgentQuality {
  int time = 0;  // the level of the run that it serves, from 1
  std::vector<QualityOdds> oddsList;

  DESCRIBE(AgentQuality, (), time, oddsList)
};

// Deals the cards: the offer before a mission, and the agent's hand before each of his fights. What it deals are the
// pools' own cards, so whoever keeps one makes a copy. A pool that runs dry makes the deal shorter.
class CardMgr : public TSingleton<CardMgr> {
 public:
  template <class Card>
  using Pool = std::vector<std::shared_ptr<Card>>;

  // ---- Authored

  int cardNum = 3;  // of an offer or a hand
  Pool<WeaponTrial> weaponTrialList;
  Pool<FightAddition> fightAddList;
  Pool<SettlementAddition> settlementAddList;
  std::vector<int> cardsOdds;           // of those three pools, for a special mission's cards after the first
  std::vector<CardPlan> cardPlanList;   // of special missions
  std::vector<CardPlan> cardPlanList2;  // of target practice
  Pool<WeaponTrial> agentWeaponList;
  std::vector<AgentQuality> agentQualityList;  // the last serves all levels that have none of their own
  int agentPurpleByAD = 2;                     // so many cards of a hand for a video are purple at least
  int agentPurpleInterval = 3;                 // and so is one card at every so many levels

  // ---- The offer before a mission

  std::shared_ptr<CardEntity> CardSelected;

  CardList GetCards(MissionType type) const;
  static int GetCardSelectedTimes(MissionType type);
  void SelectCard(std::shared_ptr<CardEntity> card);
  // Hands a copy of the selected card to the mission, in the modes that play with one.
  void EquipCard(MissionCtrl& mission);

  // ---- The agent's cards

  Pool<FightAddition> agentFightList;  // the table AgentCard

  void OnCreate() override;
  // A hand for the run's present level. One that is dealt for a video is better.
  CardList GetAgentCardsFight(bool byAD) const;
  // An empty id draws one that beats the player's own weapon. Null if there is none.
  std::shared_ptr<WeaponTrial> GetAgentCardWeapon(std::string_view id) const;
  static bool BeatsOwnWeapon(const WeaponTrial& trial);
  // Those that the HUD lists: one of each type.
  static Pool<FightAddition> GetBuffEntity(const CardList& cards);

  // ---- Texts and pictures. Each is empty for a card that has none.

  // "+12.5%", "-2s".
  static std::string BagCardValueGet(const FightAddition& card);
  static std::string GetCardValueDesc(const CardEntity* card);
  static std::string BagwindowCardDesc(const FightAddition& card);
  static std::string AgentCardDesc(const CardEntity* card);
  // Behind a card's icon, and around a whole card.
  static std::string GetUrl(CardQuality quality);
  static std::string GetCardUrl(CardQuality quality);

 private:
  const CardPlan* GetCardPlan() const;
  CardList ParseCardPlan(const CardPlan& plan) const;
  CardList DrawForTarget() const;
  CardList DrawForSpecial() const;
  static bool CheckWeaponTrialAble(const WeaponTrial& trial);
  static void RegisterCardSelectedTimes(MissionType type);
  static bool PlaysWithOneCard();

  CardQuality GetAgentCardQuality() const;
  // Of the cards that the relation points at; 0 if it points at none.
  int CollectedOf(const FightAddition::RelateSet& relation) const;
  bool CheckFaRequirement(const FightAddition& card) const;
  int GetRealOdds(const FightAddition& card) const;

  DESCRIBE(CardMgr, (Component), cardNum, weaponTrialList, fightAddList, settlementAddList, cardsOdds, cardPlanList,
           cardPlanList2, agentWeaponList, agentQualityList, agentPurpleByAD, agentPurpleInterval)
};
