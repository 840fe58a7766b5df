/*
 * Draws meshes that follow the bones of a skeleton, and merges several into one. Merge gathers the
 * vertices, bones and materials of the pieces under one numbering. Submit computes a matrix for
 * each bone, bends the soft joints, lets a skirt's cloth follow the result where there is one to
 * show, and hands all to the draw list. The soft joints and the skirt's pattern are found once and
 * kept in the mesh, so renderers that share a mesh must agree on the order of its bones.
 */
#include "engine/render/SkinnedMeshRenderer.h"

#include <algorithm>
#include <array>

#include "engine/base/Log.h"
#include "engine/render/DrawList.h"
#include "engine/render/SkirtCloth.h"
#include "engine/scene/SceneObject.h"

namespace {

// A mesh that grows piece by piece, with each bone once.
struct MergedSkin {
  Mesh mesh;
  std::vector<Ref<SceneObject>> bones;
  std::vector<std::shared_ptr<Material>> materials;

  bool Add(const SkinnedMeshRenderer& piece, SceneObject& skeleton);
  std::size_t PlaceOf(SceneObject& bone, const Mat4& bindPose);
};

// The same bone with another bind pose gets a place of its own, as a place stands for the product
// of both matrices. The two lists therefore stay equally long.
std::size_t MergedSkin::PlaceOf(SceneObject& bone, const Mat4& bindPose) {
  for (std::size_t place = 0; place < bones.size(); ++place) {
    if (bones[place] == &bone && mesh.bindPoses[place] == bindPose) return place;
  }
  bones.push_back(&bone);
  mesh.bindPoses.push_back(bindPose);
  return bones.size() - 1;
}

// The skeleton's own bone of that name. One that it lacks, such as fingertips, grows where the original does.
SceneObject& BoneLike(const SceneObject& original, SceneObject& skeleton) {
  if (SceneObject* const own = skeleton.Descendant(original.name)) return *own;
  SceneObject* const parent = original.Parent() ? skeleton.Descendant(original.Parent()->name) : nullptr;
  // A missing bone grows only if its parent is there by then, so in a chain the parent has to come
  // first; else its vertices hang on the skeleton itself.
  if (!parent) return skeleton;
  SceneObject& grown = parent->AddChild(original.name);
  grown.SetLocalPose(original.LocalPosition(), original.LocalRotation());
  return grown;
}

bool MergedSkin::Add(const SkinnedMeshRenderer& piece, SceneObject& skeleton) {
  std::array<std::uint8_t, 256> places{};
  for (std::size_t index = 0; index < piece.mesh->bindPoses.size(); ++index) {
    const bool isBound = index < piece.bones.size() && piece.bones[index];
    SceneObject& bone = isBound ? BoneLike(*piece.bones[index], skeleton) : skeleton;
    const std::size_t place = PlaceOf(bone, piece.mesh->bindPoses[index]);
    if (place >= Mesh::kMaxBones) {
      Log::Error("Bone {0} of the mesh {1} has no place on the skeleton {2}", index, piece.mesh->name, skeleton.name);
      return false;
    }
    places.at(index) = static_cast<std::uint8_t>(place);
  }

  // Taken before Append: earlier vertices have merged numbers already, and a second pass would
  // garble them.
  const std::size_t firstVertex = mesh.positions.size();
  mesh.Append(*piece.mesh);
  for (std::size_t vertex = firstVertex; vertex < mesh.skin.size(); ++vertex) {
    for (std::uint8_t& bone : mesh.skin[vertex].bones) bone = places[bone];
  }
  materials.insert(materials.end(), piece.sharedMaterials.begin(), piece.sharedMaterials.end());
  // One material for each submesh, or those of the next piece would shift. Three submeshes with
  // two materials use the second twice; a surplus is dropped.
  materials.resize(mesh.subMeshes.size(), materials.empty() ? nullptr : materials.back());
  return true;
}

constexpr float kNear = 0.012f;  // metres in a pixel

// The cloth of a shoulder turns half-way with the arm, about its joint: between a still chest and a raised arm it would
// collapse. Clips close a hand at its knuckles, and the joints beyond them, which no clip moves, bend likewise: so
// fingers close round what they hold, and a fist is one.
std::vector<SoftJoint> FindSoftJoints(std::span<const Ref<SceneObject>> bones, const Mesh& mesh, bool isStiff) {
  const std::size_t count = std::min(bones.size(), mesh.bindPoses.size());
  const auto placeOf = [&](const SceneObject* bone) {
    return static_cast<std::size_t>(std::ranges::find(bones.first(count), bone, &Ref<SceneObject>::Get) -
                                    bones.begin());
  };
  std::vector<SoftJoint> joints;
  for (std::size_t place = 0; place < count; ++place) {
    const SceneObject* const parent = bones[place] ? bones[place]->Parent() : nullptr;
    const std::size_t above = parent ? placeOf(parent) : count;
    if (above == count) continue;
    // A bind pose leads from the mesh to the bone, so its inverse puts the joint in the mesh.
    const Vec3 pivot = Inverse(mesh.bindPoses[place]).Translation();
    if (bones[place]->name.ends_with("_upper_arm") && parent->name.ends_with("_shoulder")) {
      const auto elbow = std::ranges::find_if(bones.first(count), [&](const Ref<SceneObject>& bone) {
        return bone && bone->Parent() == bones[place].Get() && bone->name.ends_with("_lower_arm");
      });
      const auto below = static_cast<std::size_t>(elbow - bones.begin());
      // Without an elbow it stays zero, and TurnSoftJoints then leaves the twist alone.
      const Vec3 along = below < count ? Inverse(mesh.bindPoses[below]).Translation() - pivot : Vec3::Zero;
      const float share = isStiff ? 0 : 0.5f;
      joints.push_back(
          {.from = above, .to = place, .base = above, .turned = above, .pivot = pivot, .share = share, .along = along});
    } else if (bones[place]->name.ends_with("_fingertips")) {
      const std::size_t hand = parent->Parent() ? placeOf(parent->Parent()) : count;
      if (hand == count) continue;
      // The tips repeat 0.85 of the finger's turn against the hand on top of it: a finger bent by
      // 60 degrees has them at about 60 + 51 = 111.
      joints.push_back({.from = hand, .to = above, .base = above, .turned = place, .pivot = pivot, .share = 0.85f});
    }
  }
  return joints;
}

// What takes most of the twist out of an upper arm that is twisted far, as those of the dead are who lie on them: its
// sleeve would be wrung to a point at the shoulder. The elbow takes it over.
Quat Untwist(Quat turn, Vec3 along) {
  constexpr float kEasy = 40;  // degrees
  constexpr float kLeft = 0.25f;
  // Taking away the swing that brings the bone to its new direction leaves the turn about itself.
  // Of a twist of 80 degrees, (80 - 40) * 0.75 = 30 go and 50 stay; at 40 nothing goes, so the
  // sleeve doesn't jump there.
  const Quat twist = Inverse(Quat::FromTo(along, turn * along)) * turn;
  const float degrees = Angle(Quat(), twist);
  return degrees > kEasy ? RotateTowards(twist, Quat(), (degrees - kEasy) * (1 - kLeft)) * Inverse(twist) : Quat();
}

void TurnSoftJoints(std::span<const SoftJoint> joints, std::span<Mat4> placements) {
  for (const SoftJoint& joint : joints) {
    // Both matrices include their bind pose, so at rest this is the identity and nothing turns.
    const Mat4 turned = Inverse(placements[joint.from]) * placements[joint.to];
    Quat turn = Quat::LookRotation(turned.TransformVector(Vec3::Forward), turned.TransformVector(Vec3::Up));
    if (joint.along != Vec3::Zero) {
      const Quat untwisted = Untwist(turn, joint.along);
      // Moving by pivot - turn * pivot makes it a turn about the pivot, which stays where it is.
      // The arm is changed before the shoulder takes its share, so that follows the untwisted arm.
      placements[joint.to] = placements[joint.to] * Mat4::Compose(joint.pivot - untwisted * joint.pivot, untwisted);
      turn = turn * untwisted;
    }
    const Quat share = Lerp(Quat(), turn, joint.share);
    placements[joint.turned] = placements[joint.base] * Mat4::Compose(joint.pivot - share * joint.pivot, share);
  }
}

}  // namespace

