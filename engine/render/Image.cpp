/*
 * Reads PNG and JPEG files into rows of four-byte pixels, changes such pictures in memory and
 * writes them as PNG. The first bytes of a file decide whether stb_image or libpng reads it, and
 * both ways refuse sides beyond the same limit before any pixels are decoded. Rows lie without
 * gaps between them, and all the methods rely on this when they find a pixel through `OffsetOf`.
 */
#include "engine/render/Image.h"

#include <png.h>
#include <stb/stb_image.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <memory>

#include "engine/base/Log.h"

namespace {

constexpr float kFull = 255;
constexpr png_uint_32 kLongestSide = 16384;

// In a picture 10 wide, the pixel at 3, 2 starts at byte (20 + 3) * 4 = 92. With x = 0 and y =
// height it is the size of the whole buffer.
std::size_t OffsetOf(const Image& image, int x, int y) {
  return (static_cast<std::size_t>(y) * image.width + x) * Image::kChannels;
}

// Frees what libpng holds, however far the reading got.
struct PngReader {
  png_image png{};

  // Reads only the header. The bytes must outlive the reader, because libpng goes back to them for
  // the pixels.
  bool Begin(std::string_view bytes) {
    png.version = PNG_IMAGE_VERSION;
    return png_image_begin_read_from_memory(&png, bytes.data(), bytes.size()) && png.width <= kLongestSide &&
           png.height <= kLongestSide;
  }
  Image Size() const { return {static_cast<int>(png.width), static_cast<int>(png.height), {}}; }
  ~PngReader() { png_image_free(&png); }
};

// Whatever starts otherwise goes to libpng, which refuses it if it isn't a PNG.
bool IsJpeg(std::string_view bytes) { return bytes.starts_with("\xFF\xD8\xFF"); }

const stbi_uc* BytesOf(std::string_view bytes) { return reinterpret_cast<const stbi_uc*>(bytes.data()); }

// Only the header is looked at, so a file that breaks off later still has a size here, while
// `FromJpeg` may fail on it.
std::optional<Image> SizeOfJpeg(std::string_view bytes) {
  Image size;
  const int length = static_cast<int>(bytes.size());
  const bool isWhole = stbi_info_from_memory(BytesOf(bytes), length, &size.width, &size.height, nullptr) != 0;
  const bool fits = std::max(size.width, size.height) <= static_cast<int>(kLongestSide);
  return isWhole && fits ? std::optional(size) : std::nullopt;
}

std::optional<Image> FromJpeg(std::string_view bytes) {
  std::optional<Image> image = SizeOfJpeg(bytes);
  if (!image) return std::nullopt;
  const int length = static_cast<int>(bytes.size());
  // The decoder is asked for four channels whatever the file has; a JPEG has no alpha, so it comes
  // out opaque. The pointer frees the buffer on each way out.
  const std::unique_ptr<stbi_uc, void (*)(void*)> pixels(
      stbi_load_from_memory(BytesOf(bytes), length, &image->width, &image->height, nullptr, Image::kChannels),
      stbi_image_free);
  if (!pixels) return std::nullopt;
  image->pixels.assign(pixels.get(), pixels.get() + OffsetOf(*image, 0, image->height));
  return image;
}

}  // namespace

Image Image::Filled(int width, int height, Color color) {
  Image image{std::max(width, 0), std::max(height, 0), {}};
  image.pixels.resize(OffsetOf(image, 0, image.height));
  // Clamped first, since a value outside 0 to 1 wouldn't fit a byte. The half rounds to the
  // nearest: 0.5 becomes 127.5 + 0.5 = 128.
  const auto toByte = [](float value) { return static_cast<std::uint8_t>(Clamp(value, 0.0f, 1.0f) * kFull + 0.5f); };
  const std::uint8_t channels[kChannels] = {toByte(color.r), toByte(color.g), toByte(color.b), toByte(color.a)};
  for (std::size_t i = 0; i < image.pixels.size(); ++i) image.pixels[i] = channels[i % kChannels];
  return image;
}

