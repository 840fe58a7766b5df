#pragma once

#include "game/shop/popups/RewardPopup.h"

// A page of rewards with a sentence about them. Weapons and leads are tiles too, and nothing follows it; currencies fly
// to the status bar when it closes.
class GetRewardWindow : public RewardPopup {
 public:
  void DoHideAnimation() override;

 private:
  bool Present(const GetRewardItem& reward, ui::Panel& tile) override;
  void Continue(const GetRewardWindowItem& shown) override;
  void QueueFlights(const GetRewardWindowItem& shown) const;
};
