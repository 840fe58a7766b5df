#include "game/player/cameras/SceneryShapes.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/LastWord.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr char kShapeName[] = "Shape for cameras";
constexpr char kBarrierName[] = "Barrier to cameras";
constexpr float kLeastSize = 0.5f;  // of what can hide somebody
constexpr float kAtBody = 0.6f;     // metres

bool IsNearAndLarge(const MeshRenderer& thing, Vec3 place, float reach) {
  const Bounds bounds = thing.WorldBounds();
  const Vec3 size = bounds.Size();
  return std::max({size.x, size.y, size.z}) > kLeastSize &&
         Distance(Min(Max(place, bounds.min), bounds.max), place) < reach;
}

// What somebody has on or holds doesn't hide him, but his desk may. What an unseen stage hand carries may be a ship.
bool IsPartOfSomebody(const MeshRenderer& thing) {
  const auto* const bearer = thing.Object().FindAbove<NpcController>();
  if (!bearer || bearer->invincible2All) return false;
  // A limp body lies in its chair, and would be flung out of it.
  const Vec3 middle = thing.WorldBounds().Center();
  return bearer->IsLimp() || Length(Flat(middle - bearer->Object().Position())) < kAtBody;
}

// A level marks a blind as glass that is up before the bullet is there.
bool IsSeenThrough(const SceneObject& thing) {
  for (const SceneObject* above = &thing; above; above = above->Parent()) {
    if (above->tag == Tag_Glass) return true;
  }
  return false;
}

class Shapes {
 public:
  void Give(const MeshRenderer& thing, const char* name, int layer) {
    std::shared_ptr<CollisionMesh>& shape = shapes[thing.mesh.get()];
    if (!shape) shape = std::make_shared<CollisionMesh>(thing.mesh->positions, thing.mesh->indices);
    SceneObject& node = thing.Object().AddChild(name);
    node.layer = layer;
    if (IsSeenThrough(thing.Object())) node.tag = Tag_Glass;
    node.Add<MeshCollider>().mesh = shape;
  }

 private:
  std::map<const Mesh*, std::shared_ptr<CollisionMesh>> shapes;
};

}  // namespace

void ShapeSceneryAround(Vec3 place, float reach) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  std::vector<MeshRenderer*> things = mission->Object().FindAllBelow<MeshRenderer>();
  // What the dead have brought along is on their layer.
  static constexpr LayerMask kThings = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Dead});
  std::erase_if(things, [](const MeshRenderer* thing) { return !kThings.Has(thing->Object().layer); });
  // The carousel and whatever else moves in the city.
  if (const SceneObject* const city = mission->CityAround()) {
    std::ranges::copy(city->FindAllBelow<MeshRenderer>(), std::back_inserter(things));
  }

  Shapes shapes;
  for (const MeshRenderer* const thing : things) {
    const bool lacksShape = thing->mesh && !thing->Object().Child(kShapeName);
    if (lacksShape && !IsPartOfSomebody(*thing) && IsNearAndLarge(*thing, place, reach)) {
      shapes.Give(*thing, kShapeName, Layer_Collider);
    }
  }
}

void ShapeBelongingsAround(Vec3 place, float reach) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  static constexpr LayerMask kThings =
      LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Npc, Layer_NpcEquip, Layer_Dead, Layer_Display});
  Shapes shapes;
  for (const MeshRenderer* const thing : mission->Object().FindAllBelow<MeshRenderer>()) {
    if (!thing->mesh || !thing->IsEnabled() || !kThings.Has(thing->Object().layer)) continue;
    // That will stand elsewhere.
    if (thing->Object().FindAbove<LastWord>()) continue;
    // He himself, his bones and his wounds.
    if (thing->Object().FindAbove<Animator>()) continue;
    // With its bearer's death, a shape has gone to a layer that cameras look through.
    const SceneObject* const shape = thing->Object().Child(kShapeName);
    const bool isInTheWay = (shape && Vantage::kObstacles.Has(shape->layer)) || thing->Object().Child(kBarrierName);
    if (!isInTheWay && IsNearAndLarge(*thing, place, reach)) shapes.Give(*thing, kBarrierName, Layer_Sight);
  }
}
