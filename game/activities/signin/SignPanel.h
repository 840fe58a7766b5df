#pragma once

#include "game/ui/FairyUIBase.h"

// The seven days of the sign-in, and the button that claims today's reward.
class SignPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Refresh();
  void Claim();
  void Close();

  bool giftrecommend = false;  // the button was pressed at this show: an offer follows the window
};
