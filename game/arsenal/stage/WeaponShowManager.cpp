/*
 * Poses one gun in front of its own camera and animates both. Init replaces the model and places
 * it for the given window, and later calls mostly set goals: targetEulerAngles for the gun and
 * targetFov for the zoom. OnFrame and OnLateFrame ease the visible values towards these goals, so
 * swipes, spin and tweens share one path. The ShopItemSetting of the model supplies places, angles
 * and curves; without it the posing and fitting methods do nothing.
 */
#include "game/arsenal/stage/WeaponShowManager.h"

#include "engine/base/Clock.h"
#include "engine/scene/Clone.h"
#include "engine/scene/World.h"
#include "engine/tween/Tweener.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/player/cameras/CameraUI.h"
#include "game/player/weapons/GunPart.h"
#include "game/player/weapons/WeaponComponetCtrl.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// Stages share their layer with each other and with the player's gun, so each kind stands out of the others' sight.
constexpr Vec3 kFirstStagePlace{0, -600, 0};
constexpr Vec3 kStageSpacing{0, -50, 0};

constexpr Vec3 kCommonCameraPlace{0, 0, -5};
constexpr float kFramedAspect = 16.0f / 9;
constexpr float kPopInSeconds = 0.25f;

// The angles of that orientation which lie the shortest turn from `start`.
Vec3 NearestAngles(Vec3 start, Vec3 goal) {
  // The remainder lies between -180 and 180, so from 350 to 10 the step is +20 and the result 370,
  // not a turn back by 340.
  const auto nearest = [](float from, float to) { return from + std::remainder(to - from, 360.0f); };
  return {nearest(start.x, goal.x), nearest(start.y, goal.y), nearest(start.z, goal.z)};
}

const SettingInfo* CloseUpOf(const ShopItemSetting& setting, ComponentCategory category) {
  switch (category) {
    using enum ComponentCategory;
    case muffler: return &setting.mufflerInfo;
    case muzzle: return &setting.muzzleInfo;
    case ammo: return &setting.ammoInfo;
    case body: return &setting.bodyInfo;
    case grip: return &setting.gripInfo;
    case scope: return &setting.scopeInfo;
    case clip: return &setting.clipInfo;
    case none: break;
  }
  return nullptr;
}

}  // namespace

void WeaponShowManager::Init(const std::string& weaponid, bool rotate, GunPanelType panel, bool isCamera) {
  // Spinning lets the angles grow past full turns, so they are folded to within 180 degrees of
  // weaponEuler. This has to happen before Pose overwrites them.
  const Vec3 formerAngles = curweapon ? NearestAngles(weaponEuler, curEulerAngles) : weaponEuler;
  if (curweapon) Destroy(*curweapon);
  // A turn still running would go on writing targetEulerAngles and spoil the new gun's pose.
  turn.Kill();
  curWeaponID = weaponid;
  curCategory = ComponentCategory::none;
  isRotate = rotate;
  isTouch = IsPinch = false;
  // Stops a zoom where it stands; the next gun keeps the present view.
  targetFov = curView;
  // PartsPanel has the value 2, for example, so its stage stands at a height of -600 - 2 * 50 =
  // -700.
  Object().SetLocalPosition(kFirstStagePlace + kStageSpacing * static_cast<float>(panel));
  SetVisible(true);
  ApplyView();
  InitLightByPicQuality();

  SceneObject* const model = WeaponManager::GetShopWeapon(weaponid);
  if (!model) return;
  curweapon = &Clone(*model, WeaponPoint.Get());
  setting = curweapon->Find<ShopItemSetting>();
  if (!setting) return Log::Error("The display model of weapon {0} has no ShopItemSetting", weaponid);
  WeaponManager::UpdateWeaponWithItem(*curweapon);
  WeaponManager::Instance().UpdateComponent(*curweapon);
  // Ammunition is hidden until its own close-up, see UpdateCommpentWithParts.
  ShowAmmunition(false);
  GameObjectUtil::SetLayer(*curweapon, "Layer_Weapon");
  Pose(panel, formerAngles);
  PlaceCamera(isCamera);
}