// Gathers all in a local mesh first, so that a failure leaves this renderer as it was, though
// bones may have grown on the skeleton. The mesh to fill may not be null, and what it held is
// lost.
bool SkinnedMeshRenderer::Merge(std::span<const SkinnedMeshRenderer* const> pieces, SceneObject& skeleton,
                                std::shared_ptr<Mesh> into) {
  MergedSkin merged;
  for (const SkinnedMeshRenderer* piece : pieces) {
    if (piece->mesh && !merged.Add(*piece, skeleton)) return false;
  }
  merged.mesh.Finish();
  mesh = std::move(into);
  *mesh = std::move(merged.mesh);
  bones = std::move(merged.bones);
  sharedMaterials = std::move(merged.materials);
  return true;
}

// Puts a ball round each bone, as wide as its reach times its largest scale, so no vertex has to
// be moved. Without a mesh the bounds are empty.
Bounds SkinnedMeshRenderer::WorldBounds() const {
  Bounds bounds;
  if (!mesh) return bounds;
  const std::vector<float>& reaches = mesh->BoneReaches();
  for (std::size_t index = 0; index < std::min(bones.size(), reaches.size()); ++index) {
    if (reaches[index] < 0 || !bones[index]) continue;
    const Mat4& placement = bones[index]->WorldMatrix();
    bounds.Include(BoundsOfBall(placement.Translation(), reaches[index] * LargestScale(placement)));
  }
  return bounds;
}

