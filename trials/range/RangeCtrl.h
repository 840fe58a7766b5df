#pragma once

#include <string>
#include <vector>

#include "game/mission/MissionDirector.h"

// The shooting range: a mission without an end, for trying the guns. Tab takes the next one; W switches wind and drop.
class RangeCtrl : public MissionDirector {
 public:
  std::vector<std::string> weapons;  // ids
  int partLevel = 0;
  float gust = 0;  // the wind, while it blows

  std::string GetMissionID() const override { return "Range"; }
  void CountHit(const std::string& target);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  Routine Open();
  void TakeNextWeapon();
  void ShowScore() const;

  std::size_t nextWeapon = 0;
  int hits = 0;
  std::string lastHit;

  DESCRIBE(RangeCtrl, (MissionDirector), weapons, partLevel, gust)
};
