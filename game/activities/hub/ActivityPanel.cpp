/*
 * Lists the special modes, keeps track of the chosen one and starts it. ShowModes fills the list
 * from the config, ChooseFirst picks a mode if none is remembered, and ShowSelection derives
 * selectType, on which the buttons and StartPlay depend. A start passes the loading and download
 * checks, then pays by daily play, video or ticket, and ends in LoadChosen, which sets the mission
 * and loads the scene. The remembered choice lives in FairyUIManager, while the agent region lives
 * here and is shared with the rows. Popups due on arrival run one by one in a routine.
 */
#include "game/activities/hub/ActivityPanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/activities/hub/SpecialMode.h"
#include "game/activities/hub/btn_mode.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/BundleLoaded.h"
#include "game/core/notifications/FareChanged.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/ActivityEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/modes/ActivityManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/modes/TargetManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityWarningWindow.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/NewrankPanel.h"
#include "game/ui/panels/RPGWindow.h"
#include "game/ui/panels/RacingGaragePanel.h"
#include "game/ui/panels/TicketWindow.h"
#include "game/ui/records/AvtivityWaringItem.h"
#include "game/ui/records/GetRewardWindowItem.h"

namespace {

// These are cast to page numbers of the "playState" controller, so their order must match its
// pages.
enum class PlayPage { Start, Video, Ticket, Garage };

constexpr const char* kOfferedLauncher = "202";

// What the hub opens by itself, and what those open in turn.
constexpr PanelName::Id kHubPopups[] = {PanelName::GetRewardPanel, PanelName::GetGunPanel, PanelName::RPGWindow,
                                        PanelName::GameTipWindow};

// True when no scene is loading and none of the listed popups is open. ShowDuePopups waits on this
// before each step.
bool IsHubUncovered() {
  return !LoadingSceneManager::IsLoading() && std::ranges::none_of(kHubPopups, [](PanelName::Id popup) {
    return FairyUIManager::Instance().PanelIsShow(popup);
  });
}

// The mission must be set before LoadScene is called. While a scene is loading this returns
// without doing anything, which also covers a video's callback that arrives late. Whoever takes a
// payment first must therefore check for loading before that.
void LoadChosen(const std::function<void()>& choose, EntryFee paid = {}) {
  if (LoadingSceneManager::IsLoading()) return;
  AudioManager::Instance().PlaySound(UISound::ChangeRegion);  // the fanfare follows at the place
  choose();
  LoadingSceneManager::Instance().LoadScene(paid);
}

}  // namespace

void ActivityPanel::OnInit() {
  FairyUIManager& windows = FairyUIManager::Instance();
  BindExit("btn_back", UISound::Cancel, [&windows] { windows.HideActivityPanel(); });
  BindExit("btn_shop", UISound::Click, [&windows] { windows.ShowPvpShopPanel(false); });
  BindExit("btn_rank", UISound::Click, [&windows] {
    windows.rankMode = RankMode::AGENT_Normal;
    ShowPanel(PanelName::NewrankPanel);
  });
  GetChild("btn_play").SetClick(this, &ActivityPanel::StartPlay);
  GetChild("btn_road").SetClick(this, &ActivityPanel::StartEndlessRoad);
  // One index serves as both the ActivityType and the position in lstActivityEntity, so the config
  // rows must be in the order of the enum.
  GetChild<ui::List>("list_mode").SetRenderer([this](int index, ui::Panel& row) {
    btn_mode::Of(row).Init(static_cast<ActivityType>(index), ConfigManager::Instance().lstActivityEntity[index], *this);
  });
}

// The managers have heard the clock before any window.
void ActivityPanel::OnAddEvent() {
  EngineNotifications::GotServerTime.Add(this, &ActivityPanel::ShowModes);
  EngineNotifications::BundleLoaded.Add(this, [this](const auto&...) { ShowModes(); });
}

void ActivityPanel::DoShowAnimation() {
  // Each visit starts at the farthest unlocked region, whatever was picked last time. It is set
  // before the base class shows the panel, as the rows read it.
  agent_Normal_Region = AgentMgr::Instance().GetMaxUnlockRegion();
  FairyUIBase::DoShowAnimation();
  // Nothing here costs stamina.
  EngineNotifications::RaiseFareChanged(ItemType::Ticket);
  GetTransition("show").Play();
  // Ends a popup routine left from an earlier showing, so that two never run side by side.
  StopAllRoutines();
  StartRoutine(ShowDuePopups());
}

void ActivityPanel::OnLanguageChange() { ShowModes(); }

