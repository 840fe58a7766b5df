#include "game/player/cameras/FineAim.h"

#include "engine/base/Clock.h"
#include "engine/base/Scalar.h"
#include "game/player/cameras/touch/FingerTouchController.h"

namespace {

constexpr float kFinestShare = 0.6f;
constexpr float kFineWay = 40 / FingerTouchController::kRate;  // until the view turns at its full speed
// Whoever stops to look begins a new stroke, though his finger stays down.
constexpr double kRestSeconds = 0.2;

// The share of the speed rises evenly along the fine way, and this is its sum so far.
Vec2 Counted(Vec2 way) {
  const float length = Length(way);
  const float fine = std::min(length, kFineWay);
  const float lost = (1 - kFinestShare) * (fine - fine * fine / (2 * kFineWay));
  return length > 0 ? way * (1 - lost / length) : way;
}

}  // namespace

Vec2 FineAim::Eased(Vec2 direction) {
  const double now = Time().RealTime();
  if (now - std::exchange(movedAt, now) > kRestSeconds) Begin();
  const Vec2 before = Counted(way);
  way += direction;
  return Counted(way) - before;
}
