#pragma once

#include "game/ui/FairyUIBase.h"

// The autumn event's track: a gift for each day on which a photo mission is won, beside the suit whose helmet is the
// last of them.
class HalloweenSignWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Refresh();
  void ShowSuit() const;
  void Claim(int day);
};
