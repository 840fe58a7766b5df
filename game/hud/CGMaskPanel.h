#pragma once

#include "game/ui/FairyUIBase.h"

// The frame over a cut-scene, with a skip button for one that has been seen before.
class CGMaskPanel : public FairyUIBase {
 public:
  void OnAddEvent() override;
  void DoShowAnimation() override;

 private:
  Routine OfferSkip(int id);
};
