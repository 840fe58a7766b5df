#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/storage/ResourceCache.h"

// The hit shapes, masses and joints of one build of people, by the names of their bones.
struct RagdollRig : Asset {
  enum class Form { Box, Sphere, Capsule };

  // In its bone's own space. A capsule lies along x.
  struct Shape {
    std::string bone;
    Form form = Form::Box;
    Vec3 center;
    Vec3 size;
    float radius = 0;
    float height = 0;
  };

  struct Limb {
    std::string bone;
    std::string jointedTo;  // empty for the hips
    float mass = 0;
    Vec3 lowLimits;
    Vec3 highLimits;
  };

  // By the name of a build in art/people/rig.json: "man", "strong", "woman", "fat".
  static std::shared_ptr<RagdollRig> Load(const std::string& build);

  std::vector<Shape> shapes;
  std::vector<Limb> limbs;
};
