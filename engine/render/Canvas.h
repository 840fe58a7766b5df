#pragma once

#include <memory>
#include <vector>

#include "engine/render/Material.h"
#include "engine/render/RenderTexture.h"

class ScenePainter;

// What image effects work with: pictures to borrow, and drawing one picture into another through a shader.
class Canvas {
 public:
  explicit Canvas(ScenePainter& painter) : painter(painter) {}

  // Holds any old picture. It is lent again once you have let go of it.
  std::shared_ptr<RenderTexture> Borrow(int width, int height, DepthBuffer depthBuffer = DepthBuffer::No);

  // Both stretch the source over all of the target. Without a working shader, `Draw` copies.
  void Copy(RenderTexture& source, RenderTexture& target) { Draw(source, target, copy); }
  void Draw(RenderTexture& source, RenderTexture& target, const Material& material, int pass = 0);
  void Copy(RenderTexture& source, const gl::Target& target) { Draw(source, target, copy); }
  void Draw(RenderTexture& source, const gl::Target& target, const Material& material, int pass = 0);

  // Frees the pictures that nobody has asked for in a while.
  void EndFrame();

 private:
  struct Spare {
    std::shared_ptr<RenderTexture> texture;
    DepthBuffer depthBuffer;
    int idleFrames = 0;
  };

  ScenePainter& painter;
  Material copy{"Copy"};
  std::vector<Spare> spares;
};
