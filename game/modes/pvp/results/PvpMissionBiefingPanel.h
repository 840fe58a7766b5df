#pragma once

#include "game/modes/pvp/PvpRecords.h"
#include "game/ui/FairyUIBase.h"

// The line-up of both sides, for five seconds before a match and before each round of a solo one. Between two rounds a
// tap ends it.
class PvpMissionBiefingPanel : public FairyUIBase {
 public:
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnFrame() override;

 private:
  void Begin();
  void ShowSide(std::string_view listName, const std::vector<PvpPlayerRecord>& records);
  void ShowStake(const PvpStandings& standings);
  void ShowSecond(int second);

  float daojishi = 0;  // seconds left
  int firstSecond = 0;
  int secondShown = 0;
  bool isBetweenRounds = false;
};
