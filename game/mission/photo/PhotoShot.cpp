/*
 * Cuts a square print around the subject out of a shot's picture and halves it until it is no
 * wider than 360 pixels.
 */
#include "game/mission/photo/PhotoShot.h"

#include <algorithm>

#include "engine/render/Texture.h"

Image KeepsakeOf(const PhotoShot& shot) {
  constexpr float kAir = 1.35f;     // times the subject's height
  constexpr float kClosest = 0.4f;  // of the picture's height
  constexpr int kLargest = 360;     // pixels
  const Image picture = shot.picture->ToImage();
  const auto height = static_cast<float>(picture.height);
  // With a height of 0.5 in a 1920 by 1080 picture, the side is 0.675 * 1080 = 729 pixels.
  const int side = std::min(RoundToInt(Clamp(shot.height * kAir, kClosest, 1) * height), picture.width);
  const int left = RoundToInt(shot.middle.x * static_cast<float>(picture.width)) - side / 2;
  // Screen shares count y from the bottom, picture rows from the top.
  const int top = RoundToInt((1 - shot.middle.y) * height) - side / 2;
  Image print =
      picture.Cropped(std::clamp(left, 0, picture.width - side), std::clamp(top, 0, picture.height - side), side, side);
  while (print.width > kLargest) print = print.Halved();
  return print;
}
