/*
 * Runs a shooting range as a mission. Open goes from briefing to sniping one frame later and hands
 * out the first weapon; until then OnFrame ignores the keys. Afterwards Tab takes the next weapon
 * and W switches the ballistics.
 */
#include "game/trials/range/RangeCtrl.h"

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/player/PlayerController.h"
#include "game/player/WeaponManager.h"
#include "game/player/weapons/WeaponController.h"
#include "game/ui/FairyUIManager.h"

void RangeCtrl::OnCreate() {
  // Set before the base's OnCreate, so that it already finds the type.
  missionType = GameController::Instance().missionType = MissionType::Target;
  MissionCtrl::OnCreate();
}

void RangeCtrl::OnStart() {
  MissionCtrl::OnStart();
  StartRoutine(Open());
}

Routine RangeCtrl::Open() {
  FairyUIManager::Instance().HideAllGameOutPanel();
  SetCurMissionState(MissionState::Briefing);
  // The cameras start in this frame, and must hear that play begins.
  co_await Wait::NextFrame();
  SetCurMissionState(MissionState::Sniping);
  TakeNextWeapon();
  FairyUIManager::Instance().ShowPanelNew(PanelName::FightPanel);
  ShowScore();
}

void RangeCtrl::OnFrame() {
  if (CurMissionState() != MissionState::Sniping) return;
  if (Input().WasPressed(Key::Tab) && PlayerCtrl()->weaponCtrl->CurState() == WeaponState::Idle) TakeNextWeapon();
  if (Input().WasPressed(Key::W)) {
    // Both flags get the same new value, and the wind follows: the gust with ballistics, 0
    // without.
    UseBallistics = ShowAimHelper = !UseBallistics;
    Wind = UseBallistics ? gust : 0;
  }
}

void RangeCtrl::TakeNextWeapon() {
  // An empty list would also make the remainder below divide by zero.
  if (weapons.empty()) return;
  PlayerCtrl()->ChangeWeapon(WeaponManager::Instance().InitWeaponData(weapons[nextWeapon], partLevel));
  // Three weapons come in the order 0, 1, 2, 0.
  nextWeapon = (nextWeapon + 1) % weapons.size();
}

void RangeCtrl::CountHit(const std::string& target) {
  ++hits;
  lastHit = target;
  ShowScore();
}

void RangeCtrl::ShowScore() const {}
