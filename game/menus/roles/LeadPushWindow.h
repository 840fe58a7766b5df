#pragma once

#include <string>

#include "game/ui/FairyUIBase.h"

// The last offer to a player who leaves the choice of leads with a locked one in front. Without a record it offers the
// lead who is on show.
class LeadPushWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Buy();
  void ReturnToChoice();
  void Decline();

  std::string roleId;
};
