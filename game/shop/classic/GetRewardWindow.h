#pragma once

#include "game/shop/popups/RewardPopup.h"

// An older form of `GetRewardPanel`, with a description, whose currencies fly to the status bar when it closes.
// Nothing in the game opens it.
class GetRewardWindow : public RewardPopup {
 public:
  void DoShowAnimation() override;
  void DoHideAnimation() override;

 private:
  bool Present(const GetRewardItem& reward, ui::Panel& tile) override;
  void Continue(const GetRewardWindowItem& shown) override;
  void QueueFlights(const GetRewardWindowItem& shown) const;
};
