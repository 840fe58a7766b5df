/*
 * Gathers a file's clips and renumbers their channels from the file's nodes to a list of names of
 * its own, whose order is also that of the placements in a pose.
 */
#include "engine/animation/ClipSet.h"

#include <algorithm>

ClipSet::ClipSet(const ModelFile& file) {
  for (ModelFile::Animation animation : file.animations) {
    // Numbers go by first appearance: if the first channel moves the file's node 7, that becomes
    // 0. Nodes of one name share a number.
    for (ModelFile::Channel& channel : animation.channels) channel.node = NumberOf(file.nodes[channel.node].name);
    clips.emplace_back(std::move(animation));
  }
}

std::shared_ptr<ClipSet> ClipSet::Load(const std::string& file) {
  const std::shared_ptr<ModelFile> model = ModelFile::Load(file);
  return model ? std::make_shared<ClipSet>(*model) : nullptr;
}

const AnimationClip* ClipSet::Find(std::string_view name) const {
  const auto found = std::find_if(clips.begin(), clips.end(), [name](const auto& clip) { return clip.Name() == name; });
  return found == clips.end() ? nullptr : &*found;
}

int ClipSet::NumberOf(const std::string& nodeName) {
  const auto number = std::find(nodeNames.begin(), nodeNames.end(), nodeName) - nodeNames.begin();
  if (number == std::ssize(nodeNames)) nodeNames.push_back(nodeName);
  return static_cast<int>(number);
}
