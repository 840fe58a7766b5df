#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/StateBehaviour.h"
#include "engine/animation/StateCondition.h"
#include "engine/base/Curve.h"
#include "engine/base/Describe.h"
#include "engine/base/Math.h"

// Where a state without a clip holds one node, in its parent's space. The fade into the state is the movement.
struct NodePose {
  std::string node;
  std::optional<Vec3> position;
  std::optional<Quat> rotation;
  std::optional<Vec3> scale;

  DESCRIBE(NodePose, (), node, position, rotation, scale)
};

// One state of a controller, with the ways into it and out of it.
struct AnimatorState {
  static constexpr std::string_view kObjectName = "{object}";

  std::string name;

  // The animator goes to the first state whose condition holds, from whichever state it is in.
  StateCondition when;
  // States that play to their end once before they give way to this one.
  std::vector<std::string> after;
  // Where it goes when the clip has played. Without one, the clip loops or holds its end.
  std::string then;
  // Seconds in which the pose before blends into this state's.
  float fade = 0.1f;

  // kObjectName in it stands for the name of the animator's object.
  std::string clip;
  // A parameter that replaces the last two digits of a numbered `clip`: with 5 in it, "301" plays "305" if that exists.
  std::string variant;
  // Repeats even a clip that is made to play once.
  bool loop = false;
  // How long the state is when it has no clip, or the model lacks it.
  float seconds = 1;
  std::vector<NodePose> poses;

  float speed = 1;
  // A parameter that multiplies the speed: by its value, or by what `speedCurve` makes of it.
  std::string speedParameter;
  Curve speedCurve;

  std::vector<std::shared_ptr<StateBehaviour>> behaviours;

  DESCRIBE(AnimatorState, (), name, when, after, then, fade, clip, variant, loop, seconds, poses, speed, speedParameter,
           speedCurve, behaviours)
};
