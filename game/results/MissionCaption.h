#pragma once

#include <string>
#include <vector>

namespace ui {
class Panel;
}

// What the windows around a mission say about it, in the player's language. What a mode lacks is empty.
struct MissionCaption {
  struct ExtraTask {
    std::string text;
    bool won = false;
  };

  std::string name;
  std::string description;
  std::string stageNumber;  // "2-7"; only on the main line
  std::string goal;
  std::vector<ExtraTask> extraTasks;

  // Of the mission that is being played.
  static MissionCaption Current();

  // Fills "text_name", "text_decs" and "text_stagenumber".
  void Present(ui::Panel& block) const;
  // Fills "text_title" and "text_desc".
  void PresentDossier(ui::Panel& dossier) const;
  // Fills three lines, each with a "text_goal" and the controller "completeType": the goal and the first two extra
  // tasks. The controller "taskState" of their panel learns how many extra lines there are.
  void PresentOutcome(ui::Panel& panel, const std::vector<std::string>& lineNames, bool goalReached) const;
};
