/*
 * Runs image effects by drawing one picture over a whole target with a material's shader, and
 * keeps a pool of pictures for the steps between. A picture counts as free when the pool holds its
 * only reference, so borrowers return it just by dropping theirs. `EndFrame` ages the pool and has
 * to be called once a frame for the idle limit to count frames.
 */
#include "engine/render/Canvas.h"

#include "engine/base/Clock.h"
#include "engine/render/ScenePainter.h"
#include "engine/render/SceneTarget.h"

namespace {

constexpr int kLongestIdleFrames = 120;
constexpr double kClockPeriod = 600;  // keeps the shaders' clock precise in a long session

const gl::Program* UsePass(const Material& material, int pass) {
  Shader* shader = material.GetShader();
  // Passes count from 0, so a shader with two passes gives null for pass 2, and `Draw` then falls
  // back to copying.
  return shader && pass < shader->PassCount() ? shader->Use(material, {.pass = pass}) : nullptr;
}

}  // namespace

Canvas::Depths Canvas::DepthsOfScene() const {
  return {scene ? scene->Depths() : nullptr, nearestOfScene, farthestOfScene};
}

void Canvas::Show(SceneTarget* newScene, float nearest, float farthest) {
  // The scene isn't owned: it must outlive its time here, which ends with a call that passes null.
  scene = newScene;
  nearestOfScene = nearest;
  farthestOfScene = farthest;
}

std::shared_ptr<RenderTexture> Canvas::Borrow(int width, int height, DepthBuffer depthBuffer) {
  // Effects that keep halving a size reach 0 in the end; such a side becomes 1.
  width = std::max(width, 1);
  height = std::max(height, 1);
  for (Spare& spare : spares) {
    const bool fits =
        spare.texture->Width() == width && spare.texture->Height() == height && spare.depthBuffer == depthBuffer;
    if (fits && spare.texture.use_count() == 1) {
      spare.idleFrames = 0;
      return spare.texture;
    }
  }
  // Not every graphics card can draw into a picture whose blue comes first.
  const FirstColor firstColor = painter.feedsThreads ? FirstColor::Blue : FirstColor::Red;
  spares.push_back({std::make_shared<RenderTexture>(width, height, depthBuffer, Copies::No, firstColor), depthBuffer});
  return spares.back().texture;
}

void Canvas::Draw(RenderTexture& source, RenderTexture& target, const Material& material, int pass) {
  Draw(source, target.AsTarget(), material, pass);
}

void Canvas::Draw(RenderTexture& source, const gl::Target& target, const Material& material, int pass) {
  const gl::Program* program = UsePass(material, pass);
  if (!program) program = UsePass(copy, 0);
  // If even the copy shader fails, the target keeps what it held.
  if (!program) return;
  source.Bind(Shader::kPictureUnit);
  program->Set("texel", Vec2{1.0f / source.Width(), 1.0f / source.Height()});
  // Wrapped while still a double, since a float loses fractions as it grows: second 605 becomes 5.
  // Shaders see the time jump back every ten minutes.
  program->Set("realSeconds", static_cast<float>(std::fmod(Time().RealTime(), kClockPeriod)));
  gl::BindTarget(target);
  gl::Apply(gl::FlatState());
  painter.CoverTarget();
}

void Canvas::EndFrame() {
  for (Spare& spare : spares) ++spare.idleFrames;
  // Only `Borrow` resets the count, so a picture held for longer than 120 frames leaves the pool,
  // too. Its holder's reference keeps it alive.
  std::erase_if(spares, [](const Spare& spare) { return spare.idleFrames > kLongestIdleFrames; });
}
