#pragma once

#include <memory>

#include "game/ui/FairyUIBase.h"
#include "game/ui/records/GetGunPanelItem.h"

// Presents a weapon that the player has just got, and offers to equip it. Without a record it closes at once.
class GetGunPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void PresentGun();
  void Equip();
  void Close();

  std::shared_ptr<GetGunPanelItem> item;
};
