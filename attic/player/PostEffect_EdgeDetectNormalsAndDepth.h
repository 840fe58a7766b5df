#pragma once

#include "attic/player/PostEffect_EdgeDetection.h"

// Draws its lines along the creases and rims of solid things, whatever their paint. It has the scene drawn once more.
class PostEffect_EdgeDetectNormalsAndDepth : public PostEffect_EdgeDetection {
 public:
  float sampleDistance = 1;  // half a line's width, in pixels
  float sensitivityDepth = 1;
  float sensitivityNormals = 1;

  PostEffect_EdgeDetectNormalsAndDepth() { material.SetShader("EdgesOfShapes"); }

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;

 private:
  Material depthNormals{"DepthNormals"};

  DESCRIBE(PostEffect_EdgeDetectNormalsAndDepth, (PostEffect_EdgeDetection), sampleDistance, sensitivityDepth,
           sensitivityNormals)
};
