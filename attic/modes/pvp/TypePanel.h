#pragma once

#include "game/ui/FairyUIBase.h"
#include "game/ui/panels/DiePanel.h"
#include "game/ui/panels/PVPPreparePanel.h"
#include "game/ui/panels/PVPVictoryPanel.h"
#include "game/ui/panels/PVPupPanel.h"
#include "game/ui/panels/PairWindow.h"

// The two kinds of match. Either leads to the lobby, where it is then chosen.
class TypePanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

  // For developers: each opens a window that is hard to reach.
  static void Test() { ShowPanel(PanelName::PVPVictoryPanel); }
  static void TestScore() { ShowPanel(PanelName::DiePanel); }
  static void TestPvpUP() { ShowPanel(PanelName::PVPupPanel); }
  static void TestPairWindow() { ShowPanel(PanelName::PairWindow); }
  static void TestPvpPrePanel() { ShowPanel(PanelName::PVPPreparePanel); }
};
