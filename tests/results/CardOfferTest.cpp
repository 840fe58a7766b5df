/*
 * Lays out a known set of cards over a briefing and checks how a choice reaches the mission. The
 * plan has to be in the card manager before the window opens, as the window is given nothing but
 * its style.
 */
#include "game/progression/CardMgr.h"
#include "game/ui/panels/RandomAttWindow.h"
#include "game/ui/records/RandomAttWindowItem.h"
#include "tests/results/ResultWindows.h"

namespace {

// The offer of cards, over the briefing of a special mission.
class CardOffer : public ResultWindows {
 protected:
  void Offer(std::vector<CardConf> cards, int style) {
    CardMgr::Instance().cardPlanList = {{.index = 1, .cards = std::move(cards)}};
    Enter("Special_01_01");
    windows.ShowPanelNew(PanelName::RandomAttWindow, std::make_shared<RandomAttWindowItem>(style));
    Advance(1);
  }
  // Cards are found by row, which needn't be the order they were offered in.
  ui::Panel& Card(int index) const { return Child<ui::List>(PanelName::RandomAttWindow, "list_ranAtt").Row(index); }
  bool IsFaceUp(int index) const { return Card(index).Child("lable_info").IsShown(); }
};

TEST_F(CardOffer, TheLastCardPickedGoesIntoTheMission) {
  Offer({{CardCategory::战斗加成, 3}, {CardCategory::战斗加成, 1}}, RandomAttWindowItem::kWhenPicked);
  EXPECT_FALSE(Child(PanelName::RandomAttWindow, "btn_start").IsShown() || IsFaceUp(0));
  // Finds the row of the card against damage by its text, which can be read while the card is
  // still face down.
  const int cover = Card(0).Child<ui::Text>("lable_info/text_num").GetText() == "-40%" ? 0 : 1;
  // Picks one, the other and the first again: with the cover in row 1 that is 1, 0, 1. The last
  // pick must win over both earlier ones.
  for (const int index : {cover, 1 - cover, cover}) {
    Tap(Card(index));
    Advance(1);
    EXPECT_TRUE(IsFaceUp(index));
  }
  EXPECT_EQ(Card(cover).Child<ui::Label>("lable_info").Title(), "They hit 40% softer");

  Tap(PanelName::RandomAttWindow, "btn_start");
  Frames();
  EXPECT_EQ(State(), MissionState::Sniping);
  EXPECT_TRUE(MainController::Instance->GetFightAdd(FightAdditionType::敌人伤害降低));
}

TEST_F(CardOffer, WithoutCardsTheMissionBegins) {
  Offer({}, RandomAttWindowItem::kOneByOne);
  EXPECT_FALSE(windows.GetPanelVisible(PanelName::RandomAttWindow));
  // Nobody has tapped anything here: with an empty plan the window leaves by itself and the play
  // starts.
  EXPECT_EQ(State(), MissionState::Sniping);
}

}  // namespace
