/*
 * Keeps the counters behind tips, guides and offers, and opens some of the windows that they lead
 * to. A counter's key is a fixed prefix, mostly followed by the id of a tip or mission; Times
 * reads it and Count raises it. For the free clip, ShowFreeUpClipTip checks the conditions and
 * stores a tip and an action for GameTipPlusWindow. That action, GoForFreeClip, counts the use and
 * takes the player from the lost mission to the parts window.
 */
#include "game/progression/VariousTimesManager.h"

#include "engine/storage/Preferences.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/LeaveMission.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionId.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/GameTipPlusWindow.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/PartsPanel.h"
#include "game/ui/panels/UpDiscountWindow.h"
#include "game/ui/records/UpDiscountWindowItem.h"

using namespace ConstsHelper;

namespace {

constexpr int kFreeClipFromLevel = 7;  // of the first chapter
constexpr char kFreeClipTip[] = "tip013";

int Times(const std::string& key) { return TestNeed::Instance().noGuid ? -1 : UPlayerUtils::GetInt(key); }

// Reads the stored number directly and not through Times, whose -1 under noGuid would make this
// write 0 and wipe the count.
void Count(const std::string& key) { UPlayerUtils::Save(key, UPlayerUtils::GetInt(key) + 1); }

// Counts directly in Prefs and flushes at once, where Count goes through UPlayerUtils.
void CountPlain(const std::string& key) {
  Prefs().SetInt(key, Prefs().GetInt(key) + 1);
  Prefs().Flush();
}

std::string AnimationKey(ActivityType type) { return COME_ACTIVITY_ANI + ToText(type); }

bool ClipCanGrowAtOnce() {
  const WeaponManager& weapons = WeaponManager::Instance();
  // The upgrade data may be absent, so it is tested before its clip level is read. A missing clip
  // entry in upgradeDic reads as empty, the same as one without text.
  const auto& saved = weapons.curWeaponData->upgradeData;
  return weapons.curClassify == WeaponClassify::Sniper && saved && saved->clipLevel < WeaponData::kMaxLevel &&
         saved->upgradeDic.ValueOr(NameOf(ComponentCategory::clip), "").empty();
}

// Leaves the lost mission for the parts window, which gives the level when it is reached this way.
void GoForFreeClip() {
  // The mission is looked up before it is left. Without a campaign row only the overall counter
  // goes up.
  if (const MissionEntity* mission = CurrentMode().CampaignRow()) CountPlain(FREE_FREEUPCLIP_KEY + mission->id);
  CountPlain(FREE_FREEUPCLIPALL_KEY);
  // Set before the parts panel is loaded, so that the panel can see how it was reached.
  FairyUIManager::Instance().tiaoZhuanType = TiaoZhuanType::FailFreeToUpgradeClip;
  EngineNotifications::RaiseLeaveMission();
  LoadingSceneManager::Instance().LoadUI(PanelName::PartsPanel);
  FairyUIManager::Instance().HidePanelNew(PanelName::NewFailPanel);
}

}  // namespace

int VariousTimesManager::GetGameTipTimes(const std::string& tipId) const { return Times(VTM_GAMETIPTIMES_KEY + tipId); }

void VariousTimesManager::SetGameTipTimes(const std::string& tipId) { Count(VTM_GAMETIPTIMES_KEY + tipId); }

void VariousTimesManager::ResetGameTipTimes(const std::string& tipId) {
  UPlayerUtils::Save(VTM_GAMETIPTIMES_KEY + tipId, 0);
}

int VariousTimesManager::GetMissionSuccessTimes(const std::string& missionId) const {
  return Times(VTM_MISSIONSUCCESS_KEY + missionId);
}

void VariousTimesManager::SetMissionSuccessTimes(const std::string& missionId) {
  Count(VTM_MISSIONSUCCESS_KEY + missionId);
}

void VariousTimesManager::SetMissionSuccessUpDiscountTimes(const std::string& missionId) {
  CountPlain(VTM_MISSIONSUCCESSTIMES_KEY + missionId);
}

std::string VariousTimesManager::GetMissionId(int chapter, int level) { return MissionId::Main(chapter, level).Text(); }

int VariousTimesManager::GetActivityAnimationTime(ActivityType type) const { return Times(AnimationKey(type)); }

// Stores 1 instead of adding to the count, so repeated calls change nothing.
void VariousTimesManager::SaveActivityAnimationShow(ActivityType type) { UPlayerUtils::Save(AnimationKey(type), 1); }

bool VariousTimesManager::CheckShowFailFreeGpsTip() const {
  const MissionEntity* mission = CurrentMode().CampaignRow();
  // noGuid needs its own test here: the -1 that Times gives would pass both comparisons below and
  // show the tip.
  if (TestNeed::Instance().noGuid || !canUseFreeGPS || !mission || !mission->freeGPS) return false;
  return Times(FAIL_ALLFREEGPSCOUNT_KEY) < FAIL_ALLFREEGPSCOUNT && Times(FAIL_LEVELFREEGPSCOUNT_KEY + mission->id) <= 0;
}

void VariousTimesManager::SetALLFreeGPSCpunt() { Count(FAIL_ALLFREEGPSCOUNT_KEY); }

void VariousTimesManager::SetLevelFreeGPSCpuntByMissionId(const std::string& missionId) {
  Count(FAIL_LEVELFREEGPSCOUNT_KEY + missionId);
}

void VariousTimesManager::ShowFreeUpClipTip() {
  if (CampaignRoute::IsPassed(1, kFreeClipFromLevel) && ClipCanGrowAtOnce()) {
    ShowGameTipPluseWindow(kFreeClipTip, GoForFreeClip);
  }
}

void VariousTimesManager::ShowGameTipPluseWindow(const std::string& tipId, std::function<void()> action) {
  // The window is opened without an argument, so the tip and the action must be in their fields
  // first. A second call replaces both.
  freeClipGameTipEntity = ConfigManager::Instance().GetGameTipEntity(tipId);
  freeClipAction = std::move(action);
  FairyUIManager::Instance().ShowPanelNew(PanelName::GameTipPlusWindow);
}

void VariousTimesManager::HideGameTipPluseWindow() {
  // Clearing both keeps an old tip or action from lingering after the window is closed.
  freeClipGameTipEntity = nullptr;
  freeClipAction = nullptr;
  FairyUIManager::Instance().HidePanelNew(PanelName::GameTipPlusWindow);
}

void VariousTimesManager::ShowUpDiscountWindow(ComponentCategory category) {
  auto offer = std::make_shared<UpDiscountWindowItem>();
  // Unlike the tip window, this one receives its data as an argument, and nothing is kept here.
  offer->updiscountCategory = category;
  FairyUIManager::Instance().ShowPanelNew(PanelName::UpDiscountWindow, offer);
}
