/*
 * Sets up the passenger as a plain NPC, then puts him on the player's layer and switches his
 * bones' colliders off.
 */
#include "game/modes/racing/crew/RacingTeammateCtrl.h"

#include "engine/physics/Collider.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/npc/NpcModelController.h"

void RacingTeammateCtrl::Init() {
  NpcController::Init();
  GameObjectUtil::SetLayer(Object(), Layer_Player);
  for (Collider* const bone : Object().FindAllBelow<Collider>()) bone->SetEnabled(false);
  // Without a car or a model he is simply not added to the car's meshes.
  if (carCtrl && npcModelCtrl) carCtrl->meshs.emplace_back(npcModelCtrl->smr_Default.Get());
}
