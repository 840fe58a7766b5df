#include "engine/effects/EffectRenderer.h"

#include <algorithm>

#include "engine/render/Material.h"
#include "engine/render/TriangleList.h"
#include "engine/render/ViewPoint.h"

void EffectRenderer::OnCreate() {
  if (!sharedMaterials.empty() || shader.empty()) return;
  auto material = std::make_shared<Material>(shader);
  material->twoSided = true;
  if (picture) material->SetTexture("_MainTex", picture);
  SetMaterial(std::move(material));
}

bool EffectRenderer::UseMaterial(TriangleList& triangles) const {
  if (sharedMaterials.empty() || !sharedMaterials.front()) return false;
  triangles.Use(*sharedMaterials.front());
  return true;
}

float EffectRenderer::VisibleWidth(float width, Vec3 position, const ViewPoint& view) {
  constexpr float kLeastPixels = 1.5f;
  return std::max(width, view.MetresPerPixel(position) * kLeastPixels);
}

Color EffectRenderer::Widened(Color color, float trueWidth, float visibleWidth) {
  return color.WithAlpha(color.a * std::sqrt(InverseLerp(0, visibleWidth, trueWidth)));
}

void EffectRenderer::AddRectangle(TriangleList& triangles, Vec3 center, Vec3 right, Vec3 up, Color color) {
  const Vec3 aside = Normalize(right);
  triangles.AddQuad({TriangleVertex{center - right + up, {0, 0}, color, aside},
                     TriangleVertex{center + right + up, {1, 0}, color, aside},
                     TriangleVertex{center + right - up, {1, 1}, color, aside},
                     TriangleVertex{center - right - up, {0, 1}, color, aside}});
}

void EffectRenderer::AddBox(TriangleList& triangles, const InkHull& hull, float rim, Vec3 center, Vec3 right, Vec3 up,
                            Color color) {
  Vec2 low{1, 1};
  Vec2 high{0, 0};
  for (const Vec2 corner : hull) {
    low = Min(low, corner);
    high = Max(high, corner);
  }
  const Vec2 spread = Vec2{rim / Length(right), rim / Length(up)} / 2;
  low = Max(low - spread, {0, 0});
  high = Min(high + spread, {1, 1});
  const Vec3 aside = Normalize(right);
  const auto corner = [&](float x, float y) {
    return TriangleVertex{center + right * (2 * x - 1) + up * (1 - 2 * y), {x, y}, color, aside};
  };
  triangles.AddQuad({corner(low.x, low.y), corner(high.x, low.y), corner(high.x, high.y), corner(low.x, high.y)});
}

void EffectRenderer::AddHull(TriangleList& triangles, const InkHull& hull, Vec3 center, Vec3 right, Vec3 up,
                             Color color) {
  const Vec3 aside = Normalize(right);
  std::array<TriangleVertex, std::tuple_size_v<InkHull>> corners;
  std::ranges::transform(hull, corners.begin(), [&](Vec2 uv) {
    return TriangleVertex{center + right * (2 * uv.x - 1) + up * (1 - 2 * uv.y), uv, color, aside};
  });
  triangles.AddFan(corners);
}
