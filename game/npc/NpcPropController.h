#pragma once

#include <functional>
#include <memory>

#include "engine/scene/SceneObject.h"

class AudioClip;
class NpcModelController;
struct MissileParam;
struct NpcPropEntity;

// The thing in a person's hand, on a clone of "Prefabs/NpcProp". The body shows and hides its model with the
// animations. It leaves the hand only at his death.
class NpcPropController : public Component {
 public:
  enum class Holder { Alive, Dead };

  const NpcPropEntity* npcPropEntity = nullptr;
  Ref<SceneObject> propModel;
  // Who dies lets it slip: to his right, or for -1 to his left. For 0 he tosses it away.
  float slipsAside = 0;

  // The template of that row; null when there is none.
  static const SceneObject* ModelOf(const NpcPropEntity& row);

  // Builds the row's model in place of the one that it has.
  void Init(const NpcPropEntity& row, NpcModelController& holder);

  // What he has dropped, he has again.
  void TakeAgain();
  // Lets the model fall if it is shown; from a living hand, only one that its row would `abandon`. It lies there until
  // `ClearUnloadedProp` names the person, or the mode tidies it away. A bomb is gone at once.
  void UnloadPorp(Holder holder);
  // One shot at the holder's `killTarget`. The bullet does no harm itself: it calls `onArrival`.
  void DoShoot(const std::function<void()>& onArrival);
  void RPGShoot(float damage, SceneObject& target, const MissileParam& flight);
  // Null on what doesn't shoot.
  const SceneObject* Muzzle() const { return muzzlePoint.Get(); }

 private:
  void LetGo(SceneObject& thing) const;

  Ref<NpcModelController> parent;
  Ref<SceneObject> muzzlePoint;
  std::shared_ptr<AudioClip> shootClip;  // of a launcher, or a weapon from the player's catalogue
};
