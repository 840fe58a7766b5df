#pragma once

#include "game/activities/luck/WheelWindow.h"

struct MissionEntity;

// The wheels of a mission: one free spin, and after it one of the special wheel for a video.
class NewSpinPanel : public WheelWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void SpinFree();
  void PayFree(int slot);
  void AskForVideo();
  void SpinSpecial();
  void PaySpecial(int slot);
  void TickOffAndClose(int slot);

  const MissionEntity* mission = nullptr;
  int chapter = 1;
};
