/*
 * Dresses the player and passes his state to the animator as a number.
 */
#include "game/modes/racing/crew/RacingPlayerCtrl.h"

#include <utility>

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/progression/armour/EquipmentManager.h"

void RacingPlayerCtrl::Init() {
  EquipmentManager& armour = EquipmentManager::Instance();
  armour.CreateSuitPlay(armour.GetCurEquipmentEntityList(), &Object());
  ChangeState(State::DriveNormal);
}

void RacingPlayerCtrl::ChangeState(State state) {
  // The new state is stored first, and the animator hears of it just when it differs: DriveBurst
  // after DriveNormal sends 2.
  if (std::exchange(curState, state) != state) Object().Find<Animator>()->SetInteger("state", static_cast<int>(state));
}
