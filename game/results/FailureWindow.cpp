/*
 * Decides what a player may do after a lost mission and carries it out. DoShowAnimation() sets the
 * price of a retry, PresentWaysOn() shows the buttons that make sense after this loss, and
 * BindWaysOn() ties them to their actions. A retry restarts the mission or, if it can't be paid,
 * offers stamina and tries again; the other ways lead through LeaveFor() to the menus. The static
 * helpers judge the loss from the game's current mode, mission and weapon.
 */
#include "game/results/FailureWindow.h"

#include <algorithm>

#include "engine/ui/objects/Label.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/mission/MainController.h"
#include "game/mission/MissionJudgeController.h"
#include "game/player/PlayerController.h"
#include "game/player/pad/UavBase.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/progression/weapons/WeaponData.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/results/MissionExit.h"
#include "game/results/SceneVeil.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr int kLevelThatOpensWorkshops = 4;

// Outside main and special missions the way is open at once. Within them it depends on a passed
// level: level 4 for the workshops.
bool IsOpenAfter(int level) {
  return !IsMainOrSpecial(GameController::Instance().missionType) || CampaignRoute::IsPassed(1, level);
}

// His guns are of no help to the drone.
bool IsLostByDrone() {
  const Ref<PlayerController> player = PlayerController::Instance;
  return player && player->m_Uav && player->m_Uav->Mode() == UavMode::Gatling;
}

// With any gun he would have shot the wrong one.
bool IsLostByMistake() {
  using enum MissionFailType;
  constexpr MissionFailType kMistakes[] = {目标非意外死亡, 非目标死亡, 玩家击杀};
  // Without a mission or its judge the loss doesn't count as a mistake, so this test alone won't
  // hide the gun buttons.
  const Ref<MainController> mission = MainController::Instance;
  return mission && mission->JudgeCtrl && std::ranges::count(kMistakes, mission->JudgeCtrl->CurFailType) > 0;
}

// Other modes ask for no certain gun: there a better one always helps.
bool IsGunTooWeak() {
  // The current weapon is used without a check, so one must be set whenever the buttons are
  // presented. A mode without a campaign row gives true, whatever the stats are.
  const MissionEntity* const mission = CurrentMode().CampaignRow();
  const WeaponProperty& stats = *WeaponManager::Instance().curWeaponData->weaponProperty;
  return !mission || !Requirements::StatsSuffice(MissionsManager::Instance().CheckGear(stats, *mission));
}

// Null outside races.
const RacingEntity* LostTrack() {
  const GameController& game = GameController::Instance();
  return game.missionType == MissionType::Racing ? game.CurRacingEntity() : nullptr;
}

}  // namespace

void FailureWindow::OnInit() { Object().Add<SceneVeil>(); }

void FailureWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  PlaySound(UISound::Fail);
  // LeaveFor() switches touch off, so a window that is shown again must get it back here.
  mainUI->SetTouchable(true);
  needPower = RetryPrice();
}

// A lost race has a fixed reason and takes its tip from RacingMgr, so races are dealt with before
// the mission controller is asked.
std::string FailureWindow::ReasonTextId() {
  if (LostTrack()) return "racing_wrecked";
  const Ref<MainController> mission = MainController::Instance;
  return mission ? mission->ReasonOfLoss() : std::string();
}

std::string FailureWindow::TipTextId() {
  if (LostTrack()) return RacingMgr::Instance().advice;
  const Ref<MainController> mission = MainController::Instance;
  return mission && mission->levelEntity ? mission->levelEntity->id + "_tip" : std::string();
}

bool FailureWindow::MayLeave() { return IsOpenAfter(CampaignRoute::kOpeningLevels); }

// Races never offer the workshops, although IsOpenAfter() lets them pass.
bool FailureWindow::MayVisitWorkshops() { return IsOpenAfter(kLevelThatOpensWorkshops) && !LostTrack(); }

bool FailureWindow::IsPhotoMission() {
  const MissionDirector* const mission = MissionDirector::Current();
  return GameController::Instance().missionType == MissionType::Photo || (mission && mission->CheckPlayerPhoto());
}

// The stamina window may outlast this one, so the callback tests its Ref before it retries.
void FailureWindow::OfferStamina() {
  MissionExit::OfferStamina([window = Ref(this)] {
    if (window) window->Retry();
  });
}

void FailureWindow::BindWaysOn() {
  GetChild("btn_retry").SetClick([this] { Retry(); });
  GetChild("btn_exit").SetClick([this] { Exit(); });
  GetChild("btn_weapon").SetClick([this] { OpenGunList(); });
  GetChild("btn_upgrade").SetClick([this] { OpenUpgrades(); });
}

// Reads `needPower`, so a subclass must call it after FailureWindow::DoShowAnimation().
void FailureWindow::PresentWaysOn() {
  MissionExit::PresentPrice(GetChild<ui::Label>("btn_retry/com_price"), needPower);
  GetChild("btn_exit").SetVisible(MayLeave());
  // Each test rules out a loss that a better gun wouldn't have prevented. A drone lost with its
  // Gatling, for example, hides both buttons even if the player's gun falls short of the mission's
  // demands.
  const bool gunsHelp =
      MayVisitWorkshops() && !IsPhotoMission() && !IsLostByDrone() && !IsLostByMistake() && IsGunTooWeak();
  GetChild("btn_weapon").SetVisible(gunsHelp);
  GetChild("btn_upgrade").SetVisible(gunsHelp);
}

// If Restart() refuses, nothing else changes: the window stays, and the stamina offer calls
// Retry() again, which checks the price anew. The free GPS is granted and the window hidden only
// once the restart has gone through.
void FailureWindow::Retry() {
  PlaySound(UISound::Click);
  if (!MissionExit::Restart(needPower)) return OfferStamina();
  VariousTimesManager::Instance().canUseFreeGPS = true;
  HideCurPanel();
}

void FailureWindow::Exit() {
  PlaySound(UISound::Cancel);
  QZSDKManager::Instance().ShowAdLevel(CurrentMode().CampaignRow());
  LeaveFor(CurrentMode().rules.wayBack);
}

void FailureWindow::Visit(PanelName::Id workshop) {
  PlaySound(UISound::Click);
  // Set before the menus are asked for, so that the jump is already marked as coming from a
  // failure when they open.
  FairyUIManager::Instance().tiaoZhuanType = TiaoZhuanType::FailToUpgrade;
  LeaveFor(workshop);
}

// The window stays until the menus have loaded, and must not start a second load meanwhile.
void FailureWindow::LeaveFor(PanelName::Id panel) {
  mainUI->SetTouchable(false);
  MissionExit::ToMenus(panel);
}
