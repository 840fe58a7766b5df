#include "game/ui/BuyBgWindow.h"

namespace {

constexpr float kLongestWait = 10;  // seconds

}  // namespace

void BuyBgWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  // In real time, as a paused mission asks for videos too. Counted from every show: one that comes while an earlier
  // timer runs ends with that.
  After(Wait::RealSeconds(kLongestWait), [this] { HideCurPanel(); });
}
