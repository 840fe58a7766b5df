#pragma once

#include "game/arsenal/armour/EqimentPlayerCtrl.h"
#include "game/ui/FairyUIBase.h"

struct EquipmentEntity;

// What the two windows of wheels share: the figure in the observer's suit who stands by and cheers.
class WheelWindow : public FairyUIBase {
 public:
  void DoShowAnimation() override;
  void DoHideAnimation() override;

 protected:
  using Pose = EqimentPlayerCtrl::State;

  // A piece of the figure's suit.
  static const EquipmentEntity& Outfit();
  void Strike(Pose pose) const;

 private:
  Ref<EqimentPlayerCtrl> ctrl;
};
