#pragma once

#include "engine/scene/SceneObject.h"
#include "game/progression/armour/EquipTypes.h"

class Animator;
class Camera;

// The player's own body in his suit, on a clone of "Prefabs/Player/Skin/Player_Real_New" that stands where his feet
// are. He sees it only from outside: through its own camera while he is dead, and through one that follows his walk.
class PvpRealPlayerEquipCtrl : public Component {
 public:
  enum class State { None, Idle, Die, Run };

  Ref<Animator> animator;
  Ref<Camera> m_Camera;

  void OnCreate() override;
  void Init(const EquipmentList& pieces);

  void ChangeState(State state);
  void OnDie();
  void OnRevive();

 private:
  void PlaceCamera();

  State curState = State::None;
  Vec3 authoredView;  // the camera's local position

  DESCRIBE(PvpRealPlayerEquipCtrl, (Component), animator, m_Camera)
};
