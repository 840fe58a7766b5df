#include "trials/gallery/GalleryScore.h"

#include <algorithm>

#include "engine/storage/Preferences.h"

namespace {

constexpr std::string_view kPointsKey = "GalleryPoints";

}  // namespace

int GalleryScore::Points() const { return Prefs().GetInt(kPointsKey); }

// Progress is stored before the player is told of it.
void GalleryScore::Add(int points) {
  Prefs().SetInt(kPointsKey, std::min(Points() + points, mostPoints));
  Prefs().Flush();
  Changed();
}
