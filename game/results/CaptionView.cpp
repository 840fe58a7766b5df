/*
 * Copies the ready texts of a MissionCaption into named children of the components passed in, and
 * turns task states into controller pages. Present() fills the heading of a mission,
 * PresentOutcome() the lines for its goal and extra tasks. Nothing is kept between calls.
 */
#include "game/results/CaptionView.h"

#include <algorithm>

#include "engine/ui/Ui.h"

namespace {

// Any state that is neither running nor won lands on the failed page.
int PageOf(ExtraTaskState state) {
  constexpr int kDonePage = 0;
  constexpr int kFailedPage = 1;
  constexpr int kOpenPage = 2;
  if (state == ExtraTaskState::进行中) return kOpenPage;
  return state == ExtraTaskState::任务胜利 ? kDonePage : kFailedPage;
}

void PresentLine(ui::Panel& line, const std::string& text, ExtraTaskState state) {
  line.Child<ui::Text>("text_goal").SetText(text);
  line.GetController("completeType").SetPage(PageOf(state));
}

}  // namespace

namespace CaptionView {

void Present(const MissionCaption& caption, ui::Panel& block) {
  block.Child<ui::Text>("text_name").SetText(caption.name);
  block.Child<ui::Text>("text_decs").SetText(caption.description);
  block.Child<ui::Text>("text_place").SetText(caption.place);
  ui::Text& number = block.Child<ui::Text>("text_stagenumber");
  number.SetText(caption.stageNumber);
  number.SetVisible(!caption.stageNumber.empty());
}

// `lineNames` must not be empty: front() needs an entry, and size() - 1 would wrap around. An
// empty goal is replaced by the mission's name. With three names and four extra tasks, two tasks
// are shown and "taskState" gets page 2.
void PresentOutcome(const MissionCaption& caption, ui::Panel& panel, const std::vector<std::string>& lineNames,
                    bool goalReached) {
  PresentLine(panel.Child(lineNames.front()), caption.goal.empty() ? caption.name : caption.goal,
              goalReached ? ExtraTaskState::任务胜利 : ExtraTaskState::任务失败);
  const std::vector<MissionCaption::ExtraTask>& tasks = caption.extraTasks;
  const size_t shown = std::min(tasks.size(), lineNames.size() - 1);
  panel.GetController("taskState").SetPage(static_cast<int>(shown));
  for (size_t i = 0; i < shown; ++i) PresentLine(panel.Child(lineNames[i + 1]), tasks[i].text, tasks[i].state);
}

}  // namespace CaptionView
