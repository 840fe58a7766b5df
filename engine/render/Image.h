#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// Pixels in memory: four bytes each (red, green, blue, straight alpha), the top row first.
struct Image {
  static constexpr int kChannels = 4;

  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> pixels;

  static Image Filled(int width, int height, Color color);
  // None when the bytes are neither a PNG nor a JPEG file.
  static std::optional<Image> FromFile(std::string_view bytes);
  // Width and height alone, without pixels.
  static std::optional<Image> SizeOfFile(std::string_view bytes);

  bool IsEmpty() const { return pixels.empty(); }
  Color At(int x, int y) const;
  // The part of the rectangle that lies inside the picture; y counts from the top.
  Image Cropped(int x, int y, int cropWidth, int cropHeight) const;
  // Half as wide and high, but at least one pixel: each is the mean of those that it replaces.
  Image Halved() const;
  // The part must fit.
  void Paste(int x, int y, const Image& part);

  // Empty for an empty picture.
  std::string ToPng() const;
  // Writes a file of the device, making its folder. Logs and says so when that fails.
  bool SavePng(const std::string& path) const;
};
