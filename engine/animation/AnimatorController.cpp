/*
 * Turns a controller's XML file, or a bare set of clips, into the states that a StateMachine steps
 * through. Loading reads the record, checks it as a whole and only then makes clips of the states
 * that hold poses. The order of the states counts: searches by name give the first match, and
 * conditions are tried in this order.
 */
#include "engine/animation/AnimatorController.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/storage/RecordReader.h"

namespace {

const RecordType* FindClass(std::string_view name) {
  const ClassRegistry::Entry* const entry = Classes().Find(name);
  return entry ? entry->type : nullptr;
}

// A state's poses as a clip that stands still.
ModelFile::Animation ClipOfPoses(const AnimatorState& state, ModelFile& file) {
  using Target = ModelFile::Channel::Target;
  ModelFile::Animation clip;
  clip.name = state.name;
  for (const NodePose& pose : state.poses) {
    // Each pose adds a node of its own, even for a name already there; ClipSet brings equal names
    // together.
    const int node = static_cast<int>(file.nodes.size());
    file.nodes.emplace_back().name = pose.node;
    // One key is enough, as nothing moves. Parts that the pose leaves out get no channel and stay
    // at rest.
    const auto hold = [&](Target target, Vec4 value) {
      clip.channels.push_back({node, target, {state.seconds}, {value}});
    };
    if (const auto& to = pose.position) hold(Target::Position, {to->x, to->y, to->z});
    if (const auto& to = pose.rotation) hold(Target::Rotation, {to->x, to->y, to->z, to->w});
    if (const auto& to = pose.scale) hold(Target::Scale, {to->x, to->y, to->z});
  }
  return clip;
}

}  // namespace

std::shared_ptr<AnimatorController> AnimatorController::Load(const std::string& path) {
  const std::unique_ptr<XmlFile> file = XmlFile::Open(path + ".xml");
  if (!file) return nullptr;
  auto controller = std::make_shared<AnimatorController>();
  RecordReader({}, FindClass).Read(file->Root(), TypeOf<AnimatorController>(), controller.get());

  // All faults are reported, and one is enough to refuse the file. This must come before poses
  // become clips: their states then have clip names, which the check against mixing the two would
  // take for a fault.
  const std::vector<std::string> faults = controller->Faults();
  for (const std::string& fault : faults) file->Root().Report("{0}", fault);
  if (!faults.empty()) return nullptr;
  controller->MakeClipsOfPoses();
  return controller;
}

// `clips` must not be null. The states get no condition, so parameters never lead from one to
// another.
std::shared_ptr<AnimatorController> AnimatorController::ForClips(std::shared_ptr<ClipSet> clips) {
  auto controller = std::make_shared<AnimatorController>();
  for (const AnimationClip& clip : clips->Clips()) {
    AnimatorState& state = controller->states.emplace_back();
    state.name = state.clip = clip.Name();
  }
  controller->clips = std::move(clips);
  return controller;
}

const AnimatorState* AnimatorController::Find(std::string_view stateName) const {
  const auto found = std::ranges::find(states, stateName, &AnimatorState::name);
  return found == states.end() ? nullptr : &*found;
}

std::vector<std::string> AnimatorController::Faults() const {
  std::vector<std::string> faults;
  if (states.empty()) faults.push_back("a controller needs a state");
  const bool playsClips = std::ranges::any_of(states, [](const AnimatorState& state) { return !state.clip.empty(); });
  for (const AnimatorState& state : states) {
    const auto check = [&](bool holds, std::string_view fault) {
      if (!holds) faults.push_back(Format("the state '{0}' {1}", state.name, fault));
    };
    check(Find(state.name) == &state, "is there twice");
    check(state.seconds > 0 && state.fade >= 0 && state.speed >= 0, "has a time or speed that is too low");
    check(state.then.empty() || Find(state.then), Format("leads to '{0}', which is no state", state.then));
    for (const std::string& other : state.after) {
      check(Find(other), Format("waits for '{0}', which is no state", other));
    }
    // A name with kObjectName in it depends on the animator's object, and without `clips` the
    // model's own are played, so neither can be checked here.
    const bool namesFixedClip = !state.clip.empty() && !Contains(state.clip, AnimatorState::kObjectName);
    check(!clips || !namesFixedClip || clips->Find(state.clip), Format("plays '{0}', which is no clip", state.clip));
    // The clips made of poses replace `clips` as a whole, so a single state that plays a clip
    // rules out poses everywhere.
    check(state.poses.empty() || !playsClips, "has poses in a controller that plays clips");
  }
  return faults;
}

void AnimatorController::MakeClipsOfPoses() {
  ModelFile file;
  for (AnimatorState& state : states) {
    if (state.poses.empty()) continue;
    state.clip = state.name;
    file.animations.push_back(ClipOfPoses(state, file));
  }
  if (!file.animations.empty()) clips = std::make_shared<ClipSet>(file);
}
