#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Math.h"

class MeshBuffers;
class SkirtPattern;

// A run of indices that one material draws.
struct SubMesh {
  int firstIndex = 0;
  int indexCount = 0;
};

struct BoneWeights {
  std::array<std::uint8_t, 4> bones{};  // places in `Mesh::bindPoses`
  std::array<float, 4> weights{};       // their sum is 1

  // The strongest of these bones, each with its share.
  static BoneWeights Of(std::vector<std::pair<float, std::uint8_t>> shares);
};

// A bone that turns by a share of what another joint does. The numbers are places in `Mesh::bindPoses`.
struct SoftJoint {
  std::size_t from = 0, to = 0;  // the turn between these two
  std::size_t base = 0;          // is added in part to this one's placement
  std::size_t turned = 0;        // and places this one
  Vec3 pivot;                    // in the mesh's space
  float share = 0;
  Vec3 along;  // the way from the pivot to the next joint, if that takes over what is twisted far
};

// Triangles as plain data, in our left-handed world: seen from the front, a triangle's corners run clockwise, and
// Cross(b - a, c - a) is its normal. Fill the lists, then call `Finish`. When it is first drawn it goes to the graphics
// card, together with thinned forms of it for the distance.
class Mesh : public Asset {
 public:
  static constexpr int kMaxBones = 66;

  std::string name;
  std::vector<Vec3> positions;
  // Each of these is empty, or as long as `positions`.
  std::vector<Vec3> normals;
  std::vector<Vec4> colors;      // linear; white when empty
  std::vector<Vec4> bakedLight;  // a quarter of what the lamps of a district throw on the vertex; see also SkirtPattern
  std::vector<Vec2> uvs;         // (0, 0) is a picture's top left corner
  std::vector<BoneWeights> skin;

  std::vector<std::uint32_t> indices;
  std::vector<SubMesh> subMeshes;
  // Triangles of legs that a coat hides. From afar they would come through it, so only a `SkirtPattern` shows them.
  std::vector<std::uint32_t> underneath;
  std::vector<Mat4> bindPoses;  // for each bone: from the mesh's space to the bone's, at rest
  bool mayBeThinned = true;
  std::shared_ptr<const std::string> thinned;  // its `MeshLevels` as bytes, if the pack has made them; see `Finish`

  // The shapes that the engine has built in, one metre across, around the origin: "Quad" (in x and y, seen from -z),
  // "Cube" and "Sphere". None for any other name.
  static std::shared_ptr<Mesh> Load(const std::string& shape);

  // Call after every change: works out the bounds, normals if there are none, and one sub-mesh if there is none. Lets
  // go of all that was made of the mesh before.
  void Finish();

  // Adds another mesh's vertices, triangles and sub-meshes; bind poses and bone numbers are the caller's business.
  void Append(const Mesh& other);
  // Its triangles all of whose corners `keeps` names, with nothing else.
  std::shared_ptr<Mesh> Part(const std::function<bool(std::size_t vertex)>& keeps) const;

  const Bounds& LocalBounds() const { return bounds; }
  // For each bone: how far from it the vertices that it moves lie at most; negative if it moves none.
  const std::vector<float>& BoneReaches() const { return boneReaches; }
  // Boxes around neighbouring triangles, a few metres wide. One box would hold all flags of a district.
  std::span<const Bounds> Patches() const;
  int TriangleCount() const { return static_cast<int>(indices.size() / 3); }

  // What hangs from these clothes, if anything does. `SkinnedMeshRenderer` looks when somebody comes near.
  mutable std::optional<std::shared_ptr<const SkirtPattern>> skirt;

  // Its shoulders and fingertips. `SkinnedMeshRenderer` finds them by name when it first draws the mesh.
  mutable std::optional<std::vector<SoftJoint>> softJoints;

  // Needs the display's context.
  MeshBuffers& Buffers() const;

 private:
  Bounds bounds;
  std::vector<float> boneReaches;
  mutable std::vector<Bounds> patches;
  mutable std::shared_ptr<MeshBuffers> buffers;
};
