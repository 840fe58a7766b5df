#include "engine/base/Clock.h"
#include "game/progression/VariousTimesManager.h"
#include "tests/results/ResultWindows.h"

namespace {

using Pausing = ResultWindows;
using Failure = ResultWindows;

TEST_F(Pausing, ContinueBringsBackTimeAndHud) {
  Pause("Main_01_04");
  EXPECT_EQ(Time().Scale(), 0);
  EXPECT_EQ(windows.GetPanelObj(FightPanel)->Alpha(), 0);
  windows.ShowPanelNew(PauseWindow);
  windows.DestroyPanel(PauseWindow);
  EXPECT_EQ(windows.GetPanelObj(FightPanel)->Alpha(), 0) << "a second veil has lifted the first";
  Tap(StopPanel, "btn_continue");
  Advance(1);
  EXPECT_EQ(State(), MissionState::Sniping);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_EQ(windows.GetPanelObj(FightPanel)->Alpha(), 1);
  EXPECT_FALSE(windows.GetPanelVisible(ZhuangTaiLanWindow));
}

TEST_F(Pausing, ARestartRightAfterQuitIsNotTaken) {
  Pause("Main_01_04");
  const int stamina = Stamina();
  Tap(StopPanel, "btn_exit");
  Tap(StopPanel, "btn_retry");
  ASSERT_TRUE(AdvanceUntil([this] { return loads > 0; }));
  EXPECT_EQ(loads, 1);
  EXPECT_EQ(LoadingSceneManager::Instance().loadType, SceneLoadType::Ui);
  EXPECT_EQ(Stamina(), stamina);
}

TEST_F(Pausing, ABossRestartsForTwoAndWithOneStaysPaused) {
  Pause("Main_01_37");
  EXPECT_EQ(TextOf(StopPanel, "btn_retry/com_price/title"), "2");
  SetStamina(1);
  Child(StopPanel, "btn_retry").Click();
  EXPECT_EQ(loads, 0);
  EXPECT_EQ(State(), MissionState::Paused);
  EXPECT_TRUE(windows.GetPanelVisible(StopPanel));

  SetStamina(2);
  windows.ShowPanelNew(KillNodePanel);
  Child(StopPanel, "btn_retry").Click();
  EXPECT_EQ(loads, 1);
  EXPECT_EQ(Stamina(), 0);
  EXPECT_FALSE(windows.GetPanelVisible(KillNodePanel));
}

TEST_F(Failure, SaysWhyAndKeepsANewPlayerOnHisWayForNothing) {
  SetStamina(0);
  Lose("Main_01_02");
  EXPECT_EQ(TextOf(NewFailPanel, "com_confirmgoal/text_reason"), "The wrong person is dead.");
  EXPECT_FALSE(Child(NewFailPanel, "btn_exit").IsShown());
  Tap(NewFailPanel, "btn_retry");
  EXPECT_EQ(loads, 1);
  EXPECT_TRUE(VariousTimesManager::Instance().canUseFreeGPS);
}

TEST_F(Failure, LaterARetryCostsStaminaAndTheMapIsOpen) {
  PassUpTo(3);
  const int stamina = Stamina();
  Lose("Main_01_04");
  Child(NewFailPanel, "btn_retry").Click();
  EXPECT_EQ(Stamina(), stamina - 1);
  DropLoad();

  Lose("Main_01_04");
  SetStamina(0);
  Child(NewFailPanel, "btn_retry").Click();
  EXPECT_EQ(loads, 1);
  Child(NewFailPanel, "btn_exit").Click();
  EXPECT_EQ(loads, 2);
  EXPECT_FALSE(Child(NewFailPanel, "btn_retry").IsReachable());
  EXPECT_FALSE(MissionsManager::Instance().CheckMissionPass(1, 4));
}

TEST_F(Failure, TheClassicWindowGivesTheReasonOnceAndThenTheTip) {
  Lose("Main_01_02");
  for (const char* textId : {"popup_lose_desc01", "Main_01_02_tip"}) {
    windows.ShowPanelNew(FailedWindow);
    Advance(3);
    EXPECT_EQ(TextOf(FailedWindow, "text_failure"), FairyUIBase::TranslateText(textId));
  }
}

TEST_F(Failure, TheOtherClassicWindowsRestartABossForOne) {
  PassUpTo(3);
  for (const auto& [window, button] : {std::pair(FailPanel, "btn_retry"), std::pair(PauseWindow, "btn_restart")}) {
    Play("Main_01_37");
    SetStamina(5);
    windows.ShowPanelNew(window);
    Advance(1);
    Child(window, button).Click();
    EXPECT_EQ(Stamina(), 4);
    DropLoad();
  }
}

}  // namespace
