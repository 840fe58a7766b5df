#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Ui.h"

// What moves on a chapter's picture: traffic, strollers, boats, the fountain, the carousel, the glitter on the
// water and the lights in its windows. Where they do is written beside the picture (art/ui/map.py).
class MapLife : public ui::Object {
 public:
  void Show(int chapter);
  // Of the picture, in units.
  Vec2 MapSize() const { return mapSize; }
  void Move();

 protected:
  void PaintContent(ui::Painter& painter, Color ink) const override;

 private:
  enum class Kind { Car, Boat, Walker };

  struct Waypoint {
    Vec2 place;
    float metre = 0;  // how long one is there
    float turn = 0;   // of those who pass, in degrees to the right of whoever looks on
    float seen = 0;   // 0 where something hides them
  };

  // A path with those who follow each other on it for ever.
  struct Lane {
    Kind kind = Kind::Car;
    int count = 1;
    float seconds = 1;  // from its start to its end
    std::vector<Waypoint> path;
  };

  static Waypoint At(const Lane& lane, float share);
  void PaintVehicle(ui::Painter& painter, Kind kind, int model, const Waypoint& at) const;
  void PaintWalker(ui::Painter& painter, int number, const Waypoint& at) const;
  void PaintFountain(ui::Painter& painter) const;
  void PaintLights(ui::Painter& painter) const;

  std::vector<Lane> lanes;
  std::vector<Vec2> glints;
  std::vector<Vec2> windows;
  Waypoint fountain;
  struct {
    Rect place;
    std::shared_ptr<const ui::Picture> picture;
  } carousel;
  Vec2 mapSize{0, 0};
  bool isNight = false;
  float seconds = 0;
  std::shared_ptr<const ui::Picture> cars;
  std::shared_ptr<const ui::Picture> boats;
};
