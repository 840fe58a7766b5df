/*
 * Samples the picture at the points of a staggered grid, casts a ray through each into the physics
 * world and stamps the hit's coordinates into the pixels. WriteSurvey walks the grid, WriteCentred
 * turns a line of text into small blocks, and Fill sets each block. A point whose ray meets
 * nothing within reach stays bare.
 */
#include "tools/show/Survey.h"

#include <algorithm>

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Image.h"
#include "game/core/Layers.h"

namespace {

// Pixels.
constexpr int kCellWidth = 160;
constexpr int kCellHeight = 60;
constexpr int kDot = 6;
constexpr int kStroke = 2;

constexpr float kSurveyedMetres = 400;
constexpr float kLevelEnough = 0.8f;  // of a surface's normal, upwards

// Three points wide and five high; an octal digit for each row, from the top.
constexpr std::string_view kLetters = "0123456789-.";
// In the order of kLetters. 075557 is '0': a full row, three rows with both sides, a full row.
constexpr int kShapes[] = {075557, 026227, 071747, 071717, 055711, 074717,
                           074757, 071122, 075757, 075717, 000700, 000002};

void Fill(Image& picture, int x, int y, int width, int height, Color color) {
  // A block that would stick out is dropped whole, not cut.
  const bool fits = x >= 0 && y >= 0 && x + width <= picture.width && y + height <= picture.height;
  if (fits) picture.Paste(x, y, Image::Filled(width, height, color));
}

void WriteCentred(Image& picture, int centre, int top, std::string_view text) {
  // A letter takes three strokes and one of gap, so 15 letters are 120 pixels wide, within a
  // cell's 160.
  const int width = static_cast<int>(text.size()) * 4 * kStroke;
  int left = centre - width / 2;
  Fill(picture, left - kStroke, top - kStroke, width + kStroke, 7 * kStroke, Color::Black);
  for (const char letter : text) {
    // A space isn't found: it draws nothing but still moves on.
    const std::size_t index = kLetters.find(letter);
    for (int point = 0; index != kLetters.npos && point < 15; ++point) {
      // Bit 14 is the top left point, bit 0 the bottom right.
      if ((kShapes[index] >> (14 - point) & 1) == 0) continue;
      Fill(picture, left + point % 3 * kStroke, top + point / 3 * kStroke, kStroke, kStroke, Color::White);
    }
    left += 4 * kStroke;
  }
}

}  // namespace

void WriteSurvey(Image& picture, const Camera& camera) {
  for (int y = kCellHeight / 2; y < picture.height; y += kCellHeight) {
    // Rows alternate: at y = 30 the first dot is at x = 80, at y = 90 it is at 160.
    for (int x = y / kCellHeight % 2 == 0 ? kCellWidth / 2 : kCellWidth; x < picture.width; x += kCellWidth) {
      // The picture counts rows from the top, the camera from the bottom.
      const Ray ray = camera.ScreenPointToRay({static_cast<float>(x), static_cast<float>(picture.height - y)});
      const std::optional<RayHit> hit = Physics().RayNearest(ray, kSurveyedMetres, LayerMask::Of({Layer_Scene}));
      if (!hit) continue;
      // 0.8 is the cosine of about 37 degrees, the steepest slope still shown as level.
      const Color color = Color::FromHex(hit->normal.y > kLevelEnough ? 0x00ff00 : 0xff00ff);
      Fill(picture, x - kDot / 2, y - kDot / 2, kDot, kDot, color);
      WriteCentred(picture, x, y + kDot, Format("{0:f1} {1:f2} {2:f1}", hit->point.x, hit->point.y, hit->point.z));
    }
  }
}
