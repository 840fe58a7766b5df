#include "game/player/weapons/GunScope.h"

#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/player/PlayerController.h"

namespace {

constexpr int kReflectionSize = 256;

}  // namespace

void GunScope::Init(EquipPos pos) {
  equipPos = pos;
  const bool onDisplay = pos == EquipPos::UI;
  if (onDisplay) Object().SetLocalScale(Vec3::One * scaleUI);
  if (!mr_JingPian) return;

  Material& lens = mr_JingPian->OwnMaterial();
  lens.SetTextureScale("_MainTex", onDisplay ? glassTextureScale_UI : glassTextureScale);
  lens.SetTextureOffset("_MainTex", onDisplay ? glassTextureOffset_UI : glassTextureOffset);
  if (!onDisplay) lens.SetColor("_ReflectColor", Color{1, 1, 1, 1});
}

void GunScope::OnStart() { EngineNotifications::MissionStateChanged.Add(this, &GunScope::OnMissionStateChanged); }

void GunScope::OnMissionStateChanged(MissionState oldState, MissionState newState) {
  const bool playBegins = oldState == MissionState::Briefing && newState == MissionState::Sniping;
  const Ref<PlayerController> player = PlayerController::Instance;
  if (!playBegins || equipPos != EquipPos::GAME || !mr_JingPian || !player || !player->playerCamera) return;
  mr_JingPian->OwnMaterial().SetTexture("_Cube", player->playerCamera->RenderToCubemap(kReflectionSize));
}
