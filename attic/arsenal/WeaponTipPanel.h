#pragma once

#include "game/ui/FairyUIBase.h"

// Warns that a mission asks for a special weapon, and leads to those of the weapon library. An older form of
// `ShortageWindow`.
class WeaponTipPanel : public FairyUIBase {
 public:
  void OnInit() override;

 private:
  void StartAnyway();
  void GoToLibrary();
};
