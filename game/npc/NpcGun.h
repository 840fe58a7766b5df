#pragma once

#include <functional>

#include "game/npc/NpcEquip.h"
#include "game/npc/NpcGunCategory.h"

class EffectController;

// A gun that is worn in a fixed pose. It fires for a person who holds no hand prop.
class NpcGun : public NpcEquip {
 public:
  using Category = NpcGunCategory;

  Ref<SceneObject> transMuzzle;
  Category category = Category::Rifle;

  void Init(NpcController& npc, const NpcEquipEntity& row, std::string_view param) override;
  // One shot at the wearer's `killTarget`. The bullet does no harm itself: it calls `onArrival`.
  virtual void DoShoot(const std::function<void()>& onArrival);

 private:
  Ref<EffectController> muzzleFire;

  DESCRIBE(NpcGun, (NpcEquip), transMuzzle, category)
};
