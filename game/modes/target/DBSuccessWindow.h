#pragma once

#include <string>

#include "game/mission/Payout.h"
#include "game/results/PassWindow.h"

class TargetCtrl;

// A run of target practice is won. Who wants to leave is offered the rifle that a card has lent, so that nothing covers
// his win.
class DBSuccessWindow : public PassWindow {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;

 private:
  void ShowFigures() const;
  // By the share of hits in the middle, and what the next title takes.
  void ShowTitle(const TargetCtrl& run) const;
  // The offer; false when there is none to make.
  bool Push();
  void WeaponWindowPush(bool show);
  void ShowDoubled();

  Payout payout;
  std::string offeredWeapon;  // empty without an offer, and once the player has answered it
};
