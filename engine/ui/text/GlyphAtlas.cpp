/*
 * Keeps rendered glyphs and icons on square texture pages and remembers where each one lies. A
 * request becomes a key; a new key has its bitmap drawn, given room on a shelf of the last page
 * and written there, while a known key is just looked up. Earlier pages are never filled further.
 * `Tidy` drops everything at once, and with it every entry that was handed out by reference.
 */
#include "engine/ui/text/GlyphAtlas.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/render/Texture.h"

namespace ui {
namespace {

// Clear pixels round each picture keep filtering at its edge from picking up a neighbour.
constexpr int kMargin = 1;
constexpr int kShelfStep = 8;
constexpr float kSizeStepsPerPixel = 4;

// Rounds to quarters of a pixel, 17.3 to 17.25, so that nearly equal sizes share one entry.
float Quantized(float pixels) { return std::round(pixels * kSizeStepsPerPixel) / kSizeStepsPerPixel; }

Image WhiteImageOf(const Coverage& coverage) {
  Image image = Image::Filled(coverage.width, coverage.height, {1, 1, 1, 1});
  // Only the last channel, the opacity, is replaced; the colour stays white so that it can be
  // tinted when drawn.
  for (size_t i = 0; i < coverage.pixels.size(); ++i) image.pixels[(i + 1) * Image::kChannels - 1] = coverage.pixels[i];
  return image;
}

}  // namespace

size_t GlyphAtlas::KeyHash::operator()(const Key& key) const {
  constexpr size_t kPrime = 1'000'003;
  size_t hash = std::hash<const Font*>()(key.font) * kPrime + key.shape;
  for (const float length : {key.raster.size, key.raster.shift, key.raster.outline, key.raster.blur}) {
    // Glyph lengths are whole quarters, so the scaling makes them whole numbers and the cast loses
    // nothing.
    hash = hash * kPrime + static_cast<size_t>(length * kSizeStepsPerPixel);
  }
  return hash;
}

// The raster must be rounded before it becomes the key. Sizes below 1 or from `kPageSize` up get
// an entry without a page. References into an `unordered_map` survive its growth, so earlier
// entries stay valid while new ones are added.
const GlyphAtlas::Entry& GlyphAtlas::Glyph(Font& font, unsigned glyph, GlyphRaster raster) {
  raster = {Quantized(raster.size), Quantized(raster.shift), Quantized(raster.outline), Quantized(raster.blur)};
  const auto [entry, isNew] = entries.try_emplace({&font, glyph, raster});
  if (isNew && raster.size >= 1 && raster.size < kPageSize) entry->second = Store(font.Rasterize(glyph, raster));
  return entry->second;
}

// The name stands for the shape: a known name at the same size returns the stored picture without
// looking at `shape`.
const GlyphAtlas::Entry& GlyphAtlas::Icon(std::string_view name, const Coverage& shape, int width, int height) {
  const GlyphRaster size{static_cast<float>(width), static_cast<float>(height)};
  const auto [entry, isNew] = entries.try_emplace({nullptr, std::hash<std::string_view>()(name), size});
  if (isNew) entry->second = Store({shape.Resized(width, height)});
  return entry->second;
}

// With a limit of 4, a fifth page clears everything. If the refill has 5 pages again by the next
// call, the limit rises to 10 and they stay.
void GlyphAtlas::Tidy() {
  // A single picture that needs most of the pages must not have them redrawn over and over.
  if (std::exchange(refilling, false)) pageLimit = std::max(pageLimit, 2 * PageCount());
  if (PageCount() <= pageLimit) return;
  entries.clear();
  pages.clear();
  shelves.clear();
  refilling = true;
}

GlyphAtlas::Entry GlyphAtlas::Store(const GlyphBitmap& bitmap) {
  const int width = bitmap.coverage.width + 2 * kMargin;
  const int height = bitmap.coverage.height + 2 * kMargin;
  if (bitmap.coverage.Empty() || width > kPageSize || height > kPageSize) return {};

  // This may start a new page, so it has to come before `pages.back()` is used.
  Shelf& shelf = FindShelf(width, height);
  const int left = std::exchange(shelf.used, shelf.used + width);
  pages.back()->Write(left + kMargin, shelf.top + kMargin, WhiteImageOf(bitmap.coverage));

  const auto place = [&](int x, int y, float scale) {
    return Rect{x * scale, y * scale, width * scale, height * scale};
  };
  // Both rectangles include the margin: a bitmap 10 pixels wide gives 12 pixels, and 12/1024 of
  // the page.
  return {pages.back(), place(left, shelf.top, 1.0f / kPageSize),
          place(bitmap.left - kMargin, bitmap.top - kMargin, 1)};
}

GlyphAtlas::Shelf& GlyphAtlas::FindShelf(int width, int height) {
  // Rounded up to a multiple of 8, 13 to 16, so that things of similar height can share a shelf.
  height = (height + kShelfStep - 1) / kShelfStep * kShelfStep;
  for (Shelf& shelf : shelves) {
    if (shelf.height == height && shelf.used + width <= kPageSize) return shelf;
  }
  int top = shelves.empty() ? 0 : shelves.back().top + shelves.back().height;
  // The shelves describe the last page only, so a new page starts with none and the room left on
  // the old one is given up.
  if (pages.empty() || top + height > kPageSize) {
    pages.push_back(Texture::FromImage(Image::Filled(kPageSize, kPageSize, {0, 0, 0, 0}), {.mipmaps = false}));
    shelves.clear();
    top = 0;
  }
  return shelves.emplace_back(Shelf{top, height});
}

}  // namespace ui
