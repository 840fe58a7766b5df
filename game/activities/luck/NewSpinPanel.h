#pragma once

#include <functional>

#include "game/activities/luck/WheelWindow.h"

struct MissionEntity;

// The wheels of a mission: one free spin, and after it one of the special wheel for a video. What a wheel will stop at
// is granted before it turns.
class NewSpinPanel : public WheelWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void SpinFree();
  void OfferSpecial();
  void AskForVideo();
  void SpinSpecial();
  void Reveal(const std::function<void()>& prize);
  void TickOffAndClose(int slot);

  const MissionEntity* mission = nullptr;
  int chapter = 1;
};
