/*
 * Lays out the steps of a reward track as rows whose separate bars, end to end, read as one.
 */
#include "game/ui/pieces/RewardTrack.h"

#include "engine/ui/Ui.h"
#include "game/ui/pieces/RewardTile.h"

namespace {

// The pages of "locktype".
enum StepPage { kStepAhead, kStepReached, kStepClaimed };

}  // namespace

void RewardTrack::Show(ui::List& list, std::span<const Step> steps, int progress, float seconds) {
  list.SetCount(static_cast<int>(steps.size()));
  int start = 0;
  for (int index = 0; index < list.Count(); ++index) {
    const Step& step = steps[index];
    ui::Panel& row = list.Row(index);
    RewardTile::Show(row.Child("btn_reward/tile"), step.code);
    row.Child<ui::Text>("text_goal").SetText(ToText(step.goal));
    row.GetController("locktype")
        .SetPage(step.isClaimed          ? kStepClaimed
                 : progress >= step.goal ? kStepReached
                                         : kStepAhead);

    ui::ProgressBar& bar = row.Child<ui::ProgressBar>("bar_progress");
    // Takes the goal of the step before as the start and leaves its own for the next. With goals
    // of 3, 7 and 15 the bars span 0 to 3, 3 to 7 and 7 to 15, so a progress of 5 is past the
    // first, halfway along the second and short of the third.
    bar.SetMin(static_cast<float>(std::exchange(start, step.goal)));
    bar.SetMax(static_cast<float>(step.goal));
    if (seconds > 0) {
      bar.TweenValue(static_cast<float>(progress), seconds);
    } else {
      bar.SetValue(static_cast<float>(progress));
    }
  }
}
