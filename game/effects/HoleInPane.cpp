/*
 * Marks a pane where a shot has struck it, in one of two ways. On the vehicle layer the marks go
 * into the materials of the car's own windows; elsewhere a quad with cracks is laid over the pane,
 * as large as `ToFrame` finds the pane to be. Both ways keep the size of the hole with the pane,
 * so that a later shot nearby can widen it.
 */
#include "game/effects/HoleInPane.h"

#include <algorithm>

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"

namespace {

// In both, x, y and z are the struck point and w is the size of the hole, where 0 means none yet.
constexpr char kFirst[] = "_Struck";
constexpr char kLatest[] = "_StruckAgain";

// In the pane itself. A shot through a car's window strikes the box about its cabin, so only its line counts.
void StrikePanes(MeshRenderer& part, Vec3 point, Vec3 way) {
  constexpr float kHole = 0.36f;  // metres to its farthest corner
  constexpr float kWholeWindow = 0.95f;
  constexpr float kSameWindow = 0.65f;
  const auto isPane = [](const std::shared_ptr<Material>& surface) { return surface && surface->HasProperty(kFirst); };
  // The shared materials are asked first, so a part without a pane is left before `Materials()` is
  // called.
  if (std::ranges::none_of(part.sharedMaterials, isPane)) return;
  // The point is kept in the part's own frame, so the hole stays in place when the car moves.
  // Scale is not taken out, so the distances below are still metres.
  const Quat toPart = Inverse(part.Object().Rotation());
  const Vec3 struck = toPart * (point - part.Object().Position());
  const Vec3 along = toPart * way;
  for (const std::shared_ptr<Material>& surface : part.Materials()) {
    if (!isPane(surface)) continue;
    const Vec4 first = surface->GetVector(kFirst);
    // With a first hole of 0.36, a shot 0.5 m from it widens it to 0.95 about the old point. One
    // 0.8 m away goes to `kLatest`, and replaces what was there.
    const bool isSame = first.w > 0 && Distance({first.x, first.y, first.z}, struck) < kSameWindow;
    surface->SetVector("_Way", {along.x, along.y, along.z, 0});
    if (isSame) {
      surface->SetVector(kFirst, {first.x, first.y, first.z, kWholeWindow});
    } else {
      surface->SetVector(first.w > 0 ? kLatest : kFirst, {struck.x, struck.y, struck.z, kHole});
    }
  }
}

// Metres from there to the pane's frame.
float ToFrame(const RayHit& pane, Vec3 way) {
  constexpr float kBefore = 0.05f;
  constexpr float kStep = 0.05f;
  constexpr float kFarthest = 2;
  float metres = 0;
  for (; metres < kFarthest; metres += kStep) {
    // Looks back at the pane from 5 cm before it, one step further on. If the frame is 0.32 m
    // away, the look at 0.35 misses and the result is about 0.3, so it falls short by less than a
    // step.
    const Ray towardsIt{pane.point + way * (metres + kStep) + pane.normal * kBefore, -pane.normal};
    const auto hit = Physics().RayNearest(towardsIt, 2 * kBefore, LayerMask::Of({pane.object->layer}));
    if (!hit || hit->object != pane.object) break;
  }
  return metres;
}

// Of a district, all panes are one picture.
void LayOver(const RayHit& pane) {
  constexpr char kName[] = "Broken pane";
  constexpr float kHole = 0.42f;  // metres to its farthest corner
  constexpr float kWholePane = 100;
  // In the very plane of the pane, the two surfaces would flicker.
  constexpr float kOffSurface = 0.02f;
  constexpr float kSamePane = 0.15f;
  const Quat facing = Quat::LookRotation(-pane.normal);
  const Vec3 right = facing * Vec3::Right;
  const Vec3 up = facing * Vec3::Up;
  const Vec2 most{ToFrame(pane, right), ToFrame(pane, up)};
  const Vec2 least{-ToFrame(pane, -right), -ToFrame(pane, -up)};
  // If the frame is 0.6 m to the right of the shot and 0.2 m to the left, the middle is 0.2 to the
  // right and half the width is 0.4. Seen from the middle, the hole is then at -0.2.
  const Vec2 middle = (least + most) * 0.5f;
  const Vec2 half = (most - least) * 0.5f;
  const Vec3 place = pane.point + right * middle.x + up * middle.y + pane.normal * kOffSurface;
  // The place comes from the frame and not from the shot, so a second shot at the same pane finds
  // it again, give or take the steps of `ToFrame`.
  for (SceneObject& other : pane.object->Children()) {
    if (other.name != kName || Distance(other.Position(), place) > kSamePane) continue;
    return other.Find<MeshRenderer>()->OwnMaterial().SetFloat("_Hole", kWholePane);
  }
  SceneObject& rest = pane.object->AddChild(kName);
  rest.SetPose(place, facing);
  rest.SetLocalScale({2 * half.x, 2 * half.y, 1});
  MeshRenderer& cracks = rest.Add<MeshRenderer>();
  cracks.mesh = Mesh::Load("Quad");
  cracks.castShadows = false;
  cracks.SetMaterial(std::make_shared<Material>("Cracked"));
  cracks.OwnMaterial().SetVector("_Pane", {half.x, half.y, -middle.x, -middle.y});
  cracks.OwnMaterial().SetFloat("_Hole", kHole);
}

}  // namespace

void BreakHole(const RayHit& pane, Vec3 way) {
  if (!pane.object) return;
  if (pane.object->layer != Layer_Vehicle) return LayOver(pane);
  const SceneObject* const vehicle = pane.object->Parent();
  if (!vehicle) return;
  // What was struck is only a child of the car, so the panes are sought in all that is below its
  // parent.
  for (MeshRenderer* const part : vehicle->FindAllBelow<MeshRenderer>()) StrikePanes(*part, pane.point, way);
}
