#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/ui/text/Coverage.h"

namespace ui {

// How a glyph is turned into pixels. All lengths are pixels.
struct GlyphRaster {
  float size = 0;
  float shift = 0;    // to the right, less than a pixel
  float outline = 0;  // the shape is this much fatter all round
  float blur = 0;

  bool operator==(const GlyphRaster&) const = default;
};

struct GlyphBitmap {
  Coverage coverage;
  int left = 0;  // of its top left corner, from the pen
  int top = 0;
};

// One face of a font file. Lengths are shares of the type size. Glyph 0 is the box that stands for what it lacks.
class Font {
 public:
  // The file is mapped, so only the glyphs that are used cost time and memory. None when it holds no such face.
  static std::unique_ptr<Font> Open(const std::string& devicePath, int faceIndex);
  ~Font();

  unsigned GlyphOf(char32_t code) const;
  float Advance(unsigned glyph) const;
  // What is added between the two characters, mostly less than nothing.
  float Kerning(char32_t left, char32_t right);
  // How far the baseline lies below the middle of a line.
  float BaselineDrop() const;

  GlyphBitmap Rasterize(unsigned glyph, const GlyphRaster& raster);

 private:
  struct Face;

  explicit Font(std::unique_ptr<Face> face);
  float MeasureKerning(char32_t left, char32_t right) const;

  std::unique_ptr<Face> face;
  std::unordered_map<uint64_t, float> kernings;
};

}  // namespace ui
