#pragma once

#include <vector>

#include "game/progression/ItemType.h"
#include "game/ui/FairyUIBase.h"

class GunView;
class WeaponData;

// The weapon library: one class of weapons, which are looked at, bought, equipped and sent to be upgraded. An older
// form of `GunPanel`, to which no button of the menus leads. Its record is a WuqiKuWindowItem; without one it lists the
// rifles.
class WuqikuPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { UpdateInfo(); }
  void OnFrame() override;

 private:
  // ---- Showing
  void RenderRow(int index, ui::Panel& row);
  void UpdateInfo();
  void UpdateButtons();
  void TextLockShow();
  void UpdatePrefab();
  void CheckGuid();
  void TeachBuying();

  // ---- What the player does
  void Select(int index);
  void TurnGun(float degrees) const;
  void BuyWeapon(ItemType currency);
  void Equip();
  void Upgrade();
  void GoToCandyShop();
  void GoBack();

  WeaponData& Selected() const { return *weaponDataList[selectIndex]; }

  std::vector<WeaponData*> weaponDataList;  // of the rows
  int selectIndex = 0;
  Ref<GunView> view;
  Ref<ui::Panel> coinButton;  // kept, because the guide lifts it out of the window
  bool isTouch = false;
};
