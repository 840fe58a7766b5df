/*
 * Reads a district's JSON into lists of named places and a list of lamps. The top level maps the
 * name of a list to its entries: those of "lamps" become lamps, and those of every other list go
 * through one parser, whatever the list is for. Lookups then go by list name and place name, and
 * what they hand out lies in the object's own storage.
 */
#include "engine/district/Places.h"

#include <algorithm>

#include "engine/render/ArtJson.h"

namespace {

constexpr float kMostOfARoute = 0.5f;

// Turns count the other way round in the art, so a range swaps its ends.
Vec2 LimitsOf(const Json& range) {
  // Both ends change sign as well as places: -30 to 45 becomes {-45, 30}, so the smaller stays
  // first.
  const Json::List& ends = range.AsList();
  return ends.size() == 2 ? Vec2{-ends[1].AsFloat(), -ends[0].AsFloat()} : Vec2();
}

std::string NameOfPlace(const Json& json) {
  for (const char* key : {"name", "spot", "kind"}) {
    if (const Json* name = json.Find(key)) return name->AsText();
  }
  return {};
}

// A list of "hotel_roof 130 m", or a map from nests to shares.
std::vector<std::string> NestsIn(const Json& seen) {
  // A sight without a blank is kept whole, since `substr` takes npos as "to the end".
  std::vector<std::string> nests;
  for (const Json& sight : seen.AsList()) nests.push_back(sight.AsText().substr(0, sight.AsText().find(' ')));
  for (const auto& [nest, share] : seen.AsMap()) {
    if (share.AsFloat() >= kMostOfARoute) nests.push_back(nest);
  }
  return nests;
}

Place PlaceOf(const Json& json) {
  Place place;
  place.name = NameOfPlace(json);
  for (const Json& point : json["points"].AsList()) place.points.push_back(PointOf(point));
  if (json.Find("start")) place.points = {PointOf(json["start"]), PointOf(json["end"])};
  place.position = place.points.empty() ? PointOf(json["pos"]) : place.points.front();

  place.yaw = -json["heading"].AsFloat();
  place.pitch = -json["pitch"].AsFloat();
  // A target overrides heading and pitch, so it comes after them, and it needs `position` to be
  // set already.
  if (const Json* target = json.Find("look_at")) {
    const Vec3 angles = Quat::LookRotation(PointOf(*target) - place.position).EulerAngles();
    place.pitch = DeltaAngle(0, angles.x);
    place.yaw = DeltaAngle(0, angles.y);
  }
  place.yawLimits = LimitsOf(json["yaw"]);
  place.pitchLimits = LimitsOf(json["pitch"]);
  place.fieldOfView = json["fov"].AsFloat();
  place.loop = json["loop"].AsBool();
  place.seenFrom = NestsIn(json["seen"]);
  return place;
}

}  // namespace

std::optional<Places> Places::Read(const std::string& file) {
  const std::optional<Json> json = ReadArtJson(file);
  if (!json) return std::nullopt;
  Places places;
  for (const auto& [list, entries] : json->AsMap()) {
    for (const Json& entry : entries.AsList()) {
      if (list == "lamps") {
        places.lamps.push_back({PointOf(entry["pos"]), TripleOf(entry["colour"]), entry["reach"].AsFloat()});
      } else {
        places.lists[list].push_back(PlaceOf(entry));
      }
    }
  }
  return places;
}

const std::vector<Place>& Places::List(std::string_view list) const {
  // Static, because the caller gets a reference that must outlive this call.
  static const std::vector<Place> kNone;
  for (const auto& [name, places] : lists) {
    if (name == list) return places;
  }
  return kNone;
}

// Null for an unknown list as well as for an unknown name.
const Place* Places::Find(std::string_view list, std::string_view name) const {
  const std::vector<Place>& places = List(list);
  const auto found = std::ranges::find(places, name, &Place::name);
  return found == places.end() ? nullptr : &*found;
}
