/*
 * Turns a quality level and the kind of drawer into the numbers the renderer works by. `OfLevel`
 * picks one of three sets, `Of` adds what a processor is spared, and `Coarsen` lowers a finished
 * set for a wide view. `Coarsen` overwrites values in place, so a picture that is to be fine again
 * has to start from `Of`.
 */
#include "engine/render/Quality.h"

#include "engine/render/RenderWorld.h"

namespace {

// A level equal to a threshold belongs to the better set, and the last set has no upper end.
Quality OfLevel(int level) {
  if (level < RenderWorld::kMiddleQuality) {
    return {.samples = 0,
            .mostRows = 720,
            .stillShadowSize = 2048,
            .movingShadowSize = 1024,
            .softShadows = false,
            .tolerance = 0.9f,
            .plantsSwayWithin = 80,
            .leastBloom = 0.25f};
  }
  if (level < RenderWorld::kHighQuality) {
    return {.samples = 4,
            .mostRows = 1080,
            .stillShadowSize = 2048,
            .movingShadowSize = 2048,
            .softShadows = true,
            .tolerance = 0.6f,
            .plantsSwayWithin = 40,
            .leastBloom = 0.15f};
  }
  return {.samples = 4,
          .mostRows = 2160,
          .stillShadowSize = 4096,
          .movingShadowSize = 2048,
          .softShadows = true,
          .tolerance = 0.45f,
          .plantsSwayWithin = 40,
          .leastBloom = 0.01f};
}

}  // namespace

Quality Quality::Of(int level, Drawer drawer) {
  Quality quality = OfLevel(level);
  if (drawer == Drawer::Processor) {
    quality.keepsScenery = true;
    quality.samplesOfTiles = 4;
    quality.siftsTriangles = true;
    quality.picturesOfAMirror = 12;
    if (level < RenderWorld::kMiddleQuality) {
      quality.sparesWideViews = true;
      quality.mostRows = 540;  // enlarged, this looks hardly softer than 720, and costs a fifth less
    }
  }
  return quality;
}

void Quality::Coarsen(int screenRows, View of) {
  constexpr int kFewRows = 540;
  if (screenRows <= kFewRows) return;
  const bool isFilm = of == View::Film;
  // A screen of 1080 rows gets a third of them in a film and 400 in play, and the coarser meshes
  // go with that.
  mostRows = isFilm ? 360 : 400;
  tolerance = isFilm ? 2.1f : 1.6f;
  speck = isFilm ? 3.0f : 1.75f;
}
