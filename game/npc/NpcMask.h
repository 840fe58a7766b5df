#pragma once

#include "game/npc/NpcEquip.h"

class MeshRenderer;

// A mask, whose face the parameter of its `EquipConf` picks. It takes part in the body's looks, and never falls.
class NpcMask : public NpcEquip {
 public:
  Ref<MeshRenderer> mr_Default;
  Ref<MeshRenderer> mr_Threshold;  // its twin for the X-ray and highlight looks; made by `Init`

  void Init(NpcController& npc, const NpcEquipEntity& row, std::string_view param) override;
  bool Unload() override { return false; }
  void SwitchMeshRenderer(bool defaultMR);

  DESCRIBE(NpcMask, (NpcEquip), mr_Default)
};
