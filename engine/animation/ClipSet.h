#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/base/Describe.h"

// The clips of one file. They know nodes by name, so they play on any model that has nodes of these names.
class ClipSet : public Asset {
 public:
  explicit ClipSet(const ModelFile& file);

  // By file: "art/people/clips.glb".
  static std::shared_ptr<ClipSet> Load(const std::string& file);

  // Null when there is none.
  const AnimationClip* Find(std::string_view name) const;
  const std::vector<AnimationClip>& Clips() const { return clips; }
  // The nodes that any of the clips moves; a pose has one placement for each.
  const std::vector<std::string>& NodeNames() const { return nodeNames; }

 private:
  int NumberOf(const std::string& nodeName);

  std::vector<AnimationClip> clips;
  std::vector<std::string> nodeNames;
};
