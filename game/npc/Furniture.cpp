/*
 * Prepares the surroundings for people who fall. One part finds light furniture that touches given
 * points, tips it over and sets it down on free ground nearby; the other gives colliders to the
 * city and to hard things around a place. Both go through the renderers below the current mission,
 * and do nothing without one. Size, layer and material decide what counts, and boxes in the world
 * decide what is near.
 */
#include "game/npc/Furniture.h"

#include <algorithm>
#include <optional>

#include "engine/animation/Animator.h"
#include "engine/district/District.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Scenery.h"
#include "engine/render/Shader.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/npc/Support.h"

namespace {

constexpr float kReachOfFall = 2.5f;  // metres
constexpr int kMostTriangles = 6000;
constexpr float kHeightOfFall = 1.5f;
constexpr float kSamePlace = 1;

void AddShape(SceneObject& parent, const std::vector<Vec3>& points, const std::vector<std::uint32_t>& indices) {
  // The collider sits on a child, so the thing itself keeps its own layer, by which other code
  // here picks it.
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
    // Noted before the search, so a place where the city has nothing hard isn't searched again
    // either.
    shaped.push_back(place);
    const Vec3 reach{kReachOfFall, kHeightOfFall, kReachOfFall};
    // A box 5 m wide and deep and 3 m high, with the place in its middle.
    const Mesh parts = city->HardPartsWithin({place - reach, place + reach});
    if (!parts.indices.empty()) AddShape(Object(), parts.positions, parts.indices);
  }
};

// Not a soft shadow, water or leaves.
bool IsHard(const MeshRenderer& part) {
  // What has no material counts as soft.
  const Shader* const paint =
      !part.sharedMaterials.empty() && part.sharedMaterials[0] ? part.sharedMaterials[0]->GetShader() : nullptr;
  return paint && paint->IsHard();
}

// As large as a seat with its back, whether it stands or has fallen.
bool IsLightFurniture(const MeshRenderer& part) {
  constexpr float kShortest = 0.6f;
  constexpr float kLongest = 1.25f;
  constexpr float kThinnest = 0.3f;
  const SceneObject& thing = part.Object();
  const Vec3 size = part.WorldBounds().Size();
  const auto [least, most] = std::minmax({size.x, size.y, size.z});
  const bool isThing = LayerMask::Of({Layer_Scene, Layer_Dead}).Has(thing.layer) && !thing.FindAbove<Rigidbody>() &&
                       !thing.FindAbove<Animator>();  // a dead man's chair is on his layer
  // A chair of 0.45 by 0.9 by 0.5 m passes; a table 1.6 m long is too large, and a picture 0.05 m
  // thick too thin.
  return part.IsEnabled() && isThing && most > kShortest && most < kLongest && least > kThinnest && IsHard(part);
}

// Clamping the point into the box gives the box's nearest point, so the gap is zero for a point
// inside.
float GapBetween(const Bounds& box, Vec3 point) { return Distance(Min(Max(point, box.min), box.max), point); }

