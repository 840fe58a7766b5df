#include "game/menus/map/MapRoute.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/ui/paint/Painter.h"

namespace {

struct Dots {
  float size;
  Color color;
  float made = 1;   // how much of the leg they cover
  float wave = -1;  // how far along the leg it is
  // Half a dot would look out from under a stop: so far the first and the last are from the leg's ends.
  float fromStart = 0, fromEnd = 0;
};

// Those of neighbours run together: on a bright or motley ground the way would be lost.
void PaintShade(ui::Painter& painter, Vec2 middle, float size) {
  ui::BoxLook look = ui::BoxLook::Plain({0.03f, 0.06f, 0.14f, 0.42f}, size);
  look.fillEnd.a = 0;
  look.gradient = ui::Gradient::Radial;
  painter.DrawBox({middle.x - size / 2, middle.y - size / 2, size, size}, look);
}

void PaintLeg(ui::Painter& painter, const MapRoute::Leg& leg, const Rect& clearing, const std::vector<Vec2>& taken,
              const Dots& dots) {
  constexpr float kAroundTaken = 32;
  constexpr float kWaveReach = 30;  // units along the leg
  constexpr float kWaveHeight = 0.25f;
  constexpr float kPace = 1.6f;  // of their size, from dot to dot
  constexpr float kRim = 1.6f;
  constexpr int kFewest = 2;  // or the way would seem to end there
  float length = 0;
  for (size_t i = 1; i < leg.size(); ++i) length += Distance(leg[i - 1], leg[i]);
  const float room = length - dots.fromStart - dots.fromEnd;
  const int count = std::max(kFewest, 1 + ToInt(room / (kPace * dots.size)));
  size_t end = 1;    // of the stretch on which the dot lies
  float behind = 0;  // the length of those before it
  for (int i = 0; i < count; ++i) {
    const float at = dots.fromStart + room * static_cast<float>(i) / static_cast<float>(count - 1);
    if (at > dots.made * length) break;
    float stretch = Distance(leg[end - 1], leg[end]);
    while (at > behind + stretch && end + 1 < leg.size()) {
      behind += stretch;
      ++end;
      stretch = Distance(leg[end - 1], leg[end]);
    }
    const Vec2 middle = Lerp(leg[end - 1], leg[end], InverseLerp(behind, behind + stretch, at));
    if (!clearing.Contains(middle)) continue;
    if (std::ranges::any_of(taken, [&](Vec2 place) { return Distance(middle, place) < kAroundTaken; })) continue;
    PaintShade(painter, middle, dots.size * 3.5f);
    const float swell = kWaveHeight * Clamp01(1 - std::abs(at - dots.wave * length) / kWaveReach);
    const float size = dots.size * (1 + swell) + kRim;
    ui::BoxLook look = ui::BoxLook::Plain(dots.color, size);
    look.border = kRim;
    look.borderColor = {0.04f, 0.07f, 0.1f, 0.85f * dots.color.a};
    painter.DrawBox({middle.x - size / 2, middle.y - size / 2, size, size}, look);
  }
}

}  // namespace

void MapRoute::Show(std::vector<Leg> newLegs, int newNext, Leg newBranch, bool isNewNextChosen) {
  legs = std::move(newLegs);
  next = newNext;
  branch = std::move(newBranch);
  isNextChosen = isNewNextChosen;
  Repaint();
}

void MapRoute::Move(const Rect& newSight, const Rect& newClearing) {
  constexpr float kSeconds = 1.6f;  // from stop to stop
  constexpr float kPause = 1;       // of that time
  sight = newSight;
  clearing = newClearing;
  wave = std::fmod(wave + Time().RealDelta() / kSeconds, 1 + kPause);
  Repaint();
}

void MapRoute::PaintContent(ui::Painter& painter, Color) const {
  constexpr Dots kQuiet{.size = 8, .color = {1, 1, 1, 0.92f}, .fromStart = 22, .fromEnd = 22};
  constexpr float kThrough = 6;  // around a stop that isn't shown
  constexpr Color kNextColor = {0.77f, 0.95f, 0.29f, 1};
  constexpr float kSizeInTheMaking = 13;
  constexpr float kAroundLarge = 43;
  constexpr float kAroundBoss = 60;
  constexpr float kAroundSmall = 34;
  const float aroundNext = isNextChosen ? kAroundLarge : kAroundSmall;
  for (int leg = 0; leg < std::ssize(legs); ++leg) {
    Dots dots = kQuiet;
    if (leg == next) {
      dots.color = kNextColor;
      dots.made = progress;
      dots.wave = wave;
      if (progress < 1) {
        dots.size = kSizeInTheMaking;
      } else {
        dots.fromEnd = aroundNext;
      }
    }
    if (next >= 0 && leg == next + 1) dots.fromStart = aroundNext;
    if (!sight.Contains(legs[leg].front())) dots.fromStart = kThrough;
    if (!sight.Contains(legs[leg].back())) dots.fromEnd = kThrough;
    PaintLeg(painter, legs[leg], clearing, taken, dots);
  }
  if (branch.empty()) return;
  const Dots toBoss{.size = 12,
                    .color = {1, 0.33f, 0.31f, 1},
                    .fromStart = kAroundSmall,
                    .fromEnd = isNextChosen ? kAroundSmall + 6 : kAroundBoss};
  PaintLeg(painter, branch, clearing, taken, toBoss);
}
