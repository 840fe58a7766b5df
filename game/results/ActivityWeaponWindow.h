#pragma once

#include "game/ui/FairyUIBase.h"
#include "game/ui/records/ActivityWeaponWindowItem.h"

// Offers the loan of a weapon, free or for a video: over the briefing of a campaign mission or of tower defence, and to
// the agent in place of his cards.
class ActivityWeaponWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void WriteOffer() const;
  void CreateRPG() const;
  void Accept();
  void Lend();
  void Refuse();
  // For the agent: his fight begins behind it.
  void OnClose();

  std::shared_ptr<ActivityWeaponWindowItem> item;
};
