#include "game/npc/Grasp.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"

namespace {

// Metres, seen from a palm: x leads out of it, y to the thumb, and z along the fingers.
constexpr float kHalfHand = 0.035f;
constexpr float kInFist = 0.03f;     // beyond, it hangs out, as a lantern does
constexpr float kFlat = 0.012f;      // as thick as a phone, which lies between its edges
constexpr float kThin = 0.014f;      // as a cigarette, which two fingers hold
constexpr float kHalfGrip = 0.018f;  // of what has no corners within the hand, like a broom
constexpr float kBeside = 0.05f;     // so far from a thing the other palm still holds it

float DegreesAround(float halfThickness) { return std::clamp(82 - 1150 * halfThickness, 25.0f, 66.0f); }

}  // namespace

void Grasp::OnStart() {
  constexpr std::array kSides{"left", "right"};
  for (std::size_t side = 0; side < hands.size(); ++side) {
    const std::string name = kSides.at(side);
    hands.at(side).palm = Object().Descendant(name + "_prop");
    hands.at(side).fingers = Object().Descendant(name + "_fingers");
  }
}

void Grasp::OnLateFrame() {
  for (Hand& hand : hands) {
    if (!hand.palm || !hand.fingers) return;
    SceneObject* thing = nullptr;
    for (SceneObject& child : hand.palm->Children()) {
      if (child.IsActiveInHierarchy() && child.FindBelow<MeshRenderer>()) thing = &child;
    }
    if (thing != hand.held.Get()) Take(hand, thing);
  }
  for (std::size_t side = 0; side < hands.size(); ++side) {
    const Hand& hand = hands.at(side);
    const Hand& other = hands.at(1 - side);
    if (hand.held) {
      Close(hand, hand.degrees);
    } else if (other.held && other.reach.Contains(other.palm->ToLocal(hand.palm->Position()))) {
      Close(hand, DegreesAround(kHalfGrip));
    }
  }
}

void Grasp::Take(Hand& hand, SceneObject* thing) {
  hand.held = thing;
  hand.reach = {};
  if (!thing) return;
  float thick = 0, wide = 0;
  thing->Walk(Inactive::Skip, [&](const SceneObject& object) {
    const auto* const part = object.Find<MeshRenderer>();
    if (!part || !part->mesh) return;
    for (const Vec3 corner : part->mesh->positions) {
      const Vec3 place = hand.palm->ToLocal(object.ToWorld(corner));
      hand.reach.Include(place);
      if (std::abs(place.y) > kHalfHand || std::abs(place.z) > 2 * kHalfHand) continue;
      if (std::abs(place.z) < kInFist) thick = std::max(thick, std::abs(place.x));
      wide = std::max(wide, std::abs(place.z));
    }
  });
  const Vec3 size = hand.reach.Size();
  const float largest = std::max({size.x, size.y, size.z});
  const float smallest = std::min({size.x, size.y, size.z});
  const bool isTiny = size.x + size.y + size.z - largest - smallest < kThin && largest < 4 * kHalfHand;
  if (thick == 0) thick = kHalfGrip;
  if (thick < kFlat && wide > kHalfHand) thick = kHalfHand;
  hand.degrees = isTiny ? 0 : DegreesAround(thick);
  hand.reach = {hand.reach.min - Vec3::One * kBeside, hand.reach.max + Vec3::One * kBeside};
}

void Grasp::Close(const Hand& hand, float degrees) {
  const Vec3 axis = Normalize(Cross(hand.fingers->LocalPosition(), hand.palm->LocalPosition()));
  const Quat now = hand.fingers->LocalRotation();
  const float bent = 2 * Degrees(std::atan2(Dot(Vec3{now.x, now.y, now.z}, axis), now.w));
  if (bent < degrees) hand.fingers->SetLocalRotation(Quat::AngleAxis(degrees, axis));
}