void ActivityPanel::Select(ActivityType type) {
  FairyUIManager::Instance().curActivityType = static_cast<int>(type);
  ShowSelection();
}

// Wraps a way out of the hub: it is ignored during loading, and the hub is hidden before the next
// panel opens.
void ActivityPanel::BindExit(std::string_view button, UISound sound, std::function<void()> open) {
  GetChild(button).SetClick([this, sound, open = std::move(open)] {
    if (LoadingSceneManager::IsLoading()) return;
    AudioManager::Instance().PlaySound(sound);
    HideCurPanel();
    open();
  });
}

void ActivityPanel::ShowModes() {
  // The list is filled first, because the two calls after it ask its rows whether they can be
  // selected.
  GetChild<ui::List>("list_mode").SetCount(std::ssize(ConfigManager::Instance().lstActivityEntity));
  ChooseFirst();
  ShowSelection();
}

// Who comes to play needn't choose first.
void ActivityPanel::ChooseFirst() const {
  int& chosen = FairyUIManager::Instance().curActivityType;
  const ui::List& modes = GetChild<ui::List>("list_mode");
  // A choice already made ends the loop before it starts, and so does the first match. If no mode
  // is open and downloaded, the choice stays negative.
  for (int index = 0; chosen < 0 && index < modes.Count(); ++index) {
    if (SpecialMode::IsOpen(static_cast<ActivityType>(index)) && btn_mode::Of(modes.Row(index)).IsSelectable()) {
      chosen = index;
    }
  }
}

void ActivityPanel::ShowSelection() {
  const ui::List& modes = GetChild<ui::List>("list_mode");
  // Starts from None, so a remembered mode whose bundles aren't ready counts as not selected. The
  // memory itself is kept, and the mode is selected again by a later call once its bundles are
  // there.
  selectType = ActivityType::None;
  for (int index = 0; index < modes.Count(); ++index) {
    ui::Panel& row = modes.Row(index);
    const bool isSelected = index == FairyUIManager::Instance().curActivityType && btn_mode::Of(row).IsSelectable();
    row.As<ui::Button>().SetSelected(isSelected);
    if (isSelected) selectType = static_cast<ActivityType>(index);
  }
  UpdateBtnShow();
  UpdateBtnPlayState();
}

void ActivityPanel::UpdateBtnShow() const {
  // IsOpen is false for None, so with nothing selected both buttons hide and the hint asks for a
  // choice.
  const bool isOpen = SpecialMode::IsOpen(selectType);
  GetChild("btn_play").SetVisible(isOpen);
  GetChild("btn_road").SetVisible(isOpen && selectType == ActivityType::Racing);
  ui::Text& hint = GetChild<ui::Text>("text_hint");
  hint.SetVisible(!isOpen);
  if (isOpen) return;
  hint.SetTextId(selectType == ActivityType::None ? "event_choosemode" : SpecialMode::LookOf(selectType).lockHintId);
}

void ActivityPanel::UpdateBtnPlayState() const {
  // Only modes counted by the day have a value here; the others keep the Start page unless a line
  // below sets their own.
  const std::optional<PlaysLeft> left = SpecialMode::PlaysOf(selectType);
  PlayPage page = PlayPage::Start;
  if (left && left->NextNeedsVideo()) page = PlayPage::Video;
  if (selectType == ActivityType::AgentLoop) page = PlayPage::Ticket;
  if (selectType == ActivityType::Racing) page = PlayPage::Garage;
  GetController("playState").SetPage(static_cast<int>(page));
}

Routine ActivityPanel::ShowDuePopups() {
  co_await Wait::Until(&IsHubUncovered);
  // The run has paid all this already, and its last window has listed it: here is the sum, for a moment.
  const std::string loot = std::exchange(AgentMgr::Instance().rewardCode, {});
  // The loot was swapped for an empty string as it was read, so the sum is shown once, and a visit
  // without a run skips this.
  if (!loot.empty()) {
    const auto popup = std::make_shared<GetRewardWindowItem>();
    popup->listGetRewardItems = RewardCode::Merge(ItemManager::GetCodeRewardList(loot));
    popup->isBrief = true;
    FairyUIManager::Instance().ShowGetRewardWindow(popup);
  }
  co_await Wait::Until(&IsHubUncovered);
  CheckGameEnd();

  const ui::List& modes = GetChild<ui::List>("list_mode");
  for (int index = 0; index < modes.Count(); ++index) {
    // Waits again for each row, since the row before may have opened a tip window.
    co_await Wait::Until(&IsHubUncovered);
    btn_mode::Of(modes.Row(index)).ShowLockAnimation();
  }
}

