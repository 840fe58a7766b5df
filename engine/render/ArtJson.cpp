/*
 * Loads the art's JSON files and turns their lists of three numbers into vectors.
 */
#include "engine/render/ArtJson.h"

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"

std::optional<Json> ReadArtJson(const std::string& file) {
  std::optional<Json> json = Json::Parse(Files().Read(file).value_or(""));
  if (!json) Log::Error("{0} is missing or no JSON", file);
  return json;
}

Vec3 TripleOf(const Json& list) {
  Vec3 triple;
  for (int axis = 0; axis < 3; ++axis) triple[axis] = list[static_cast<std::size_t>(axis)].AsFloat();
  return triple;
}

// Negating x alone changes the handedness: (2, 3, 4) becomes (-2, 3, 4).
Vec3 PointOf(const Json& list) { return TripleOf(list) * Vec3{-1, 1, 1}; }