void WeaponShowManager::Pose(GunPanelType panel, Vec3 formerAngles) {
  const auto stand = [this](Vec3 place, Vec3 angles) {
    // Setting the current and the target angles together leaves OnFrame nothing to ease, so the
    // gun stands in its pose at once.
    curEulerAngles = targetEulerAngles = angles;
    curweapon->SetLocalPose(place, Quat::Euler(angles));
    curweapon->SetLocalScale(weaponScale);
  };
  switch (panel) {
    case GunPanelType::BlueWeaponRecomWindow: return stand(setting->BlueGunRecomTrans, setting->BlueGunRecomAngles);
    case GunPanelType::MissionCard:
    case GunPanelType::GetGunPanel: return stand(setting->GetGunTrans, setting->GetGunAngles);
    case GunPanelType::RecommendPanel: return stand(setting->GunRecomTrans, setting->GunRecomAngles);
    case GunPanelType::Trial:
    case GunPanelType::PartsPanel: return stand(Vec3::Zero, weaponEuler);
    // The gun list alone starts at the previous gun's angles and turns to the usual ones. While
    // arrival is active, swipes and spin are held back.
    case GunPanelType::Gunpanel: stand(Vec3::Zero, formerAngles); arrival = TurnTo(weaponEuler);
  }
}

void WeaponShowManager::PlaceCamera(bool glides) {
  if (glides) return GlideCameraTo(setting->gunCameraInfo.pos, setting->gunCameraInfo.rot);
  SceneObject& dolly = *gunCamera->Object().Parent();
  // A glide still under way would otherwise drag the camera off again.
  Tweens().KillAll(dolly);
  dolly.SetLocalPose(kCommonCameraPlace, Quat::Euler(Vec3::Zero));
}

// What moves is the camera's parent, so that the camera can shake meanwhile.
void WeaponShowManager::GlideCameraTo(Vec3 place, Vec3 angles) const {
  SceneObject& dolly = *gunCamera->Object().Parent();
  Tweens().KillAll(dolly);
  for (const Tween glide : {Tweens().LocalMove(dolly, place, setting->aniMoveTime),
                            Tweens().LocalRotate(dolly, angles, setting->aniMoveTime)}) {
    glide.SetEase(setting->cameraCurve).SetClock(TimeBase::Real);
  }
}

Tween WeaponShowManager::TurnTo(Vec3 angles) {
  turn.Kill();
  // The tween moves the goal and not the gun, which follows through OnFrame. From 350 to 0 it runs
  // up to 360.
  turn = Tweens().Value(*this, targetEulerAngles, NearestAngles(targetEulerAngles, angles), setting->aniMoveTime,
                        [this](Vec3 reached) { targetEulerAngles = reached; });
  return turn.SetEase(setting->gunCurve).SetClock(TimeBase::Real);
}

void WeaponShowManager::InitLightByPicQuality() {
  lightMain->SetEnabled(true);
  lightAssist->SetEnabled(GameManager::Instance().PictureQuality() > PictureQualityType::Low);
}

void WeaponShowManager::UpdateCommpentWithParts(ComponentCategory category) {
  // Free rotation belongs to the whole gun; in a close-up it would turn the part out of view.
  isRotate = category == ComponentCategory::none;
  // The order of the test matters: without a setting the category is not stored, so the same call
  // still works once a gun is there.
  if (!setting || std::exchange(curCategory, category) == category) return;
  ShowAmmunition(category == ComponentCategory::ammo);
  flight.Kill();
  turn.Kill();
  const SettingInfo* const closeUp = CloseUpOf(*setting, category);
  // With no close-up the gun returns to the origin and its usual angles.
  const SettingInfo pose = closeUp ? *closeUp : SettingInfo{Vec3::Zero, weaponEuler};
  flight = Tweens().LocalMove(*curweapon, pose.pos, setting->aniMoveTime).SetClock(TimeBase::Real);
  TurnTo(pose.rot);
  // Close-ups are framed for the common place.
  GlideCameraTo(closeUp ? kCommonCameraPlace : setting->gunCameraInfo.pos, setting->gunCameraInfo.rot);
}

