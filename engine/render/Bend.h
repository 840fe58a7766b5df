#pragma once

#include "engine/base/Shapes.h"
#include "engine/scene/Component.h"

// Beside a camera: in its picture the world along z bends aside and up, the more the farther ahead. Nothing else knows:
// the world itself stays straight, and so do its shadows.
class Bend : public Component {
 public:
  // The way that the road takes from here, as seen from a straight one: where it lies so many metres ahead, and twice
  // as many.
  void Follow(float metres, Vec2 there, Vec2 beyond) {
    const float squared = metres * metres;
    const Vec2 bySquare = (there * 8 - beyond) / (4 * squared);
    const Vec2 byCube = (beyond - there * 4) / (4 * squared * metres);
    shares = {bySquare.x, bySquare.y, byCube.x, byCube.y};
  }

  Vec3 At(float ahead) const {
    const float metres = std::max(ahead, 0.0f);
    const float squared = metres * metres;
    return {squared * (shares.x + shares.z * metres), squared * (shares.y + shares.w * metres), 0};
  }

  // What holds all of a thing, seen from `eye`.
  Bounds Around(const Bounds& thing, Vec3 eye) const {
    const Vec3 near = At(thing.min.z - eye.z);
    const Vec3 far = At(thing.max.z - eye.z);
    return {thing.min + Min(near, far), thing.max + Max(near, far)};
  }

  // Of the squared and the cubed distance: aside and up.
  const Vec4& Shares() const { return shares; }

 private:
  Vec4 shares;

  DESCRIBE(Bend, (Component))
};
