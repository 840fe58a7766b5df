#include "game/npc/Furniture.h"

#include "engine/physics/CollisionMesh.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"
#include "game/mission/MissionCtrl.h"

namespace {

constexpr float kReachOfFall = 2.5f;  // metres
constexpr int kMostTriangles = 6000;

}  // namespace

void GiveShapeToFurniture(Vec3 place) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const MeshRenderer* const part : mission->Object().FindAllBelow<MeshRenderer>()) {
    SceneObject& thing = part->Object();
    const bool isThing = thing.layer == Layer_Scene || thing.layer == Layer_Prop;
    if (!isThing || !part->mesh || part->mesh->TriangleCount() > kMostTriangles) continue;
    const Bounds bounds = part->WorldBounds();
    const bool isNear = Distance(Min(Max(place, bounds.min), bounds.max), place) < kReachOfFall;
    if (!isNear || thing.FindBelow<MeshCollider>()) continue;

    SceneObject& shape = thing.AddChild("shape");
    shape.layer = Layer_Collider;
    shape.Add<MeshCollider>().mesh = std::make_shared<CollisionMesh>(part->mesh->positions, part->mesh->indices);
  }
}
