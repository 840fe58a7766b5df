/*
 * Paints a chapter's moving details from one running clock. Show reads places, paths and lights
 * from the chapter's JSON, Move adds the frame's time and asks for a repaint, and PaintContent
 * works out from `seconds` where everybody is. Nothing is stored for a single vehicle, walker or
 * drop: Chance turns a running number into the same offset in each frame, so they differ from one
 * another yet keep their looks and spacing. Lights are painted first and traffic last, so traffic
 * covers them.
 */
#include "game/menus/map/MapLife.h"

#include <algorithm>
#include <array>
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

// The pictures of the carousel's roof, beside each other, and how many it needs in a second.
constexpr int kCarouselTurns = 12;
// Comes to 6.4 pictures a second, so the twelve go by in 1.875 seconds.
constexpr float kCarouselPace = kCarouselTurns * 24 / 45.f;

// Clothes, hair and skin are picked by the same number; as 7, 4 and 3 share no factor, a
// combination returns only after 84 numbers.
constexpr std::array<Color, 7> kClothes{{{0.84f, 0.22f, 0.18f, 1},
                                         {0.16f, 0.38f, 0.72f, 1},
                                         {0.95f, 0.93f, 0.88f, 1},
                                         {0.93f, 0.68f, 0.16f, 1},
                                         {0.16f, 0.52f, 0.46f, 1},
                                         {0.5f, 0.3f, 0.62f, 1},
                                         {0.2f, 0.22f, 0.3f, 1}}};
constexpr std::array<Color, 4> kHair{
    {{0.16f, 0.11f, 0.09f, 1}, {0.42f, 0.26f, 0.14f, 1}, {0.8f, 0.62f, 0.36f, 1}, {0.62f, 0.6f, 0.58f, 1}}};

constexpr std::array<Color, 3> kSkin{{{0.93f, 0.74f, 0.6f, 1}, {0.55f, 0.36f, 0.25f, 1}, {0.82f, 0.6f, 0.44f, 1}}};

constexpr Color kNight{0.82f, 0.72f, 0.88f, 1};
constexpr Color kHeadlight{1, 0.85f, 0.55f, 0.5f};
constexpr Color kTailLight{1, 0.16f, 0.1f, 0.9f};
constexpr Color kLamp{1, 0.82f, 0.5f, 0.4f};

// Floor instead of truncation keeps negative numbers in range, which Chance needs for its sine:
// -0.25 gives 0.75.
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

