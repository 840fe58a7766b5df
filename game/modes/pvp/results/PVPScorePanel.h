#pragma once

#include "game/ui/FairyUIBase.h"

// The player's tier between its neighbours. After a match it is the last step, and leads back to the lobby.
class PVPScorePanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void ShowStep(std::string_view name, int level);
  void Continue();
};
