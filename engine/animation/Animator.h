#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/AnimatorController.h"
#include "engine/animation/AnimatorParameters.h"
#include "engine/animation/HumanBone.h"
#include "engine/animation/PoseBlender.h"
#include "engine/scene/Component.h"

// Moves the nodes below its object by the clips that its controller chooses, in game time. A model with a skin or with
// clips has one on its root; a template gives it a controller: <Animator controller="animators/Person"/>.
//
// What code sets counts from the next posing, which comes after the frame hooks and before the late ones. All reports
// and clip events come from there too. While it is disabled it leaves the nodes alone, to a ragdoll for one, and
// afterwards it goes on from where it was.
class Animator : public Component {
 public:
  static constexpr float kHighestSpeed = 1000;

  // Replacing either begins anew, with new behaviours; the state that played reports no exit.
  std::shared_ptr<AnimatorController> controller;
  std::shared_ptr<ClipSet> clips;  // the model's own, for a controller that names none

  float speed = 1;  // 0 freezes
  // Where in their length loops without events begin, 0 to 1: give each member of a crowd its own.
  float phase = 0;
  // Above 0, walks and runs play at the pace at which the feet cover these metres a second (at scale 1).
  float groundSpeed = 0;

  // Parameters that the controller doesn't ask for do nothing.
  void SetInteger(std::string_view name, int value) { parameters.Set(name, static_cast<float>(value)); }
  void SetFloat(std::string_view name, float value) { parameters.Set(name, value); }
  void SetBool(std::string_view name, bool value) { parameters.Set(name, value ? 1 : 0); }
  void SetTrigger(std::string_view name) { parameters.Pull(name); }
  int GetInteger(std::string_view name) const { return RoundToInt(parameters.Get(name)); }
  float GetFloat(std::string_view name) const { return parameters.Get(name); }
  AnimatorParameters& Parameters() { return parameters; }

  // Goes to that state and stays until a parameter changes or the state leads on. Says whether there is one.
  bool Play(std::string_view stateName, float normalizedTime = 0);
  // Takes another animator's controller and clips: the arms take the gun's.
  void UseControllerOf(const Animator& other);

  // Empty before the first posing; the clip's also in a state without one.
  std::string_view StateName() const;
  std::string_view ClipName() const;
  // 1 is one pass; it counts on from there.
  float NormalizedTime() const;

  // Those of that class on all states; good until the controller is replaced.
  template <class T>
  std::vector<T*> Behaviours();

  // Null when the model has none.
  SceneObject* Bone(std::string_view name) const;
  SceneObject* Bone(HumanBone bone) const { return Bone(NodeNameOf(bone)); }

  // Lets that much game time pass and poses the nodes now. The engine calls it in every frame.
  void Update(float seconds);

  void OnEnable() override;

 private:
  friend class AnimationWorld;

  // Null without a controller.
  const std::shared_ptr<StateMachine>& Machine();

  AnimatorParameters parameters;
  std::shared_ptr<StateMachine> machine;
  PoseBlender blender;
  int shownEntries = 0;
  bool isListed = false;

  DESCRIBE(Animator, (Component), controller, clips, speed, phase, groundSpeed)
};

template <class T>
std::vector<T*> Animator::Behaviours() {
  std::vector<T*> all;
  if (!Machine()) return all;
  for (const auto& ofState : machine->Behaviours()) {
    for (const std::shared_ptr<StateBehaviour>& behaviour : ofState) {
      if (T* const wanted = dynamic_cast<T*>(behaviour.get())) all.push_back(wanted);
    }
  }
  return all;
}
