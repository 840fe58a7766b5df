#pragma once

#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Mesh.h"
#include "engine/render/SkirtPattern.h"

// How a pattern's knots lie about the body, in rows from the waist down.
class SkirtNet {
 public:
  // How far the cloth reaches from the body's axis at some height.
  struct Girth {
    float side = 0.1f, front = 0.1f, back = 0.1f;

    // 0 to 1 round the body, from its front.
    float TurnOf(Vec3 place) const;
    float OutOf(Vec3 place) const;
    Vec3 PlaceAt(float turn, float height) const;
  };

  // Gives the pattern its knots. `outside` are places on the cloth. None if the mesh has no room for its bones.
  static std::optional<SkirtNet> Lay(SkirtPattern& pattern, const std::vector<Vec3>& outside, bool isCoat);

  const Girth& GirthAt(float height) const;
  // On the knots about that place. isOverlap: on those of the other half of a coat, which it lies on.
  BoneWeights HangOn(const SkirtPattern& pattern, Vec3 place, bool isOverlap = false) const;

 private:
  float step = 0;  // from row to row
  std::vector<Girth> girths;
};
