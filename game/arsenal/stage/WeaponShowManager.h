#pragma once

#include <string>

#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/tween/Tween.h"
#include "game/arsenal/stage/GunPanelType.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/progression/weapons/ComponentCategory.h"

// The small stage on which a window shows one weapon: it poses it, turns it, and flies it to a close-up of a part. Its
// template is Prefabs/GunCamera; windows get one through `GunView`. All places are relative to the stage, which stands
// far from any scene, and it runs in real time.
class WeaponShowManager : public Component {
 public:
  // ---- Authored

  Ref<Camera> gunCamera;
  Ref<Light> lightMain;
  Ref<Light> lightAssist;
  Ref<SceneObject> WeaponPoint;
  Vec3 weaponEuler;  // at rest
  Vec3 weaponScale = Vec3::One;
  // Fields of view, in degrees from top to bottom of a 16:9 picture.
  float curView = 28;
  float targetFov = 28;
  float maxView = 28;
  float minView = 28;
  float damper = 5;       // how fast the zoom follows
  float pinchValue = 3;   // degrees for a unit of pinch
  float afterTouch = 0;   // seconds from the end of a swipe until the gun levels out
  float rotateSpeed = 1;  // of the idle spin, in degrees a second

  // ---- To be read

  Ref<SceneObject> curweapon;  // absent while the weapon has no model
  std::string curWeaponID;
  Ref<ShopItemSetting> setting;
  Vec3 targetEulerAngles;

  // In place of the weapon on show. `rotate`: it spins and follows swipes. `isCamera`: the camera glides to the model's
  // own place, instead of standing at the common one.
  void Init(const std::string& weaponid, bool rotate, GunPanelType panel, bool isCamera);
  void SetVisible(bool visible) { Object().SetActive(visible); }
  void InitLightByPicQuality();

  // A close-up of the part; `none` leads back to the whole gun, which turns freely again.
  void UpdateCommpentWithParts(ComponentCategory category);
  // Shows what the part has become: it glows, and a new fitting slides into its place.
  void FitNewPart(ComponentCategory category) const;
  // The jolt of an upgrade.
  void Shake() const;
  // Where the effect of an upgrade plays; null for the muffler.
  SceneObject* GetPointByType(ComponentCategory category) const;

  void SetGunScale(Vec3 scale);
  // Pops the gun in from nothing.
  void GunScaleAni();

  void OnSwipeMoveOn() { isTouch = true; }
  void OnSwipeMoveEnd();
  void OnSwipeMoveY(Vec3 off);
  void OnPinchBegin() { IsPinch = true; }
  void OnPinchEnd() { IsPinch = false; }
  void PinchTouchWheels(float delta) { ChangeWheel(-pinchValue * delta); }
  void ChangeWheel(float delta);
  // Zooms all the way out.
  void RetrunPartsPanel() { targetFov = maxView; }

  void OnFrame() override;
  void OnLateFrame() override;

 private:
  void Pose(GunPanelType panel, Vec3 formerAngles);
  void PlaceCamera(bool glides);
  void GlideCameraTo(Vec3 place, Vec3 angles) const;
  Tween TurnTo(Vec3 angles);
  void ShowAmmunition(bool shown) const;
  void ApplyView() const;

  Vec3 curEulerAngles;
  bool isRotate = false;
  bool isTouch = false;
  bool IsPinch = false;
  float untilLevel = 0;  // seconds
  Tween turn;
  Tween arrival;  // the turn of a new gun, for which swipes and the spin wait
  Tween flight;
  ComponentCategory curCategory = ComponentCategory::none;

  DESCRIBE(WeaponShowManager, (Component), gunCamera, lightMain, lightAssist, WeaponPoint, weaponEuler, weaponScale,
           curView, targetFov, maxView, minView, damper, pinchValue, afterTouch, rotateSpeed)
};
