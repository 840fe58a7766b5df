#include "game/player/cameras/Framing.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/npc/NpcController.h"
#include "game/npc/vehicles/VehicleController.h"

namespace Framing {
namespace {

constexpr float kForeground = 0.8f;  // of the way to the star

// On a plane one metre before the camera.
struct Extent {
  Vec2 low{kInfinity, kInfinity};
  Vec2 high{-kInfinity, -kInfinity};
};

Extent ExtentOf(Subject subject, Vec3 place, Quat rotation) {
  constexpr float kLeastDepth = 0.1f;
  Extent extent;
  for (const Ball& ball : subject) {
    const Vec3 seen = Inverse(rotation) * (ball.center - place);
    const float depth = std::max(seen.z, kLeastDepth);
    extent.low = {std::min(extent.low.x, (seen.x - ball.radius) / depth),
                  std::min(extent.low.y, (seen.y - ball.radius) / depth)};
    extent.high = {std::max(extent.high.x, (seen.x + ball.radius) / depth),
                   std::max(extent.high.y, (seen.y + ball.radius) / depth)};
  }
  return extent;
}

bool StandsBetween(const SceneObject& person, Vec3 place, Vec3 subject) {
  constexpr float kHeights[] = {0.5f, 1.1f, 1.65f};
  constexpr float kHalfWidth = 0.45f;
  constexpr float kOwnRoom = 0.9f;
  const Vec3 way = Normalize(subject - place);
  return std::ranges::any_of(kHeights, [&](float height) {
    const Vec3 part = person.Position() + Vec3::Up * height;
    const float along = Dot(part - place, way);
    return along > 0 && along < Distance(place, subject) - kOwnRoom && Distance(place + way * along, part) < kHalfWidth;
  });
}

bool IsHidingOneOf(Subject subject, const SceneObject& person, Vec3 place) {
  return std::ranges::any_of(subject, [&](const Ball& ball) { return StandsBetween(person, place, ball.center); });
}

void LeaveOut(const SceneObject& star, const std::function<bool(const SceneObject& person)>& isInTheWay) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const NpcController* const person : mission->Object().FindAllBelow<NpcController>()) {
    const SceneObject& body = person->Object();
    // No vehicle goes on without its rider.
    const auto* const vehicle = body.FindAbove<VehicleController>();
    const SceneObject& whole = vehicle ? vehicle->Object() : body;
    // What a stage hand carries may be the star.
    const bool isLeft = body.layer == Layer_Dead || person->invincible2All || star.IsBelow(whole);
    if (isLeft || !isInTheWay(body)) continue;
    for (Renderer* const part : whole.FindAllBelow<Renderer>()) part->SetEnabled(false);
  }
}

}  // namespace

Vec3 MeanOf(Subject subject) {
  Vec3 sum;
  for (const Ball& ball : subject) sum += ball.center;
  return sum / static_cast<float>(subject.size());
}

Vec3 MiddleOf(Subject subject, Vec3 place) {
  const Vec3 toMean = MeanOf(subject) - place;
  const Quat rotation = Quat::LookRotation(toMean);
  const Extent extent = ExtentOf(subject, place, rotation);
  const Vec2 middle = (extent.low + extent.high) / 2;
  return place + rotation * Vec3{middle.x, middle.y, 1} * Length(toMean);
}

float FieldOfViewFor(Subject subject, Vec3 place, Quat rotation, float aspect, float share) {
  const auto [low, high] = ExtentOf(subject, place, rotation);
  return 2 * Degrees(std::atan(std::max({-low.y, high.y, -low.x / aspect, high.x / aspect}) / share));
}

void ClearSight(Vec3 place, Subject subject, const SceneObject& star) {
  constexpr float kRoomAboutLens = 2.4f;  // metres
  constexpr float kNearerLens = 1.15f;    // than to the star, as a share
  LeaveOut(star, [&](const SceneObject& person) {
    const float metres = Distance(person.Position() + Vec3::Up, place);
    const bool isAtLens =
        metres < kRoomAboutLens && metres < kNearerLens * Distance(person.Position(), star.Position());
    return isAtLens || IsHidingOneOf(subject, person, place);
  });
}

void ClearWay(Vec3 place, Subject subject, const SceneObject& star) {
  LeaveOut(star, [&](const SceneObject& person) {
    return person.layer != Layer_Display && IsHidingOneOf(subject, person, place);
  });
}

void CloseSet(const Camera& camera, const SceneObject& star, Since since) {
  const float reach = since == Since::Cut ? -0.2f : 1.2f;  // metres; he may push something
  const float behind = since == Since::Cut ? 5.0f : 0.6f;  // the star
  const float foreground = since == Since::Cut ? kForeground : 0;
  const SceneObject& lens = camera.Object();
  const float depthOfStar = lens.ToLocal(star.Position()).z;
  const float slope = std::tan(Radians(camera.fieldOfView / 2)) * camera.Aspect();
  LeaveOut(star, [&](const SceneObject& person) {
    const Vec3 place = lens.ToLocal(person.Position() + Vec3::Up);
    const bool isOutside = place.z <= 0 || std::abs(place.x) - reach > place.z * slope;
    return (isOutside && place.z < depthOfStar + behind) || place.z < depthOfStar * foreground;
  });
}

void ThinOutHeap(const NpcController& star, Vec3 place) {
  constexpr float kReach = 5;
  constexpr float kBodies = 0.32f;  // metres between the middles of two
  using enum HumanBone;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const auto isIn = [](const NpcController* one, const NpcController* other) {
    constexpr HumanBone kMiddles[] = {Head, Chest, Hips, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot};
    return std::ranges::any_of(kMiddles, [&](HumanBone part) {
      const Vec3 middle = one->animator->Bone(part)->Position();
      return std::ranges::any_of(kMiddles, [&](HumanBone bone) {
        return Distance(middle, other->animator->Bone(bone)->Position()) < kBodies;
      });
    });
  };
  const auto metresTo = [&](const NpcController* one) {
    return Distance(one->animator->Bone(Hips)->Position(), place);
  };
  const float foreground = kForeground * metresTo(&star);
  std::vector<const NpcController*> shown{&star};
  for (const NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
    const bool isDead = other != &star && other->Object().layer == Layer_Dead && other->animator;
    if (!isDead || Distance(other->Object().Position(), star.Object().Position()) > kReach) continue;
    const bool isInHeap = std::ranges::any_of(shown, [&](const NpcController* one) { return isIn(other, one); });
    if (isInHeap || metresTo(other) < foreground) {
      for (Renderer* const part : other->Object().FindAllBelow<Renderer>()) part->SetEnabled(false);
    } else {
      shown.push_back(other);
    }
  }
}

}  // namespace Framing
