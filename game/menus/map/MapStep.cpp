/*
 * Keeps one clock, in seconds, from which stage, progress and size are all worked out. It rests at
 * its end until Begin sets it to 0.
 */
#include "game/menus/map/MapStep.h"

#include "engine/base/Math.h"
#include "engine/tween/Ease.h"

void MapStep::Begin(int wonLevel, int nextLevel) {
  won = wonLevel;
  next = nextLevel;
  now = 0;
}

void MapStep::Advance(float seconds) { now += seconds; }

MapStep::Stage MapStep::At() const {
  if (now < kStamp) return Stage::Before;
  if (now < kSetOut) return Stage::Stamped;
  if (now < kArrival) return Stage::OnTheWay;
  return now < kOver ? Stage::Arrived : Stage::Over;
}

// At 1.125 s it is 0.325 / 0.65, half the way.
float MapStep::Progress() const { return Clamp01((now - kSetOut) / (kArrival - kSetOut)); }

float MapStep::SizeOf(int level) const {
  if (level == next && now >= kArrival) return Eased(Ease::OutBack, Clamp01((now - kArrival) / (kOver - kArrival)));
  return 1;
}