void WeaponShowManager::FitNewPart(ComponentCategory category) const {
  if (!setting) return;
  // Models are updated first, so that the search below finds the newly fitted part.
  WeaponManager::Instance().UpdateComponent(*curweapon);

  // The other parts have no models of their own: for them the frame glows.
  Ref<SceneObject> mount;
  if (category == ComponentCategory::muzzle) mount = setting->muzzlePoint;
  if (category == ComponentCategory::scope) mount = setting->scopePoint;
  if (category == ComponentCategory::ammo) mount = setting->ammoPoint;
  // A missing mount also leads to the frame, even for a muzzle, scope or ammo.
  if (GunPart* const part = mount ? mount->FindBelow<GunPart>() : curweapon->FindBelow<GunBody>()) {
    part->PlayHighlightEffect();
  }
  if (WeaponComponetCtrl* const fitting = mount ? mount->FindBelow<WeaponComponetCtrl>() : nullptr) fitting->Lift();
}

void WeaponShowManager::Shake() const {
  if (CameraUI* const camera = gunCamera->Object().Find<CameraUI>()) camera->DoShake_GunUpgrade();
}

SceneObject* WeaponShowManager::GetPointByType(ComponentCategory category) const {
  if (!setting) return nullptr;
  switch (category) {
    using enum ComponentCategory;
    case muzzle: return setting->muzzleEffectPoint.Get();
    case ammo: return setting->ammoEffectPoint.Get();
    case body: return setting->bodyPoint.Get();
    case grip: return setting->gripPoint.Get();
    case scope: return setting->scopeEffectPoint.Get();
    case clip: return setting->clipPoint.Get();
    // The muffler and none have no point, so callers must expect null.
    default: return nullptr;
  }
}

void WeaponShowManager::ShowAmmunition(bool shown) const {
  // Needs a setting; both callers have checked it.
  if (setting->ammoPoint) setting->ammoPoint->SetActive(shown);
}

void WeaponShowManager::SetGunScale(Vec3 scale) {
  if (curweapon) curweapon->SetLocalScale(scale);
}

void WeaponShowManager::GunScaleAni() {
  SetGunScale(Vec3::Zero);
  if (curweapon) Tweens().Scale(*curweapon, weaponScale, kPopInSeconds).SetClock(TimeBase::Real);
}

void WeaponShowManager::OnSwipeMoveEnd() {
  isTouch = false;
  // Starts the countdown after which OnFrame levels the gun.
  untilLevel = afterTouch;
}

void WeaponShowManager::OnSwipeMoveY(Vec3 off) {
  if (isRotate && !arrival.IsActive()) targetEulerAngles.y += off.y * ConstsHelper::WEAPON_SENSITIVITY_Y;
}

void WeaponShowManager::ChangeWheel(float delta) {
  // Positive values widen the view up to maxView, negative ones narrow it down to minView;
  // OnLateFrame does the visible zoom.
  targetFov = delta > 0 ? std::min(targetFov + delta, maxView) : std::max(targetFov + delta, minView);
}

void WeaponShowManager::OnFrame() {
  const float seconds = Time().RealDelta();
  // The countdown rests while the gun is touched and runs out once per release. Then tilt and roll
  // return to 0, but the heading stays.
  if (untilLevel > 0 && !isTouch) {
    untilLevel -= seconds;
    if (untilLevel <= 0 && isRotate) targetEulerAngles.x = targetEulerAngles.z = 0;
  }
  if (isRotate && !isTouch && !IsPinch && !arrival.IsActive()) targetEulerAngles.y += rotateSpeed * seconds;
  // The factor is capped because a long frame could give 1.5, which would carry the gun past its
  // goal.
  curEulerAngles = Lerp(curEulerAngles, targetEulerAngles, std::min(seconds * ConstsHelper::WEAPON_DAMPER, 1.0f));
  if (curweapon) curweapon->SetLocalAngles(curEulerAngles);
}

void WeaponShowManager::OnLateFrame() {
  curView = Lerp(curView, targetFov, std::min(Time().RealDelta() * damper, 1.0f));
  ApplyView();
}

// A narrower picture gains at top and bottom, so that the gun always fits.
void WeaponShowManager::ApplyView() const {
  // Picture height goes with the tangent of half the angle, so the tangent is scaled and not the
  // angle. At 4:3 the factor is 1.33, and a view of 40 degrees becomes about 51.8; at 16:9 or
  // wider it stays 40.
  const float widening = std::max(kFramedAspect / gunCamera->Aspect(), 1.0f);
  gunCamera->fieldOfView = 2 * Degrees(std::atan(std::tan(Radians(curView / 2)) * widening));
}
