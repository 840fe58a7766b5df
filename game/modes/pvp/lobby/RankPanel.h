#pragma once

#include "game/ui/FairyUIBase.h"
#include "game/ui/Routes.h"
#include "game/ui/panels/PVPMainPanel.h"

// The boards of the two kinds of match.
class RankPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void ShowBoard(RankMode mode);

  PanelName::Id cameFrom = PanelName::PVPMainPanel;
};
