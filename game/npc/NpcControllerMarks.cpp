// How a person is marked for the player: on the fight window, by the GPS and for the surveillance cameras.
#include "engine/animation/HumanBone.h"
#include "game/core/GameMode.h"
#include "game/data/ConfigManager.h"
#include "game/data/ParameterManager.h"
#include "game/hud/EnemyHurtItem.h"
#include "game/hud/FightPanel.h"
#include "game/hud/HurtTipItem.h"
#include "game/hud/TargetItem.h"
#include "game/hud/TargetUiShowItem.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/hud/surveillance/MonitorPanel.h"
#include "game/mission/MissionCtrl.h"
#include "game/npc/NpcController.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/effects/HighlightingCtrl.h"
#include "game/player/effects/HighlightingMgr.h"

// ---- The fight window

SceneObject* NpcController::GetGuidTransformHead() const { return BoneNode(HumanBone::Head); }

void NpcController::TestTargetShow() {
  SceneObject* const head = GetGuidTransformHead();
  if (!targetItem && head && FightPanel::Instance) targetItem = FightPanel::Instance->FightTargetItem(*head);
}

void NpcController::TargetHide() {
  if (targetItem) targetItem->HideTarget(true);
  targetItem = nullptr;
}

void NpcController::TestShow() {
  if (!uiItem && FightPanel::Instance) uiItem = FightPanel::Instance->SetTargetUiShow(Object());
}

void NpcController::Testinjerd() {
  if (!hurtTipItem && CombatMarks::Open) hurtTipItem = CombatMarks::Open->CreateHurtTipItem(Object());
  if (hurtTipItem) hurtTipItem->Hurt();
}

bool NpcController::HasHpBar() const {
  if (npcType == NpcType::Teammate) return true;
  return npcType == NpcType::Boss && !toolMan && CurrentMode().rules.bossHasBar;
}

void NpcController::ShowHpBar() {
  SceneObject* const head = GetGuidTransformHead();
  if (hurtItem || !head || !CombatMarks::Open) return;
  CombatMarks& marks = *CombatMarks::Open;
  hurtItem = npcType == NpcType::Teammate ? marks.AgentShowNPCHpTip(maxHp, *head)
                                          : marks.AgentShowEnemyHurtItem(maxHp, *head, npcType == NpcType::Boss);
}

void NpcController::UpdateHpBar(float oldHp) {
  if (CurrentMode().rules.hitShowsBar && HasHpBar() && !toolMan) ShowHpBar();
  if (hurtItem) hurtItem->Hurt(maxHp, oldHp, curHp);
}

// ---- The GPS

void NpcController::GpsCallback() {
  gpsEffect = true;
  if (curVehicle && curVehicle->IsCar()) {
    curVehicle->HandleGpsEffect();
  } else {
    ShowGpsEffect();
  }
}

// In a car, it is the car that wears the outline.
void NpcController::HandleVehicleRelation(VehicleController* vehicle) {
  curVehicle = vehicle;
  SetShadowVisable(!vehicle && IsAlive());
  if (!gpsEffect) return;
  if (!vehicle) {
    ShowGpsEffect();
  } else if (vehicle->IsCar()) {
    HandleOutline(false);
  }
}

void NpcController::ShowGpsEffect() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!IsAlive() || !hlCtrl || !mission) return;

  if (mission->CheckKillTarget(this)) {
    hlCtrl->Show(HighlightingMgr::Instance().enemyColor);
    TestTargetShow();
  } else if (mission->CheckProtectTarget(this)) {
    hlCtrl->Show(HighlightingMgr::Instance().alliedColor);
  }
}

// ---- The surveillance cameras

const MonitorTargetInfo& NpcController::GetMonitorInfo() {
  const RoleEntity* const role = monitorInfo.data ? nullptr : ConfigManager::Instance().GetRoleEntity(monitorInfo.id);
  if (role) {
    const ParameterManager& parameters = ParameterManager::Instance();
    monitorInfo.data = parameters.GetRoleRandomData(*role, npcEntityId);
    monitorInfo.data->weaponurl = parameters.GetWeaponUrl(monitorInfo.type);
  }
  return monitorInfo;
}

SceneObject* NpcController::GetCenterPoint() const { return BoneNode(HumanBone::Hips); }

void NpcController::HandleOutline(bool show) {
  if (!hlCtrl) return;
  if (show) {
    hlCtrl->Show(monitorInfo.outlineColor);
  } else {
    hlCtrl->Hide();
  }
}

// People can't be hacked.
void NpcController::Launched() {
  if (MonitorPanel::Instance) MonitorPanel::Instance->ShowTip(MonitorPanel::TranslateText("invalidtarget_desc"));
}
