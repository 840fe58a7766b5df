/*
 * Reads one face with two libraries: FreeType gives outlines and pixels, HarfBuzz advances and
 * kerning. Measures are taken in the font's own units and divided by the em, so they don't depend
 * on the size that `Rasterize` last set on the shared face. A bitmap is made in a fixed order:
 * load the outline, fatten it, shift and render it, copy the pixels, blur the copy. Kerning is
 * measured once for each pair and then remembered.
 */
#include "engine/ui/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <hb.h>

#include <algorithm>
#include <array>
#include <cmath>

namespace ui {
namespace {

// FreeType counts lengths in 64ths of a pixel.
constexpr float kStepsPerPixel = 64;
constexpr char32_t kFirstUnkerned = 0x2E80;  // Chinese and Japanese characters stand in a grid
constexpr float kDeviationsPerBlur = 0.5f;
// The blurred grid reaches this many deviations out: a blur of 4 has a deviation of 2 and a margin
// of 5 pixels.
constexpr float kVisibleDeviations = 2.5f;

FT_Pos ToSteps(float pixels) { return std::lround(pixels * kStepsPerPixel); }

// Replaces the glyph by its outer border, `pixels` further out, and frees the old one, which is
// why the pointer is passed by reference. Without a stroker the glyph stays as it was.
void Fatten(FT_Library library, FT_Glyph& glyph, float pixels) {
  FT_Stroker stroker = nullptr;
  if (FT_Stroker_New(library, &stroker) != 0) return;
  FT_Stroker_Set(stroker, ToSteps(pixels), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  FT_Glyph_StrokeBorder(&glyph, stroker, /*inside=*/0, /*destroy=*/1);
  FT_Stroker_Done(stroker);
}

// Rows are copied one by one because `pitch`, the distance between them in bytes, can differ from
// the width. FreeType counts `top` upwards from the baseline; here y grows downwards, hence the
// minus.
GlyphBitmap Copy(const FT_BitmapGlyphRec& glyph) {
  const FT_Bitmap& source = glyph.bitmap;
  GlyphBitmap bitmap{{static_cast<int>(source.width), static_cast<int>(source.rows), {}}, glyph.left, -glyph.top};
  for (int y = 0; y < bitmap.coverage.height; ++y) {
    const uint8_t* row = source.buffer + static_cast<ptrdiff_t>(y) * source.pitch;
    bitmap.coverage.pixels.insert(bitmap.coverage.pixels.end(), row, row + source.width);
  }
  return bitmap;
}

// The grid grows by `margin` on every side, so its corner moves up and left by as much and the
// shape stays in place over the pen.
GlyphBitmap Blur(const GlyphBitmap& sharp, float blur) {
  const float deviation = blur * kDeviationsPerBlur;
  const int margin = static_cast<int>(std::ceil(deviation * kVisibleDeviations));
  return {sharp.coverage.Blurred(deviation, margin), sharp.left - margin, sharp.top - margin};
}

}  // namespace

// FreeType draws the glyphs; HarfBuzz reads the tables of spacing, which FreeType leaves alone.
struct Font::Face {
  FT_Library library = nullptr;
  FT_Face outlines = nullptr;
  hb_font_t* metrics = nullptr;

