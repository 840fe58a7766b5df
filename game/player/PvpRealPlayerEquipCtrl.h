#pragma once

#include <string>

#include "engine/scene/SceneObject.h"
#include "game/progression/armour/EquipTypes.h"

class Animator;
class Camera;

// The player's own body in his suit, on a clone of "Prefabs/Player/Skin/Player_Real_New" that stands where his feet
// are. He sees it only from outside: through its own camera while he is dead, and through one that follows his walk.
// When he has fallen, that camera looks up from his body to who shot him, if that is known, and closes on him.
class PvpRealPlayerEquipCtrl : public Component {
 public:
  enum class State { None, Idle, Die, Run, Cheer };

  Ref<Animator> animator;
  Ref<Camera> m_Camera;

  void OnCreate() override;
  // A `head` takes the place of the suit's.
  void Init(const EquipmentList& pieces, const SceneObject* head = nullptr);
  void OnFrame() override;

  void ChangeState(State state);
  void OnDie(const SceneObject* killer = nullptr);
  void DropWeapon(const std::string& weaponId) const;
  void OnRevive();

 private:
  // Through its own camera, which brings some light along.
  void Look(bool looks) const;
  // Out of his chest, so far round the wound; 0 for not at all.
  void Bleed(float metres) const;
  Vec3 InWorld(Vec3 local) const;
  // Where that is, or in front of the wall that stands between.
  Vec3 FreePlace(Vec3 local) const;
  void FindLookout();
  bool SeesWhole(const SceneObject& killer) const;
  void WatchKiller();

  State curState = State::None;
  Vec3 authoredView;  // the camera's local position
  Vec3 pastBody;
  Vec3 lookout;     // from where it sees his killer
  float wide = 60;  // its authored field of view
  Ref<const SceneObject> watched;
  float watchedSeconds = 0;

  DESCRIBE(PvpRealPlayerEquipCtrl, (Component), animator, m_Camera)
};
