/*
 * Moves the brightness towards 0 for a show and 1 for a hide, a little each frame; at a speed of
 * 0.5 a whole fade takes two seconds.
 */
#include "game/effects/Mask.h"

#include <utility>

#include "engine/base/Clock.h"
#include "game/effects/PostEffect_BSC.h"

void Mask::ShowMask(std::function<void()> callback) {
  showCallback = std::move(callback);
  bsc->SetEnabled(true);
  show = true;
}

void Mask::HideMask(std::function<void()> callback) {
  hideCallback = std::move(callback);
  hide = true;
}

void Mask::OnFrame() {
  if (!show && !hide) return;
  const float goal = show ? 0 : 1;
  bsc->brightness = MoveTowards(bsc->brightness, goal, Time().Delta() * maskSpeed);
  if (bsc->brightness != goal) return;

  if (show) {
    show = false;
    // Emptied before it runs, so the callback may ask for another fade with a callback of its own.
    if (showCallback) std::exchange(showCallback, {})();
  } else {
    hide = false;
    bsc->SetEnabled(false);
    if (hideCallback) std::exchange(hideCallback, {})();
  }
}
