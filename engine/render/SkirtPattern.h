#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/render/Mesh.h"

class SceneObject;
class SkirtNet;

// How a person's skirt, gown, coat or cape is cut for those who see it from near: a net of knots goes from the hips
// down round the legs, and the cloth between them hangs on them as skin does on bones. `SkirtCloth` moves them. It is
// cut finer than for the distance, so that it can bend.
class SkirtPattern {
 public:
  static constexpr float kLastButton = 0.8f;  // metres above the ground

  // Places among the bones of the mesh; the second ones are those of the other leg.
  struct Joints {
    std::size_t hips = 0;
    std::array<std::size_t, 2> thighs{}, shins{}, feet{}, hands{}, fingers{};
  };

  // None if nothing hangs from these clothes. The bones are those of the mesh.
  static std::shared_ptr<const SkirtPattern> Cut(const Mesh& clothes, std::span<const Ref<SceneObject>> bones);

  std::size_t KnotAt(int row, int column) const { return row * columns + (column + columns) % columns; }
  bool Opens() const { return opening < rows; }
  bool IsOpenAt(Vec3 place) const { return Opens() && place.y < kLastButton && place.z > 0; }
  // Whether a coat opens between two columns of a row: between the last one and the first, below its buttons.
  bool OpensBetween(int row, int column, int next) const { return row >= opening && (column < 0 || next >= columns); }
  // Below its buttons.
  bool IsFrontOfCoat(std::size_t knot) const {
    return static_cast<int>(knot) >= opening * columns && knots[knot].z > 0;
  }
  // The first row is sewn to the hips and needs no bones.
  std::size_t BoneOf(std::size_t knot) const { return firstBone + knot - columns; }

  Mesh mesh;
  Joints joints;
  int rows = 0;
  int columns = 0;
  int opening = 0;  // the first row where the halves of a coat part; `rows` for what is closed
  std::size_t firstBone = 0;
  std::vector<Vec3> knots;  // at rest, row by row from the top

 private:
  // In this order, on a mesh that is cut already, but for the first. `hangs` tells of each vertex whether it does.
  void JoinShades();
  void Open(const SkirtNet& net, std::vector<bool>& hangs);
  void LightenInside(const std::vector<bool>& hangs, const SkirtNet& net);
  void Line(const std::vector<bool>& hangs);
  void MarkCloth();
};
