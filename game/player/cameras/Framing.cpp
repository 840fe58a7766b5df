/*
 * Fits a picture round its subject and takes out of it whoever would spoil it. MiddleOf and
 * FieldOfViewFor both measure the subject with ExtentOf, as seen from the camera's place.
 * ClearSight, ClearWay, ClearBeside and CloseSet each hand LeaveOut a test of who is in the way,
 * and it spares the dead, the stage hands and the star. ClearForeground, ClearGround and
 * ThinOutHeap go through the people themselves and use Hide. People vanish by having their
 * renderers switched off, and nothing here switches them on again.
 */
#include "game/player/cameras/Framing.h"

#include <algorithm>
#include <array>
#include <functional>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/npc/LaidBody.h"
#include "game/npc/NpcController.h"
#include "game/npc/Slump.h"
#include "game/npc/Tableau.h"
#include "game/npc/vehicles/VehicleController.h"

namespace Framing {
namespace {

constexpr float kForeground = 0.8f;  // of the way to the star

// On a plane one metre before the camera.
struct Extent {
  // Inside out, so that the first ball sets all four edges.
  Vec2 low{kInfinity, kInfinity};
  Vec2 high{-kInfinity, -kInfinity};
};

Extent ExtentOf(Subject subject, Vec3 place, Quat rotation) {
  constexpr float kLeastDepth = 0.1f;
  Extent extent;
  for (const Ball& ball : subject) {
    const Vec3 seen = Inverse(rotation) * (ball.center - place);
    // A ball beside or behind the camera would divide by zero or swap its edges; it counts as 0.1
    // metres ahead. A ball of radius 0.5 that is 5 metres straight ahead reaches from -0.1 to 0.1.
    const float depth = std::max(seen.z, kLeastDepth);
    extent.low = {std::min(extent.low.x, (seen.x - ball.radius) / depth),
                  std::min(extent.low.y, (seen.y - ball.radius) / depth)};
    extent.high = {std::max(extent.high.x, (seen.x + ball.radius) / depth),
                   std::max(extent.high.y, (seen.y + ball.radius) / depth)};
  }
  return extent;
}

// Takes him for three points over his feet, and asks how far each is from the line of sight.
bool StandsBetween(const SceneObject& person, Vec3 place, Vec3 subject) {
  constexpr float kHeights[] = {0.5f, 1.1f, 1.65f};
  constexpr float kHalfWidth = 0.45f;
  constexpr float kOwnRoom = 0.9f;
  const Vec3 way = Normalize(subject - place);
  return std::ranges::any_of(kHeights, [&](float height) {
    const Vec3 part = person.Position() + Vec3::Up * height;
    const float along = Dot(part - place, way);
    // First the part must be ahead of the camera, and not within the last 0.9 metres, where it
    // would belong to the star or to somebody right beside him. On a way of 10 metres whoever
    // stands up to 9.1 along it and less than 0.45 aside is in between.
    return along > 0 && along < Distance(place, subject) - kOwnRoom && Distance(place + way * along, part) < kHalfWidth;
  });
}

bool IsHidingOneOf(Subject subject, const SceneObject& person, Vec3 place) {
  return std::ranges::any_of(subject, [&](const Ball& ball) { return StandsBetween(person, place, ball.center); });
}

// By an edge of the picture, and near enough to mind.
bool IsCutOff(const SceneObject& person, const Camera& camera) {
  constexpr float kFar = 20;
  constexpr float kFrame = 0.96f;
  constexpr float kHalfWidth = 0.2f;  // his head and trunk
  constexpr float kHat = 0.35f;       // over the head's bone
  const auto* const somebody = person.Find<NpcController>();
  const SceneObject* const head = somebody ? somebody->BoneNode(HumanBone::Head) : nullptr;
  if (!head) return false;
  const Vec3 aside = camera.Object().Right() * kHalfWidth;
  // The corners of an upright board that faces the camera, from his feet to the top of his hat.
  const Vec3 ends[] = {person.Position() - aside, person.Position() + aside, head->Position() + Vec3::Up * kHat - aside,
                       head->Position() + Vec3::Up * kHat + aside};
  const auto isShown = [&](Vec3 end) {
    const Vec3 seen = camera.WorldToViewportPoint(end);
    // Beyond 20 metres he counts as shown, wherever he is. Nearer, each corner must lie between
    // 0.02 and 0.98 of the picture both ways, and before the lens.
    return seen.z > kFar ||
           (seen.z > 0 && std::abs(seen.x - 0.5f) < kFrame / 2 && std::abs(seen.y - 0.5f) < kFrame / 2);
  };
  return !std::ranges::all_of(ends, isShown);
}

// In the one who lies there, or with a foot on him.
bool StandsAt(const SceneObject& person, const SceneObject& star) {
  constexpr float kRoom = 0.6f;
  constexpr float kSameFloor = 1.2f;
  const auto* const lying = star.Find<NpcController>();
  using enum HumanBone;
  return lying &&
         std::ranges::any_of(
             std::array{Head, Chest, Hips, LeftHand, RightHand, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot},
             [&](HumanBone part) {
               const SceneObject* const bone = lying->BoneNode(part);
               // Without the bone the way is exactly as high as kSameFloor, so the test below
               // fails and the part is passed over.
               const Vec3 way = bone ? bone->Position() - person.Position() : Vec3::Up * kSameFloor;
               return std::abs(way.y) < kSameFloor && Length(Flat(way)) < kRoom;
             });
}

// By a stage hand, like a cyclist on a bicycle: it would go on without him.
bool IsCarried(const SceneObject& person) {
  // The search starts above him, so that he can't be taken for his own carrier.
  const SceneObject* const holder = person.Parent();
  const auto* const carrier = holder ? holder->FindAbove<NpcController>() : nullptr;
  return carrier && carrier->invincible2All;
}

// Asks isInTheWay about one person at a time, but a vehicle goes as a whole: if one of its riders
// is in the way, it vanishes with all of them. If the star is in it, it stays.
void LeaveOut(const SceneObject& star, const std::function<bool(const SceneObject& person)>& isInTheWay) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const NpcController* const person : mission->Object().FindAllBelow<NpcController>()) {
    const SceneObject& body = person->Object();
    // No vehicle goes on without its rider, but a ferry does without a passenger.
    const auto* const vehicle = body.FindAbove<VehicleController>();
    const SceneObject& whole = vehicle && !vehicle->IsPlace() ? vehicle->Object() : body;
    // What a stage hand carries may be the star.
    const bool isLeft = body.layer == Layer_Dead || person->invincible2All || star.IsBelow(whole) || IsCarried(body);
    // Those who are to stay are sorted out first, so the test only ever sees the living who may
    // go.
    if (isLeft || !isInTheWay(body)) continue;
    for (Renderer* const part : whole.FindAllBelow<Renderer>()) part->SetEnabled(false);
  }
}

