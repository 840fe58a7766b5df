/*
 * Chains three tweens on one object: grow in, fly, shrink out. Each starts when the one before
 * completes, and the last one disposes the object.
 */
#include "game/hud/displays/HudFlight.h"

#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/ui/TweenAnimationManager.h"

namespace {

// In size and alpha at once, from 0 for nothing to 1 for all.
Tween Grow(ui::Object& prize, float from, float to, float seconds) {
  const auto show = [&prize](float share) {
    prize.SetScale(share);
    prize.SetAlpha(share);
  };
  // Applied at once, so the prize isn't seen at its old size before the tween's first step.
  show(from);
  return Tweens().Value(prize, from, to, seconds, show);
}

}  // namespace

void HudFlight::Fly(ui::Object& prize, ui::Object& goal, std::function<void()> arrived) {
  const TweenAnimationManager& timing = TweenAnimationManager::Instance();
  const auto vanish = [&prize, &timing, arrived = std::move(arrived)] {
    Grow(prize, 1, 0, timing.EnemyDeadDropItemHideTime).OnComplete([&prize] { prize.Dispose(); });
    // Called as the shrinking starts, not after it, so the goal can react while the prize is still
    // vanishing.
    if (arrived) arrived();
  };
  const auto fly = [&prize, &goal, &timing, vanish] {
    // The goal's middle is taken when the flight begins, in the coordinates of the prize's parent,
    // where its position is set.
    ui::TweenPosition(prize, goal.CenterIn(*prize.Parent()), timing.EnemyDeadDropFlyTime)
        .SetClock(TimeBase::Game)
        .SetEase(timing.EnemyDeadDropEase)
        .OnComplete(vanish);
  };
  Grow(prize, 0, 1, timing.EnemyDeadDropItemShowTime).OnComplete(fly);
}
