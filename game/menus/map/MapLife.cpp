#include "game/menus/map/MapLife.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/render/ArtJson.h"
#include "engine/ui/paint/Painter.h"
#include "engine/ui/paint/Picture.h"

namespace {

// A picture of vehicles from all sides: each row is a model that turns to the right. As art/ui/map.py lays it out.
struct Fleet {
  int turns;
  int models;
  float metres;  // the width of one picture
};

constexpr Fleet kCars{32, 6, 7};
constexpr Fleet kBoats{12, 3, 32};

constexpr Color kEvening{0.62f, 0.56f, 0.74f, 1};
constexpr Color kHeadlight{1, 0.85f, 0.55f, 0.5f};
constexpr Color kTailLight{1, 0.16f, 0.1f, 0.9f};
constexpr Color kLamp{1, 0.82f, 0.5f, 0.55f};

float Fraction(float number) { return number - std::floor(number); }

// The same for the same number, and unlike that of its neighbours.
float Chance(int number) { return Fraction(std::sin(static_cast<float>(number) * 12.9898f) * 43758.547f); }

Vec2 SpotIn(const Json& list) { return {list[0].AsFloat(), list[1].AsFloat()}; }

std::vector<Vec2> PointsIn(const Json& list) {
  std::vector<Vec2> points;
  for (const Json& point : list.AsList()) points.push_back(SpotIn(point));
  return points;
}

Vec2 Square(float side) { return {side, side}; }

Rect Around(Vec2 middle, Vec2 size) { return Rect::Between(middle - size / 2, middle + size / 2); }

void PaintGlow(ui::Painter& painter, Vec2 middle, Vec2 size, Color color) {
  ui::BoxLook look = ui::BoxLook::Plain(color, size.x);
  look.fillEnd.a = 0;
  look.gradient = ui::Gradient::Radial;
  painter.DrawBox(Around(middle, size), look);
}

}  // namespace

void MapLife::Show(int chapter) {
  const Json facts = ReadArtJson(Format("art/ui/backdrops/map_{0}.json", chapter)).value_or(Json());
  mapSize = SpotIn(facts["size"]);
  isEvening = facts["evening"].AsBool();
  glints = PointsIn(facts["glints"]);
  windows = PointsIn(facts["windows"]);
  fountain.place = SpotIn(facts["fountain"]);
  fountain.metre = facts["fountain"][2].AsFloat();
  lanes.clear();
  for (const Json& route : facts["lanes"].AsList()) {
    Lane& lane = lanes.emplace_back();
    const std::string& kind = route["kind"].AsText();
    lane.kind = kind == "car" ? Kind::Car : kind == "boat" ? Kind::Boat : Kind::Gull;
    lane.count = route["count"].AsInt();
    lane.seconds = route["seconds"].AsFloat();
    for (const Json& point : route["path"].AsList()) {
      lane.path.push_back({SpotIn(point), point[2].AsFloat(), point[3].AsFloat(), point[4].AsFloat()});
    }
  }
  cars = ui::Picture::Find("backdrops/map_cars");
  boats = ui::Picture::Find("backdrops/map_boats");
  Repaint();
}

void MapLife::Move() {
  seconds += Time().RealDelta();
  Repaint();
}

MapLife::Waypoint MapLife::At(const Lane& lane, float share) {
  const float last = static_cast<float>(lane.path.size()) - 1;
  const float way = share * last;
  const auto index = std::min(static_cast<std::size_t>(way), lane.path.size() - 2);
  const Waypoint& start = lane.path[index];
  const Waypoint& end = lane.path[index + 1];
  const float part = way - static_cast<float>(index);
  // They come out of nothing and go into it.
  const float ends = std::min({1.f, way, last - way});
  return {Lerp(start.place, end.place, part), Lerp(start.metre, end.metre, part),
          start.turn + std::remainder(end.turn - start.turn, 360.f) * part, ends * Lerp(start.seen, end.seen, part)};
}

void MapLife::PaintContent(ui::Painter& painter, Color) const {
  PaintLights(painter);
  if (fountain.metre > 0) PaintFountain(painter);
  int number = 0;
  for (const Lane& lane : lanes) {
    for (int i = 0; i < lane.count; ++i) {
      ++number;
      const float share = (static_cast<float>(i) + Chance(number) * 0.5f) / static_cast<float>(lane.count);
      const Waypoint at = At(lane, Fraction(seconds / lane.seconds + share));
      if (at.seen <= 0 || !painter.Shows(Around(at.place, Square(kBoats.metres * at.metre)))) continue;
      if (lane.kind == Kind::Gull) {
        PaintGull(painter, at, Fraction(seconds * 1.6f + share));
      } else {
        PaintVehicle(painter, lane.kind, number, at);
      }
    }
  }
}

