#pragma once

#include "game/progression/luck/ItemSnatch.h"
#include "game/ui/FairyUIBase.h"

// A closer look at a prize of the jackpot: a weapon or the suit of a piece as a model, a modifier or a box as a
// picture.
class DescWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void ShowWeapon();
  void ShowSuit();

  ItemSnatch prize;
};
