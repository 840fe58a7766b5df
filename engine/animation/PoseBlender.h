#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/StateMachine.h"
#include "engine/base/Ref.h"

class SceneObject;

// Puts a model's nodes where the playing clip has them, blending over from what played before.
class PoseBlender {
 public:
  // Finds the nodes below `root`, leaving out those that belong to another animator, and takes their present places as
  // the rest pose. Nodes that it had before go back to theirs.
  void Bind(SceneObject& root, const std::vector<std::string>& nodeNames);

  // From now on the pose shown last, which moves on if it was one clip's, gives way within `seconds`.
  void BeginFade(float seconds);
  void Show(const StateMachine::Playhead& playing, float passedSeconds);
  // Somebody else has moved the nodes.
  void Invalidate() { isShown = false; }

 private:
  void Collect(SceneObject& object, const std::vector<std::string>& nodeNames);
  void Sample(const StateMachine::Playhead& playhead, std::vector<Placement>& into) const;
  void Place(const std::vector<Placement>& placements);
  bool IsFading() const { return faded < fadeSeconds; }

  std::vector<Ref<SceneObject>> nodes;
  std::vector<Placement> rest;
  std::vector<Placement> pose;
  StateMachine::Playhead shown;
  bool isShown = false;
  bool wasBlended = false;

  std::vector<Placement> outgoingPose;
  std::optional<StateMachine::Playhead> outgoing;  // none: `outgoingPose` stands still
  float fadeSeconds = 0;
  float faded = 0;
};
