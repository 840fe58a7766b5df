#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"
#include "game/core/IAnimListener.h"
#include "game/progression/armour/EquipTypes.h"

struct WeaponEntity;

// The dressed figure that windows show: what it does, what it carries, and which way it faces. Its template is
// Prefabs/Player/Skin/Player.
class EqimentPlayerCtrl : public Component, public IAnimListener {
 public:
  // SPECAIL is the turn of the figure's suit; that and SPIN end by themselves. IDLE2 is the stance with a
  // weapon in the hand, for all but the snowman, who wobbles. AT_EASE has it on the shoulder.
  enum class State { NONE = -1, IDLE, SPECAIL, SPIN, IDLE2, AT_EASE };

  inline static Ref<EqimentPlayerCtrl> Instance;  // the one that started last

  State curState = State::NONE;
  SeriesType curType = SeriesType::None;  // counts from the next change of state
  Ref<Animator> PlayerAni;
  const WeaponEntity* weaponEntity = nullptr;
  Ref<SceneObject> weaponContainer;  // on the back
  Ref<SceneObject> gunContainer;     // in the hand
  Ref<SceneObject> weaponObj;
  // Shown only with a weapon on the back.
  Ref<SceneObject> weaponShadow;
  Ref<SceneObject> playerShadow;
  std::string curWeapon;

  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;

  void Init(SeriesType series) { curType = series; }
  void ChangeState(State state);
  void DanceEditor() { ChangeState(State::SPECAIL); }
  void SetVisable(bool visible);

  // Slings the weapon on the back.
  void InitWeapon(const std::string& weaponId);
  void UpdateWeapon();
  // Puts it into the hand.
  void EquipWeapon(const std::string& weaponId);

  // Faces that way at once, and from the next frame on follows `UpdateRotOffset`.
  void InitRot(Vec3 angles);
  // Only y counts: the length of a swipe.
  void UpdateRotOffset(Vec3 offset);
  void SetRot(float yaw);

  void OnAnimStart(int) override {}
  void OnAnimUpdate(int, float) override {}
  void OnAnimEnd(int stateId) override;

 private:
  // In place of what the holder holds; false when there is no such weapon.
  bool Carry(const std::string& weaponId, SceneObject& holder);
  void ShowShadows(bool shown);

  Vec3 curEulerAngles;
  Vec3 targetEulerAngles;
  bool slerp = false;

  DESCRIBE(EqimentPlayerCtrl, (Component), PlayerAni, weaponContainer, gunContainer, weaponShadow, playerShadow)
};
