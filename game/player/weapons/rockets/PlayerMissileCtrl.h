#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Event.h"
#include "game/effects/rockets/MissileCtrl.h"
#include "game/progression/weapons/WeaponData.h"

class NpcController;

// How a rocket's explosion looks and sounds.
NAMED_ENUM(RPGMissileType, Common, Halloween);

// A rocket from the player's launcher. Its `MissileCollider`s set it off; its blast hurts people and vehicles and sets
// off props, each once.
class PlayerMissileCtrl : public MissileCtrl {
 public:
  // One has just left the launcher.
  inline static Event<PlayerMissileCtrl&> Launched;

  RPGMissileType type = RPGMissileType::Common;
  float explodeForce = 60;

  // It homes in on `target`. Without one it turns to `point` as it leaves the launcher, and then flies straight.
  static void Launch(const MissileSetting& launcher, const WeaponProperty& weapon, const MissileParam& flight,
                     SceneObject* target, Vec3 point);

  float Damage() const { return weaponProperty.GetRealDamage(); }
  // Whether it flies to that person or vehicle, who wouldn't survive it.
  bool MayKill(const SceneObject& target) const;
  // The player doesn't look through his telescope.
  void ShowAtOnce() { unseenSeconds = 0; }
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
  float unseenSeconds = 0.3f;  // through a telescope, one that has just left hides what it flies to
  std::vector<Ref<SceneObject>> hitedObjList;

  DESCRIBE(PlayerMissileCtrl, (MissileCtrl), type, explodeForce)
};
