/*
 * Hands the blur settings to the material, then draws the picture into the output with it.
 */
#include "game/player/effects/PostEffect_RadialBlur.h"

void PostEffect_RadialBlur::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  material.SetFloat("_BlurStrength", blurRadius);
  material.SetFloat("_BlurWidth", blurStrengh);
  // A centre of (1, -0.5) reaches the shader as (0.5, -0.25).
  material.SetVector("_BlurCenter", {blurCenter.x / 2, blurCenter.y / 2, 0, 0});
  material.SetFloat("_UniformBlur", uniformBlur);
  canvas.Draw(picture, output, material);
}
