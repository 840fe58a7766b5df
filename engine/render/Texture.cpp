/*
 * Keeps a picture's pixels in main memory until it is first drawn, then sends them to the graphics
 * card. Load finds out the size alone, from which Bind reserves storage; the pixels follow in
 * Upload, from a job on another thread if one was started, or else through Decode. Write changes
 * the copy in memory and widens a range of rows, which the next Bind finds and uploads. While the
 * file name is set, that copy is let go on upload, since it can be decoded again; once the name is
 * empty, it is kept.
 */
#include "engine/render/Texture.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <bit>
#include <utility>

#include "engine/base/Log.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/gl/State.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/ResourceCache.h"

namespace {

// A path with an ending is taken as it is, while other names are looked up as a texture first and
// as a picture second. An empty result makes Load return null.
std::string FileOf(const std::string& path) {
  if (path.ends_with(".png") || path.ends_with(".jpg")) return path;
  for (const char* kind : {"texture", "picture"}) {
    if (const auto& files = Resources().Locate(path, kind); !files.empty()) return files[0].path;
  }
  return {};
}

// Adding half of 255 rounds to the nearest value: 200 at alpha 128 becomes (25600 + 127) / 255 =
// 100. Alpha itself stays, so a second pass would darken half-clear pixels again.
void Premultiply(Image& image) {
  constexpr int kOpaque = 255;
  for (std::size_t start = 0; start < image.pixels.size(); start += Image::kChannels) {
    std::uint8_t* pixel = &image.pixels[start];
    for (int channel = 0; channel < 3; ++channel) pixel[channel] = (pixel[channel] * pixel[3] + kOpaque / 2) / kOpaque;
  }
}

// What goes to the graphics card: premultiplied, and followed by smaller and smaller copies if those are wanted. A
// software renderer would build a program to make them, and a new window's pictures would wait for that.
std::vector<Image> LevelsOf(Image image, bool mipmaps) {
  std::vector<Image> levels;
  // Comes before the halving, so that the colour of clear pixels does not bleed into the smaller
  // copies.
  Premultiply(image);
  levels.push_back(std::move(image));
  while (mipmaps && std::max(levels.back().width, levels.back().height) > 1) levels.push_back(levels.back().Halved());
  return levels;
}

// With a rim, into which filtering carries the ink of its neighbours.
bool HasInk(const Image& image, const Rect& share) {
  constexpr int kRim = 4;
  const Vec2 size{static_cast<float>(image.width), static_cast<float>(image.height)};
  const Vec2 low = share.Min() * size;
  const Vec2 high = share.Max() * size;
  // In a picture 1024 pixels wide, the tile from 64 to 127 is searched from 60 to 131.
  for (int y = std::max(ToInt(low.y) - kRim, 0); y < std::min(ToInt(high.y) + kRim, image.height); ++y) {
    for (int x = std::max(ToInt(low.x) - kRim, 0); x < std::min(ToInt(high.x) + kRim, image.width); ++x) {
      if (image.pixels[(y * image.width + x) * Image::kChannels + 3] > 0) return true;
    }
  }
  return false;
}

// Runs of tiles, row by row.
std::vector<Rect> InkedPartsOf(const Image& image) {
  constexpr int kLeastSide = 512;
  constexpr int kTiles = 16;
  constexpr float kTile = 1.0f / kTiles;
  std::vector<Rect> parts;
  if (std::min(image.width, image.height) < kLeastSide) return parts;

  int inked = 0;
  for (int row = 0; row < kTiles; ++row) {
    // Starts anew in each row, so no run goes around the edge. If tiles 3 to 5 of row 2 have ink,
    // they become one part at x = 3/16, y = 2/16 with a width of 3/16.
    bool isInRun = false;
    for (int column = 0; column < kTiles; ++column) {
      const Rect tile{kTile * static_cast<float>(column), kTile * static_cast<float>(row), kTile, kTile};
      const bool wasInRun = std::exchange(isInRun, HasInk(image, tile));
      if (!isInRun) continue;
      if (!wasInRun) parts.push_back({tile.x, tile.y, 0, kTile});
      parts.back().width += kTile;
      ++inked;
    }
  }
  // Sixteen full rows would tell no more than an empty list does.
  if (inked == kTiles * kTiles) parts.clear();
  return parts;
}

}  // namespace

std::shared_ptr<Texture> Texture::Load(const std::string& path) {
  const std::string file = FileOf(path);
  const std::optional<std::string> bytes = file.empty() ? std::nullopt : Files().Read(file);
  if (!bytes) return nullptr;
  const std::optional<Image> size = Image::SizeOfFile(*bytes);
  if (!size) {
    Log::Error("{0} is neither a PNG nor a JPEG picture", file);
    return nullptr;
  }
  std::shared_ptr<Texture> loaded = FromImage(*size);
  loaded->file = file;
  return loaded;
}

std::shared_ptr<Texture> Texture::FromImage(Image image, TextureOptions options) {
  // The constructor is protected, out of reach for std::make_shared.
  std::shared_ptr<Texture> made(new Texture);
  made->width = image.width;
  made->height = image.height;
  made->image = std::move(image);
  made->options = options;
  return made;
}

