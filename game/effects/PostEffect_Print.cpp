/*
 * Draws the picture in a single pass from its strength, its place and its shape.
 */
#include "game/effects/PostEffect_Print.h"

void PostEffect_Print::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  const float aspect = static_cast<float>(picture.Width()) / static_cast<float>(picture.Height());
  material.SetFloat("_Strength", strength);
  // A picture of 1600 by 800 gives an aspect of 2.
  material.SetVector("_Place", {place.x, place.y, aspect, 0});
  canvas.Draw(picture, output, material);
}