// One of the pictures on a sheet. What is left of its turn it makes on the spot.
void PaintCell(ui::Painter& painter, const ui::Picture& sheet, const Rect& place, Vec2 cell, Vec2 cells, Color tint,
               float turn = 0) {
  const Vec2 size{place.width, place.height};
  // The origin moves to the middle of `place`, and the whole sheet is laid out so that the wanted
  // cell lands there. For a place 10 wide and column 3 the corner is at -35, so that cell spans -5
  // to 5; the clip hides the rest.
  const Vec2 corner = size * cell * -1.f - size / 2;
  const ui::Painter::Scope scope(painter);
  painter.Clip(place);
  painter.Apply(ui::Transform::Placed(Vec2{place.x, place.y} + size / 2, {0, 0}, {1, 1}, turn));
  painter.DrawPicture(Rect::Between(corner, corner + size * cells), sheet, {.tint = tint, .fit = ui::Fit::Stretch});
}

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
  isNight = facts["night"].AsBool();
  glints = PointsIn(facts["glints"]);
  windows = PointsIn(facts["windows"]);
  fountain.place = SpotIn(facts["fountain"]);
  fountain.metre = facts["fountain"][2].AsFloat();
  carousel.picture = ui::Picture::Find(Format("backdrops/map_carousel_{0}", chapter));
  carousel.place = {SpotIn(facts["carousel"]).x, SpotIn(facts["carousel"]).y, facts["carousel"][2].AsFloat(),
                    facts["carousel"][2].AsFloat()};
  // The other lists are replaced whole; lanes are appended, so those of the chapter before must go
  // first.
  lanes.clear();
  for (const Json& route : facts["lanes"].AsList()) {
    Lane& lane = lanes.emplace_back();
    const std::string& kind = route["kind"].AsText();
    lane.kind = kind == "car" ? Kind::Car : kind == "boat" ? Kind::Boat : Kind::Walker;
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

// `share` runs from 0 to 1 over the path, which needs at least two points, and each segment takes
// the same time whatever its length. With five points, 0.6 gives way 2.4: 0.4 of the way from the
// third point to the fourth. At share 1 the index is held back to the last segment.
MapLife::Waypoint MapLife::At(const Lane& lane, float share) {
  const float last = static_cast<float>(lane.path.size()) - 1;
  const float way = share * last;
  const auto index = std::min(static_cast<std::size_t>(way), lane.path.size() - 2);
  const Waypoint& start = lane.path[index];
  const Waypoint& end = lane.path[index + 1];
  const float part = way - static_cast<float>(index);
  // They come out of nothing and go into it, unless they go round.
  const bool isClosed = lane.path.front().place == lane.path.back().place;
  const float ends = isClosed ? 1 : std::min({1.f, way, last - way});
  // The remainder takes the shorter way round: from 350 to 10 degrees the difference is 20, not
  // -340. The sum may pass 360, which PaintVehicle wraps.
  return {Lerp(start.place, end.place, part), Lerp(start.metre, end.metre, part),
          start.turn + std::remainder(end.turn - start.turn, 360.f) * part, ends * Lerp(start.seen, end.seen, part)};
}

void MapLife::PaintContent(ui::Painter& painter, Color) const {
  PaintLights(painter);
  if (fountain.metre > 0) PaintFountain(painter);
  if (carousel.picture && painter.Shows(carousel.place)) {
    const float side = std::floor(Fraction(seconds * kCarouselPace / kCarouselTurns) * kCarouselTurns);
    PaintCell(painter, *carousel.picture, carousel.place, {side, 0}, {kCarouselTurns, 1}, ui::kWhite);
  }
  int number = 0;
  for (const Lane& lane : lanes) {
    for (int i = 0; i < lane.count; ++i) {
      // Counted before anyone is skipped, so hiding one does not change the looks of those after
      // it.
      ++number;
      // Spreads the followers evenly, each shifted by up to half a gap: the second of 4 with a
      // chance of 0.6 starts at 1.3 / 4 = 0.325. Neighbours thus keep at least half a gap between
      // them.
      const float share = (static_cast<float>(i) + Chance(number) * 0.5f) / static_cast<float>(lane.count);
      const Waypoint at = At(lane, Fraction(seconds / lane.seconds + share));
      // Tested with a boat's size for all kinds, as it is the largest, so none vanishes while part
      // of it is still in view.
      if (at.seen <= 0 || !painter.Shows(Around(at.place, Square(kBoats.metres * at.metre)))) continue;
      if (lane.kind == Kind::Walker) {
        PaintWalker(painter, number, at);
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
  if (isNight && kind == Kind::Car) {
    const float angle = Radians(at.turn);
    // At turn 0 ahead is up the screen, at 90 it is to the right; 0.53 shortens the vertical part.
    const Vec2 ahead{std::sin(angle), -std::cos(angle) * 0.53f};
    PaintGlow(painter, at.place + ahead * (6.5f * at.metre), Vec2{9, 7} * at.metre, kHeadlight);
    PaintGlow(painter, at.place - ahead * (2.4f * at.metre), Vec2{2.4f, 2} * at.metre, kTailLight);
  }
  // The nearest picture is chosen, and PaintCell turns it by the rest. A car at 100 degrees stands
  // at 8.89 of 32, so it gets column 9 and -1.25 degrees. The double modulo also brings negative
  // turns into range: -8 becomes 24.
  const float way = at.turn / 360 * static_cast<float>(fleet.turns);
  const int side = RoundToInt(way);
  const int column = ((side % fleet.turns) + fleet.turns) % fleet.turns;
  PaintCell(painter, *picture, Around(at.place, Square(fleet.metres * at.metre)),
            {static_cast<float>(column), static_cast<float>(model % fleet.models)},
            {static_cast<float>(fleet.turns), static_cast<float>(fleet.models)}, isNight ? kNight : ui::kWhite,
            (way - static_cast<float>(side)) * 360 / static_cast<float>(fleet.turns));
}

// A little larger than life, as all who are smaller than a car.
void MapLife::PaintWalker(ui::Painter& painter, int number, const Waypoint& at) const {
  const float size = at.metre * 1.12f;
  // Makes 1.8 strides a second, with a phase for each number so that walkers are not in step.
  const float step = std::sin((seconds * 1.8f + Chance(number)) * 2 * kPi);
  const Color light = isNight ? kNight : ui::kWhite;
  const auto paint = [&](Vec2 middle, Vec2 extent, Color color) {
    painter.DrawBox(Around(at.place + middle * size, extent * size), ui::BoxLook::Plain(color, size));
  };
  const ui::Painter::Scope scope(painter);
  painter.Fade(at.seen);
  PaintGlow(painter, at.place + Vec2{0.15f, 0.02f} * size, Vec2{1.9f, 0.9f} * size, {0.05f, 0.07f, 0.16f, 0.6f});
  for (const float side : {-1.f, 1.f}) {
    paint({side * 0.13f, -0.2f + side * step * 0.1f}, {0.24f, 0.5f}, Color{0.16f, 0.18f, 0.26f, 1} * light);
  }
  // The absolute value lifts the body twice a stride, once for each leg.
  const float rise = 0.05f * std::abs(step);
  paint({0, -0.62f - rise}, {0.62f, 0.74f}, kClothes[number % kClothes.size()] * light);
  paint({0, -1.1f - rise}, {0.44f, 0.46f}, kHair[number % kHair.size()] * light);
  // True between 90 and 270 degrees, for those who come towards the viewer.
  const bool showsFace = std::cos(Radians(at.turn)) < 0;
  if (showsFace) paint({0, -1.04f - rise}, {0.36f, 0.32f}, kSkin[number % kSkin.size()] * light);
}

void MapLife::PaintFountain(ui::Painter& painter) const {
  constexpr int kDrops = 36;
  constexpr float kReach = 3.4f;  // metres
  constexpr float kHeight = 2.2f;
  for (int i = 0; i < kDrops; ++i) {
    const float way = Fraction(seconds * 0.9f + Chance(i));
    // 2.4 radians is close to the golden angle, so successive drops spread all round instead of
    // lining up.
    const float angle = static_cast<float>(i) * 2.4f;
    const float height = 4 * way * (1 - way) * kHeight;
    const Vec2 drop = Vec2{std::sin(angle) * way * kReach, std::cos(angle) * way * kReach * 0.7f - height};
    const Vec2 size = Square(0.42f * fountain.metre);
    painter.DrawBox(Around(fountain.place + drop * fountain.metre, size),
                    ui::BoxLook::Plain({0.92f, 0.98f, 1, 0.9f * (1 - way * way)}, size.x));
  }
}

void MapLife::PaintLights(ui::Painter& painter) const {
  constexpr Vec2 kWindow{12, 12};
  const float brightness = isNight ? 0.22f : 0.5f;
  for (int i = 0; i < std::ssize(glints); ++i) {
    // Each comes up, drifts on with the swell and goes down.
    const float life = Fraction(seconds / (3 + 3 * Chance(i)) + Chance(i + 500));
    const Vec2 place = glints[i] + Vec2{24, 8} * (life - 0.5f);
    const Vec2 size = Vec2{20, 5} * (0.6f + 0.6f * Chance(i + 900));
    if (!painter.Shows(Around(place, size))) continue;
    // The sine is 0 at both ends of a life, so the jump back to the start is not seen.
    PaintGlow(painter, place, size, {0.9f, 1, 1, brightness * std::sin(life * kPi)});
  }
  for (int i = 0; i < std::ssize(windows); ++i) {
    // Repeats about every 8.3 seconds; the cube keeps the bright moments short.
    const float flicker = std::pow(std::abs(std::sin((seconds * 0.12f + Chance(i)) * kPi)), 3.f);
    if (flicker < 0.05f || !painter.Shows(Around(windows[i], kWindow))) continue;
    PaintGlow(painter, windows[i], kWindow, {kLamp.r, kLamp.g, kLamp.b, kLamp.a * flicker});
  }
}
