/*
 * Picks the parts that fly off a car and the colour they have, and leaves the throwing to
 * ThrowPart. Two wheels come from the car itself, and the rest from a template laid over it for a
 * moment, painted in a colour worked out from the corners of the car's body.
 */
#include "game/effects/CarParts.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Template.h"
#include "game/effects/Debris.h"

namespace {

constexpr float kGamma = 2.2f;

// Of its polished surface. None for a wreck.
std::optional<Color> PolishOf(const MeshRenderer& hull) {
  const Mesh& mesh = *hull.mesh;
  for (std::size_t i = 0; i < std::min(mesh.subMeshes.size(), hull.sharedMaterials.size()); ++i) {
    if (!hull.sharedMaterials[i] || hull.sharedMaterials[i]->ShaderName() != "Coat") continue;
    Vec4 sum;
    for (int k = 0; k < mesh.subMeshes[i].indexCount; ++k) {
      sum = sum + mesh.colors[mesh.indices[mesh.subMeshes[i].firstIndex + k]];
    }
    // The corner colours are linear, so the mean is raised to 1 / 2.2 to become a colour as shown.
    const auto shown = [&](float linear) { return std::pow(linear / sum.w, 1 / kGamma); };
    return Color{shown(sum.x), shown(sum.y), shown(sum.z), 1};
  }
  return std::nullopt;
}

// As most of what is bright on it, which is its paint. A wreck's is as it was before the fire, unless that is long out.
Color PaintOf(const SceneObject& car, bool isBurntOut) {
  constexpr float kDullest = 0.8f;
  const SceneObject* const body = car.Descendant("body");
  const MeshRenderer* const hull = body ? body->Find<MeshRenderer>() : nullptr;
  if (!hull || !hull->mesh || hull->mesh->colors.empty()) return {1, 1, 1, 1};
  if (const std::optional<Color> polish = PolishOf(*hull)) return *polish;
  Vec4 sum;
  // Each corner weighs by the squares of its red and green: one with 0.8 in both counts 1.28, one
  // with 0.1 only 0.02, so tyres and shadows hardly matter.
  for (const Vec4 color : hull->mesh->colors) sum = sum + color * (color.x * color.x + color.y * color.y);
  const float brightest = std::max({sum.x, sum.y, sum.z});
  // Scales all three channels alike, which keeps the hue. A brightest mean of 0.2 is lifted to
  // 0.8, four times, but stays 0.2 once burnt out.
  const float scale = std::max(brightest / sum.w, isBurntOut ? 0 : kDullest) / brightest;
  const auto shown = [&](float linear) { return std::pow(linear * scale, 1 / kGamma); };
  return {shown(sum.x), shown(sum.y), shown(sum.z), 1};
}

}  // namespace

void ThrowCarParts(const SceneObject& car, Vec3 speed, bool isBurntOut) {
  constexpr char kParts[] = "Prefabs/VehicleModel/parts";
  constexpr Vec3 kUnderTheFloor{0, -0.4f, 0};
  const Vec3 burst = car.Position() + kUnderTheFloor;
  // One on each side.
  for (const char* const name : {"wheel_front_left", "wheel_back_right"}) {
    const SceneObject* const wheel = car.Descendant(name);
    MeshRenderer* const shown = wheel ? wheel->Find<MeshRenderer>() : nullptr;
    if (!shown) continue;
    ThrowPart(*shown, burst, speed, {1, 1, 1, 1}, /*burns=*/true);
    shown->SetEnabled(false);
  }
  SceneObject* const parts = CloneTemplate(kParts);
  if (!parts) return;
  // Must come before the throwing, as ThrowPart starts each piece where its part is.
  parts->SetPose(car.Position(), car.Rotation());
  const Color paint = PaintOf(car, isBurntOut);
  for (const MeshRenderer* const part : parts->FindAllBelow<MeshRenderer>()) {
    ThrowPart(*part, burst, speed, paint, /*burns=*/false);
  }
  Destroy(*parts);
}
