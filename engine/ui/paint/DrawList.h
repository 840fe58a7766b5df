#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Ref.h"
#include "engine/ui/paint/Transform.h"

class SceneObject;
class Texture;

namespace ui {

// The variants of shaders/ui/Window.glsl. They are kept apart because without a graphics card every pixel pays for
// every branch: Wash is the inside of a large box, Stamp a letter, an icon or a plain picture, Photo one rounded or
// grey.
NAMED_ENUM(Pigment, Wash, Box, Shadow, Stamp, Photo, Object);

using PackedColor = std::array<uint8_t, 4>;  // premultiplied

struct Vertex {
  Vec3 position;  // x and y in pixels, times the perspective's depth in z
  Vec2 local;     // pixels from the middle of the shape
  Vec2 uv;        // in the texture, or on the way of the gradient
  PackedColor color{};
  PackedColor colorEnd{};
  PackedColor borderColor{};
  Vec4 shape;   // in pixels: half width, half height, radius, and the border or a shadow's reach
  Vec2 detail;  // a gradient's start and steepness, a shadow's offset, or how grey a photo is
};

// The triangles of one picture of the windows, in as few batches as their overlaps allow: a polygon joins an earlier
// batch of its kind whenever nothing that is drawn in between lies under it.
class DrawList {
 public:
  struct Batch {
    Pigment pigment = Pigment::Box;
    std::shared_ptr<Texture> texture;
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Rect> covered;

    // Of Pigment::Object, which has no triangles.
    Ref<SceneObject> object;
    Transform toPixels;
    Rect clip;
    float alpha = 1;
  };

  void Clear();
  // `polygon` is convex and lies within `bounds` on the screen.
  void Add(Pigment pigment, const std::shared_ptr<Texture>& texture, std::span<const Vertex> polygon,
           const Rect& bounds);
  void AddObject(Ref<SceneObject> object, const Transform& toPixels, const Rect& clip, float alpha);

  std::span<const Batch> Batches() const { return {batches.data(), used}; }

 private:
  Batch& BatchFor(Pigment pigment, const std::shared_ptr<Texture>& texture, const Rect& bounds);
  Batch& Append(Pigment pigment);

  std::vector<Batch> batches;  // those beyond `used` only keep their memory
  size_t used = 0;
};

inline bool Overlap(const Rect& a, const Rect& b) {
  return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

}  // namespace ui
