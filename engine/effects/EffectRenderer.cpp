/*
 * Gives effects their material and the shapes they are made of: rectangles, trimmed outlines and
 * domes. A derived `Build` calls `UseMaterial` first and adds shapes only if that succeeds. In
 * each shape `right` and `up` are half the sides, v runs downwards, and every corner also carries
 * `right` for the shader.
 */
#include "engine/effects/EffectRenderer.h"

#include <algorithm>

#include "engine/render/Material.h"
#include "engine/render/TriangleList.h"
#include "engine/render/ViewPoint.h"

void EffectRenderer::OnCreate() {
  // A material that was set beforehand stays. With an empty `shader` there is none, and
  // `UseMaterial` then says so.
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
  // The root softens the fading: a thread 2 millimetres wide, drawn 6 wide, keeps 0.58 of its
  // alpha, not 0.33. What wasn't widened keeps all of it.
  return color.WithAlpha(color.a * std::sqrt(InverseLerp(0, visibleWidth, trueWidth)));
}

void EffectRenderer::AddRectangle(TriangleList& triangles, Vec3 center, Vec3 right, Vec3 up, Color color) {
  triangles.AddQuad({TriangleVertex{center - right + up, {0, 0}, color, right},
                     TriangleVertex{center + right + up, {1, 0}, color, right},
                     TriangleVertex{center + right - up, {1, 1}, color, right},
                     TriangleVertex{center - right - up, {0, 1}, color, right}});
}

void EffectRenderer::AddBox(TriangleList& triangles, const InkHull& hull, float rim, Vec3 center, Vec3 right, Vec3 up,
                            Color color) {
  // Begins inside out, so that the first corner sets both.
  Vec2 low{1, 1};
  Vec2 high{0, 0};
  for (const Vec2 corner : hull) {
    low = Min(low, corner);
    high = Max(high, corner);
  }
  // From metres to shares of the picture, whose full width is twice `right`. With half a width of
  // 0.5 metres, a rim of 0.1 adds 0.1 on each side, but never beyond the picture's edge.
  const Vec2 spread = Vec2{rim / Length(right), rim / Length(up)} / 2;
  low = Max(low - spread, {0, 0});
  high = Min(high + spread, {1, 1});
  const auto corner = [&](float x, float y) {
    return TriangleVertex{center + right * (2 * x - 1) + up * (1 - 2 * y), {x, y}, color, right};
  };
  triangles.AddQuad({corner(low.x, low.y), corner(high.x, low.y), corner(high.x, high.y), corner(low.x, high.y)});
}

void EffectRenderer::AddHull(TriangleList& triangles, const InkHull& hull, Vec3 center, Vec3 right, Vec3 up,
                             Color color) {
  std::array<TriangleVertex, std::tuple_size_v<InkHull>> corners;
  std::ranges::transform(hull, corners.begin(), [&](Vec2 uv) {
    return TriangleVertex{center + right * (2 * uv.x - 1) + up * (1 - 2 * uv.y), uv, color, right};
  });
  triangles.AddFan(corners);
}

void EffectRenderer::AddDome(TriangleList& triangles, const InkHull& hull, float share, Vec3 center, Vec3 right,
                             Vec3 up, Color color) {
  // From the outside in. The last ring has all its corners in the middle, which closes the dome.
  constexpr float kRings[] = {1, 0.8f, 0.5f, 0};
  constexpr size_t kOnSide = 2;
  constexpr size_t kAround = std::tuple_size_v<InkHull> * kOnSide;
  constexpr Vec2 kMiddle{0.5f, 0.5f};
  std::array<TriangleVertex, std::size(kRings) * kAround> corners;
  std::array<std::uint32_t, (std::size(kRings) - 1) * kAround * 6> indices;
  size_t next = 0;
  for (size_t corner = 0; corner < corners.size(); ++corner) {
    const size_t around = corner % kAround;
    const size_t side = around / kOnSide;
    // Even corners are the hull's own, odd ones lie halfway along its sides.
    const Vec2 rim = Lerp(hull[side], hull[(side + 1) % hull.size()], static_cast<float>(around % kOnSide) / kOnSide);
    const Vec2 uv = kMiddle + (rim - kMiddle) * (kRings[corner / kAround] * share);
    corners[corner] = {center + right * (2 * uv.x - 1) + up * (1 - 2 * uv.y), uv, color, right};
    // The outermost ring has none outside it to join. Each later corner adds two triangles towards
    // the ring before, which fills `indices` exactly.
    if (corner < kAround) continue;
    // The next corner in the same ring, wrapping at its end: with 16 around, corner 31 is joined
    // to 16.
    const size_t beside = corner - around + (around + 1) % kAround;
    for (const size_t index : {corner, beside, beside - kAround, corner, beside - kAround, corner - kAround}) {
      indices[next++] = static_cast<std::uint32_t>(index);
    }
  }
  triangles.Add(corners, indices);
}
