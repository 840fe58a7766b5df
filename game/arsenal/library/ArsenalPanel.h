#pragma once

#include "game/ui/FairyUIBase.h"

class GunView;
class WeaponData;

// The entrance of the weapon library (`WuqikuPanel`): its two classes, and the offer of the day. No button of the menus
// leads here.
class ArsenalPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }
  void OnFrame() override;

 private:
  void Refresh();
  void RenderClass(int index, ui::Panel& button);
  void UpdateWeapon();
  void CreateWeapon();
  void BuyWeapon();

  const WeaponData* dailyWeapon = nullptr;  // that of the day on which the window was made; null if there was none
  Ref<GunView> view;
  float secondsOnShow = 0;  // of the gun
};
