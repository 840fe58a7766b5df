/*
 * Leads from the start of the game to its first screen. Showing the panel starts Run, a routine
 * that waits in turn for the bundle list, the downloads, the load of the menus and, if need be,
 * the notice of a loss; then OpenFirstScreen picks the destination. The download loop and the
 * retry button share requestedAt and waitingSince, so a tap restarts both clocks.
 */
#include "game/menus/StartPanel.h"
#include "game/data/SaveManager.h"
#include "game/ui/GuidManager.h"

#include "engine/base/Log.h"
#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TestNeed.h"
#include "game/data/BundlesManager.h"
#include "game/menus/LaunchMgr.h"
#include "game/menus/roles/RoleGuide.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/daily/SevenDayManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ChooseLeadPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/StartPanel.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"

namespace {

constexpr char kLossTip[] = "tip_loss";
constexpr double kRequestInterval = 30;
constexpr double kPatience = 60;  // seconds without a byte, until the player is told

// The values are reported as the numbers 1 to 5, so a step put in between would renumber those
// after it.
enum class Step { Shown = 1, ListReady, DownloadsReady, Preloaded, FirstScreen };

void Report(Step step) { QZSDKManager::Instance().GuideLogNew(ToText(static_cast<int>(step))); }

// Whether the player has yet to be guided through the choice of a lead.
bool CheckGuid() {
  // Only a count of exactly 1 for the mission tip ends the guidance; 0 or 2 leaves it due until
  // the first mission is passed.
  return !TestNeed::Instance().noGuid && !CampaignRoute::IsPassed(1, 1) &&
         RoleGuide::TimesSeen(RoleGuide::kMissionTip) != 1;
}

}  // namespace

void StartPanel::OnInit() {
  GetChild("btn_retry").SetClick([this] {
    // Moving both times to now clears the stalled page on the next pass of the loop and puts its
    // next own request a full interval away.
    requestedAt = waitingSince = Time().RealTime();
    BundlesManager::Instance().RequestAllPreDownload();
  });
}

void StartPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  SevenDayManager::Instance().GetSevenDayReward();
  SevenDayManager::Instance().SetReset();
  // A routine left from an earlier showing would otherwise run beside the new one, and both would
  // open a first screen.
  StopAllRoutines();
  StartRoutine(Run());
}

Routine StartPanel::Run() {
  Report(Step::Shown);
  ShowProgress(0, TranslateText("download_re"));
  co_await Wait::Until([] { return BundlesManager::Instance().IsInited(); });
  Report(Step::ListReady);
  co_await AwaitPreDownload();
  Report(Step::DownloadsReady);

  const LoadRequest launch = LaunchMgr::Instance().LaunchAsync();
  const std::function<void(int)> show = [this](int percent) { ShowProgress(percent, TranslateText("download_re")); };
  co_await FollowLoad(launch, show);
  // A failed load is logged, not fatal: the routine goes on to the first screen.
  if (launch->HasFailed) Log::Error("The menus open without their stage.");
  Report(Step::Preloaded);

  if (SaveManager::HasUntoldLoss()) {
    GuidManager::Instance().ShowGameTipWindow(kLossTip, SaveManager::NoteLossTold);
    // Holds the routine until the loss counts as told, so that the first screen doesn't open
    // before that.
    co_await Wait::Until([] { return !SaveManager::HasUntoldLoss(); });
  }
  OpenFirstScreen();
  Report(Step::FirstScreen);
}

Routine StartPanel::AwaitPreDownload() {
  BundlesManager& bundles = BundlesManager::Instance();
  std::int64_t arrived = 0;
  waitingSince = Time().RealTime();
  // Dated back by one interval, so that the first pass sends a request at once: begun at 100 s,
  // this is 70, and 100 - 70 reaches the 30.
  requestedAt = waitingSince - kRequestInterval;
  while (!bundles.CheckPreDownloadReady()) {
    const double now = Time().RealTime();
    if (now - requestedAt >= kRequestInterval) {
      requestedAt = now;
      bundles.RequestAllPreDownload();
    }
    const BundleDownloadState download = bundles.GetAllPreDownloadState();
    // The exchange stores the new size and returns the old one. If they differ, data has moved and
    // the patience starts anew: with the last change at 100 s, the stalled page comes up at 160 s.
    if (std::exchange(arrived, download.availableSize) != download.availableSize) waitingSince = now;

    GetController("stalled").SetPage(now - waitingSince >= kPatience ? 1 : 0);
    ShowProgress(download.FProgress(),
                 Format(TranslateText("start_downloading"), GameUtil::FormatBytes(arrived, download.totalSize)));
    co_await Wait::NextFrame();
  }
  // The downloads may finish while the stalled page is up.
  GetController("stalled").SetPage(0);
}

void StartPanel::ShowProgress(int percent, const std::string& text) {
  GetChild<ui::ProgressBar>("bar_load").SetValue(static_cast<float>(percent));
  GetChild<ui::Text>("text_state").SetText(text);
}

void StartPanel::OpenFirstScreen() {
  FairyUIManager& windows = FairyUIManager::Instance();
  // This panel is destroyed below, so it can't remain the recorded one.
  if (windows.LastPvpPanel == PanelName::StartPanel) windows.LastPvpPanel = PanelName::HomePanel;

  const MissionEntity* const mission = CampaignRoute::OpeningMission();
  if (!mission) {
    ShowPanel(PanelName::ZhuangTaiLanWindow);
    ShowPanel(PanelName::HomePanel);
  } else if (CheckGuid()) {
    // From its beginning, wherever it was broken off.
    VariousTimesManager::Instance().ResetGameTipTimes(RoleGuide::kWelcomeTip);
    VariousTimesManager::Instance().ResetGameTipTimes(RoleGuide::kMissionTip);
    ShowPanel(PanelName::ChooseLeadPanel);
  } else {
    GameController::Instance().SetCurMissionEntity(mission);
    LoadingSceneManager::Instance().LoadScene();
    // It covers the stage until the loading window does.
    After(Wait::NextFrame(), [this] { DestoryCurPanel(); });
    // Skips the closing transition, whose end would destroy the panel as well.
    return;
  }
  GetTransition("close").Play([this] { DestoryCurPanel(); });
}
