#include "engine/render/MeshRenderer.h"

#include "engine/render/DrawList.h"
#include "engine/scene/SceneObject.h"

Bounds MeshRenderer::WorldBounds() const {
  return mesh ? Transformed(mesh->LocalBounds(), Object().WorldMatrix()) : Bounds();
}

void MeshRenderer::Submit(DrawList& list) { list.AddMesh(*mesh, Object().WorldMatrix()); }
