#include "game/results/SceneVeil.h"

#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/player/effects/PostEffect_GaussianBlur.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr int kBlurRounds = 2;
constexpr float kBlurSpread = 0.5f;
constexpr int kBlurDownSample = 4;

// The one whose picture reaches the screen last.
Camera* TopmostCamera() {
  Camera* topmost = nullptr;
  for (Camera* const camera : Objects().FindAll<Camera>()) {
    if (!camera->IsRunning() || camera->targetTexture || camera->overlay) continue;
    if (!topmost || camera->depth > topmost->depth) topmost = camera;
  }
  return topmost;
}

void SetHudAlpha(float alpha) { FairyUIManager::Instance().Layer(GComNodeType::FrontInGame).SetAlpha(alpha); }

}  // namespace

void SceneVeil::OnEnable() {
  SetHudAlpha(0);
  OnLateFrame();
}

// The gun may still be working its bolt, which switches its camera and the scope's blur. So the veil has a blur of its
// own, and moves it to whichever camera is on top.
void SceneVeil::OnLateFrame() {
  Camera* const camera = TopmostCamera();
  if (!camera || (blur && &blur->Object() == &camera->Object())) return;
  Destroy(blur);
  blur = &camera->Object().Add<PostEffect_GaussianBlur>();
  blur->ShowBlur(kBlurRounds, kBlurSpread, kBlurDownSample, 0);
}

void SceneVeil::OnDisable() {
  SetHudAlpha(1);
  Destroy(blur);
}
