#pragma once

#include <vector>

#include "game/progression/GetRewardItem.h"
#include "game/ui/FairyUIBase.h"

// After a region's last turn: a crate to open, on the way to the result.
class AirDropWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Open();
  Routine Reveal(std::vector<GetRewardItem> treasure);
};
