/*
 * Turns the range into a short mission with one wanted person. His death leads from Sniping to
 * KillCam, a failure leads from Sniping to Fail, and either Pass or Fail starts the countdown to a
 * reload of the scene. Hits on the others are only counted.
 */
#include "trials/range/PeopleRangeCtrl.h"

#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/notifications/KillShow.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/FightPanel.h"

namespace {

constexpr float kSecondsUntilRestart = 5;

}  // namespace

void PeopleRangeCtrl::OnCreate() {
  RangeCtrl::OnCreate();
  // Must follow the base's OnCreate, which sets the type to Target.
  GameController::Instance().missionType = MissionType::Special;  // in target practice a shot frightens nobody
}

bool PeopleRangeCtrl::CheckKillTarget(const NpcController* npc) const { return wanted == npc; }

void PeopleRangeCtrl::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  RangeCtrl::MissionStateChangedCallback(oldState, curState);
  if (oldState == MissionState::Briefing) EventsManager::Instance().ThrowEvent(MissionEventType::关卡开始);
  if (curState != MissionState::Pass && curState != MissionState::Fail) return;

  // True only if the mission ended out of the slow-motion shot, so a failure straight from Sniping
  // passes false.
  EngineNotifications::RaiseKill(oldState == MissionState::KillCam);
  // Real seconds, so that slowed game time can't stretch the wait.
  After(Wait::RealSeconds(kSecondsUntilRestart), [] {
    FairyUIManager::Instance().DestroyPanel(PanelName::FightPanel);
    Scenes().Load(std::string(Objects().ActiveSceneName()));
  });
}

void PeopleRangeCtrl::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType /*hitType*/) {
  CountHit(actor->Name());
  if (actor != wanted.Get()) return;
  // The shot that killed him must have ended first.
  After(Wait::NextFrame(), [this] {
    // The state is looked at again because the mission may have failed during the frame of
    // waiting.
    if (CurMissionState() == MissionState::Sniping) SetCurMissionState(MissionState::KillCam);
  });
}

void PeopleRangeCtrl::MissionFailCallback(MissionFailType /*type*/) {
  if (CurMissionState() == MissionState::Sniping) SetCurMissionState(MissionState::Fail);
}
