#pragma once

#include <memory>

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

// Draws a mesh where its object is. Those that share mesh and material are drawn in one call.
class MeshRenderer : public Renderer {
 public:
  std::shared_ptr<Mesh> mesh;

  Bounds WorldBounds() const override;
  void AddBoxes(std::vector<Bounds>& boxes) const override;
  void Submit(DrawList& list) override;
  const Mesh* RigidMesh() const override { return mesh.get(); }

  DESCRIBE(MeshRenderer, (Renderer), mesh)
};
