/*
 * Pays a won mission when the window opens, then plays its goals line by line. DoShowAnimation
 * fills in the coins, while OnLanguageChange writes the captions into the same three lines.
 * Continue leads to PanelClose and from there to the menus or the next opening mission.
 */
#include "attic/results/VictoryPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/PlayerLevelUpgrade.h"
#include "game/mission/MissionDirector.h"
#include "game/results/CaptionView.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/LevelUpPanel.h"
#include "game/ui/records/LevelUpItem.h"

namespace {

constexpr float kTipDelay = 1;

std::vector<std::string> VictoryLines() { return {"com_main", "com_second", "com_third"}; }

}  // namespace

void VictoryPanel::OnInit() {
  PassWindow::OnInit();
  GetChild("btn_continue").SetClick([this] { Continue(&PanelClose); });
  // The effect hangs on a mark inside the transition, so the hook must be in place before
  // DoShowAnimation plays it.
  GetTransition("showFlash").SetHook("first", [this] {
    ShowEffect("ggraph_mode1", "particles/UI/UI_jinsexuanguangtiao");
  });
}

void VictoryPanel::OnAddEvent() {
  EngineNotifications::PlayerLevelUpgrade.Add(
      this, [](int level) { ShowPanel(PanelName::LevelUpPanel, std::make_shared<LevelUpItem>(level)); });
}

void VictoryPanel::DoShowAnimation() {
  PassWindow::DoShowAnimation();
  MissionDirector* const mission = MissionDirector::Current();
  // The pay is worked out before the pass is recorded, as in SuccessWindow. Without a mission an
  // empty Payout fills the texts.
  const Payout payout = mission ? mission->Pay() : Payout();
  if (mission) mission->RecordPass();
  // Captures nothing of the panel, so it can run after the panel has closed.
  After(Wait::Seconds(kTipDelay), [] {
    GuidManager& guide = GuidManager::Instance();
    if (CampaignId() == "Main_01_01") guide.ShowGameTipOnce("tip003");
    if (CampaignId() == "Main_01_03") guide.ShowGameTipOnce("tip004");
  });

  GetChild<ui::Text>("com_main/com_reward/text_number").SetText(Format("+{0}", payout.mission));
  GetChild<ui::Text>("com_mainreward/text_number").SetText(Format("+{0}", payout.bonus));
  for (const std::string& name : VictoryLines()) {
    ui::Panel& line = GetChild(name);
    // Page 0 of completeType plays "yes", any other page "no".
    line.GetTransition(line.GetController("completeType").Page() == 0 ? "yes" : "no").Play();
  }
  GetTransition("showFlash").Play();
}

void VictoryPanel::OnLanguageChange() {
  CaptionView::PresentOutcome(MissionCaption::Current(), *mainUI, VictoryLines(), /*goalReached=*/true);
}

void VictoryPanel::PanelClose() {
  // Must be set before the next line leaves this scene.
  if (HasJustFinishedOpening()) FairyUIManager::Instance().tiaoZhuanType = TiaoZhuanType::GameToBuyGun;
  GoOnToGunListOrMap();
}
