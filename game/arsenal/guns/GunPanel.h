#pragma once

#include <memory>
#include <vector>

#include "game/progression/ItemType.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/Routes.h"
#include "game/ui/records/WuqiKuWindowItem.h"

class WeaponData;
struct WeaponStat;

// The arsenal's list of weapons, in front of GunModePanel: here they are bought and equipped, and from here upgraded.
// Opened on the way into a mission, it measures them against that, and can start it.
// Its record is a WuqiKuWindowItem; without one it lists the rifles.
class GunPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  // ---- Showing
  void Refresh();
  void ListWeapons(WeaponType type);
  void LetRowsAppear();
  void RenderRow(int index, ui::Panel& row);
  void UpdateInfo();
  void UpdateButtons();
  void UpdateAttribute(const WeaponStat& stat);
  void UpdatePrefab();
  void CheckGuid();
  void CheckGuid_Upgrade();

  // ---- What the player does
  void ChooseTab(WeaponType type);
  void ChooseRow(int index);
  void Buy(ItemType currency);
  void Equip();
  void CheckWeaponSelect();
  void Upgrade();
  void Start();
  void GoBack();

  WeaponData& Selected() const { return *weapons[selectIndex]; }
  // The mission that is being prepared, if any.
  const MissionEntity* Mission() const;
  bool IsSelectionEquipped() const;
  bool OffersStart() const;

  // The opener's own, so that the tab and the end of a preparation outlast a visit to the shop.
  std::shared_ptr<WuqiKuWindowItem> windowItem = std::make_shared<WuqiKuWindowItem>();
  std::vector<WeaponData*> weapons;  // of the rows; empty only before the first show
  int selectIndex = 0;
  TiaoZhuanType cameBy = TiaoZhuanType::None;  // also while the upgrades lead back here
  int missionWeaponLevel = 0;                  // of the weapon that the player came with
  bool haveRowsAppeared = false;
};
