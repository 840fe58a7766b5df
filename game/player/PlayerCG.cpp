/*
 * Dresses the player's cut-scene body in his current equipment, once the bones used for staging
 * are gone.
 */
#include "game/player/PlayerCG.h"

#include "game/progression/armour/EquipmentManager.h"

void PlayerCG::OnCreate() { Destroy(bonesParentEditor); }

void PlayerCG::OnStart() {
  EquipmentManager& armour = EquipmentManager::Instance();
  armour.CreateSuitPlay(armour.GetCurEquipmentEntityList(), &Object());
}
