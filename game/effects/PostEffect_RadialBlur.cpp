/*
 * Draws the streaks straight to the output, or, when downSample is above 1, into a smaller
 * borrowed texture that is then copied there.
 */
#include "game/effects/PostEffect_RadialBlur.h"

void PostEffect_RadialBlur::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  material.SetFloat("_BlurStrength", blurRadius);
  material.SetFloat("_BlurWidth", blurStrengh);
  // Halved, -1 to 1 becomes -0.5 to 0.5, which spans one whole picture.
  material.SetVector("_BlurCenter", {blurCenter.x / 2, blurCenter.y / 2, 0, 0});
  material.SetFloat("_UniformBlur", uniformBlur);
  if (downSample <= 1) return canvas.Draw(picture, output, material);
  const std::shared_ptr<RenderTexture> smaller =
      canvas.Borrow(picture.Width() / downSample, picture.Height() / downSample);
  canvas.Draw(picture, *smaller, material);
  canvas.Copy(*smaller, output);
}
