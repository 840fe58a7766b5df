#pragma once

#include <string>

#include "game/progression/weapons/WeaponData.h"
#include "game/ui/FairyUIBase.h"

// A popup that offers one weapon for much less than its price, this once. Its record is a recomWeaponbase.
class BlueWeaponRecomWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Buy();

  std::string curweaponid;
  WeaponData::Price price;
};