std::optional<Image> Image::FromFile(std::string_view bytes) {
  if (IsJpeg(bytes)) return FromJpeg(bytes);
  PngReader reader;
  if (!reader.Begin(bytes)) return std::nullopt;
  // Has to be set between the two steps of reading: libpng then converts grey, palette or 16-bit
  // files to the four bytes that the buffer is sized for.
  reader.png.format = PNG_FORMAT_RGBA;
  Image image = reader.Size();
  image.pixels.resize(OffsetOf(image, 0, image.height));
  if (!png_image_finish_read(&reader.png, nullptr, image.pixels.data(), 0, nullptr)) return std::nullopt;
  return image;
}

std::optional<Image> Image::SizeOfFile(std::string_view bytes) {
  if (IsJpeg(bytes)) return SizeOfJpeg(bytes);
  PngReader reader;
  if (!reader.Begin(bytes)) return std::nullopt;
  return reader.Size();
}

Color Image::At(int x, int y) const {
  // x must lie within the row: `at` checks the offset into the buffer, not the column.
  const std::uint8_t* pixel = &pixels.at(OffsetOf(*this, x, y));
  return {pixel[0] / kFull, pixel[1] / kFull, pixel[2] / kFull, pixel[3] / kFull};
}

Image Image::Cropped(int x, int y, int cropWidth, int cropHeight) const {
  const int left = std::clamp(x, 0, width);
  const int top = std::clamp(y, 0, height);
  // The far edges are clamped to no less than the near ones, so a rectangle outside gives an empty
  // picture, not a negative size. With x = -2 and a width of 5, the columns 0 to 2 remain.
  Image part{std::clamp(x + cropWidth, left, width) - left, std::clamp(y + cropHeight, top, height) - top, {}};
  part.pixels.reserve(OffsetOf(part, 0, part.height));
  for (int row = top; row < top + part.height; ++row) {
    const std::uint8_t* start = pixels.data() + OffsetOf(*this, left, row);
    part.pixels.insert(part.pixels.end(), start, start + part.width * kChannels);
  }
  return part;
}

// The picture needs at least one pixel, as the result has one. Of an odd side the last row or
// column is dropped: 5 become 2, made from the first 4.
Image Image::Halved() const {
  Image half{std::max(width / 2, 1), std::max(height / 2, 1), {}};
  half.pixels.resize(OffsetOf(half, 0, half.height));
  std::uint8_t* mean = half.pixels.data();
  for (int y = 0; y < half.height; ++y) {
    const std::uint8_t* upper = pixels.data() + OffsetOf(*this, 0, y * 2);
    // Where there is no second row or column, the same pixels count twice, so nothing is read past
    // the end.
    const std::uint8_t* lower = height > 1 ? upper + OffsetOf(*this, 0, 1) : upper;
    const int right = width > 1 ? kChannels : 0;
    for (int x = 0; x < half.width; ++x, upper += kChannels * 2, lower += kChannels * 2) {
      for (int channel = 0; channel < kChannels; ++channel) {
        const int sum = upper[channel] + upper[channel + right] + lower[channel] + lower[channel + right];
        *mean++ = static_cast<std::uint8_t>((sum + 2) / 4);
      }
    }
  }
  return half;
}

// Replaces alpha along with the colours, without blending. It goes row by row because the two
// pictures may differ in width.
void Image::Paste(int x, int y, const Image& part) {
  for (int row = 0; row < part.height; ++row) {
    std::copy_n(part.pixels.data() + OffsetOf(part, 0, row), part.width * kChannels,
                pixels.data() + OffsetOf(*this, x, y + row));
  }
}

std::string Image::ToPng() const {
  if (IsEmpty()) return {};
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = width;
  png.height = height;
  png.format = PNG_FORMAT_RGBA;
  png.flags = PNG_IMAGE_FLAG_FAST;

  // The largest size that the file can need. Writing replaces it with the real one, to which the
  // string is then cut.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::string bytes(size, '\0');
  const bool written = png_image_write_to_memory(&png, bytes.data(), &size, 0, pixels.data(), 0, nullptr);
  bytes.resize(written ? size : 0);
  return bytes;
}

bool Image::SavePng(const std::string& path) const {
  // Empty for a picture without pixels as well as after a failed encoding, so both end in the log.
  const std::string bytes = ToPng();
  if (!bytes.empty()) {
    std::error_code shownByTheWrite;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), shownByTheWrite);
    std::ofstream file(path, std::ios::binary);
    // Flushed before the check, so that a full disk is noticed here and not when the file closes.
    if (file << bytes << std::flush) return true;
  }
  Log::Error("The picture {0} could not be written", path);
  return false;
}
