#pragma once

#include "game/results/PropChooser.h"
#include "game/ui/FairyUIBase.h"

// The briefing: what the mission is about, what is asked, and which props go along. Its button starts the play.
class PreparePanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  static Routine ShowStatusBarAfterLoad();
  void StartMission();

  PropChooser props;
};