// The picture that is made must have exactly this size, because Bind reserves the storage from
// these numbers before Upload looks at the result.
std::shared_ptr<Texture> Texture::MadeAhead(int width, int height, std::function<Image()> make,
                                            TextureOptions options) {
  std::shared_ptr<Texture> made = FromImage({width, height, {}}, options);
  made->MakeAhead(std::move(make));
  return made;
}

void Texture::DecodeAhead() {
  // A picture to be trimmed is left to Upload, which takes the hull from the plain pixels; a job's
  // result skips that step.
  if (texture || madeAhead.valid() || file.empty() || ink || !Rendering().CanDraw()) return;
  // The file is read here, on the calling thread, and the job gets the bytes.
  MakeAhead([bytes = Files().Read(file).value_or("")] { return Image::FromFile(bytes).value_or(Image()); });
}

void Texture::MakeAhead(std::function<Image()> make) {
  // The job has its own copies and never touches the texture. A result without levels makes Upload
  // fall back on Decode. A future from std::async waits for its job when it is dropped, so Write
  // and the destructor may have to wait as well.
  madeAhead = std::async(std::launch::async, [make = std::move(make), mipmaps = options.mipmaps] {
    Image made = make();
    return made.IsEmpty() ? std::vector<Image>() : LevelsOf(std::move(made), mipmaps);
  });
}

void Texture::Decode() {
  if (!image.IsEmpty()) return;
  std::optional<Image> decoded = Image::FromFile(Files().Read(file).value_or(""));
  if (!decoded) Log::ErrorOnce("The picture {0} is damaged", file);
  // A clear picture of the expected size lets the callers go on when the file is damaged.
  image = decoded ? std::move(*decoded) : Image::Filled(width, height, {0, 0, 0, 0});
}

void Texture::Write(int x, int y, const Image& part) {
  if (x < 0 || y < 0 || x + part.width > width || y + part.height > height) {
    Log::ErrorOnce("A part of {0} by {1} pixels does not fit into its texture", part.width, part.height);
    return;
  }
  // Must come before the name is cleared, since it reads that file. A job's result is then
  // dropped, as it lacks the new part.
  Decode();
  madeAhead = {};
  file.clear();
  image.Paste(x, y, part);
  // Writing rows 10 to 20 and then 40 to 50 marks 10 to 50. Upload leaves both ends at 0, which
  // counts as empty here.
  firstChangedRow = firstChangedRow < endOfChangedRows ? std::min(firstChangedRow, y) : y;
  endOfChangedRows = std::max(endOfChangedRows, y + part.height);
}

Image Texture::ToImage() {
  Decode();
  return image;
}

void Texture::Bind(int unit) {
  glActiveTexture(GL_TEXTURE0 + unit);
  const bool isNew = !texture;
  if (isNew) texture = gl::Object::Create(gl::Kind::Texture);
  glBindTexture(GL_TEXTURE_2D, texture.Id());
  if (isNew) {
    // As many levels as LevelsOf makes: 512 by 256 pixels give bit_width(512) = 10, from 512 down
    // to 1. This storage cannot change its size later, and OpenGL refuses a side of 0.
    const int levels = options.mipmaps ? std::bit_width(static_cast<unsigned>(std::max({width, height, 1}))) : 1;
    glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, std::max(width, 1), std::max(height, 1));
    firstChangedRow = 0;
    endOfChangedRows = height;
  }
  if (firstChangedRow < endOfChangedRows) Upload();
}

void Texture::Upload() {
  // Waits if the job is still running. It also empties the future, so a later upload takes its
  // pixels from Decode.
  std::vector<Image> levels = madeAhead.valid() ? madeAhead.get() : std::vector<Image>();
  // Smaller copies and the results of a job belong to the whole picture, so a strip of rows will
  // not do for them.
  if (options.mipmaps || !levels.empty()) {
    firstChangedRow = 0;
    endOfChangedRows = height;
  }
  if (levels.empty()) {
    Decode();
    // Has to precede the exchange below, which empties the image.
    if (ink) hull = HullOf(image, *ink);
    levels = LevelsOf(file.empty() ? image.Cropped(0, firstChangedRow, width, endOfChangedRows - firstChangedRow)
                                   : std::exchange(image, {}),
                      options.mipmaps);
  }
  // After a Write the first level may be a mere strip of rows, whose shares would not be those of
  // the picture.
  inkedParts = file.empty() ? std::vector<Rect>() : InkedPartsOf(levels[0]);
  gl::SetSampling(GL_TEXTURE_2D, {.repeat = options.repeat, .mipmaps = options.mipmaps});
  for (int level = 0; level < std::ssize(levels); ++level) {
    const Image& rows = levels[level];
    glTexSubImage2D(GL_TEXTURE_2D, level, 0, firstChangedRow, rows.width, rows.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    rows.pixels.data());
  }
  firstChangedRow = endOfChangedRows = 0;
  // Such a picture covers the screen, where to look between two copies of it would double its cost.
  if (options.mipmaps && !inkedParts.empty()) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
  }
}
