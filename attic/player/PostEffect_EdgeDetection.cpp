/*
 * Passes its fields to the shader on each draw, so changes show in the next picture.
 */
#include "attic/player/PostEffect_EdgeDetection.h"

void PostEffect_EdgeDetection::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  material.SetFloat("_EdgeOnly", edgesOnly);
  material.SetColor("_EdgeColor", edgeColor);
  material.SetColor("_BackgroundColor", backgroundColor);
  canvas.Draw(picture, output, material);
}
