// How a person is marked for the player: on the fight window, by the GPS and for the surveillance cameras.
#include "engine/animation/HumanBone.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/data/ConfigManager.h"
#include "game/data/ParameterManager.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/effects/HighlightingMgr.h"
#include "game/npc/INpcMarks.h"
#include "game/npc/NpcController.h"
#include "game/npc/vehicles/VehicleController.h"

// ---- The fight window

SceneObject* NpcController::GetGuidTransformHead() const { return BoneNode(HumanBone::Head); }

// With no fight window open the call does nothing, and nothing is kept for a window that opens
// later.
void NpcController::ShowAsTarget() {
  if (INpcMarks::Open) INpcMarks::Open->MarkTarget(*this);
}

void NpcController::HideAsTarget() {
  if (INpcMarks::Open) INpcMarks::Open->UnmarkTarget(*this);
}

void NpcController::ShowAsAttacker() {
  if (INpcMarks::Open) INpcMarks::Open->PointToAttacker(*this);
}

// A teammate has a bar in each mode. A boss has one only where the mode's rules grant it, and not
// if he is a `toolMan`.
bool NpcController::HasHpBar() const {
  if (npcType == NpcType::Teammate) return true;
  return npcType == NpcType::Boss && !toolMan && CurrentMode().rules.bossHasBar;
}

void NpcController::UpdateHpBar(float oldHp) {
  if (!INpcMarks::Open) return;
  // `toolMan` is asked again here because `HasHpBar` says yes to a teammate before it looks at
  // that flag.
  if (CurrentMode().rules.hitShowsBar && HasHpBar() && !toolMan) INpcMarks::Open->ShowHealth(*this);
  INpcMarks::Open->HealthChanged(*this, oldHp);
}

// ---- The GPS

void NpcController::GpsCallback() {
  // Remembered even if no mark can be shown now: `HandleVehicleRelation` reads it to move the mark
  // when he gets in or out.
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
  // Set anew at each change of vehicle, with or without the GPS, so it has to stand before the
  // early return.
  SetShadowVisable(IsAlive());
  if (!gpsEffect) return;
  if (!vehicle) {
    ShowGpsEffect();
  } else if (vehicle->IsCar()) {
    // In a vehicle that is no car neither branch runs, and he keeps whatever outline he has.
    HandleOutline(false);
  }
}

void NpcController::ShowGpsEffect() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!IsAlive() || !hlCtrl || !mission) return;

  // The kill list is asked first, so one who stood on both lists would wear the enemy's colour.
  // Who is on neither gets no mark, and one to be protected gets the outline but no mark on the
  // fight window.
  if (mission->CheckKillTarget(this)) {
    hlCtrl->Show(HighlightingMgr::Instance().enemyColor);
    ShowAsTarget();
  } else if (mission->CheckProtectTarget(this)) {
    hlCtrl->Show(HighlightingMgr::Instance().alliedColor);
  }
}

// ---- The surveillance cameras

const MonitorTargetInfo& NpcController::GetMonitorInfo() {
  // The random data is drawn once and then kept, so that he shows the same on each look through a
  // camera. If no role is found for the id, the info goes out without data, and the next call
  // looks again.
  const RoleEntity* const role = monitorInfo.data ? nullptr : ConfigManager::Instance().GetRoleEntity(monitorInfo.id);
  if (role) {
    const ParameterManager& parameters = ParameterManager::Instance();
    monitorInfo.data = parameters.GetRoleRandomData(*role, npcEntityId);
    monitorInfo.data->weaponurl = parameters.GetWeaponUrl(monitorInfo.type);
  }
  return monitorInfo;
}

SceneObject* NpcController::GetCenterPoint() const { return BoneNode(HumanBone::Hips); }

// The GPS uses the same highlight, so hiding the outline here takes the GPS colour away too.
void NpcController::HandleOutline(bool show) {
  if (!hlCtrl) return;
  if (show) {
    hlCtrl->Show(monitorInfo.outlineColor);
  } else {
    hlCtrl->Hide();
  }
}
