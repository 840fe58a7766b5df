#pragma once

#include <memory>

#include "game/ui/FairyUIBase.h"
#include "game/ui/records/GetRewardWindowItem.h"

// What the two reward popups share: tiles that land one after another, and a touch that closes only after the last.
// They grant nothing. Their files have "list_all", with its row's transition "show", and "ggragh_touch".
class RewardPopup : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;

 protected:
  // Fills the tile. False for a reward that gets none.
  virtual bool Present(const GetRewardItem& reward, ui::Panel& tile) = 0;
  // Once the popup is hidden.
  virtual void Continue(const GetRewardWindowItem& shown) = 0;

  std::shared_ptr<GetRewardWindowItem> record;

 private:
  Routine Reveal();
  void Close();
  void Leave();
};
