/*
 * Follows the ways out of a paused or lost mission: going on, restarting and leaving. The fixture
 * counts the loads that begin, and the tests compare that count with the stamina spent, so a
 * refused or doubled press shows up in one of the two. Where a test goes on after a restart, it
 * drops the pending load before it plays again.
 */
#include "engine/base/Clock.h"
#include "game/progression/VariousTimesManager.h"
#include "game/ui/panels/FailPanel.h"
#include "game/ui/panels/FailedWindow.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/KillNodePanel.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/PauseWindow.h"
#include "game/ui/panels/StopPanel.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"
#include "tests/results/ResultWindows.h"

namespace {

using Pausing = ResultWindows;
using Failure = ResultWindows;

TEST_F(Pausing, ContinueBringsBackTimeAndHud) {
  Pause("Main_01_04");
  EXPECT_EQ(Time().Scale(), 0);
  EXPECT_EQ(windows.GetPanelObj(PanelName::FightPanel)->Alpha(), 0);
  windows.ShowPanelNew(PanelName::PauseWindow);
  // The second window hides the HUD as well. Closing it must not bring the HUD back while the
  // first is still open.
  windows.DestroyPanel(PanelName::PauseWindow);
  EXPECT_EQ(windows.GetPanelObj(PanelName::FightPanel)->Alpha(), 0) << "a second veil has lifted the first";
  Tap(PanelName::StopPanel, "btn_continue");
  Advance(1);
  EXPECT_EQ(State(), MissionState::Sniping);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_EQ(windows.GetPanelObj(PanelName::FightPanel)->Alpha(), 1);
  EXPECT_FALSE(windows.GetPanelVisible(PanelName::ZhuangTaiLanWindow));
}

TEST_F(Pausing, ARestartRightAfterQuitIsNotTaken) {
  Pause("Main_01_04");
  const int stamina = Stamina();
  Tap(PanelName::StopPanel, "btn_exit");
  // The second tap comes before the load of the first has begun. One load, of the menus, and
  // unchanged stamina show that it had no effect.
  Tap(PanelName::StopPanel, "btn_retry");
  ASSERT_TRUE(AdvanceUntil([this] { return loads > 0; }));
  EXPECT_EQ(loads, 1);
  EXPECT_EQ(LoadingSceneManager::Instance().loadType, SceneLoadType::Ui);
  EXPECT_EQ(Stamina(), stamina);
}

TEST_F(Pausing, ABossRestartsForTwoAndWithOneStaysPaused) {
  Pause("Main_01_37");
  EXPECT_EQ(TextOf(PanelName::StopPanel, "btn_retry/com_price/title"), "2");
  // One short of the price: nothing is loaded or taken, and the pause stays as it was so that the
  // player can choose again.
  SetStamina(1);
  Child(PanelName::StopPanel, "btn_retry").Click();
  EXPECT_EQ(loads, 0);
  EXPECT_EQ(State(), MissionState::Paused);
  EXPECT_TRUE(windows.GetPanelVisible(PanelName::StopPanel));

  SetStamina(2);
  windows.ShowPanelNew(PanelName::KillNodePanel);
  Child(PanelName::StopPanel, "btn_retry").Click();
  EXPECT_EQ(loads, 1);
  // With exactly the price at hand the restart goes through and leaves 0.
  EXPECT_EQ(Stamina(), 0);
  EXPECT_FALSE(windows.GetPanelVisible(PanelName::KillNodePanel));
}

TEST_F(Failure, SaysWhyAndKeepsANewPlayerOnHisWayForNothing) {
  // Nothing has been passed yet, so the retry must work with no stamina at all, and there is no
  // button to leave by.
  SetStamina(0);
  Lose("Main_01_02");
  EXPECT_EQ(TextOf(PanelName::NewFailPanel, "com_confirmgoal/text_reason"), "The wrong person is dead.");
  EXPECT_FALSE(Child(PanelName::NewFailPanel, "btn_exit").IsShown());
  Tap(PanelName::NewFailPanel, "btn_retry");
  EXPECT_EQ(loads, 1);
  EXPECT_TRUE(VariousTimesManager::Instance().canUseFreeGPS);
}

TEST_F(Failure, LaterARetryCostsStaminaAndTheMapIsOpen) {
  PassUpTo(3);
  const int stamina = Stamina();
  Lose("Main_01_04");
  Child(PanelName::NewFailPanel, "btn_retry").Click();
  EXPECT_EQ(Stamina(), stamina - 1);
  // Clears the way for the second loss. The count of loads isn't reset by it and stays at 1.
  DropLoad();

  Lose("Main_01_04");
  SetStamina(0);
  Child(PanelName::NewFailPanel, "btn_retry").Click();
  // Still the load of the first retry: without stamina the second one adds none. Leaving is free
  // and makes it 2.
  EXPECT_EQ(loads, 1);
  Child(PanelName::NewFailPanel, "btn_exit").Click();
  EXPECT_EQ(loads, 2);
  EXPECT_FALSE(Child(PanelName::NewFailPanel, "btn_retry").IsReachable());
  EXPECT_FALSE(MissionsManager::Instance().CheckMissionPass(1, 4));
}

TEST_F(Failure, TheClassicWindowGivesTheReasonOnceAndThenTheTip) {
  Lose("Main_01_02");
  // The same window is shown twice for one loss, and its text moves on from the reason to the
  // mission's tip.
  for (const char* textId : {"popup_lose_desc01", "Main_01_02_tip"}) {
    windows.ShowPanelNew(PanelName::FailedWindow);
    Advance(3);
    EXPECT_EQ(TextOf(PanelName::FailedWindow, "text_failure"), FairyUIBase::TranslateText(textId));
  }
}

TEST_F(Failure, TheOtherClassicWindowsRestartABossForOne) {
  PassUpTo(3);
  for (const auto& [window, button] :
       {std::pair(PanelName::FailPanel, "btn_retry"), std::pair(PanelName::PauseWindow, "btn_restart")}) {
    Play("Main_01_37");
    // Set anew in each round, so both windows start from 5 and must leave 4. The stop panel asks 2
    // for this same mission.
    SetStamina(5);
    windows.ShowPanelNew(window);
    Advance(1);
    Child(window, button).Click();
    EXPECT_EQ(Stamina(), 4);
    DropLoad();
  }
}

}  // namespace
