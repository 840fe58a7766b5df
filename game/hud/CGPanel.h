#pragma once

#include "game/ui/FairyUIBase.h"

struct CGPanelItem;

// The curtain between a mission and a cut-scene.
class CGPanel : public FairyUIBase {
 public:
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;

 private:
  Routine OpenByItself();

  std::shared_ptr<CGPanelItem> item;
};
