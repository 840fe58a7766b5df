#include "game/results/SceneVeil.h"

#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/World.h"
#include "game/effects/PostEffect_GaussianBlur.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CameraFightPanel.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/FightingPanel.h"
#include "game/ui/panels/HuodongTipInfoPanel.h"
#include "game/ui/panels/KillNodePanel.h"
#include "game/ui/panels/MonitorPanel.h"
#include "game/ui/panels/RacingFightPanel.h"
#include "game/ui/panels/UAVShootPanel.h"
#include "game/ui/panels/WindWindow.h"

namespace {

constexpr int kBlurRounds = 2;
constexpr float kBlurSpread = 0.5f;
constexpr int kBlurDownSample = 2;

constexpr PanelName::Id kHudWindows[] = {
    PanelName::FightPanel,       PanelName::FightingPanel,    PanelName::MonitorPanel,
    PanelName::UAVShootPanel,    PanelName::CameraFightPanel, PanelName::KillNodePanel,
    PanelName::RacingFightPanel, PanelName::WindWindow,       PanelName::HuodongTipInfoPanel};

// The one whose picture reaches the screen last.
Camera* TopmostCamera() {
  Camera* topmost = nullptr;
  for (Camera* const camera : Objects().FindAll<Camera>()) {
    if (!camera->IsRunning() || camera->targetTexture || camera->overlay) continue;
    if (!topmost || camera->depth > topmost->depth) topmost = camera;
  }
  return topmost;
}

// The marks for wind and drop are no window. Their camera's own switch belongs to the scope, so its object is used.
void SetHudSeen(bool seen) {
  const FairyUIManager& windows = FairyUIManager::Instance();
  for (const PanelName::Id panel : kHudWindows) {
    if (const Ref<ui::Panel> hud = windows.GetPanelObj(panel)) hud->SetAlpha(seen ? 1 : 0);
  }
  const Ref<PlayerController> player = PlayerController::Instance;
  if (player && player->sightCtrl) player->sightCtrl->cameraUI->Object().SetActive(seen);
}

}  // namespace

// The gun may still be working its bolt, which switches its camera and the scope's blur. So the veil has a blur of its
// own, and moves it to whichever camera is on top.
void SceneVeil::OnLateFrame() {
  if (drawn && drawn.Get() != this) return;
  drawn = this;
  SetHudSeen(false);
  Camera* const camera = TopmostCamera();
  if (!camera || (blur && &blur->Object() == &camera->Object())) return;
  Destroy(blur);
  blur = &camera->Object().Add<PostEffect_GaussianBlur>();
  blur->ShowBlur(kBlurRounds, kBlurSpread, kBlurDownSample, 0);
  blur->isStill = Rendering().QualityLevel() < RenderWorld::kMiddleQuality;
}

void SceneVeil::OnDisable() {
  if (drawn && drawn.Get() != this) return;
  drawn = nullptr;
  SetHudSeen(true);
  Destroy(blur);
  for (SceneVeil* const other : Objects().FindAll<SceneVeil>()) {
    if (other != this && other->IsRunning()) other->OnLateFrame();
  }
}
