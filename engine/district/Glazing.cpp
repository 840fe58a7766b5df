#include "engine/district/Glazing.h"

#include <algorithm>
#include <cmath>

#include "engine/render/MeshRenderer.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr std::size_t kMostBroken = 64;  // beyond it the oldest is whole again
constexpr float kLift = 0.004f;

// Metres from the bullet to the furthest points of its hole: at first, and when the rest has come down.
constexpr float kHole = 1.05f;
constexpr float kWholePane = 100;
constexpr float kHoleInGlassFront = 2.2f;
constexpr float kGlassFront = 4;  // half the width of a pane too large to come down

// A pane's middle and the axes of its plane, as the shader "BrokenPane" has them too.
struct Frame {
  Vec3 center;
  Vec3 normal;
  Vec3 right;
  Vec3 up;
  Vec2 half;  // of its size

  explicit Frame(const Mesh& pane)
      : normal(pane.normals[0]),
        right(std::abs(normal.y) > 0.99f ? Vec3::Right : Normalize(Vec3{-normal.z, 0, normal.x})),
        up(Cross(right, normal)) {
    Bounds box;
    for (const Vec3 corner : pane.positions) box.Include(corner);
    center = box.Center();
    for (const Vec3 corner : pane.positions) half = Max(half, Max(Place(corner), Place(corner) * -1));
  }

  Vec2 Place(Vec3 point) const { return {Dot(point - center, right), Dot(point - center, up)}; }
};

}  // namespace

std::optional<Glazing::Breakage> Glazing::Break(const Ray& ray, float length) {
  Mesh mesh = Object().Find<Scenery>()->PaneAt(ray, length);
  if (mesh.positions.empty()) return std::nullopt;
  const Frame frame(mesh);
  const Vec3 point = ray.PointAt(Dot(frame.center - ray.origin, frame.normal) / Dot(ray.direction, frame.normal));
  const Vec2 struck = frame.Place(point);

  auto pane = std::ranges::find(broken, frame.center, &Pane::center);
  if (pane == broken.end()) {
    mesh.uvs.clear();
    for (Vec3& corner : mesh.positions) {
      mesh.uvs.push_back(frame.Place(corner));
      corner = corner + frame.normal * kLift;
    }
    MeshRenderer& rest = Cover(std::move(mesh));
    rest.sharedMaterials[0]->SetVector("_Pane", {frame.half.x, frame.half.y, struck.x, struck.y});
    const bool isSmall = Length(frame.half) + Length(struck) < kHole * 1.7f;
    pane = broken.insert(broken.end(), {frame.center, &rest, isSmall});
  } else if (std::exchange(pane->isEmpty, true)) {
    return std::nullopt;
  }

  const float reach = !pane->isEmpty ? kHole : frame.half.x > kGlassFront ? kHoleInGlassFront : kWholePane;
  pane->rest->sharedMaterials[0]->SetFloat("_Hole", reach);
  const bool allComesDown = reach == kWholePane;
  return Breakage{allComesDown ? frame.center : point, frame.normal,
                  std::min({reach, 2 * frame.half.x, 2 * frame.half.y})};
}

MeshRenderer& Glazing::Cover(Mesh pane) {
  if (broken.size() == kMostBroken) {
    if (broken.front().rest) Destroy(broken.front().rest->Object());
    broken.erase(broken.begin());
  }
  pane.Finish();
  MeshRenderer& rest = Object().AddChild("BrokenPane").Add<MeshRenderer>();
  rest.mesh = std::make_shared<Mesh>(std::move(pane));
  rest.SetMaterial(std::make_shared<Material>(*Material::ForSurface("window")));
  rest.sharedMaterials[0]->SetShader("BrokenPane");
  rest.castShadows = false;
  return rest;
}
