/*
 * Brings a gun to life in the player's hands and takes it down again. OnCreate adds the arms, Init
 * binds the player and the weapon's data, and OnStart connects the clip events, the light and the
 * shot notification. Init has to come before OnStart, or the gun gets no light. The animators of
 * gun and arms are driven together through ForEachAnimator, so that both keep the same speed and
 * parameters.
 */
#include "game/player/weapons/WeaponController.h"

#include "engine/animation/Animator.h"
#include "engine/input/InputState.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "game/core/AnimListener.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/NightVision.h"
#include "game/core/notifications/ShootCompleted.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/Attachments.h"
#include "game/player/weapons/PlayerArm.h"
#include "game/player/weapons/WeaponAnimatorEvent.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr Vec3 kScopeBornPoint{0, -0.3f, 0};
constexpr Vec3 kLightAngles{30, 90, 0};
constexpr float kLightSettlesAfter = 1;  // seconds; the view has found its direction by then

}  // namespace

// The arms are cloned under the gun and tied to its animator. Without animWeapon, or when the
// template has no PlayerArm, animArm stays unset and ForEachAnimator passes over it.
void WeaponController::OnCreate() {
  SceneObject* const arms = animWeapon ? CloneTemplate(CurrentMode().rules.arms, &Object()) : nullptr;
  if (PlayerArm* const playerArm = arms ? arms->Find<PlayerArm>() : nullptr) {
    playerArm->InitAnimator(*animWeapon);
    animArm = playerArm->animator;
  }
}

void WeaponController::Init(PlayerController& player, std::shared_ptr<WeaponData> data) {
  playerCtrl = &player;
  weaponData = std::move(data);
  weaponEntity = weaponData->weaponEntity;
  upgradeData = weaponData->upgradeData;
  weaponProperty = PlayerRoleMgr::Instance().WithBuff(*weaponData->weaponProperty);

  Object().SetLocalPose(readyTrans.pos, Quat::Euler(readyTrans.rot));
  // Reads upgradeData, so it must follow the assignments above.
  FitAnimationSpeeds();
  WeaponManager::UpdateComponent(*this, upgradeData.get());
  GameObjectUtil::SetLayer(Object(), Layer_Weapon);

  scopeBornPoint = &player.playerCamera->Object().AddChild("FireLine_PlayerSniper_BornPoint");
  scopeBornPoint->SetLocalPosition(kScopeBornPoint);
}

// The reload lasts just as long as the stats say and the HUD counts down, however long its clip is.
void WeaponController::FitAnimationSpeeds() {
  const AnimationClip* const reload = animWeapon && animWeapon->clips ? animWeapon->clips->Find("reload") : nullptr;
  // A clip of 3 seconds for a reload of 2 gives 1.5, handed to the animators as 0.5, the part
  // beyond normal speed. Without a clip or a positive reload time the speed is 1, handed on as 0.
  const float reloadSpeed = reload && GetWeaponReloadTime() > 0 ? reload->Seconds() / GetWeaponReloadTime() : 1;
  const int clipLevel = upgradeData ? upgradeData->clipLevel : 0;
  ForEachAnimator([&](Animator& animator) {
    animator.SetFloat("hd_speed", reloadSpeed - 1);
    animator.SetFloat("ls_speed", static_cast<float>(clipLevel));
  });
}

void WeaponController::OnStart() {
  if (animWeapon) {
    AnimListener::ListenTo(*animWeapon, *this);
    animWeapon->Object().FindOrAdd<WeaponAnimatorEvent>().Init(*this);
    defaultAnimSpeed = animWeapon->speed;
  }
  CreateWeaponLight();
  EngineNotifications::ShootCompleted.Add(this, &WeaponController::ShootCompleted);
}

// Once it has settled the light stands still in the world, so that it wanders over the gun as the player turns.
void WeaponController::CreateWeaponLight() {
  const SceneObject* const original = LoadTemplate("Prefabs/Lights/WeaponLightGame");
  if (!original || !playerCtrl) return;
  light = &GameObjectUtil::Clone(*original, &playerCtrl->playerCamera->Object(), Vec3::Zero, Vec3::One, kLightAngles);
  After(Wait::Seconds(kLightSettlesAfter), [this] { light->SetParent(&playerCtrl->Object()); });
}

void WeaponController::OnFrame() {
  AdvancePose();
  AdvanceGate();
  if (Input().WasPressed(Key::Space)) PullTrigger();
}

// The light and the scope's point hang on the player's objects, not under the gun, so they would
// outlive it if they were not destroyed here.
void WeaponController::OnDestroy() {
  Destroy(light);
  Destroy(scopeBornPoint);
}

void WeaponController::CreateScope(int zoomLevel) {
  constexpr std::array kZoomOfModel = {2, 3, 4, 6, 8, 16};
  const auto listed = std::ranges::find(kZoomOfModel, zoomLevel);
  // The place in the list is the model's number: zoom 6 gives scope_3. A zoom that isn't listed,
  // such as 5, gets scope_0, the same as zoom 2.
  const auto model = listed == kZoomOfModel.end() ? 0 : listed - kZoomOfModel.begin();
  if (scopePoint) Attachments::Replace(*scopePoint, Format("Scopes/scope_{0}", model));
}

void WeaponController::HandleNightVision() {
  nightVisionOpen = !nightVisionOpen;
  EngineNotifications::RaiseNightVision(nightVisionOpen);
}

void WeaponController::SetAnimSpeed(float speed) {
  ForEachAnimator([speed](Animator& animator) { animator.speed = speed; });
}

void WeaponController::ForEachAnimator(const std::function<void(Animator&)>& call) const {
  if (animWeapon) call(*animWeapon);
  if (animArm) call(*animArm);
}
