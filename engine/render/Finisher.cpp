#include "engine/render/Finisher.h"

namespace {

constexpr int kBrightPass = 0;
constexpr int kHalvePass = 1;
constexpr int kMixPass = 2;
constexpr int kBloomLevels = 3;
constexpr int kBloomShrink = 4;

}  // namespace

void Finisher::Draw(RenderTexture& picture, const gl::Target& target, float bloomStrength, Edges edges) {
  if (bloomStrength > 0) {
    const auto bright = canvas.Borrow(picture.Width() / kBloomShrink, picture.Height() / kBloomShrink);
    canvas.Draw(picture, *bright, bloom, kBrightPass);
    finish.SetTexture("_MainTex", Spread(*bright, kBloomLevels));
  }
  finish.SetFloat("_BloomStrength", bloomStrength);
  canvas.Draw(picture, target, finish, edges == Edges::Hard ? 1 : 0);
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
