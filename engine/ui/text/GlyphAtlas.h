#pragma once

#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"
#include "engine/ui/text/Font.h"

class Texture;

namespace ui {

// Letters and icons, each drawn at the very size in pixels that is asked for, on a few shared textures, so that all of
// them take one call. Filled on demand; needs no screen.
class GlyphAtlas {
 public:
  static constexpr int kPageSize = 1024;

  struct Entry {
    std::shared_ptr<Texture> page;  // none for what has no pixels
    Rect uv;
    Rect pixels;  // from the pen, or from an icon's top left; with a clear pixel all round
  };

  // The entries stay valid until `Tidy`.
  const Entry& Glyph(Font& font, unsigned glyph, GlyphRaster raster);
  const Entry& Icon(std::string_view name, const Coverage& shape, int width, int height);

  // Starts afresh when sizes and characters that are long gone have filled too many pages. Call it between pictures.
  void Tidy();
  int PageCount() const { return static_cast<int>(pages.size()); }

 private:
  struct Key {
    const Font* font = nullptr;  // none for an icon
    size_t shape = 0;
    GlyphRaster raster;  // of an icon: its width and height in `size` and `shift`

    bool operator==(const Key&) const = default;
  };
  struct KeyHash {
    size_t operator()(const Key& key) const;
  };
  // A row of the last page, which fills from the left with things of about one height.
  struct Shelf {
    int top = 0;
    int height = 0;
    int used = 0;
  };

  Entry Store(const GlyphBitmap& bitmap);
  Shelf& FindShelf(int width, int height);

  std::unordered_map<Key, Entry, KeyHash> entries;
  std::vector<std::shared_ptr<Texture>> pages;
  std::vector<Shelf> shelves;
  int pageLimit = 4;
  bool refilling = false;
};

}  // namespace ui
