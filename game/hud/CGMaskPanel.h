#pragma once

#include "game/ui/FairyUIBase.h"

// The frame over a cut-scene, with a skip button for one that has been seen before. The film of a lost mission has a
// caption instead.
class CGMaskPanel : public FairyUIBase {
 public:
  void OnAddEvent() override;
  void DoShowAnimation() override;

 private:
  Routine OfferSkip(int id);
};
