#pragma once

#include "engine/base/Scheduler.h"
#include "game/ui/FairyUIBase.h"

// The pause of a mission: go on, start it again, or leave for the map.
class StopPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  static Routine ShowInterstitial();
  void Continue();
  void RestartGame();
  void Quit();

  RoutineHandle interstitial;
};