// With his pool of blood, or that would lie there by itself.
void Hide(NpcController& person) {
  // Also the soft shadow of an arm that is still raised.
  for (Renderer* const part : person.Object().FindAllBelow<Renderer>(Inactive::Include)) part->SetEnabled(false);
  person.BleedHere();
}

}  // namespace

// Needs at least one ball, as it divides by their number.
Vec3 MeanOf(Subject subject) {
  Vec3 sum;
  for (const Ball& ball : subject) sum += ball.center;
  return sum / static_cast<float>(subject.size());
}

// The mean leans to where the balls crowd together, so it only gives a first direction. From there
// the edges are measured, and the point halfway between them is taken at the mean's depth: edges
// at -0.1 and 0.3 with the mean 10 metres off move it 1 metre to the right.
Vec3 MiddleOf(Subject subject, Vec3 place) {
  const Vec3 toMean = MeanOf(subject) - place;
  const Quat rotation = Quat::LookRotation(toMean);
  const Extent extent = ExtentOf(subject, place, rotation);
  const Vec2 middle = (extent.low + extent.high) / 2;
  return place + rotation * Vec3{middle.x, middle.y, 1} * Length(toMean);
}

float FieldOfViewFor(Subject subject, Vec3 place, Quat rotation, float aspect, float share) {
  const auto [low, high] = ExtentOf(subject, place, rotation);
  // The edge farthest from the middle decides, as the picture opens evenly to both sides. The
  // angle is the vertical one, so widths are divided by the aspect first. If the farthest edge is
  // at 0.3 and may fill 0.6 of the half picture, the tangent is 0.5 and the angle about 53
  // degrees.
  return 2 * Degrees(std::atan(std::max({-low.y, high.y, -low.x / aspect, high.x / aspect}) / share));
}

