#include "game/player/cameras/SceneryShapes.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <vector>

#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"
#include "game/core/Layers.h"
#include "game/mission/MissionCtrl.h"
#include "game/mission/scenery/CityLife.h"
#include "game/npc/NpcController.h"

namespace {

constexpr char kShapeName[] = "Shape for cameras";
constexpr float kLeastSize = 0.5f;  // of what can hide somebody
constexpr float kAtBody = 0.6f;     // metres

bool MayHideSomebody(const MeshRenderer& thing, Vec3 place, float reach) {
  if (!thing.mesh || thing.Object().Child(kShapeName)) return false;
  const Bounds bounds = thing.WorldBounds();
  // What somebody has on or holds doesn't hide him, but his desk may. What an unseen stage hand carries may be a ship.
  const auto* const bearer = thing.Object().FindAbove<NpcController>();
  if (bearer && !bearer->invincible2All) {
    // A limp body lies in its chair, and would be flung out of it.
    const bool isAtBody = Length(Flat(bounds.Center() - bearer->Object().Position())) < kAtBody;
    if (isAtBody || bearer->IsLimp()) return false;
  }
  const Vec3 size = bounds.Size();
  return std::max({size.x, size.y, size.z}) > kLeastSize &&
         Distance(Min(Max(place, bounds.min), bounds.max), place) < reach;
}

}  // namespace

void ShapeSceneryAround(Vec3 place, float reach) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  std::vector<MeshRenderer*> things = mission->Object().FindAllBelow<MeshRenderer>();
  // What the dead have brought along is on their layer.
  static constexpr LayerMask kThings = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Dead});
  std::erase_if(things, [](const MeshRenderer* thing) { return !kThings.Has(thing->Object().layer); });
  // The carousel and whatever else moves in the city.
  if (CityLife::Instance) {
    std::ranges::copy(CityLife::Instance->Object().FindAllBelow<MeshRenderer>(), std::back_inserter(things));
  }

  std::map<const Mesh*, std::shared_ptr<CollisionMesh>> shapes;
  for (const MeshRenderer* const thing : things) {
    if (!MayHideSomebody(*thing, place, reach)) continue;
    std::shared_ptr<CollisionMesh>& shape = shapes[thing->mesh.get()];
    if (!shape) shape = std::make_shared<CollisionMesh>(thing->mesh->positions, thing->mesh->indices);
    SceneObject& node = thing->Object().AddChild(kShapeName);
    node.layer = Layer_Collider;
    node.Add<MeshCollider>().mesh = shape;
  }
}
