#include "engine/render/Finisher.h"

#include <epoxy/gl.h>

#include <algorithm>

namespace {

constexpr int kBrightPass = 0;
constexpr int kHalvePass = 1;
constexpr int kMixPass = 2;
constexpr int kFinishPass = 0;
constexpr int kFinishHardPass = 1;
constexpr int kBloomLevels = 3;
constexpr int kBloomShrink = 4;

constexpr Vec3 kLuminance{0.2125f, 0.7154f, 0.0721f};
constexpr Vec3 kLampLight{1.25f, 1.0f, 0.68f};
constexpr float kTintOfLights = 0.15f;
constexpr float kTintOfShade = 0.05f;
constexpr float kDarkestCorner = 0.2f;
constexpr float kLeastContrast = 0.2f;  // at night, when it would hide people
constexpr float kDaysContrast = 0.35f;

// By how much each colour departs from grey.
Vec3 HueOf(Vec3 light) { return light / std::max(Dot(light, kLuminance), 1e-4f) - Vec3::One; }

}  // namespace

// Light takes the hue of the sun, shade that of the sky, and between them there is more contrast.
void Finisher::GradeBy(const Atmosphere& air) {
  if (air == Atmosphere()) {  // there is no sky: a studio, or a test
    finish.SetVector("_Shade", {});
    finish.SetVector("_First", {1, 1, 1, 0});
    finish.SetVector("_Second", {});
    return;
  }
  const Vec3 lights = HueOf(Lerp(air.sunColor, kLampLight, std::min(air.lamps, 1.0f))) * kTintOfLights;
  const Vec3 shade = HueOf(air.ambientAbove) * kTintOfShade;
  const float contrast = kLeastContrast + kDaysContrast * std::min(air.ambientAbove.y, 0.5f);
  // color + contrast * (3 color^2 - 2 color^3 - color) + lights * color^2 + shade * (1 - color)^2
  const Vec3 first = Vec3::One * (1 - contrast) - shade * 2;
  const Vec3 second = Vec3::One * (3 * contrast) + lights + shade;
  finish.SetVector("_Shade", {shade.x, shade.y, shade.z, 0});
  finish.SetVector("_First", {first.x, first.y, first.z, kDarkestCorner});
  finish.SetVector("_Second", {second.x, second.y, second.z, -2 * contrast});
}

void Finisher::Draw(RenderTexture& picture, const gl::Target& target, const Atmosphere& air, float leastBloom,
                    Edges edges) {
  GradeBy(air);
  const float bloomStrength = air.bloom >= leastBloom ? air.bloom : 0;
  if (bloomStrength > 0) {
    const auto bright = canvas.Borrow(picture.Width() / kBloomShrink, picture.Height() / kBloomShrink);
    canvas.Draw(picture, *bright, bloom, kBrightPass);
    finish.SetTexture("_MainTex", Spread(*bright, kBloomLevels));
  }
  finish.SetFloat("_BloomStrength", bloomStrength);
  if (edges == Edges::Hard && picture.Height() < target.height) {
    // The picture has fewer pixels than the screen, and each costs six looks at it.
    const auto finished = canvas.Borrow(picture.Width(), picture.Height());
    canvas.Draw(picture, *finished, finish, kFinishHardPass);
    canvas.Copy(*finished, target);
    glFlush();  // a software renderer copies fastest where nothing else is drawn along with it
  } else {
    canvas.Draw(picture, target, finish, edges == Edges::Hard ? kFinishHardPass : kFinishPass);
  }
  finish.SetTexture("_MainTex", nullptr);
}

std::shared_ptr<RenderTexture> Finisher::Spread(RenderTexture& bright, int levels) {
  std::shared_ptr<RenderTexture> wider = canvas.Borrow(bright.Width() / 2, bright.Height() / 2);
  canvas.Draw(bright, *wider, bloom, kHalvePass);
  if (levels > 1) wider = Spread(*wider, levels - 1);

  const std::shared_ptr<RenderTexture> mixed = canvas.Borrow(bright.Width(), bright.Height());
  bloom.SetTexture("_Wider", wider);
  canvas.Draw(bright, *mixed, bloom, kMixPass);
  bloom.SetTexture("_Wider", nullptr);
  return mixed;
}
