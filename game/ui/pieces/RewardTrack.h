#pragma once

#include <span>
#include <string>

namespace ui {
class List;
}

// Rewards along a bar that fills with videos, days or points. Its list has the skin `reward_track`; a window that lets
// rewards be claimed binds "btn_reward" of its rows.
namespace RewardTrack {

struct Step {
  std::string code;
  int goal = 0;  // the progress that releases it; higher than that of the step before
  bool isClaimed = false;
};

// The bar runs to `progress` in so many seconds.
void Show(ui::List& list, std::span<const Step> steps, int progress, float seconds = 0);

}  // namespace RewardTrack
