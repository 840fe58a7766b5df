#include "game/npc/Furniture.h"

#include "engine/district/District.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Scenery.h"
#include "engine/render/Shader.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"

namespace {

constexpr float kReachOfFall = 2.5f;  // metres
constexpr int kMostTriangles = 6000;
constexpr float kHeightOfFall = 1.5f;
constexpr float kSamePlace = 1;

void AddShape(SceneObject& parent, const std::vector<Vec3>& points, const std::vector<std::uint32_t>& indices) {
  SceneObject& shape = parent.AddChild("shape");
  shape.layer = Layer_Collider;
  shape.Add<MeshCollider>().mesh = std::make_shared<CollisionMesh>(points, indices);
}

// The city is one mesh, so each place of a fall gets its own piece of it.
class FurnitureOfCity : public Component {
 public:
  std::vector<Vec3> shaped;

  void ShapeAround(Vec3 place) {
    const auto isSame = [place](Vec3 other) { return Distance(place, other) < kSamePlace; };
    const Scenery* const city = Object().FindBelow<Scenery>();
    if (!city || std::ranges::any_of(shaped, isSame)) return;
    shaped.push_back(place);
    const Vec3 reach{kReachOfFall, kHeightOfFall, kReachOfFall};
    const Mesh parts = city->HardPartsWithin({place - reach, place + reach});
    if (!parts.indices.empty()) AddShape(Object(), parts.positions, parts.indices);
  }
};

}  // namespace

void GiveShapeToFurniture(Vec3 place) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  if (District::Instance) District::Instance->Object().FindOrAdd<FurnitureOfCity>().ShapeAround(place);
  for (const MeshRenderer* const part : mission->Object().FindAllBelow<MeshRenderer>()) {
    SceneObject& thing = part->Object();
    // What the bullet's film has left out holds nobody up.
    const bool isThing = part->IsEnabled() && (thing.layer == Layer_Scene || thing.layer == Layer_Prop);
    if (!isThing || !part->mesh || part->mesh->TriangleCount() > kMostTriangles) continue;
    const Shader* const paint =
        !part->sharedMaterials.empty() && part->sharedMaterials[0] ? part->sharedMaterials[0]->GetShader() : nullptr;
    if (!paint || !paint->IsHard()) continue;
    const Bounds bounds = part->WorldBounds();
    const bool isNear = Distance(Min(Max(place, bounds.min), bounds.max), place) < kReachOfFall;
    if (!isNear || thing.FindBelow<MeshCollider>()) continue;

    AddShape(thing, part->mesh->positions, part->mesh->indices);
  }
}
