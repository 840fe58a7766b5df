#pragma once

#include "game/ui/FairyUIBase.h"

class RoleShow;

// The front door of the matches: the player's lead, and the ways to his weapon, his armour, the boards and the lobby.
class PVPMainPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;

 private:
  void ShowRole();
  void GoBack();

  Ref<RoleShow> roleShow;  // its studio hangs below this window, and rests and ends with it
};
