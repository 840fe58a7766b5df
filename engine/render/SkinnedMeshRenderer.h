#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

class SkirtCloth;

// Draws a mesh that bones bend, on the graphics card. Only the bones place it, so it follows a ragdoll anywhere.
class SkinnedMeshRenderer : public Renderer {
 public:
  std::shared_ptr<Mesh> mesh;
  std::vector<Ref<SceneObject>> bones;  // in the order of the mesh's bind poses
  // The shader's `features`: what tells this body from others of its material, like the look on a face.
  std::array<Vec4, 4> features{};
  // Bones and not skin or cloth, so that a shoulder keeps its place when the arm is raised. Set it before it is drawn.
  bool isStiff = false;

  // Takes the meshes and materials of all pieces as its own, one sub-mesh for each of theirs, and binds them to the
  // bones of the same names below `skeleton`. A bone that is missing there is stood in for by `skeleton` itself. The
  // result overwrites `into`. If there are too many bones it logs, changes nothing and says so.
  bool Merge(std::span<const SkinnedMeshRenderer* const> pieces, SceneObject& skeleton,
             std::shared_ptr<Mesh> into = std::make_shared<Mesh>());

  Bounds WorldBounds() const override;
  void Submit(DrawList& list) override;

 private:
  // What hangs from these clothes, moved on to this frame; null if nothing does, or nobody sees it from near.
  const SkirtCloth* ClothFor(const DrawList& list, std::span<const Mat4> placements) const;

  DESCRIBE(SkinnedMeshRenderer, (Renderer), mesh, bones)
};
