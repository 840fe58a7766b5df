/*
 * Draws card offers for the mission types and carries a chosen card into a running mission. Plans
 * decide the early offers; later ones are drawn from the lists and weights in CardMgr, which the
 * tests change directly. The mission type lives in GameController and has to be set before a card
 * is equipped.
 */
#include "game/progression/CardMgr.h"

#include <gmock/gmock.h>

#include <set>

#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"
#include "tests/support/GameTest.h"

namespace {

class CardOffers : public testing::Test, public GameTest {
 protected:
  CardOffers() { Frames(); }

  static CardMgr& Cards() { return CardMgr::Instance(); }
  static CardList Offer(MissionType type) {
    // The type is stored as well as passed, because EquipCard takes no type and goes by the
    // controller's.
    GameController::Instance().missionType = type;
    return Cards().GetCards(type);
  }
  static std::multiset<int> WeaponsOf(const CardList& offer) {
    // A multiset keeps duplicates, so a weapon offered twice in one hand would show.
    std::multiset<int> ids;
    for (const auto& card : offer) {
      if (const auto trial = std::dynamic_pointer_cast<WeaponTrial>(card)) ids.insert(trial->id);
    }
    return ids;
  }
};

TEST_F(CardOffers, PlansServeTheFirstOffersAndTheCountOutlivesTheGame) {
  EXPECT_EQ(WeaponsOf(Offer(MissionType::Target)), (std::multiset{103, 108, 111}));
  Cards().cardPlanList2.push_back({.index = 1, .cards = {{CardCategory::武器试用, 1}}});
  EXPECT_EQ(WeaponsOf(Offer(MissionType::Target)), std::multiset{108}) << "the later plan holds";

  Cards().SelectCard(Offer(MissionType::Target).front());
  // Were the count lost here, the plans would serve the same first weapons again and the set below
  // would stay small.
  Restart();
  std::set<int> seen;
  for (int i = 0; i < 40; ++i) {
    const std::multiset<int> offered = WeaponsOf(Offer(MissionType::Target));
    EXPECT_EQ(std::set(offered.begin(), offered.end()).size(), 3u);
    seen.insert(offered.begin(), offered.end());
  }
  EXPECT_EQ(seen.size(), Cards().weaponTrialList.size());
  EXPECT_THAT(Offer(MissionType::Main), testing::IsEmpty());
}

TEST_F(CardOffers, ASpecialMissionOffersAFittingWeaponAndDrawsTheRestByWeight) {
  Cards().cardsOdds = {0, 1, 1};
  // A weight of 0 must keep this card out of all forty offers.
  Cards().fightAddList.front()->odds = 0;
  for (int i = 0; i < 40; ++i) {
    const CardList offer = Offer(MissionType::Special);
    EXPECT_EQ(std::set(offer.begin(), offer.end()).size(), 3u);
    EXPECT_THAT(WeaponsOf(offer), testing::ElementsAre(testing::Lt(110)));
    EXPECT_THAT(offer, testing::Not(testing::Contains(Cards().fightAddList.front())));
  }
}

TEST_F(CardOffers, TheMissionGetsACopyInTheModesThatPlayWithOneCard) {
  PlayMission("Main_01_04");
  MissionCtrl& mission = *MissionCtrl::Current();
  GameController::Instance().missionType = MissionType::Pvp;
  Cards().SelectCard(Cards().fightAddList[1]);
  Cards().EquipCard(mission);
  EXPECT_FALSE(mission.CardEquiped);

  GameController::Instance().missionType = MissionType::Main;
  Cards().EquipCard(mission);
  // By now the selection has been used up. The second call must leave the mission's card as it is
  // rather than clear it.
  Cards().EquipCard(mission);
  EXPECT_FALSE(Cards().CardSelected);
  // The mission holds its own copy, so changes to it cannot reach the shared list.
  EXPECT_NE(mission.CardEquiped, Cards().fightAddList[1]);
  ASSERT_TRUE(mission.GetFightAdd(FightAdditionType::自身伤害提升));
  EXPECT_EQ(mission.GetFightAdd(FightAdditionType::自身伤害提升)->value, 50);
}

TEST_F(CardOffers, ValuesAreWrittenByTheirForm) {
  FightAddition card(FightAdditionType::无敌时间, 1.5f);
  std::vector<std::string> written;
  // The card's own field is the loop counter. The range runs past the forms 1 to 7 at both ends.
  for (card.cardType = -1; card.cardType <= 8; ++card.cardType) written.push_back(CardMgr::GetCardValueDesc(&card));
  EXPECT_THAT(written, testing::ElementsAre("", "", "+1.5%", "-1.5%", "+1.5", "-1.5", "1.5", "+1.5s", "-1.5s", ""));
}

}  // namespace
