#include "game/npc/NpcEquip.h"

#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/npc/LetFall.h"
#include "game/npc/NpcController.h"

void NpcEquip::OnCreate() {
  root = Object().Child("root");
  GameObjectUtil::SetLayer(Object(), Layer_NpcEquip);
}

void NpcEquip::Init(NpcController& npc, const NpcEquipEntity& row, std::string_view /*param*/) {
  npcCtrl = &npc;
  entity = &row;
}

bool NpcEquip::Unload() {
  LetFall(Object(), npcCtrl ? npcCtrl->Object().Rotation() : Quat());
  if (entity->container == kOnHead) LetFloat(Object());
  return true;
}

void NpcEquip::SetVisable(bool visible) {
  if (root) root->SetActive(visible);
}
