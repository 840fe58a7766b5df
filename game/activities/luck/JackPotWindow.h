#pragma once

#include "game/progression/luck/LotteryManager.h"
#include "game/ui/FairyUIBase.h"

// The daily jackpot. For a video a light runs round the marquee and stops at a prize; beside it stand today's draws and
// their three milestones.
class JackPotWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  using Milestone = LotteryManager::Milestone;

  ui::Panel& Cell(int index) const;
  ui::Panel& Card(Milestone milestone) const;
  void ShowMarquee();
  void ShowMilestones();

  void AskForVideo();
  void RunLight();
  void MoveLight(int index);
  void StopLight(std::function<void()> reveal);
  void OnMilestone(Milestone milestone);
  void Describe(const ItemSnatch& prize) const;

  int lit = 0;  // the cell in which the light stands
};
