#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

struct CGPanelItem : ActionItemBase {
  bool autoClose = false;
  std::function<void()> showStart;
  std::function<void()> showComplete;  // the screen is covered
  std::function<void()> hideStart;
  std::function<void()> hideComplete;
};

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
