#pragma once

#include "game/ui/FairyUIBase.h"

// The compact briefing: a dossier, a GPS for a video, and the tips of the first chapter. Hiding it starts the play.
class MissionBiefingPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;

 private:
  void CheckGuid();
  void GiveFirstGps();
  void StartMission();
  void AskForGps();
  void GrantGps();

  bool gpsFree = false;  // the next one costs no video
};
