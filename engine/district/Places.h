#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/render/Atmosphere.h"

// Somewhere to stand, walk, park or look from, in our world's axes. Each list fills in what it needs.
struct Place {
  std::string name;  // its own, or the kind of spot or prop: "hotel_roof", "window", "gas_tank"
  Vec3 position;
  float yaw = 0;
  float pitch = 0;  // positive looks down

  Vec2 yawLimits;  // of a nest: least and most, counted from `yaw`
  Vec2 pitchLimits;
  float fieldOfView = 0;  // of a camera

  std::vector<Vec3> points;  // of a route or a camera's run; `position` is the first
  bool loop = false;
  std::vector<std::string> seenFrom;  // the nests that have a free shot at it, or at most of a route

  Quat Rotation() const { return Quat::Euler(pitch, yaw, 0); }
};

// The named places of a district; content/art/city/README.md tells which lists there are.
class Places {
 public:
  // From the packed folder; logs and gives none if it can't.
  static std::optional<Places> Read(const std::string& file);

  // "nests", "stand", "routes", "parking", "props", "cameras", "marks", "seats"... Empty if there is no such list.
  const std::vector<Place>& List(std::string_view list) const;
  // The first of that name, or none.
  const Place* Find(std::string_view list, std::string_view name) const;

  const std::vector<Lamp>& Lamps() const { return lamps; }

 private:
  OrderedMap<std::string, std::vector<Place>> lists;
  std::vector<Lamp> lamps;
};
