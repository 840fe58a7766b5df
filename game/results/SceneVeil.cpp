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
  if (Camera* const camera = TopmostCamera()) {
    blur = &camera->Object().FindOrAdd<PostEffect_GaussianBlur>();
    blur->ShowBlur(kBlurRounds, kBlurSpread, kBlurDownSample, 0);
  }
}

void SceneVeil::OnDisable() {
  SetHudAlpha(1);
  if (blur) blur->HideBlur();
}