void ClearSight(Vec3 place, Subject subject, const SceneObject& star) {
  constexpr float kRoomAboutLens = 2.4f;  // metres
  constexpr float kNearerLens = 1.15f;    // than to the star, as a share
  LeaveOut(star, [&](const SceneObject& person) {
    const float metres = Distance(person.Position() + Vec3::Up, place);
    // Somebody near the lens may stay if he is much nearer to the star: 2 metres from the lens but
    // 1 from the star, he is beyond 1.15 and isn't at the lens.
    const bool isAtLens =
        metres < kRoomAboutLens && metres < kNearerLens * Distance(person.Position(), star.Position());
    // He would be the larger of the two.
    const bool isBeforeStar = metres < kForeground * Distance(star.Position() + Vec3::Up, place);
    return isAtLens || isBeforeStar || IsHidingOneOf(subject, person, place);
  });
}

void ClearForeground(Vec3 place, const NpcController& star) {
  constexpr float kBesideHisFeet = 1.1f;  // by their distance
  using enum HumanBone;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  // With the star's feet 4 metres away on the ground, a dead man goes if his head, hips or a foot
  // is within 4.4.
  const float farthest = kBesideHisFeet * Length(Flat(star.Object().Position() - place));
  for (NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
    if (other == &star || other->Object().layer != Layer_Dead || !other->animator || other->CurVehicle()) continue;
    const bool isNearer = std::ranges::any_of(std::array{Head, Hips, LeftFoot, RightFoot}, [&](HumanBone part) {
      return Length(Flat(other->animator->Bone(part)->Position() - place)) < farthest;
    });
    if (isNearer) Hide(*other);
  }
}

// Milder than ClearSight: somebody close to the lens stays as long as he hides no part of the
// subject.
void ClearWay(Vec3 place, Subject subject, const SceneObject& star) {
  LeaveOut(star, [&](const SceneObject& person) {
    return person.layer != Layer_Display && IsHidingOneOf(subject, person, place);
  });
}

// Makes room where the star is to lie. Unlike LeaveOut it also takes the dead, and judges by the
// bones, since a body on the ground may reach far from its own position.
void ClearGround(Subject lying, const NpcController& star) {
  constexpr float kReach = 0.45f;  // metres
  constexpr float kSameFloor = 1.2f;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const auto isThere = [&](Vec3 part) {
    return std::ranges::any_of(lying, [&](const Ball& ball) {
      return std::abs(part.y - ball.center.y) < kSameFloor && Length(Flat(part - ball.center)) < kReach;
    });
  };
  for (NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
    if (other == &star || other->invincible2All || !other->animator) continue;
    // In a lift or on a deck one lies as on the ground.
    const bool isOnFloor = other->Object().layer == Layer_Dead && !IsSeated(*other->animator);
    if (other->CurVehicle() && !isOnFloor) continue;
    using enum HumanBone;
    const bool isInTheWay =
        std::ranges::any_of(std::array{Head, Chest, Hips, LeftLowerLeg, RightLowerLeg},
                            [&](HumanBone part) { return isThere(other->animator->Bone(part)->Position()); });
    if (isInTheWay) Hide(*other);
  }
}

