/*
 * Joins the parts of a node's shape into one mesh. Each drawn part is first made into a finished
 * piece of its own, with its tint worked into the vertex colours and, for a skinned node, its
 * weights scaled to a sum of 1, and is then appended. The "underneath" part only hands over its
 * indices and becomes no piece.
 */
#include "engine/model/ModelMesh.h"

#include <algorithm>
#include <stdexcept>

namespace {

// Weights that were stored as bytes don't quite add up to 1.
BoneWeights Normalized(std::array<uint8_t, 4> bones, Vec4 weights) {
  const float sum = weights.x + weights.y + weights.z + weights.w;
  // Put as a negation so that a sum that is not a number lands here too. Such a vertex, like one
  // without any weight, follows its first joint alone instead of being divided by zero.
  if (!(sum > 0)) return {bones, {1, 0, 0, 0}};
  return {bones, {weights.x / sum, weights.y / sum, weights.z / sum, weights.w / sum}};
}

std::vector<BoneWeights> SkinOf(const ModelFile::Part& part, size_t boneCount) {
  if (boneCount > Mesh::kMaxBones) throw std::runtime_error("a skin has too many joints");
  if (part.joints.empty() || part.weights.empty()) throw std::runtime_error("a skinned mesh has no weights");
  std::vector<BoneWeights> skin;
  skin.reserve(part.joints.size());
  for (size_t vertex = 0; vertex < part.joints.size(); ++vertex) {
    // This looks at all four joints, even those whose weight is 0, so unused places must hold a
    // valid index too. Joints and weights are both as long as `positions` here, so one index
    // serves both.
    if (std::ranges::max(part.joints[vertex]) >= boneCount) throw std::runtime_error("a vertex names no joint");
    skin.push_back(Normalized(part.joints[vertex], part.weights[vertex]));
  }
  return skin;
}

// Models share their materials, so a material's colour goes into the vertices.
std::vector<Vec4> ColorsOf(const ModelFile::Part& part) {
  std::vector<Vec4> colors = part.colors;
  // A part without colours becomes white all over, which leaves just the tint.
  colors.resize(part.positions.size(), {1, 1, 1, 1});
  const Vec4 tint = part.tint;
  for (Vec4& color : colors) color = {color.x * tint.x, color.y * tint.y, color.z * tint.z, color.w * tint.w};
  return colors;
}

}  // namespace

std::shared_ptr<Mesh> BuildMesh(const ModelFile& file, const ModelFile::Node& node) {
  auto mesh = std::make_shared<Mesh>();
  mesh->name = node.name;
  if (node.skin != ModelFile::kNone) mesh->bindPoses = file.skins[node.skin].inverseBindPoses;
  for (const ModelFile::Part& part : file.shapes[node.shape].parts) {
    if (part.material == ModelFile::kUnderneath) {  // it has the vertices of the part before it
      mesh->underneath = part.indices;
      continue;
    }
    Mesh piece;
    piece.positions = part.positions;
    piece.normals = part.normals;
    piece.colors = ColorsOf(part);
    piece.bakedLight = part.lampLight;
    piece.uvs = part.uvs;
    piece.indices = part.indices;
    piece.bindPoses = mesh->bindPoses;
    if (node.skin != ModelFile::kNone) piece.skin = SkinOf(part, mesh->bindPoses.size());
    piece.Finish();
    mesh->Append(piece);
  }
  mesh->Finish();
  mesh->thinned = file.shapes[node.shape].thinned;
  return mesh;
}
