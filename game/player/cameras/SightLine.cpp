#include "game/player/cameras/SightLine.h"

#include "engine/scene/SceneObject.h"
#include "engine/storage/ResourceCache.h"

namespace {

// All strokes share it, and so take one call.
struct SightInk : Asset {
  static std::shared_ptr<SightInk> Load(const std::string&) { return std::make_shared<SightInk>(); }

  std::shared_ptr<Material> material = std::make_shared<Material>("Particle");
};

// In pixels from the picture's bottom left corner.
void AddRectangle(const ViewPoint& view, float depth, Vec2 min, Vec2 max, Color color, TriangleList& triangles) {
  const Vec2 picture{static_cast<float>(view.width), static_cast<float>(view.height)};
  const auto corner = [&](float x, float y) {
    return TriangleVertex{view.ToWorld(Vec2{x, y} / picture, depth), {}, color};
  };
  triangles.AddQuad({corner(min.x, min.y), corner(min.x, max.y), corner(max.x, max.y), corner(max.x, min.y)});
}

Vec2 Rounded(Vec2 v) { return {std::round(v.x), std::round(v.y)}; }

}  // namespace

void SightLine::OnCreate() { material = Resources().Load<SightInk>("ink")->material; }

Bounds SightLine::WorldBounds() const {
  const Vec3 reach = Vec3::One * Length(size);
  return {Object().Position() - reach, Object().Position() + reach};
}

void SightLine::Build(const ViewPoint& view, TriangleList& triangles) {
  const Vec3 seen = view.ToViewport(Object().Position());
  const Vec2 center{seen.x * static_cast<float>(view.width), seen.y * static_cast<float>(view.height)};
  const Vec2 pixels = Max(Rounded(size / view.MetresPerPixel(Object().Position())), {1, 1});
  // A stroke of an odd width that is centred between two pixels must fall to the same side in every frame.
  constexpr Vec2 kTieBreak{0.1f, 0.1f};
  const Vec2 min = Rounded(center - pixels / 2 + kTieBreak);
  constexpr Vec2 kEdge{1, 1};

  triangles.Use(*material);
  AddRectangle(view, seen.z, min - kEdge, min + pixels + kEdge, edgeColor, triangles);
  AddRectangle(view, seen.z, min, min + pixels, color, triangles);
}
