#pragma once

#include <vector>

#include "game/homebase/HomeWindow.h"

struct EntrustTask;

// The errands' office: those on offer today, and the desks with those that are running.
class EntrustPanel : public HomeWindow {
 public:
  void OnInit() override;
  void OnAddEvent() override;

 private:
  void Refresh() override;
  void RenderOffer(int index, ui::Panel& row);
  void RenderDesk(int index, ui::Panel& row);
  static void ShowRunning(const EntrustTask& task, ui::Panel& card);

  std::vector<const EntrustTask*> taskList;
  std::vector<const EntrustTask*> onTaskList;
};
