#pragma once

#include "game/ui/FairyUIBase.h"

// The last word before the agent leaves a run: what it has brought, and the way back into it. It stands over the pause,
// a won turn or the failure window.
class ActivityWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Continue() const;
  void Revive();
  // Does that when the window has closed.
  void CloseAnd(void (*action)()) const;
};
