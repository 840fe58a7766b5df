#pragma once

#include <string>

#include "engine/base/Curve.h"
#include "engine/scene/SceneObject.h"

// A local pose.
struct SettingInfo {
  Vec3 pos;
  Vec3 rot;
  Vec3 scale = Vec3::One;

  DESCRIBE(SettingInfo, (), pos, rot, scale)
};

// On the root of a weapon's display model: where its attachments hang, and how the arsenal shows it.
// The root is the weapon's middle, and its z axis points to the muzzle. The poses are written by
// content/art/weapons/displays.py, for a weapon of three times its size and a camera at (0, 0, -5).
class ShopItemSetting : public Component {
 public:
  inline static Ref<ShopItemSetting> Instance;  // the one made last

  std::string id;  // of the weapon
  // A weapon may lack some.
  Ref<SceneObject> ammoPoint;
  Ref<SceneObject> bodyPoint;
  Ref<SceneObject> gripPoint;
  Ref<SceneObject> clipPoint;
  Ref<SceneObject> muzzlePoint;
  Ref<SceneObject> scopePoint;
  Ref<SceneObject> muzzleEffectPoint;
  Ref<SceneObject> ammoEffectPoint;
  Ref<SceneObject> scopeEffectPoint;

  Vec3 GunRecomTrans;  // where a recommendation shows it
  Vec3 GunRecomAngles;
  Vec3 BlueGunRecomTrans;  // an offer
  Vec3 BlueGunRecomAngles;
  Vec3 GetGunTrans;  // the popup of a new weapon
  Vec3 GetGunAngles;
  Curve gunCurve;  // how the weapon and the camera ease from pose to pose
  Curve cameraCurve;
  float aniMoveTime = 1;
  SettingInfo gunCameraInfo;
  SettingInfo originInfo;  // at rest
  // The close-ups of its parts.
  SettingInfo ammoInfo;
  SettingInfo bodyInfo;
  SettingInfo gripInfo;
  SettingInfo clipInfo;
  SettingInfo muzzleInfo;
  SettingInfo scopeInfo;
  SettingInfo mufflerInfo;

  // A weapon with its parts and its grip at the holder's origin; null when it has no model.
  static SceneObject* MakeCarried(const std::string& weaponId, SceneObject& holder);

  void OnCreate() override { Instance = this; }
  // Back to its parent's origin, without attachments.
  void Reset();

  DESCRIBE(ShopItemSetting, (Component), id, ammoPoint, bodyPoint, gripPoint, clipPoint, muzzlePoint, scopePoint,
           muzzleEffectPoint, ammoEffectPoint, scopeEffectPoint, GunRecomTrans, GunRecomAngles, BlueGunRecomTrans,
           BlueGunRecomAngles, GetGunTrans, GetGunAngles, gunCurve, cameraCurve, aniMoveTime, gunCameraInfo, originInfo,
           ammoInfo, bodyInfo, gripInfo, clipInfo, muzzleInfo, scopeInfo, mufflerInfo)
};
