#pragma once

#include "engine/base/Math.h"
#include "engine/render/gl/GlObject.h"

namespace gl {

// How a shader's colour meets the picture. All keep the target's alpha as coverage, so what has been drawn into a
// transparent render texture is premultiplied. `Keep` leaves the picture as it is: for depths alone.
enum class Blend { Off, Alpha, Premultiplied, Additive, Multiply, Keep };

// What the picture remembers of who is seen where, so that a veil can keep behind people.
enum class Marks { Off, Clear, SetPerson, SparePeople };

struct State {
  Blend blend = Blend::Off;
  bool depthTest = true;
  bool depthWrite = true;
  bool cullBackFaces = true;
  bool mirrored = false;  // front faces run anticlockwise
  float depthOffset = 0;  // below 0 it wins against the surface that it lies on
  Marks marks = Marks::Off;

  bool operator==(const State&) const = default;
};

// For flat pictures: neither depth nor culling.
constexpr State FlatState(Blend blend = Blend::Off) {
  return {.blend = blend, .depthTest = false, .depthWrite = false, .cullBackFaces = false};
}

// Sets all of it, whatever was set before.
void Apply(const State& state);

// Something to draw into; framebuffer 0 is the screen.
struct Target {
  unsigned framebuffer = 0;
  int width = 0;
  int height = 0;
  int margin = 0;  // columns on either side that stay as they are
};

// All of it: the viewport is its size, the stencil test is off, and the scissors cut off only its margins.
void BindTarget(const Target& target);
void ClearColor(Color color);
// The stencil buffer too.
void ClearDepth();

// Binds the present framebuffer again when it goes.
class KeepTarget {
 public:
  KeepTarget();
  KeepTarget(const KeepTarget&) = delete;
  KeepTarget& operator=(const KeepTarget&) = delete;
  ~KeepTarget();

 private:
  int framebuffer = 0;
};

// To the bound framebuffer.
Object AttachRenderbuffer(unsigned attachment, unsigned format, int width, int height, int samples = 0);
// To be read later: colours are filtered then, and depths are not.
Object AttachTexture(unsigned attachment, unsigned format, int width, int height);

struct Sampling {
  bool repeat = false;
  bool mipmaps = false;
};

// Of the bound texture; always filtered.
void SetSampling(unsigned textureType, Sampling sampling = {});

}  // namespace gl
