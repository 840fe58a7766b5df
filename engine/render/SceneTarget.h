#pragma once

#include "engine/render/RenderTexture.h"

// What cameras draw into: colour and depth, with several samples for each pixel if asked.
class SceneTarget {
 public:
  SceneTarget(int width, int height, int samples);

  bool Is(int width, int height, int wantedSamples) const;
  gl::Target AsTarget();
  // What has been drawn so far, one sample for each pixel.
  RenderTexture& Picture();
  // How far off all that is.
  std::shared_ptr<Texture> Depths();

 private:
  void Resolve(unsigned buffers);

  int samples;
  RenderTexture picture;
  gl::Object framebuffer;
  gl::Object color;
  gl::Object depth;
};