// On the ground about `from`, clear of people and things.
std::optional<Vec3> RoomForFallen(Vec3 from, std::span<const Vec3> taken, Vec3 eye) {
  constexpr float kHalf = 0.45f;  // metres, of what has fallen
  constexpr float kFromBodies = 0.75f;
  constexpr float kFarthest = 2.2f;
  constexpr float kStep = 0.2f;
  constexpr float kTurn = 30;     // degrees
  constexpr float kLevel = 0.1f;  // metres that the ground may differ
  constexpr float kAbove = 0.5f;
  constexpr LayerMask kOthers = kSolidToTheDead | LayerMask::Of({Layer_Npc, Layer_Dead});
  const Vec3 beyond = Normalize(Flat(from - eye));
  std::optional<Vec3> best;
  float least = kInfinity;
  for (float metres = kStep; metres < kFarthest; metres += kStep) {
    for (float degrees = 0; degrees < 360; degrees += kTurn) {
      const Vec3 way = Quat::Euler(0, degrees, 0) * beyond;
      const Vec3 place = from + way * metres;
      // A metre costs 1 straight away from the eye, 1.5 sideways and 2 towards it. So 1.8 m beyond
      // is still preferred to 1 m on the near side.
      const float cost = metres * (1.5f - Dot(way, beyond) / 2);
      // What can't beat the best place so far is dropped before the costlier questions to the
      // physics.
      if (cost >= least ||
          std::ranges::any_of(taken, [place](Vec3 part) { return Length(Flat(part - place)) < kFromBodies; })) {
        continue;
      }
      // Starts half a metre above and reaches as far below, so that ground a little higher or
      // lower is still met.
      const auto ground = Physics().RayNearest({place + Vec3::Up * kAbove, -Vec3::Up}, 2 * kAbove, kGroundOfTheDead);
      if (!ground || std::abs(ground->point.y - from.y) > kLevel) continue;
      // The ball's lowest point is 0.1 m above the ground, so the ground it is to lie on doesn't
      // count as an obstacle.
      if (Physics().SphereTouchesAny(ground->point + Vec3::Up * (kHalf + kLevel), kHalf, kOthers)) continue;
      best = ground->point;
      least = cost;
    }
  }
  return best;
}

}  // namespace

bool KnockOverFurniture(std::span<const Vec3> taken, Vec3 eye) {
  constexpr float kRoom = 0.2f;  // metres about a body's joints
  const MissionCtrl* const mission = MissionCtrl::Current();
  bool hasMoved = false;
  if (!mission) return hasMoved;
  for (const MeshRenderer* const part : mission->Object().FindAllBelow<MeshRenderer>()) {
    if (!IsLightFurniture(*part)) continue;
    const Bounds box = part->WorldBounds();
    // Only what comes within 0.2 m of one of the points is in the way.
    if (std::ranges::none_of(taken, [&](Vec3 body) { return GapBetween(box, body) < kRoom; })) continue;
    const Vec3 middle = box.Center();
    const std::optional<Vec3> place = RoomForFallen({middle.x, box.min.y, middle.z}, taken, eye);
    // Without room it stays as it is, rather than end up inside something else.
    if (!place) continue;
    SceneObject& thing = part->Object();
    // Above 0.5 its up axis is within 60 degrees of upright. What lies already is only moved, as
    // another quarter turn could set it up again.
    if (thing.Up().y > 0.5f) thing.SetRotation(Quat::AngleAxis(90, thing.Forward()) * thing.Rotation());
    // Measured anew, because the turn changes the box, and the thing's origin needn't be in its
    // middle.
    const Bounds fallen = part->WorldBounds();
    const Vec3 foot{fallen.Center().x, fallen.min.y, fallen.Center().z};
    // Moves the thing by the way from the middle of its underside to the chosen place, so that it
    // rests on the ground there.
    thing.SetPosition(thing.Position() + *place - foot);
    hasMoved = true;
  }
  return hasMoved;
}

void GiveShapeToFurniture(Vec3 place) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  // The component stays on the district and remembers its places, so a second fall within a metre
  // adds no second piece.
  if (District::Instance) District::Instance->Object().FindOrAdd<FurnitureOfCity>().ShapeAround(place);
  for (const MeshRenderer* const part : mission->Object().FindAllBelow<MeshRenderer>()) {
    SceneObject& thing = part->Object();
    // What the bullet's film has left out holds nobody up.
    const bool isThing = part->IsEnabled() && (thing.layer == Layer_Scene || thing.layer == Layer_Prop);
    // Finer meshes are left out, however near, which bounds the triangles that each collider
    // takes.
    if (!isThing || !part->mesh || part->mesh->TriangleCount() > kMostTriangles) continue;
    if (!IsHard(*part)) continue;
    const Bounds bounds = part->WorldBounds();
    const bool isNear = GapBetween(bounds, place) < kReachOfFall;
    // A shape added by an earlier call is found here too, so calling this again for the same place
    // doesn't double it.
    if (!isNear || thing.FindBelow<MeshCollider>()) continue;

    // The points go in as the mesh has them, in the thing's own axes, and its child carries them
    // along when it moves.
    AddShape(thing, part->mesh->positions, part->mesh->indices);
  }
}
