#pragma once

#include "game/ui/FairyUIBase.h"

// The sign-in as a board that claims today's reward when it is closed. It fades, but leaves hiding it to its opener.
// Players see SignPanel.
class DaySevenPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 protected:
  // Plays "show", and says when the board may be closed.
  virtual void Enter();
  void AllowClosing(bool allowed) const;

 private:
  void Close();
};
