#pragma once

#include "game/ui/FairyUIBase.h"

// One of the tracks of `AdsRoleMgr`, the one that the home screen has selected: its lead, its rewards, and the button
// for the next video. Rewards are claimed as they are reached.
class LeaderADSWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void WatchVideo();
  void ShowProgress(float seconds);

  int track = 0;
};
