#include "engine/effects/EffectRenderer.h"

#include "engine/render/Material.h"
#include "engine/render/TriangleList.h"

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

void EffectRenderer::AddRectangle(TriangleList& triangles, Vec3 center, Vec3 right, Vec3 up, Color color) {
  triangles.AddQuad(
      {TriangleVertex{center - right + up, {0, 0}, color}, TriangleVertex{center + right + up, {1, 0}, color},
       TriangleVertex{center + right - up, {1, 1}, color}, TriangleVertex{center - right - up, {0, 1}, color}});
}
