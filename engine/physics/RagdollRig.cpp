/*
 * Reads the shapes, masses and joints of one build from a JSON file and converts them from
 * right-handed to left-handed space. Load picks the build and hands its shapes and the limbs,
 * which all builds share, to Read. Shapes come first, because a limb is only taken in if its bone
 * has one.
 */
#include "engine/physics/RagdollRig.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"

namespace {

using Document = nlohmann::ordered_json;

constexpr std::string_view kRigFile = "art/people/rig.json";

// A cell is "(x,y,z)|..." with the centre first. The file is right-handed: x changes its sign.
RagdollRig::Shape ReadShape(const Document& entry) {
  auto cell = entry.at("cell").get<std::string>();
  std::ranges::replace_if(
      cell, [](char c) { return std::string_view("(),|").find(c) != std::string_view::npos; }, ' ');
  std::istringstream numbers(cell);

  RagdollRig::Shape shape;
  numbers >> shape.center.x >> shape.center.y >> shape.center.z;
  shape.center.x = -shape.center.x;
  if (entry.at("shape") == "box") {
    numbers >> shape.size.x >> shape.size.y >> shape.size.z;
  } else if (entry.at("shape") == "sphere") {
    shape.form = RagdollRig::Form::Sphere;
    numbers >> shape.radius;
  } else {
    shape.form = RagdollRig::Form::Capsule;
    numbers >> shape.radius >> shape.height;
  }
  // A number that is missing or can't be read makes the stream fail, and this one check after all
  // the reads catches it.
  if (!numbers) throw std::runtime_error("too few numbers in " + entry.at("cell").dump());
  return shape;
}

// Turning the sense round swaps the limits as well, so that low stays below high: -10 to 30
// becomes -30 to 10.
void Mirror(RagdollRig::Limb& limb, int axis) {
  const float low = limb.lowLimits[axis];
  limb.lowLimits[axis] = -limb.highLimits[axis];
  limb.highLimits[axis] = -low;
}

// The file gives the trunk and the left side, right-handed: turns about y and z change their sense.
RagdollRig::Limb ReadLimb(const Document& entry, const std::string& bone) {
  constexpr int kY = 1;
  constexpr int kZ = 2;
  RagdollRig::Limb limb;
  limb.bone = bone;
  limb.mass = entry.at("mass");
  if (entry.at("to").is_null()) return limb;

  limb.jointedTo = entry.at("to");
  limb.lowLimits = {entry.at("x").at(0), entry.at("y").at(0), entry.at("z").at(0)};
  limb.highLimits = {entry.at("x").at(1), entry.at("y").at(1), entry.at("z").at(1)};
  Mirror(limb, kY);
  // On the right z keeps the file's limits, which is the same as mirroring it twice, for the
  // handedness and for the side: -10 to 30 stays so there and becomes -30 to 10 on the left.
  if (!bone.starts_with("right_")) Mirror(limb, kZ);
  return limb;
}

void Read(const Document& shapes, const Document& limbs, RagdollRig& rig) {
  for (const Document& entry : shapes) {
    for (const Document& bone : entry.at("nodes")) rig.shapes.emplace_back(ReadShape(entry)).bone = bone;
  }

  const auto hasShape = [&](const std::string& bone) {
    return std::ranges::find(rig.shapes, bone, &RagdollRig::Shape::bone) != rig.shapes.end();
  };
  // The ordered document keeps the limbs in the file's order, on which Ragdoll relies for hips and
  // chest.
  for (const auto& [name, entry] : limbs.items()) {
    for (const std::string side : {"", "left_", "right_"}) {
      if (!hasShape(side + name)) continue;
      RagdollRig::Limb& limb = rig.limbs.emplace_back(ReadLimb(entry, side + name));
      // A left lower arm hangs from the left upper arm, but an upper arm from the one chest, as no
      // shape is named "left_chest".
      if (hasShape(side + limb.jointedTo)) limb.jointedTo.insert(0, side);
    }
  }
}

}  // namespace

// Null if reading fails, even halfway, and also for an unknown build, which leaves the rig without
// shapes.
std::shared_ptr<RagdollRig> RagdollRig::Load(const std::string& build) {
  auto rig = std::make_shared<RagdollRig>();
  const bool isRead = Guarded(Format("reading {0}", kRigFile), [&] {
    const Document document = Document::parse(Files().Read(kRigFile).value_or(""));
    const Document& builds = document.at("hit_shapes");
    if (builds.contains(build)) Read(builds.at(build), document.at("ragdoll"), *rig);
  });
  return isRead && !rig->shapes.empty() ? rig : nullptr;
}
