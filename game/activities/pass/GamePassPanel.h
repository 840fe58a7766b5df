#pragma once

#include <vector>

#include "game/activities/pass/PassTask.h"
#include "game/ui/FairyUIBase.h"

struct PermitEntity;
struct PermitReward;

// The game pass: on one tab its levels with their rewards, on the other the tasks that bring its points.
class GamePassPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Refresh();
  void ShowProgress();

  void ShowLevel(const PermitEntity& level, ui::Panel& column);
  void Claim(const PermitReward& reward);
  void ClaimAll();

  // In GamePassPanelTasks.cpp.
  void ShowTask(int index, ui::Panel& row);
  void Collect(const PassTask& task, ui::Panel& row);
  void GoTo(TaskType task);
  void WatchVideo();

  std::vector<PassTask> tasks;
};
