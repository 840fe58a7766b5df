/*
 * Lets at most one window open by itself at each visit to the home screen. Greet tries the level
 * reward first, then `kPopups` in order, then the oldest callback handed to Add. All but the level
 * reward are passed over during the first 8 seconds of a sitting, which begins at creation and
 * again at each return from a pause.
 */
#include "game/menus/HomePopups.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/core/GameManager.h"
#include "game/core/TestNeed.h"
#include "game/menus/HomePanel.h"
#include "game/progression/AdsRoleMgr.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/daily/LateRewards.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/panels/EvaluationWindow.h"
#include "game/ui/panels/LevelUpPanel.h"

namespace {

constexpr double kSecondsOfArrival = 8;         // in which a player finds his way into a sitting
constexpr int kRecommendationsAfterLevel = 10;  // of the first chapter

bool ShowLateRewards() {
  const bool isDue = LateRewards::Instance().IsToBeShown();
  if (isDue) LateRewards::Instance().Show();
  return isDue;
}

bool ShowLevelReward() {
  const bool isDue = GameManager::Instance().UpgradeReward();
  if (isDue) FairyUIBase::ShowPanel(PanelName::LevelUpPanel);
  return isDue;
}

bool RecommendLead() {
  const std::vector<int> tracks = AdsRoleMgr::GetRoleRecomList();
  const bool isDue = !TestNeed::Instance().noGuid && !tracks.empty() &&
                     CampaignRoute::IsPassed(1, kRecommendationsAfterLevel) &&
                     AdsRoleMgr::Instance().AdsRecomTime() < QZSDKManager::Instance().roleRecomTime;
  if (!isDue) return false;
  AdsRoleMgr::Instance().SaveAdsTime();
  // `isDue` has ruled out an empty list, so there is an index to draw. The home panel must have
  // run OnInit by now.
  HomePanel::Instance->OpenTrack(tracks[Random().Index(tracks.size())]);
  return true;
}

// Each opens its window if that is due, and says whether it was. The first are the most important.
constexpr bool (*kPopups[])() = {&ShowLateRewards, &RecommendLead, &HomePopups::AskForRating};

}  // namespace

void HomePopups::OnCreate() { sittingSince = Time().RealTime(); }

void HomePopups::OnApplicationPause(bool paused) {
  if (!paused) sittingSince = Time().RealTime();
}

void HomePopups::Add(std::function<void()> open) { added.push_back(std::move(open)); }

void HomePopups::Greet() {
  // The level reward stands first in the condition, so it is asked for even in the seconds of
  // arrival.
  if (ShowLevelReward() || Time().RealTime() - sittingSince < kSecondsOfArrival) return;
  // Stops at the first popup that opens; those after it are not even asked and can come at a later
  // visit.
  if (std::ranges::any_of(kPopups, [](const auto& showIfDue) { return showIfDue(); }) || added.empty()) return;
  // Moved out and erased before it runs, so a callback may itself call Add without disturbing the
  // one being executed.
  const std::function<void()> open = std::move(added.front());
  added.erase(added.begin());
  open();
}

bool HomePopups::AskForRating() {
  GameManager& player = GameManager::Instance();
  if (!player.CanShowEvaluationWindow()) return false;
  player.SetCanShowEvaluationWindow(false);
  FairyUIBase::ShowPanel(PanelName::EvaluationWindow);
  return true;
}
