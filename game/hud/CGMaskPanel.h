#pragma once

#include "game/mission/CGPanelType.h"
#include "game/ui/FairyUIBase.h"

struct CGMaskPanelItem : ActionItemBase {
  CGPanelType panelType = CGPanelType::None;
  int CGid = 0;
};

// The frame over a cut-scene, with a skip button for one that has been seen before.
class CGMaskPanel : public FairyUIBase {
 public:
  void OnAddEvent() override;
  void DoShowAnimation() override;

 private:
  Routine OfferSkip(int id);
};
