#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimatorState.h"
#include "engine/animation/ClipSet.h"
#include "engine/base/Describe.h"

// The states that an animator can be in: a file in content/animators. It begins in the first unless its parameters ask
// for another.
class AnimatorController : public Asset {
 public:
  // "animators/Person". None, with errors in the log, when it is missing or faulty.
  static std::shared_ptr<AnimatorController> Load(const std::string& path);
  // One state for each clip, named as the clip, for `Animator::Play`.
  static std::shared_ptr<AnimatorController> ForClips(std::shared_ptr<ClipSet> clips);

  // None: each animator plays the clips of its own model.
  std::shared_ptr<ClipSet> clips;
  std::vector<AnimatorState> states;

  // Null when there is none.
  const AnimatorState* Find(std::string_view stateName) const;

 private:
  std::vector<std::string> Faults() const;
  void MakeClipsOfPoses();

  DESCRIBE(AnimatorController, (), clips, states)
};
