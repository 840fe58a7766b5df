/*
 * Hands its three numbers to the material at each draw, so a change such as `Mask`'s fade shows in
 * the next picture.
 */
#include "game/effects/PostEffect_BSC.h"

void PostEffect_BSC::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  material.SetFloat("_Brightness", brightness);
  material.SetFloat("_Saturation", saturation);
  material.SetFloat("_Contrast", contrast);
  canvas.Draw(picture, output, material);
}