void ClearBeside(Subject lying, const NpcController& star) {
  constexpr float kReach = 2;  // metres
  constexpr float kCompanion = 0.9f;
  constexpr float kSameFloor = 1.2f;
  LeaveOut(star.Object(), [&](const SceneObject& person) {
    const auto* const other = person.Find<NpcController>();
    const auto* const vehicle = person.FindAbove<VehicleController>();
    // Whoever is closer than 0.9 metres to the star is his companion and stays. The test for a
    // person comes first, because the animator is read through him.
    return other && !(vehicle && !vehicle->IsPlace()) && IsUpright(*other->animator) &&
           Distance(person.Position(), star.Object().Position()) > kCompanion &&
           std::ranges::any_of(lying, [&](const Ball& ball) {
             const Vec3 way = ball.center - person.Position();
             return std::abs(way.y) < kSameFloor && Length(Flat(way)) < kReach;
           });
  });
}

void CloseSet(const Camera& camera, const SceneObject& star, Since since) {
  constexpr float kBehind = 5;  // the star
  const bool isCut = since == Since::Cut;
  // What is added to the edge of the picture. At a cut he must be 0.2 metres inside it to stay;
  // otherwise he stays until he is 1.2 metres outside, so that nobody is missed who might soon
  // step or be turned into view.
  const float reach = isCut ? -0.2f : 1.2f;  // metres; he may push something
  const float foreground = isCut ? kForeground : 0;
  const SceneObject& lens = camera.Object();
  const float depthOfStar = lens.ToLocal(star.Position()).z;
  // After a hit only those well before the star go; otherwise also those beside him and up to 5
  // metres beyond.
  const float farthest = since == Since::Hit ? kForeground * depthOfStar : depthOfStar + kBehind;
  // Half the picture's width at one metre. With 60 degrees and an aspect of 1.78 it is about 1.03,
  // so 10 metres ahead the edge is 10.3 metres from the middle.
  const float slope = std::tan(Radians(camera.fieldOfView / 2)) * camera.Aspect();
  LeaveOut(star, [&](const SceneObject& person) {
    const Vec3 place = lens.ToLocal(person.Position() + Vec3::Up);
    const bool isOutside = place.z <= 0 || std::abs(place.x) - reach > place.z * slope;
    // Without a cut foreground is 0, so whoever is in the picture stays in it: people may only
    // vanish before one's eyes where the picture itself changes.
    return (isOutside && place.z < farthest) || place.z < depthOfStar * foreground ||
           (isCut && (IsCutOff(person, camera) || StandsAt(person, star)));
  });
}

