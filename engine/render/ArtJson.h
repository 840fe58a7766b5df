#pragma once

#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/storage/Json.h"

// The JSON files that come with the art, which is right-handed.

// From the packed folder; logs and gives none if it is missing or broken.
std::optional<Json> ReadArtJson(const std::string& file);

// A list of three numbers as it stands: a colour.
Vec3 TripleOf(const Json& list);
// A position or a direction, turned over into our world.
Vec3 PointOf(const Json& list);
