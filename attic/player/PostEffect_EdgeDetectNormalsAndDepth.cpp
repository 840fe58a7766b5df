/*
 * Renders the solids' normals and depth into a borrowed texture, from which the base class then
 * draws the lines with its own colours.
 */
#include "attic/player/PostEffect_EdgeDetectNormalsAndDepth.h"

#include "engine/render/Camera.h"
#include "engine/render/RenderPipeline.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/SceneObject.h"

void PostEffect_EdgeDetectNormalsAndDepth::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  const auto shapes = canvas.Borrow(picture.Width(), picture.Height(), DepthBuffer::Yes);
  Rendering().Pipeline().DrawSolids(*Object().Find<Camera>(), depthNormals, *shapes);
  material.SetFloat("_SampleDistance", sampleDistance);
  material.SetVector("_Sensitivity", {sensitivityNormals, sensitivityDepth, 0, 0});
  material.SetTexture("_DepthNormals", shapes);
  PostEffect_EdgeDetection::Apply(canvas, picture, output);
  // The texture is only borrowed for this draw, so the material must not keep it.
  material.SetTexture("_DepthNormals", nullptr);
}
