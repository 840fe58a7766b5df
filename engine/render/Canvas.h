#pragma once

#include <memory>
#include <vector>

#include "engine/render/Material.h"
#include "engine/render/RenderTexture.h"

class ScenePainter;
class SceneTarget;

// What image effects work with: pictures to borrow, and drawing one picture into another through a shader.
class Canvas {
 public:
  // How far off the things in a camera's picture are.
  struct Depths {
    std::shared_ptr<Texture> texture;  // see `RenderTexture`
    // Of its values, in metres.
    float nearest = 1;
    float farthest = 1;
  };

  explicit Canvas(ScenePainter& painter) : painter(painter) {}

  // While image effects are applied to a scene; else there is no texture.
  Depths DepthsOfScene() const;
  void Show(SceneTarget* newScene, float nearest, float farthest);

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
  SceneTarget* scene = nullptr;
  float nearestOfScene = 1;
  float farthestOfScene = 1;
};
