/*
 * Places a mesh's bounds, as a whole or patch by patch, in the world by its object's matrix, and
 * hands the mesh to the draw list with that matrix.
 */
#include "engine/render/MeshRenderer.h"

#include "engine/render/DrawList.h"
#include "engine/scene/SceneObject.h"

Bounds MeshRenderer::WorldBounds() const {
  return mesh ? Transformed(mesh->LocalBounds(), Object().WorldMatrix()) : Bounds();
}

void MeshRenderer::AddBoxes(std::vector<Bounds>& boxes) const {
  if (!mesh) return;
  const Mat4 matrix = Object().WorldMatrix();
  for (const Bounds& patch : mesh->Patches()) boxes.push_back(Transformed(patch, matrix));
}

void MeshRenderer::Submit(DrawList& list) { list.AddMesh(*mesh, Object().WorldMatrix()); }
