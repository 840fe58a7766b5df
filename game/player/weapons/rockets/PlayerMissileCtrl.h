#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "game/effects/rockets/MissileCtrl.h"
#include "game/progression/weapons/WeaponData.h"

class NpcController;

// How a rocket's explosion looks and sounds.
NAMED_ENUM(RPGMissileType, Common, Halloween);

// A rocket from the player's launcher. Its `MissileCollider`s set it off; its blast hurts people and vehicles and sets
// off props, each once.
class PlayerMissileCtrl : public MissileCtrl {
 public:
  RPGMissileType type = RPGMissileType::Common;
  float explodeForce = 60;

  // It homes in on `target`. Without one it turns to `point` as it leaves the launcher, and then flies straight.
  static void Launch(const MissileSetting& launcher, const WeaponProperty& weapon, const MissileParam& flight,
                     SceneObject* target, Vec3 point);

  float Damage() const { return weaponProperty.GetRealDamage(); }
  // True only the first time that it is asked about this object.
  bool RegisterHited(SceneObject& object);
  // To where it met that, or it would burst inside a wall or behind a man: it has flown on since.
  void StepBackTo(const SceneObject& met);
  // Unless it has hit him before.
  void Strike(NpcController& npc);

 private:
  void Steer() override;
  void DealDamage() override;
  void StrikeTouched();
  void ShowExplosion() override;

  WeaponProperty weaponProperty;
  Ref<SceneObject> targetObj;
  Vec3 targetPos;
  std::vector<Ref<SceneObject>> hitedObjList;

  DESCRIBE(PlayerMissileCtrl, (MissileCtrl), type, explodeForce)
};