const SkirtCloth* SkinnedMeshRenderer::ClothFor(const DrawList& list, std::span<const Mat4> placements) const {
  const bool isForShadows = list.View().orthographic;
  const bool isNear = !isForShadows && list.MetresPerPixel() < kNear;
  // Only a near view cuts the pattern, once for each mesh; a mesh without a skirt keeps an empty
  // one, so it isn't searched again.
  if (isNear && !mesh->skirt) mesh->skirt = SkirtPattern::Cut(*mesh, bones);
  if (!mesh->skirt || !*mesh->skirt) return nullptr;
  const std::shared_ptr<const SkirtPattern>& pattern = *mesh->skirt;
  const Ref<SceneObject>& hips = bones[pattern->joints.hips];
  if (!hips) return nullptr;
  if (isNear) {
    SkirtCloth& cloth = hips->FindOrAdd<SkirtCloth>();
    cloth.See();
    cloth.Follow(pattern, placements);
    return &cloth;
  }
  SkirtCloth* const cloth = isForShadows ? hips->Find<SkirtCloth>() : nullptr;
  if (!cloth || !cloth->IsCurrent()) return nullptr;
  // Shadows are drawn first. Those of the last frame's folds would lie in patches on this one's.
  cloth->Follow(pattern, placements);
  return cloth;
}

void SkinnedMeshRenderer::Submit(DrawList& list) {
  std::array<Mat4, Mesh::kMaxBones> placements;
  const std::size_t count = mesh->bindPoses.size();
  if (count > placements.size()) {
    Log::ErrorOnce("The mesh {0} has more than {1} bones", mesh->name, Mesh::kMaxBones);
    return;
  }
  for (std::size_t index = 0; index < count; ++index) {
    const bool isBound = index < bones.size() && bones[index];
    placements[index] = isBound ? bones[index]->WorldMatrix() * mesh->bindPoses[index] : Object().WorldMatrix();
  }
  if (!mesh->softJoints) mesh->softJoints = FindSoftJoints(bones, *mesh, isStiff);
  TurnSoftJoints(*mesh->softJoints, std::span(placements).first(count));
  const std::span<const Mat4> body = std::span(placements).first(count);
  const SkirtCloth* const cloth = ClothFor(list, body);
  if (!cloth) return list.AddSkinnedMesh(*mesh, body, features);
  // The cloth's bones follow the body's, so the numbers of the body's stay valid in the skirt's
  // mesh.
  std::ranges::copy(cloth->Bones(), placements.begin() + count);
  features[3].x = cloth->Floor();
  list.AddSkinnedMesh((*mesh->skirt)->mesh, std::span(placements).first(count + cloth->Bones().size()), features);
}
