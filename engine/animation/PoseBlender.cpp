/*
 * Samples the playing clip over the rest pose, mixes it with the outgoing pose while a fade lasts,
 * and writes the result to the nodes. Bind has to come first, since it matches names to nodes and
 * sizes the poses, which share the index of the node's name.
 */
#include "engine/animation/PoseBlender.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

void PoseBlender::Bind(SceneObject& root, const std::vector<std::string>& nodeNames) {
  // Puts the old nodes back before they are read anew; otherwise a pose in mid-clip could become
  // the rest pose.
  Place(rest);
  *this = {};
  nodes.resize(nodeNames.size());
  rest.resize(nodeNames.size());
  Collect(root, nodeNames);
  pose = outgoingPose = rest;
}

void PoseBlender::Collect(SceneObject& object, const std::vector<std::string>& nodeNames) {
  const size_t number = std::ranges::find(nodeNames, object.name) - nodeNames.begin();
  // The first node of a name wins; later ones are not moved.
  if (number < nodes.size() && !nodes[number]) {
    nodes[number] = &object;
    rest[number] = {object.LocalPosition(), object.LocalRotation(), object.LocalScale()};
  }
  for (SceneObject& child : object.Children()) {
    if (!child.Find<Animator>()) Collect(child, nodeNames);
  }
}

void PoseBlender::BeginFade(float seconds) {
  // During a fade the nodes show a mixture, which no single playhead can give, so it stays frozen
  // in `outgoingPose`.
  outgoing = IsFading() || !isShown ? std::nullopt : std::optional(shown);
  outgoingPose = pose;
  fadeSeconds = seconds;
  faded = 0;
}

void PoseBlender::Show(const StateMachine::Playhead& playing, float passedSeconds) {
  // `wasBlended` counts when a fade of 0 seconds cuts another short: nothing is fading then, yet
  // the nodes still hold a mixture.
  const bool standsStill =
      isShown && !IsFading() && !wasBlended && playing.clip == shown.clip && playing.ClipTime() == shown.ClipTime();
  shown = playing;
  isShown = true;
  if (standsStill) return;

  Sample(playing, pose);
  faded = std::min(faded + passedSeconds, fadeSeconds);
  wasBlended = IsFading();
  if (IsFading()) {
    if (outgoing) {
      outgoing->seconds += passedSeconds * outgoing->rate;
      Sample(*outgoing, outgoingPose);
    }
    const float weight = SmoothStep(faded / fadeSeconds);
    for (size_t i = 0; i < pose.size(); ++i) {
      const Placement& from = outgoingPose[i];
      pose[i] = {Lerp(from.position, pose[i].position, weight), Lerp(from.rotation, pose[i].rotation, weight),
                 Lerp(from.scale, pose[i].scale, weight)};
    }
  }
  Place(pose);
}

void PoseBlender::Sample(const StateMachine::Playhead& playhead, std::vector<Placement>& into) const {
  // Nodes that the clip doesn't move go to rest instead of keeping the last state's places.
  into = rest;
  if (playhead.clip) playhead.clip->Sample(playhead.ClipTime(), into);
}

void PoseBlender::Place(const std::vector<Placement>& placements) {
  for (size_t i = 0; i < nodes.size(); ++i) {
    SceneObject* const node = nodes[i].Get();
    if (!node) continue;
    node->SetLocalPose(placements[i].position, placements[i].rotation);
    if (node->LocalScale() != placements[i].scale) node->SetLocalScale(placements[i].scale);
  }
}
