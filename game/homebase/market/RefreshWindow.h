#pragma once

#include "game/homebase/HomeRecords.h"
#include "game/homebase/HomeWindow.h"

// Asks before black coins are paid for a restocked market, or for another errand.
class RefreshWindow : public HomeWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  int Price() const;
  void Confirm();
  bool IsStillOnOffer() const;

  RefreshWindowItem item;
};
