#include "game/ui/BuyBgWindow.h"

namespace {

constexpr float kLongestWait = 10;  // seconds of game time

}  // namespace

void BuyBgWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  // Counted from every show: one that comes while an earlier timer runs ends with that.
  After(Wait::Seconds(kLongestWait), [this] { HideCurPanel(); });
}
