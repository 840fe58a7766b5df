/*
 * Draws text as flat quads in the scene. The layout is always made at one fixed size and then
 * scaled to the object's, so line breaks and spacing don't change with the distance. The distance
 * decides only how finely the letters are rasterized: `Build` estimates their size on the screen
 * and asks the shared atlas for one of a few raster sizes. Each quad then goes to the material of
 * its atlas page.
 */
#include "engine/ui/text/SceneText.h"

#include <map>

#include "engine/scene/SceneObject.h"
#include "engine/storage/ResourceCache.h"
#include "engine/ui/paint/Brush.h"

namespace {

constexpr float kLayoutSize = 100;
constexpr float kSmallestRaster = 8;
constexpr float kLargestRaster = 128;
constexpr float kRasterStepsPerDoubling = 2;

// The letters of all texts in the scene, so that neighbours share a material and take one call. It is never tidied:
// scenes show few characters, and those in nine sizes at most.
class SceneLetters : public Asset {
 public:
  static std::shared_ptr<SceneLetters> Load(const std::string&) { return std::make_shared<SceneLetters>(); }

  const Material& MaterialOf(const std::shared_ptr<Texture>& page) {
    // The bare pointer can serve as key because the atlas is never tidied and keeps its pages.
    const auto [entry, isNew] = materials.try_emplace(page.get(), "Particle");
    if (isNew) {
      entry->second.SetTexture("_MainTex", page);
    }
    return entry->second;
  }

  ui::GlyphAtlas atlas;

 private:
  std::map<const Texture*, Material> materials;
};

// Rounds up, so that up to the largest size letters are shrunk rather than enlarged: 20 pixels are
// 4.32 doublings, which become 4.5, or about 22.6 pixels. The steps from 8 to 128 make nine sizes.
float RasterSizeFor(float pixels) {
  const float doublings = std::log2(Clamp(pixels, kSmallestRaster, kLargestRaster));
  return std::exp2(std::ceil(doublings * kRasterStepsPerDoubling) / kRasterStepsPerDoubling);
}

}  // namespace

// Hands over all settings on every call, so a changed field takes effect the next time the layout
// is asked for.
const ui::TextLayout& SceneText::Layout() const {
  ui::TextLook look;
  look.face = face;
  look.size = kLayoutSize;
  look.align = align;
  look.valign = valign;
  look.fit = ui::TextFit::Overflow;
  look.markup = markup;
  layout.SetLook(look);
  layout.SetText(text);
  layout.SetBox({0, 0});
  return layout;
}

Vec3 SceneText::InWorld(Vec2 layoutPoint) const {
  // Layout y grows downwards and is turned over here. At a `size` of 0.5, one layout unit is 0.005
  // long before the object's own transform.
  return Object().ToWorld(Vec3{layoutPoint.x, -layoutPoint.y, 0} * (size / kLayoutSize));
}

Bounds SceneText::WorldBounds() const {
  Bounds bounds;
  // All four corners count, because a turned object can have its extremes at any of them.
  for (const Vec2 corner : ui::CornersOf(Layout().Extent())) bounds.Include(InWorld(corner));
  return bounds;
}

void SceneText::Build(const ViewPoint& view, TriangleList& triangles) {
  const std::shared_ptr<SceneLetters> letters = Resources().Load<SceneLetters>("letters");
  // The length of one layout unit in the world over that of a pixel at the object's position; one
  // value serves the whole text.
  const float pixelsPerUnit = Distance(InWorld({0, 0}), InWorld({0, 1})) / view.MetresPerPixel(Object().Position());
  for (const ui::TextLayout::Glyph& glyph : Layout().Glyphs()) {
    const float rasterSize = RasterSizeFor(glyph.size * pixelsPerUnit);
    const ui::GlyphAtlas::Entry& entry = letters->atlas.Glyph(*glyph.font, glyph.index, {.size = rasterSize});
    // A space, for one, has no pixels and needs no quad.
    if (!entry.page) continue;

    const ui::Quad pixels = ui::CornersOf(entry.pixels);
    const ui::Quad uv = ui::CornersOf(entry.uv);
    // A colour from the markup takes the text's opacity, so that the whole text fades together.
    const Color ink = glyph.color ? glyph.color->WithAlpha(color.a) : color;
    std::array<TriangleVertex, 4> corners;
    for (size_t i = 0; i < corners.size(); ++i) {
      // Atlas rectangles are in raster pixels: a glyph of size 100 rasterized at 64 is enlarged by
      // 1.5625 to return to layout units.
      corners[i] = {InWorld(glyph.pen + pixels[i] * (glyph.size / rasterSize)), uv[i], ink};
    }
    triangles.Use(letters->MaterialOf(entry.page));
    triangles.AddQuad(corners);
  }
}
