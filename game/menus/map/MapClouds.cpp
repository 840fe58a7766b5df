#include "game/menus/map/MapClouds.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/ui/paint/Painter.h"
#include "engine/ui/paint/Picture.h"

void MapClouds::Show(Vec2 newSize, bool newNight) {
  mapSize = newSize;
  isNight = newNight;
  for (size_t i = 0; i < shapes.size(); ++i) shapes[i] = ui::Picture::Find(Format("backdrops/map_cloud_{0}", i));
  Repaint();
}

void MapClouds::Move(Vec2 corner, float height) {
  seconds += Time().RealDelta();
  mapCorner = corner;
  screenHeight = height;
  Repaint();
}

void MapClouds::PaintContent(ui::Painter& painter, Color) const {
  struct Cloud {
    float start;  // of its way over the map
    float row;    // of the map's height
    float width;
  };
  constexpr std::array<Cloud, 5> kClouds{
      {{0.05f, 0.13f, 190}, {0.28f, 0.97f, 230}, {0.45f, 0.1f, 150}, {0.62f, 0.95f, 210}, {0.85f, 0.12f, 170}}};
  constexpr float kFlat = 0.625f;
  constexpr float kSeconds = 180;     // over the map
  constexpr float kNearness = 0.35f;  // nearer than the city, they move more when it is dragged
  constexpr Vec2 kToShadow{45, 75};
  constexpr float kButtonsEnd = 90;
  constexpr float kThin = 0.35f;  // in the screen's middle, where one looks for stops
  constexpr Color kShadow{0.04f, 0.07f, 0.16f, 0.26f};
  const Color light = isNight ? Color{0.42f, 0.5f, 0.74f, 0.85f} : Color{1, 1, 1, 0.94f};

  const auto paint = [&](size_t shape, Vec2 middle, Vec2 size, Color tint) {
    const Rect place = Rect::Between(middle - size / 2, middle + size / 2);
    if (shapes[shape] && painter.Shows(place)) painter.DrawPicture(place, *shapes[shape], {.tint = tint});
  };
  for (size_t i = 0; i < kClouds.size(); ++i) {
    const auto [start, row, width] = kClouds[i];
    const Vec2 size{width, width * kFlat};
    const float way = std::fmod(start + seconds / kSeconds, 1.f);
    const Vec2 place{Lerp(-width, mapSize.x + 2 * width, way), mapSize.y * row};
    const Vec2 cloud = place + mapCorner * kNearness;
    // Without its cloud, which is half hidden by the buttons at the screen's top, it would be a blot.
    const float inSight = InverseLerp(kButtonsEnd, kButtonsEnd + size.y / 2, cloud.y + mapCorner.y);
    const float aside = std::abs(cloud.y + mapCorner.y - screenHeight / 2) / (screenHeight / 2);
    const float density = Lerp(kThin, 1.f, InverseLerp(0.5f, 0.9f, aside));
    paint(i % shapes.size(), place + kToShadow, size, kShadow.WithAlpha(kShadow.a * inSight * density));
    paint(i % shapes.size(), cloud, size, light.WithAlpha(light.a * density));
  }
}
