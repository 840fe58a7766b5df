/*
 * Checks the two windows shown before a mission, from the fixture's level up to the start of the
 * play. A test enters a mission, waits for its briefing, reads labels or picks a prop, and then
 * looks at the mission's state. Props chosen in the window are read back from the item manager,
 * which holds the level in use.
 */
#include "game/progression/GameItemManager.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/GuidPanel.h"
#include "game/ui/panels/MissionBiefingPanel.h"
#include "game/ui/panels/PreparePanel.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"
#include "tests/results/ResultWindows.h"

namespace {

using Briefing = ResultWindows;

TEST_F(Briefing, NamesNumberAndPriceAndItsButtonStartsThePlay) {
  struct Case {
    const char* mission;
    const char* number;
    const char* price;
  };
  // The second mission has no stage number, so its label must be empty and not keep the one left
  // by the first.
  for (const Case& shown : {Case{"Main_02_35", "2-35", "1"}, {"Main_02_38", "", "2"}}) {
    Enter(shown.mission);
    Await(PanelName::PreparePanel);
    EXPECT_EQ(TextOf(PanelName::PreparePanel, "com_desc/text_stagenumber"), shown.number);
    EXPECT_EQ(TextOf(PanelName::PreparePanel, "btn_execute/text_PowerNumber"), shown.price);
    // The level has one target and two extra tasks, which makes three goals and leaves the fourth
    // row hidden.
    EXPECT_TRUE(Child(PanelName::PreparePanel, "com_desc/goallabel3").IsShown());
    EXPECT_FALSE(Child(PanelName::PreparePanel, "com_desc/goallabel4").IsShown());
    EXPECT_TRUE(windows.GetPanelVisible(PanelName::ZhuangTaiLanWindow));

    Tap(PanelName::PreparePanel, "btn_execute");
    Advance(1);
    EXPECT_EQ(State(), MissionState::Sniping);
    EXPECT_FALSE(windows.GetPanelVisible(PanelName::PreparePanel));
    EXPECT_FALSE(windows.GetPanelVisible(PanelName::ZhuangTaiLanWindow));
  }
}

TEST_F(Briefing, TakesTheBestPropUnlessAnotherThatIsHeldIsChosen) {
  GameItemManager& props = GameItemManager::Instance();
  // Adds the difference to whatever is held, so that exactly 5 remain: with 3 at hand it adds 2.
  props.AddItem(GameItemType::Gps, 1, 5 - props.GetCountByLevel(GameItemType::Gps, 1));
  props.AddItem(GameItemType::Gps, 3, 2);
  Enter("Main_01_04");
  Await(PanelName::PreparePanel);
  EXPECT_EQ(props.GameItemCurLevel(GameItemType::Gps), 3);

  ui::List& levels = Child<ui::List>(PanelName::PreparePanel, "label_prop/list_propchoose");
  Tap(PanelName::PreparePanel, "label_prop/btn_gps");
  // This row can't be chosen: the list stays open and the level stays at 3. A touch beside the
  // list then closes it, again without a change.
  levels.Row(2).Click();
  EXPECT_TRUE(levels.IsShown());
  Tap(PanelName::PreparePanel, "ggraph_touch");
  EXPECT_FALSE(levels.IsShown());
  EXPECT_EQ(props.GameItemCurLevel(GameItemType::Gps), 3);

  Tap(PanelName::PreparePanel, "label_prop/btn_gps");
  // The rows don't run in the order of the levels: row 3 gives level 1, and the button then shows
  // the 5 held of it.
  levels.Row(3).Click();
  EXPECT_FALSE(levels.IsShown());
  EXPECT_EQ(props.GameItemCurLevel(GameItemType::Gps), 1);
  EXPECT_EQ(TextOf(PanelName::PreparePanel, "label_prop/btn_gps/text_number"), "5");
}

TEST_F(Briefing, TheCompactOneGivesTheFirstGpsAfterItsTip) {
  PassUpTo(6);
  Enter("Main_01_07");
  Await(PanelName::PreparePanel);
  windows.HidePanelNew(PanelName::PreparePanel);
  windows.ShowPanelNew(PanelName::MissionBiefingPanel);
  // Fetched before the tip and the guide open, so the click further down goes to this same object.
  const Ref<ui::Object> button = &Child(PanelName::MissionBiefingPanel, "btn_gps");
  Await(PanelName::GameTipWindow);
  Tap(PanelName::GameTipWindow, "label_gametip/btn_continue");
  EXPECT_TRUE(windows.GetPanelVisible(PanelName::GuidPanel));
  button->Click();
  Advance(1);
  // One click both equips the GPS and begins the mission, without a press of a start button.
  EXPECT_TRUE(MainController::Instance->GpsEquiped);
  EXPECT_EQ(State(), MissionState::Sniping);
}

}  // namespace