void MapLife::PaintVehicle(ui::Painter& painter, Kind kind, int model, const Waypoint& at) const {
  const Fleet& fleet = kind == Kind::Car ? kCars : kBoats;
  const std::shared_ptr<const ui::Picture>& picture = kind == Kind::Car ? cars : boats;
  if (!picture) return;
  const ui::Painter::Scope scope(painter);
  painter.Fade(at.seen);
  if (isEvening && kind == Kind::Car) {
    const float angle = Radians(at.turn);
    const Vec2 ahead{std::sin(angle), -std::cos(angle) * 0.67f};
    PaintGlow(painter, at.place + ahead * (6.5f * at.metre), Vec2{9, 7} * at.metre, kHeadlight);
    PaintGlow(painter, at.place - ahead * (2.4f * at.metre), Vec2{2.4f, 2} * at.metre, kTailLight);
  }
  const Vec2 cell = Square(fleet.metres * at.metre);
  const int side = RoundToInt(at.turn / 360 * static_cast<float>(fleet.turns));
  const int column = ((side % fleet.turns) + fleet.turns) % fleet.turns;
  const Vec2 corner = at.place - cell / 2;
  const Vec2 sheet = corner - cell * Vec2{static_cast<float>(column), static_cast<float>(model % fleet.models)};
  const Vec2 size = cell * Vec2{static_cast<float>(fleet.turns), static_cast<float>(fleet.models)};
  painter.Clip(Rect::Between(corner, corner + cell));
  painter.DrawPicture(Rect::Between(sheet, sheet + size), *picture,
                      {.tint = isEvening ? kEvening : ui::kWhite, .fit = ui::Fit::Cover});
}

// Larger than life, or nobody would see it: two wings that beat, and now and then glide.
void MapLife::PaintGull(ui::Painter& painter, const Waypoint& at, float beat) const {
  constexpr float kSpan = 2.4f;
  constexpr float kSweep = 24;  // degrees
  const float length = at.metre * kSpan * (0.75f + 0.25f * std::cos(beat * 2 * kPi));
  const float width = at.metre * 0.5f;
  const ui::BoxLook white = ui::BoxLook::Plain(isEvening ? kEvening : ui::kWhite, width);
  const ui::Painter::Scope scope(painter);
  painter.Apply(ui::Transform::Placed(at.place, {0, 0}, {1, 0.8f}, at.turn));
  painter.DrawBox(Around({0, width * 0.6f}, {width, width * 3.4f}), white);
  for (const float side : {-1.f, 1.f}) {
    const ui::Painter::Scope wing(painter);
    painter.Apply(ui::Transform::Placed({0, 0}, {0, 0}, {1, 1}, side * kSweep));
    painter.DrawBox(Around({side * length / 2, 0}, {length, width}), white);
  }
}

void MapLife::PaintFountain(ui::Painter& painter) const {
  constexpr int kDrops = 36;
  constexpr float kReach = 3.4f;  // metres
  constexpr float kHeight = 2.2f;
  for (int i = 0; i < kDrops; ++i) {
    const float way = Fraction(seconds * 0.9f + Chance(i));
    const float angle = static_cast<float>(i) * 2.4f;
    const float height = 4 * way * (1 - way) * kHeight;
    const Vec2 drop = Vec2{std::sin(angle) * way * kReach, std::cos(angle) * way * kReach * 0.7f - height};
    const Vec2 size = Square(0.42f * fountain.metre);
    painter.DrawBox(Around(fountain.place + drop * fountain.metre, size),
                    ui::BoxLook::Plain({0.92f, 0.98f, 1, 0.9f * (1 - way * way)}, size.x));
  }
}

void MapLife::PaintLights(ui::Painter& painter) const {
  constexpr float kMostOfTheTimeDark = 5;
  const Color white{1, 1, 1, isEvening ? 0.4f : 0.85f};
  for (int i = 0; i < std::ssize(glints); ++i) {
    const float pace = 0.35f + 0.35f * Chance(i);
    const float shine = std::pow(std::abs(std::sin((seconds * pace + Chance(i + 500)) * kPi)), kMostOfTheTimeDark);
    const Rect glint = Around(glints[i], Vec2{6, 1.8f} * (0.5f + 0.5f * shine));
    if (shine < 0.05f || !painter.Shows(glint)) continue;
    painter.DrawBox(glint, ui::BoxLook::Plain({white.r, white.g, white.b, white.a * shine}, 2));
  }
  for (int i = 0; i < std::ssize(windows); ++i) {
    const float flicker = std::pow(std::abs(std::sin((seconds * 0.12f + Chance(i)) * kPi)), 3.f);
    if (flicker < 0.05f || !painter.Shows(Around(windows[i], {22, 22}))) continue;
    PaintGlow(painter, windows[i], {22, 22}, {kLamp.r, kLamp.g, kLamp.b, kLamp.a * flicker});
  }
}
