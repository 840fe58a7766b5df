/*
 * Shows the time left until the chapter's reward, rewrites it each frame, and closes itself once
 * the reward is due.
 */
#include "game/menus/map/SkipTimeWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"
#include "game/menus/map/ChapterReward.h"
#include "game/sdk/AdPosition.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/SkipTimeWindow.h"

void SkipTimeWindow::OnInit() {
  GetChild("btn_ads").SetClick(this, &SkipTimeWindow::Skip);
  GetChild("btn_close").SetClick([this] { Dismiss(); });
}

void SkipTimeWindow::OnLanguageChange() {
  GetChild<ui::Button>("btn_ads").SetTitle(
      Format(TranslateText("skiptime_video"), QZSDKManager::Instance().mapAdsSkipTime));
  GetChild<ui::Text>("text_time").SetText(ChapterReward::TimeLeft());
}

void SkipTimeWindow::OnFrame() {
  if (ChapterReward::IsDue()) return HideCurPanel();
  GetChild<ui::Text>("text_time").SetText(ChapterReward::TimeLeft());
}

void SkipTimeWindow::Skip() {
  PlaySound(UISound::Click);
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kMapSkipTime, [] {
    // The time is cut in the callback handed to the ad call, not at the click. It captures
    // nothing, so it doesn't depend on this window still being there.
    GameManager::Instance().MapAdsTimeReduce();
    HidePanel(PanelName::SkipTimeWindow);
  });
}
