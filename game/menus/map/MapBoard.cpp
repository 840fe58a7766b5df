/*
 * Moves the city's corner toward a single goal: touches and LookAt set it, and Advance, run once a
 * frame, closes the distance. While a descent lasts, Advance drives scale and place through Hover
 * instead, and touches move nothing. Goals from swipes, throws and LookAt pass through Held, which
 * keeps the city's edges off the screen.
 */
#include "game/menus/map/MapBoard.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/tween/Ease.h"

namespace {

// Where in sight it brings what it looks at: low, for the landmarks are on the far side of the ways.
constexpr Vec2 kLookAt{0.5f, 0.68f};

}  // namespace

void MapBoard::Bind(ui::Panel& newCity, ui::Panel& newSight) {
  constexpr float kThrow = 6;  // frames' worth of way after the finger has let go
  city = &newCity;
  sight = &newSight;
  newCity.On(ui::Trigger::TouchBegin).Set([this] {
    // Reset even during a descent, or a tap then would pass for the drag before it.
    way = 0;
    if (descent > 0) return;
    isHeld = true;
    throwing = {0, 0};
    goal = city->Position();
  });
  newCity.On(ui::Trigger::Swipe).Set([this](const ui::EventContext& swipe) {
    if (descent > 0) return;
    way += Length(swipe.delta);
    throwing += swipe.delta;
    isHeld = true;  // also if the city has begun to glide under the finger
    goal = Held(city->Position() + swipe.delta);
    city->SetPosition(goal);
  });
  newCity.On(ui::Trigger::TouchEnd).Set([this] {
    if (!isHeld) return;
    isHeld = false;
    goal = Held(goal + throwing * kThrow);
  });
}

void MapBoard::Advance() {
  constexpr float kRate = 5;  // of exponential approach, for each second
  constexpr float kNear = 0.5f;
  constexpr float kDescent = 0.9f;  // seconds
  const float seconds = Time().RealDelta();
  // Halving each frame lets old swipes fade: at a steady 10 units a frame this settles at 10,
  // while a finger that rests before letting go throws almost nothing.
  throwing = throwing / 2;
  if (descent > 0) {
    descent = std::max(descent - seconds / kDescent, 0.f);
    return Hover(Eased(Ease::InOutSine, descent));
  }
  if (isHeld) return;
  goal = Held(goal);
  const Vec2 place = city->Position();
  if (place == goal) return;
  city->SetPosition(Distance(place, goal) < kNear ? goal : Lerp(goal, place, std::exp(-kRate * seconds)));
}

void MapBoard::LookAt(Vec2 point, ui::Animate animate) {
  isHeld = false;
  FillScreen();
  // FillScreen comes first because the scale enters here: at scale 1, a point at x 1000 wanted at
  // 640 puts the corner at -360.
  goal = Held(sight->PointIn(*city->Parent(), sight->Size() * kLookAt) - point * city->Scale().x);
  if (animate == ui::Animate::Yes) return;
  descent = 0;
  city->SetPosition(goal);
}

bool MapBoard::Shows(ui::Object& object, float fromEdge) const {
  const Vec2 middle = object.CenterIn(*sight);
  const Vec2 size = sight->Size();
  return middle.x >= fromEdge && middle.y >= 0 && middle.x <= size.x - fromEdge && middle.y <= size.y;
}

bool MapBoard::WasDragged() const {
  constexpr float kTap = 24;
  return way > kTap;
}

void MapBoard::Hover(float height) {
  const float least = LeastScale();
  const Vec2 middle = (city->Parent()->Size() - city->Size() * least) / 2;
  city->SetScale(Lerp(std::max(1.f, least), least, height));
  city->SetPosition(Lerp(goal, middle, height));
}

float MapBoard::LeastScale() const {
  const Vec2 need = city->Parent()->Size() / city->Size();
  // The larger ratio covers both sides: a city of 2560 by 1200 on 1280 by 720 needs 0.6, not 0.5.
  return std::max(need.x, need.y);
}

void MapBoard::FillScreen() { city->SetScale(std::max(1.f, LeastScale())); }

Vec2 MapBoard::Held(Vec2 corner) const {
  const Vec2 room = city->Parent()->Size() - city->ScaledSize();
  return {std::clamp(corner.x, std::min(room.x, 0.f), 0.f), std::clamp(corner.y, std::min(room.y, 0.f), 0.f)};
}
