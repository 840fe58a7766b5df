/*
 * Offers the fallen agent a revival for a video or for diamonds, or the way out of the run.
 * RunExit tells how many revivals are left, while AgentMgr's playerRePlayTime sets the price in
 * diamonds. Both offers lead to RunExit::Revive.
 */
#include "game/modes/agent/windows/AgentFailedWindow.h"

#include <array>

#include "engine/ui/Ui.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/results/run/RunExit.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/ActivityWindow.h"
#include "game/ui/pieces/PriceButton.h"

void AgentFailedWindow::OnInit() {
  RunResultWindow::OnInit();
  GetChild("btn_re").SetClick(this, &AgentFailedWindow::ReviveForVideo);
  GetChild("btn_rediamond").SetClick(ReviveForDiamonds);
  GetChild("btn_quit").SetClick(Quit);
}

void AgentFailedWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const int revives = RunExit::RevivesLeft();
  GetController("mayRevive").SetPage(revives > 0);
  GetChild<ui::Text>("text_num").SetText(Format(TranslateText("event_fail"), revives));
  PriceButton::Show(GetChild("btn_rediamond"), ItemType::Diamond, GetREDiamond());
  ShowRun(false);
}

int AgentFailedWindow::GetREDiamond() {
  constexpr std::array kPrices{10, 20, 40};
  // The price is 10 at a count of 0, 20 at 1 and 40 at 2. The minimum keeps a higher count at the
  // last price instead of reading past the array.
  return kPrices[std::min<size_t>(AgentMgr::Instance().playerRePlayTime, kPrices.size() - 1)];
}

void AgentFailedWindow::ReviveForVideo() {
  PlaySound(UISound::Click);
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kAgentRevive, [window = Ref(this)] {
    if (window) RunExit::Revive();
  });
}

void AgentFailedWindow::ReviveForDiamonds() {
  PlaySound(UISound::Click);
  ItemManager::Instance().Cost(ItemType::Diamond, GetREDiamond(), RunExit::Revive, {}, CostType::None);
}

void AgentFailedWindow::Quit() {
  PlaySound(UISound::Click);
  // While a revival is left, the summary comes first, since it can offer that revival once more.
  if (RunExit::RevivesLeft() > 0) {
    ShowPanel(PanelName::ActivityWindow);
  } else {
    RunExit::GiveUp();
  }
}
