#pragma once

#include "game/progression/modes/PvpMode.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/panels/MapPanel.h"

namespace ui {
class List;
}

// The lobby: the player chooses a kind of match, and pays a ticket to search for one.
class PVPPanel : public FairyUIBase {
 public:
  // Announces the season reward that `PvpMgr::GetHeightScore` still owes. Nothing calls it.
  static void RewardCompensate();

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  ui::List& Cards() const;
  void ShowCards();
  void ShowChoice();
  void ShowClock();
  void ShowTickets();
  void BtnStartOnClick();
  void RememberWay();
  void GoBack();

  PanelName::Id cameFrom = PanelName::MapPanel;
  PvpMode curPvpMode = PvpMode::None;
};