// Goes through the dead near the star one by one and compares each with the star and with those
// already kept. So who comes first keeps his place, and a later one is laid elsewhere, hidden, or
// kept as he is.
void ThinOutHeap(const NpcController& star, Vec3 place) {
  constexpr float kReach = 5;
  constexpr float kBodies = 0.24f;        // metres between the middles of two limbs
  constexpr float kBodiesInHeap = 0.05f;  // likewise, where there is no room beside him
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const auto partsOf = [](const NpcController* person) {
    std::vector<Vec3> parts;
    for (const auto& [from, to] : LaidBody::kParts) {
      const Vec3 end = person->animator->Bone(to)->Position();
      // The middle and the end of each limb stand for the whole body, and two bodies touch when
      // two such points are close.
      parts.insert(parts.end(), {(person->animator->Bone(from)->Position() + end) / 2, end});
    }
    return parts;
  };
  const auto isIn = [&](const NpcController* one, const NpcController* other, float reach) {
    const std::vector<Vec3> others = partsOf(other);
    return std::ranges::any_of(partsOf(one), [&](Vec3 part) {
      return std::ranges::any_of(others, [&](Vec3 limb) { return Distance(part, limb) < reach; });
    });
  };
  // He would come down on him.
  const auto isFalling = [&](const NpcController* other) {
    constexpr float kUpright = 0.8f;  // his head over his feet
    constexpr float kLength = 1.8f;
    const auto at = [other](HumanBone bone) { return other->animator->Bone(bone)->Position(); };
    return at(HumanBone::Head).y - at(HumanBone::LeftFoot).y > kUpright &&
           std::ranges::any_of(partsOf(&star),
                               [&](Vec3 part) { return Length(Flat(part - at(HumanBone::Hips))) < kLength; });
  };
  const auto hipsOf = [](const NpcController& one) { return one.animator->Bone(HumanBone::Hips)->Position(); };
  const auto isMoving = [&](const NpcController* other) {
    constexpr float kSlow = 0.5f;  // metres a second
    constexpr float kLength = 1.8f;
    const auto* const body = other->animator->Bone(HumanBone::Hips)->Find<Rigidbody>();
    // Only a body that physics moves can count; a kinematic one is held where it is.
    return body && !body->isKinematic && Length(body->velocity) > kSlow &&
           Length(Flat(hipsOf(*other) - hipsOf(star))) < kLength;
  };
  const auto metresTo = [&](const NpcController* one) {
    return Distance(one->animator->Bone(HumanBone::Hips)->Position(), place);
  };
  const float foreground = kForeground * metresTo(&star);
  const auto liesWell = [&](const NpcController& other) {
    constexpr float kFromHead = 0.4f;  // metres
    const Vec3 head = other.animator->Bone(HumanBone::Head)->Position();
    // No part of him may come into the foreground, and his head may not rest against the star.
    return std::ranges::all_of(partsOf(&other), [&](Vec3 part) { return Distance(part, place) > foreground; }) &&
           std::ranges::all_of(partsOf(&star), [&](Vec3 part) { return Distance(part, head) > kFromHead; });
  };
  // Rather beyond him.
  const auto layBeside = [&](NpcController& other, int taste) {
    constexpr float kBeyond = 0.8f;  // metres
    constexpr float kAside = 0.7f;
    const Vec3 placeBefore = other.Object().Position();
    const Vec3 away = Normalize(Flat(hipsOf(star) - place));
    const Vec3 beyond = Flat(hipsOf(star) + away * kBeyond - hipsOf(other));
    const Vec3 aside = Cross(Vec3::Up, away) * kAside;
    // Four tries: straight beyond the star, beyond to either side, and last where he lies already.
    // The ways are flat, so he keeps his height.
    for (const Vec3 way : {beyond, beyond + aside, beyond - aside, Vec3::Zero}) {
      other.Object().SetPosition(placeBefore + way);
      if (!Tableau::Arrange(other, Tableau::Seen::Moved, place, Tableau::HeadAt::Left, taste)) continue;
      if (liesWell(other)) return true;
      // Each pose that doesn't do is taken back before the next try, and the position after the
      // last one. So a failure leaves him as he was found.
      Tableau::Undo(other);
    }
    other.Object().SetPosition(placeBefore);
    return false;
  };
  std::vector<const NpcController*> shown{&star};
  for (NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
    const bool isDead = other != &star && other->Object().layer == Layer_Dead && other->animator;
    // Whoever is farther off is neither hidden nor added to those shown.
    if (!isDead || Distance(hipsOf(*other), hipsOf(star)) > kReach) continue;  // they may have fallen from a ladder
    const auto isInAnother = [&](float reach) {
      return std::ranges::any_of(shown, [&](const NpcController* one) { return isIn(other, one, reach); });
    };
    const bool isInTheAir = isFalling(other) || isMoving(other);
    // layBeside moves him, so it may only run once it is known that he must move; the order of the
    // conditions sees to that. The number of those shown is handed on as taste, and it grows with
    // each one kept, so no two who stay are laid with the same.
    const bool isLaidBeside = (isInTheAir || isInAnother(kBodies)) && layBeside(*other, static_cast<int>(shown.size()));
    // Asks again, as he may lie elsewhere by now, and far less strictly: limbs 0.15 metres apart
    // are reason to move him, but if there was no room he may stay. Whoever was in the air and
    // found no place is hidden in any case.
    if ((isInTheAir && !isLaidBeside) || isInAnother(kBodiesInHeap) || metresTo(other) < foreground) {
      Hide(*other);
    } else {
      shown.push_back(other);
    }
  }
}

}  // namespace Framing