// Offers the launcher after the day's first agent run.
void ActivityPanel::CheckGameEnd() {
  AgentMgr& agent = AgentMgr::Instance();
  if (WeaponManager::Instance().CheckWeaponUnlock(kOfferedLauncher)) return;
  // Holds only while exactly one free run is counted and the offer hasn't been shown. With a count
  // of 0 or 2 nothing opens.
  if (agent.today.agentFreeCount != 1 || agent.today.ShowPanelTime != 0) return;
  // Counted and saved before the window opens, so the next check finds 1 and returns.
  ++agent.today.ShowPanelTime;
  agent.SaveCount();
  ShowPanel(PanelName::RPGWindow);
}

void ActivityPanel::StartPlay() {
  if (LoadingSceneManager::IsLoading()) return;
  // Racing leaves before the download check, because the garage needs none of those bundles.
  if (selectType == ActivityType::Racing) return OpenGarage();
  if (!SpecialMode::ContentOf(selectType, agent_Normal_Region).isReady()) return ShowTip(TranslateText("download_re"));
  if (selectType == ActivityType::ShootRange) StartTarget();
  if (selectType == ActivityType::Agent) StartAgent();
  if (selectType == ActivityType::AgentLoop) StartAgentLoop();
}

void ActivityPanel::StartTarget() {
  // The range is looked up when the play is granted, not when the button is pressed, as a video
  // may come between.
  LoadForDailyPlay(AdPosition::kTargetPractice,
                   [] { GameController::Instance().SetCurTargetEntity(TargetManager::Instance().CurrentRange()); });
}

void ActivityPanel::StartAgent() {
  const int region = agent_Normal_Region;
  // A region judged too hard opens a warning instead. No play is used and no mission set on this
  // path; the region travels in the item.
  if (ActivityManager::Instance().IsHardToAgent(region)) {
    PlaySound(UISound::Click);
    const auto warning = std::make_shared<AvtivityWaringItem>();
    warning->StartGameIndex = region;
    FairyUIManager::Instance().ShowPanelNew(PanelName::ActivityWarningWindow, warning);
    return;
  }
  // The region is captured by value, so changing it on the card during a video doesn't change the
  // run.
  LoadForDailyPlay(AdPosition::kAgentRun,
                   [region] { AgentMgr::Instance().InitAgentMission(AgentMgr::Mode::NORMAL, region); });
}

void ActivityPanel::StartAgentLoop() {
  // Loop runs start at 1, whatever region the card shows.
  LoadForTicket([] { AgentMgr::Instance().InitAgentMission(AgentMgr::Mode::LOOP, 1); });
}

void ActivityPanel::OpenGarage() {
  PlaySound(UISound::Click);
  HideCurPanel();
  ShowPanel(PanelName::RacingGaragePanel);
}

void ActivityPanel::StartEndlessRoad() {
  if (LoadingSceneManager::IsLoading()) return;
  // The region argument is ignored for Racing, so 0 will do.
  if (!SpecialMode::ContentOf(ActivityType::Racing, 0).isReady()) return ShowTip(TranslateText("download_re"));
  LoadForTicket([] { GameMode::Of(MissionType::Racing).Choose(ConstsHelper::RACING_LEVEL_INFINITE); });
}

void ActivityPanel::LoadForDailyPlay(int adPosition, std::function<void()> choose) {
  // Needs a mode counted by the day: value() throws for any other. StartPlay calls the two users
  // of this only for ShootRange and Agent.
  const PlaysLeft left = SpecialMode::PlaysOf(selectType).value();
  // Free plays go first, then those for a video. With free = 1 the scene loads at once; with none
  // free but a video play left, it loads from the ad's callback; with neither, only a tip appears.
  if (left.free > 0) return LoadChosen(choose);
  PlaySound(UISound::Click);
  if (left.IsNone()) return ShowTip(TranslateText("event_noround"));
  QZSDKManager::Instance().ShowAdAndVideo(adPosition, [choose = std::move(choose)] { LoadChosen(choose); });
}

void ActivityPanel::LoadForTicket(const std::function<void()>& choose) {
  // The ticket is taken here, and the same fee is handed on to the loading. Both callers have
  // already checked that nothing is loading, or LoadChosen would return after the ticket was
  // spent. If the cost can't be met, the ticket window opens.
  if (ItemManager::Instance().Cost(ItemType::Ticket, SpecialMode::kTicketsAPlay, CostType::None)) {
    return LoadChosen(choose, {ItemType::Ticket, SpecialMode::kTicketsAPlay});
  }
  PlaySound(UISound::Click);
  ShowPanel(PanelName::TicketWindow);
}
