#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/progression/armour/EquipTypes.h"

class Animator;
class Camera;
class PostEffect_Bokeh;

// The player's own body in his suit, on a clone of "Prefabs/Player/Skin/Player_Real_New" that stands where his feet
// are. He sees it only from outside: through its own camera while he is dead, and through one that follows his walk.
// It watches how he falls, and then cuts to who shot him, if that is known.
class PvpRealPlayerEquipCtrl : public Component {
 public:
  enum class State { None, Idle, Die, Run, Cheer };

  Ref<Animator> animator;
  Ref<Camera> m_Camera;

  void OnCreate() override;
  // A `head` takes the place of the suit's.
  void Init(const EquipmentList& pieces, const SceneObject* head = nullptr);
  void OnFrame() override;
  void OnDisable() override;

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
  void WatchOwnFall() const;
  void CutToKiller();
  void WatchKiller() const;
  void LeaveKiller();

  State curState = State::None;
  Vec3 authoredView;  // the camera's local position
  Vec3 pastBody;
  std::optional<Vec3> lookout;  // from where it sees his killer, once it does
  float wide = 60;              // its authored field of view
  Ref<PostEffect_Bokeh> lens;
  Ref<Camera> sharp;  // draws his killer over the world, which is out of focus
  std::vector<std::pair<Ref<SceneObject>, int>> layersOfKiller;
  Ref<const SceneObject> watched;
  float watchedSeconds = 0;

  DESCRIBE(PvpRealPlayerEquipCtrl, (Component), animator, m_Camera)
};