  // Also runs when `Open` gives up halfway; `hb_font_destroy` accepts null. Closing the library
  // frees its faces too, so `outlines` needs no call of its own.
  ~Face() {
    hb_font_destroy(metrics);
    FT_Done_FreeType(library);
  }
  // In a face of 2048 units per em, 1024 units are a share of 0.5. Only scalable faces have this
  // number, and `Open` refuses the others.
  float Share(int fontUnits) const { return static_cast<float>(fontUnits) / outlines->units_per_EM; }
};

std::unique_ptr<Font> Font::Open(const std::string& devicePath, int faceIndex) {
  auto face = std::make_unique<Face>();
  if (FT_Init_FreeType(&face->library) != 0) return nullptr;
  if (FT_New_Face(face->library, devicePath.c_str(), faceIndex, &face->outlines) != 0) return nullptr;
  if (!FT_IS_SCALABLE(face->outlines)) return nullptr;

  hb_blob_t* blob = hb_blob_create_from_file(devicePath.c_str());
  hb_face_t* tables = hb_face_create(blob, faceIndex);
  face->metrics = hb_font_create(tables);
  // HarfBuzz counts references: the font holds its face and the face its blob, so the local
  // references can go.
  hb_face_destroy(tables);
  hb_blob_destroy(blob);
  return std::unique_ptr<Font>(new Font(std::move(face)));
}

Font::Font(std::unique_ptr<Face> face) : face(std::move(face)) {}

Font::~Font() = default;

unsigned Font::GlyphOf(char32_t code) const { return FT_Get_Char_Index(face->outlines, code); }

float Font::Advance(unsigned glyph) const { return face->Share(hb_font_get_glyph_h_advance(face->metrics, glyph)); }

// The descender is negative as a rule. With 1900 and -500 units in an em of 2000, the middle of
// the line is 700 units above the baseline, a share of 0.35.
float Font::BaselineDrop() const { return face->Share(face->outlines->ascender + face->outlines->descender) / 2; }

float Font::Kerning(char32_t left, char32_t right) {
  const auto isFigure = [](char32_t code) { return code >= '0' && code <= '9'; };
  if (std::max(left, right) >= kFirstUnkerned) return 0;
  if (isFigure(left) || isFigure(right)) return 0;  // counters must not jump

  // The left character fills the upper 32 bits of the key, so "AV" and "VA" are different entries.
  const auto [entry, isNew] = kernings.try_emplace(uint64_t{left} << 32 | right);
  if (isNew) entry->second = MeasureKerning(left, right);
  return entry->second;
}

// Shapes the two characters together and compares the first one's advance with its advance alone:
// 560 units instead of 600, in an em of 1000, is a kerning of -0.04.
float Font::MeasureKerning(char32_t left, char32_t right) const {
  const std::array<uint32_t, 2> pair{left, right};
  // A ligature would merge the pair into one glyph and leave no advance to compare.
  const hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
  hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_add_utf32(buffer, pair.data(), pair.size(), 0, pair.size());
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(face->metrics, buffer, &noLigatures, 1);

  unsigned count = 0;
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  // When shaping doesn't give exactly two glyphs, the pair counts as unkerned.
  const float kerning = count == pair.size() ? face->Share(places[0].x_advance) - Advance(GlyphOf(left)) : 0;
  hb_buffer_destroy(buffer);
  return kerning;
}

GlyphBitmap Font::Rasterize(unsigned glyph, const GlyphRaster& raster) {
  FT_Glyph shape = nullptr;
  // A width of 0 means the same as the height, and a resolution of 0 means 72 dots per inch, at
  // which a point is a pixel. Hinting is off, so the shapes keep the proportions that the unhinted
  // advances expect.
  if (FT_Set_Char_Size(face->outlines, 0, ToSteps(raster.size), 0, 0) != 0 ||
      FT_Load_Glyph(face->outlines, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0 ||
      FT_Get_Glyph(face->outlines->glyph, &shape) != 0) {
    return {};
  }
  if (raster.outline > 0) Fatten(face->library, shape, raster.outline);

  // The shift moves the outline before it is rendered, so a quarter of a pixel, 16 steps, changes
  // the opacities at the edges.
  FT_Vector shift{ToSteps(raster.shift), 0};
  GlyphBitmap bitmap;
  // On success `shape` becomes the bitmap glyph and the outline is freed; on failure it stays the
  // outline. Either way one `FT_Done_Glyph` remains to be called.
  if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, &shift, /*destroy=*/1) == 0) {
    bitmap = Copy(*reinterpret_cast<FT_BitmapGlyph>(shape));
  }
  FT_Done_Glyph(shape);
  return raster.blur > 0 ? Blur(bitmap, raster.blur) : bitmap;
}

}  // namespace ui
