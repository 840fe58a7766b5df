/*
 * Sets up a scope's model for a display stand or for a mission. Init must come before OnStart,
 * which does nothing unless the place is GAME. In a mission the lens gets a cubemap of the
 * surroundings, taken once from the player's camera.
 */
#include "game/player/weapons/GunScope.h"

#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/player/PlayerController.h"

namespace {

constexpr int kReflectionSize = 256;

}  // namespace

void GunScope::Init(EquipPos pos) {
  equipPos = pos;
  const bool onDisplay = pos == EquipPos::UI;
  // Only the stand changes the scale; in a mission the model keeps the one it was cloned with.
  if (onDisplay) Object().SetLocalScale(Vec3::One * scaleUI);
  if (!mr_JingPian) return;

  Material& lens = mr_JingPian->OwnMaterial();
  lens.SetTextureScale("_MainTex", onDisplay ? glassTextureScale_UI : glassTextureScale);
  lens.SetTextureOffset("_MainTex", onDisplay ? glassTextureOffset_UI : glassTextureOffset);
  if (!onDisplay) lens.SetColor("_ReflectColor", Color{1, 1, 1, 1});
}

void GunScope::OnStart() {
  if (equipPos != EquipPos::GAME) return;
  EngineNotifications::MissionStateChanged.Add(this, [this](MissionState, MissionState) { TakeUpSurroundings(); });
  // The mission may already be in the sniping state, in which case no further change need come.
  TakeUpSurroundings();
}

void GunScope::TakeUpSurroundings() {
  const Ref<PlayerController> player = PlayerController::Instance;
  // The flag is set only once everything is there, so a call that comes too early leaves the
  // picture to a later state change.
  if (hasSurroundings || !MissionCtrl::IsSniping() || !mr_JingPian || !player || !player->playerCamera) return;
  hasSurroundings = true;
  mr_JingPian->OwnMaterial().SetTexture("_Cube", player->playerCamera->RenderToCubemap(kReflectionSize));
}
