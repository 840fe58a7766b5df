/*
 * Carries the player on from a finished mission: plays its closing cut scene if there is one, runs
 * the step that the caller handed over, and hides the window a little later. It also decides
 * whether an opening mission leads straight into the next, and shows two tips once each. The
 * methods share GameController's current mission, which LoadNextOpeningMission replaces before it
 * loads.
 */
#include "game/ui/results/PassWindow.h"

#include "game/core/AudioManager.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/menus/CampaignRoute.h"
#include "game/menus/GuidManager.h"
#include "game/menus/VariousTimesManager.h"
#include "game/mission/CGMgr.h"
#include "game/mission/MissionsManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/results/MissionExit.h"
#include "game/ui/results/SceneVeil.h"

namespace {

constexpr float kTipDelay = 1;
constexpr float kLingerSeconds = 1;  // until a curtain or the loading window covers the window

std::string LastOpeningId() { return MissionId::Main(1, CampaignRoute::kOpeningLevels).Text(); }

// The tip is recorded before its window opens, so a later call finds a count other than 0 and
// returns.
void ShowTipOnce(const std::string& tipId) {
  VariousTimesManager& counters = VariousTimesManager::Instance();
  if (counters.GetGameTipTimes(tipId) != 0) return;
  counters.SetGameTipTimes(tipId);
  GuidManager::Instance().ShowGameTipWindow(tipId);
}

}  // namespace

void PassWindow::OnInit() { Object().Add<SceneVeil>(); }

// Continue switches touch off for the whole window, so each showing has to switch it on again.
void PassWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  mainUI->SetTouchable(true);
}

std::string PassWindow::CampaignId() {
  const MissionEntity* const mission = GameController::Instance().CurMissionEntity();
  return mission ? mission->id : std::string();
}

// A count of exactly 1 marks the first success; at 2, after a replay, this is false.
bool PassWindow::HasJustFinishedOpening() {
  return CampaignId() == LastOpeningId() && VariousTimesManager::Instance().GetMissionSuccessTimes(CampaignId()) == 1;
}

// Returns false, having changed nothing, unless the mission after this one is still to be won.
// After a first win of 1-1 it loads 1-2; on a replay of 1-1 with 1-2 already passed it does not.
// Comparing with Main(1, level) rules out other chapters.
bool PassWindow::LoadNextOpeningMission() {
  const MissionsManager& missions = MissionsManager::Instance();
  const MissionId played = MissionId::Parse(CampaignId());
  const bool leadsOn = played == MissionId::Main(1, played.level) && played.level < CampaignRoute::kOpeningLevels;
  const int next = played.level + 1;
  if (!leadsOn || !missions.CheckMissionPass(1, played.level) || missions.CheckMissionPass(1, next)) return false;
  GameController::Instance().SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(1, next));
  LoadingSceneManager::Instance().LoadScene();
  return true;
}

// False means that there is no scene and `next` was not run, so the caller must run it. Otherwise
// `next` goes down the chain of curtain and scene callbacks, and runs last, after the mask is
// hidden and CGMgr cleared.
bool PassWindow::PlayCutScene(CGType type, const Step& next) {
  const std::string id = GameController::Instance().GetCgID(type);
  if (id.empty()) return false;

  const auto clearMission = [] {
    EngineNotifications::RaiseBlackScreenEnd();
    GameController::Instance().ClearMission();
  };
  const auto goOn = [next] {
    FairyUIManager::Instance().HidePanelNew(PanelName::CGMaskPanel);
    CGMgr::Instance().Clear();
    next();
  };
  const auto closeCurtain = [goOn] { CGMgr::ShowCGPanel(Curtain::OpensByItself, {}, goOn); };
  CGMgr::ShowCGPanel(Curtain::Stays,
                     [=] { CGMgr::Instance().PlayCG(GameUtil::ToInt(id), CGMoment::Closing, clearMission, closeCurtain); });
  return true;
}

void PassWindow::ScheduleTips() {
  // The mission is read when the delay ends, not when it starts.
  After(Wait::Seconds(kTipDelay), [] {
    if (LoadingSceneManager::IsLoading()) return;
    if (CampaignId() == MissionId::Main(1, 1).Text()) ShowTipOnce("tip003");
    // It promises a rifle, which the window of new weapons hands over.
    if (CampaignId() == LastOpeningId() && FairyUIManager::HasWindow(PanelName::GetGunPanel)) ShowTipOnce("tip004");
  });
}

// Touch serves as the lock: a second tap finds it off and cannot run `onward` twice.
void PassWindow::Continue(const Step& onward) {
  if (!mainUI->Touchable()) return;
  mainUI->SetTouchable(false);
  AudioManager::Instance().PlaySound(UISound::Click);
  MissionExit::SetState(MissionState::None);
  if (!PlayCutScene(CGType::MissionEnd, onward)) {
    onward();
    QZSDKManager::Instance().ShowAdLevel(GameController::Instance().CurMissionEntity());
  }
  After(Wait::Seconds(kLingerSeconds), [this] { HideCurPanel(); });
}
