#include "game/effects/HoleInPane.h"

#include <algorithm>

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"

namespace {

constexpr char kFirst[] = "_Struck";
constexpr char kLatest[] = "_StruckAgain";

// In the pane itself. A shot through a car's window strikes the box about its cabin, so only its line counts.
void StrikePanes(MeshRenderer& part, Vec3 point, Vec3 way) {
  constexpr float kHole = 0.36f;  // metres to its farthest corner
  constexpr float kWholeWindow = 0.95f;
  constexpr float kSameWindow = 0.65f;
  const auto isPane = [](const std::shared_ptr<Material>& surface) { return surface && surface->HasProperty(kFirst); };
  if (std::ranges::none_of(part.sharedMaterials, isPane)) return;
  const Quat toPart = Inverse(part.Object().Rotation());
  const Vec3 struck = toPart * (point - part.Object().Position());
  const Vec3 along = toPart * way;
  for (const std::shared_ptr<Material>& surface : part.Materials()) {
    if (!isPane(surface)) continue;
    const Vec4 first = surface->GetVector(kFirst);
    const bool isSame = first.w > 0 && Distance({first.x, first.y, first.z}, struck) < kSameWindow;
    surface->SetVector("_Way", {along.x, along.y, along.z, 0});
    if (isSame) {
      surface->SetVector(kFirst, {first.x, first.y, first.z, kWholeWindow});
    } else {
      surface->SetVector(first.w > 0 ? kLatest : kFirst, {struck.x, struck.y, struck.z, kHole});
    }
  }
}

// Of a district, all panes are one picture.
void LayOver(const RayHit& pane, float room) {
  constexpr float kSize = 1.3f;  // metres
  constexpr float kOffSurface = 0.05f;
  SceneObject& mark = pane.object->AddChild("Hole");
  mark.SetPose(pane.point + pane.normal * kOffSurface, Quat::LookRotation(-pane.normal));
  mark.SetLocalScale(Vec3::One * (kSize * room));
  MeshRenderer& cracks = mark.Add<MeshRenderer>();
  cracks.mesh = Mesh::Load("Quad");
  cracks.castShadows = false;
  cracks.SetMaterial(std::make_shared<Material>("Cracked"));
  cracks.OwnMaterial().SetFloat("_Seed", pane.point.x + pane.point.y + pane.point.z);
}

}  // namespace

void BreakHole(const RayHit& pane, Vec3 way, float room) {
  if (!pane.object) return;
  if (pane.object->layer != Layer_Vehicle) return LayOver(pane, room);
  const SceneObject* const vehicle = pane.object->Parent();
  if (!vehicle) return;
  for (MeshRenderer* const part : vehicle->FindAllBelow<MeshRenderer>()) StrikePanes(*part, pane.point, way);
}
