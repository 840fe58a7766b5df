// How the agent goes on to the next level.

#include <utility>

#include "engine/render/Camera.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/PlayerViewChanged.h"
#include "game/modes/agent/AgentPlayerCtrl.h"
#include "game/npc/Steering.h"
#include "game/npc/actions/ActionBase.h"
#include "game/player/PvpRealPlayerEquipCtrl.h"
#include "game/player/cameras/CameraMove.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/CameraWeapon.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/FightPanel.h"

void AgentPlayerCtrl::TryMove() {
  const std::shared_ptr<AgentMission> run = AgentMgr::Instance().CurAgentMission;
  // Called after a delay, in which the run or the state may have gone.
  if (!run || MissionCtrl::CurrentState() != MissionState::Pass) return;
  // The last level of a turn has no next room to walk to, so the pass is announced straight away.
  if (run->GetCurTurn()->CheckEndLevel()) return EventsManager::Instance().ThrowEvent(MissionEventType::关卡通过);

  FairyUIManager::Instance().DestroyPanel(PanelName::FightPanel);
  // He reloads as he runs, but not with the gun at his eye. With the zoom bar at 0 it comes to rest at the hip.
  if (!weaponCtrl || weaponCtrl->Mode() != AimMode::Scope) return Ready2Move();
  // Set before the gun is lowered, so that it is in place whenever the gun comes to rest. The walk
  // begins from there.
  weaponCtrl->idleCallback = [this] { Ready2Move(); };
  weaponCtrl->SetCross(0);
}

// He takes the view's turn back. Its object stays: gun and light hang on it.
void AgentPlayerCtrl::Ready2Move() {
  CameraPlayer& view = *PlayerCameraCtrl();
  view.SetEnabled(false);
  playerCamera->SetEnabled(false);
  // The body takes the view's rotation before that is zeroed below, so he goes on facing where he
  // looked. In the other order the direction would be lost.
  Object().SetRotation(view.Object().Rotation());
  view.Object().SetLocalRotation({});
  modelContainer->SetLocalRotation({});

  // From here on a tap ends the level and a change of view is announced.
  isWalking = true;
  moveCameraCtrl->Apply(true, curView);
  // The gun in front of the camera belongs to the first person view.
  WeaponCameraCtrl()->SetWeaponVisable(curView == PlayerView::First);
  if (weaponCtrl) weaponCtrl->Idle2Move();
  // `AgentSpawn` answers this by looking up the next room, so that the walk can end facing the
  // right way.
  EventsManager::Instance().ThrowEvent(MissionEventType::前往下一关);
}

void AgentPlayerCtrl::ChangeView(PlayerView view) {
  // The exchange stands first, so the choice is stored even before the walk, which then starts
  // with it. Listeners hear of real changes during the walk.
  if (std::exchange(curView, view) != view && isWalking) EngineNotifications::RaisePlayerViewChanged(view);
}

// ---- As an actor

const std::string& AgentPlayerCtrl::Name() const { return Object().name; }

void AgentPlayerCtrl::ChangeAnim(const std::string& animId) {
  // An empty id keeps the present pace and pose.
  if (animId.empty()) return;
  // The animation's family sets the pace, and jumping and dropping borrow that of climbing and
  // running. Any other family stops him.
  switch (AnimId(animId).family) {
    case StateID::Walk: curMoveSpeed = walkSpeed; break;
    case StateID::Climb:
    case StateID::Jump: curMoveSpeed = climbSpeed; break;
    case StateID::Run:
    case StateID::Drop: curMoveSpeed = runSpeed; break;
    default: curMoveSpeed = 0;
  }
  using Pose = PvpRealPlayerEquipCtrl::State;
  // The body has one moving pose here, so even a climb at speed 1 shows Run.
  if (equipCtrl) equipCtrl->ChangeState(curMoveSpeed > 0 ? Pose::Run : Pose::Idle);
}

// `keepDistance` is how near counts as arrived.
bool AgentPlayerCtrl::ReachTarget(Nearness nearness, Vec3 target) const {
  return Steering::IsWithin(Object(), target, nearness, keepDistance);
}

void AgentPlayerCtrl::LookAtTarget(Turning turning, Vec3 target) {
  Steering::Face(Object(), target, turning, rotateSpeed);
}

ActionBase* AgentPlayerCtrl::CurAction() const { return curAction.Get(); }

void AgentPlayerCtrl::SetCurAction(ActionBase* action) { curAction = action; }
