#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/model/ModelFile.h"

// Where a node is in its parent's space.
struct Placement {
  Vec3 position;
  Quat rotation;
  Vec3 scale = Vec3::One;
};

// One movement. Its channels number the nodes as its ClipSet does.
class AnimationClip {
 public:
  explicit AnimationClip(ModelFile::Animation source);

  const std::string& Name() const { return data.name; }
  float Seconds() const { return seconds; }
  bool Loops() const { return data.loop; }
  // Metres a second at which the feet don't slip; 0 for a clip that stays on the spot.
  float GroundSpeed() const { return data.groundSpeed; }
  // In the order of their times.
  const std::vector<ModelFile::Call>& Calls() const { return data.calls; }

  // Overwrites the values that the clip moves and leaves the others. Outside its length it holds the nearest key.
  void Sample(float time, std::span<Placement> pose) const;

 private:
  ModelFile::Animation data;
  float seconds = 0;
};
