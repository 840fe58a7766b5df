#pragma once

#include <string>

#include "engine/tween/Tween.h"
#include "game/arsenal/armour/EqupmentItem.h"
#include "game/ui/FairyUIBase.h"

// One piece of armour that the player owns: what it does, now and a level higher. He puts it on here, and upgrades it.
class EquipmentUpgradeWinow : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Refresh();
  void CountUpFightPower();
  void ShowFightPower(int power);
  void ShowSuitBonus() const;
  void ShowAttributes() const;
  void ShowUpgrade() const;
  void CheckGuid() const;

  void Wear();
  void Upgrade();
  void Close();

  EqupmentItem piece;
  int shownPower = 0;
  Tween countUp;
};
