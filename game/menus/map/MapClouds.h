#pragma once

#include <array>
#include <memory>

#include "engine/ui/Ui.h"

// A few clouds that drift over the map, above its streets and ways but below its stops, and throw shadows on the city.
class MapClouds : public ui::Object {
 public:
  void Show(Vec2 mapSize, bool isNight);
  // The corner is that of the map on the screen, which is so high.
  void Move(Vec2 corner, float screenHeight);

 protected:
  void PaintContent(ui::Painter& painter, Color ink) const override;

 private:
  std::array<std::shared_ptr<const ui::Picture>, 3> shapes;
  Vec2 mapSize{0, 0};
  Vec2 mapCorner{0, 0};
  float screenHeight = 720;
  bool isNight = false;
  float seconds = 0;
};
