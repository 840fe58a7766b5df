#pragma once

#include "game/shop/popups/RewardPopup.h"

// The popup in which every grant that is shown ends. Weapons and leads get no tile: their own popups follow, one after
// the other, and the record's `closeAction` runs when the last has closed.
class GetRewardPanel : public RewardPopup {
 private:
  bool Present(const GetRewardItem& reward, ui::Panel& tile) override;
  void Continue(const GetRewardWindowItem& shown) override;
};
