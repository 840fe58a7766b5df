#include "game/progression/armour/LeadHead.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>
#include <utility>

#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/progression/PlayerRoleMgr.h"

namespace {

// What a corner of a person is made of: the whole part of its u.
enum Stuff { kCloth, kSkin, kHair, kLeather, kMetal, kEye };

constexpr std::array<std::string_view, 2> kBonesOfHead{"head", "neck"};
constexpr float kLeastShare = 0.3f;  // that they have in what belongs to a head

// Below a hat, hair and scalp are pressed towards this point, so that nothing comes through.
constexpr Vec3 kMiddleOfHat{0, 1.68f, -0.01f};
constexpr float kPressed = 0.84f;
constexpr float kRoomInHat = 0.112f;  // a knot of hair has more
struct Brim {
  float from;
  float to;  // metres up: from there on they are pressed wholly
};
constexpr Brim kOfHair{1.685f, 1.715f};
constexpr Brim kOfScalp{1.70f, 1.73f};

// A suit's collar is cut for an ordinary neck; a broader one would come through.
constexpr float kCollar = 1.53f;
constexpr float kJaw = 1.56f;
constexpr float kChin = 0.04f;  // farther ahead than any neck
constexpr float kMiddleOfNeck = -0.014f;
constexpr float kOrdinaryNeck = 0.058f;

Stuff StuffOf(const Mesh& mesh, std::size_t corner) { return static_cast<Stuff>(mesh.uvs[corner].x); }

// Brows are hair, too, but no hat hides them.
bool IsBrow(Vec3 point) { return std::abs(point.x) < 0.058f && point.y < 1.712f && point.z > 0.05f; }

bool IsOfHead(const SkinnedMeshRenderer& body, std::size_t corner) {
  const BoneWeights& skin = body.mesh->skin[corner];
  float share = 0;
  for (std::size_t slot = 0; slot < skin.bones.size(); ++slot) {
    const Ref<SceneObject>& bone = body.bones[skin.bones[slot]];
    if (bone && std::ranges::count(kBonesOfHead, bone->name) > 0) share += skin.weights[slot];
  }
  return share >= kLeastShare;
}

bool BaresFace(const Mesh& mesh) {
  for (std::size_t corner = 0; corner < mesh.uvs.size(); ++corner) {
    if (StuffOf(mesh, corner) == kEye) return true;
  }
  return false;
}

void Press(Mesh& head) {
  for (std::size_t corner = 0; corner < head.positions.size(); ++corner) {
    Vec3& point = head.positions[corner];
    if (IsBrow(point)) continue;
    const Brim& brim = StuffOf(head, corner) == kHair ? kOfHair : kOfScalp;
    const float share = SmoothStep(InverseLerp(brim.from, brim.to, point.y));
    const Vec3 offset = point - kMiddleOfHat;
    point = Lerp(point, kMiddleOfHat + offset * std::min(kPressed, kRoomInHat / Length(offset)), share);
  }
}

void FitCollar(Mesh& head) {
  for (Vec3& point : head.positions) {
    const Vec3 middle{0, point.y, kMiddleOfNeck};
    const float width = Distance(point, middle);
    if (point.z > kChin || width < kOrdinaryNeck) continue;
    const float share = SmoothStep(InverseLerp(kJaw, kCollar, point.y));
    point = Lerp(point, Lerp(middle, point, kOrdinaryNeck / width), share);
  }
}

void Add(SceneObject& model, const SkinnedMeshRenderer& whole, std::shared_ptr<Mesh> part) {
  auto& renderer = model.Add<SkinnedMeshRenderer>();
  renderer.mesh = std::move(part);
  renderer.bones = whole.bones;
  renderer.sharedMaterials = whole.sharedMaterials;
}

}  // namespace

std::unique_ptr<SceneObject> LeadHead::Below(const SceneObject* hat, const SceneObject* over) {
  const SceneObject* const figure = PlayerRoleMgr::GetPlayerRole(PlayerRoleMgr::Instance().curPlayerId);
  if (!figure) return nullptr;
  auto model = std::make_unique<SceneObject>("LeadHead");
  for (const SkinnedMeshRenderer* const body : figure->FindAllBelow<SkinnedMeshRenderer>()) {
    const auto head = body->mesh->Part([body](std::size_t corner) { return IsOfHead(*body, corner); });
    FitCollar(*head);
    if (hat) Press(*head);
    head->Finish();
    Add(*model, *body, head);
  }
  if (hat) {
    for (const SkinnedMeshRenderer* const piece : hat->FindAllBelow<SkinnedMeshRenderer>()) {
      const Mesh& mesh = *piece->mesh;
      if (!BaresFace(mesh)) return nullptr;
      Add(*model, *piece, mesh.Part([&mesh](std::size_t corner) {
        const Stuff stuff = StuffOf(mesh, corner);
        return stuff != kSkin && stuff != kHair && stuff != kEye;
      }));
    }
  }
  if (over) {
    for (const SkinnedMeshRenderer* const kit : over->FindAllBelow<SkinnedMeshRenderer>()) Add(*model, *kit, kit->mesh);
  }
  return model;
}
