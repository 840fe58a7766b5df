/*
 * Sets scale and offset of the main texture on the materials of one renderer below its object; a
 * changed `tiling` counts from the next call of `UpdateTiling`.
 */
#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

// Repeats the picture on its object.
class Test_Shader2 : public Component {
 public:
  float tiling = 1;

  void UpdateTiling() {
    Renderer* const renderer = Object().FindBelow<Renderer>();
    if (!renderer) return;
    for (const std::shared_ptr<Material>& material : renderer->Materials()) {
      material->SetTextureScale("_MainTex", {tiling, tiling});
      material->SetTextureOffset("_MainTex", {});
    }
  }

  DESCRIBE(Test_Shader2, (Component), tiling, UpdateTiling)
};
