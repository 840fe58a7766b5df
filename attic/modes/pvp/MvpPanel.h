#pragma once

#include "game/ui/FairyUIBase.h"

// The honours of a match, between PVPVictoryPanel and PVPupPanel.
class MvpPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  static constexpr int kFeats = 3;
};
