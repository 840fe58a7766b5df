/*
 * Measures how well a camera would stand somewhere by casting rays in two ways: against physics
 * colliders and along the district's drawn picture, which has shapes that the colliders lack. The
 * share functions sample points on a body or directions in a picture and count those that pass or
 * fail. Nothing is kept between calls, so an answer holds for the scene as it stands at that
 * moment. Where both kinds of ray are needed, the colliders are asked first and spare the dearer
 * one.
 */
#include "game/player/cameras/Vantage.h"

#include <algorithm>
#include <iterator>
#include <utility>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/NpcController.h"
#include "game/npc/RestingHead.h"

namespace Vantage {
namespace {

// The size of the subject is the divisor, so it must hold at least one ball.
template <class Test>
float ShareOf(Subject subject, Test test) {
  return static_cast<float>(std::ranges::count_if(subject, test)) / static_cast<float>(subject.size());
}

bool IsInSight(Vec3 place, Vec3 point) { return IsFree(place, point) && IsDrawnFree(place, point); }

constexpr LayerMask kHiding = kObstacles | LayerMask::Of({Layer_Dead});  // in a heap of the dead he should lie on top

// Somebody whom the film has left out still stands there.
bool IsLeftOut(const SceneObject& part) {
  // A person without a single renderer counts as left out too, since none_of holds for an empty
  // list. A part that belongs to nobody, such as a wall, does not.
  const auto* const person = part.FindAbove<NpcController>();
  return person && std::ranges::none_of(person->Object().FindAllBelow<Renderer>(), &Renderer::IsEnabled);
}

bool IsInSightWithMargin(Vec3 place, Vec3 top) {
  // Copings and sills, jambs and pilasters stand out beyond their colliders.
  constexpr float kSightMargin = 0.4f;  // of the camera's height
  constexpr float kSideMargin = 0.15f;  // of its distance
  // The height is signed: for a camera 5 m above the point this moves the start of a ray down by 2
  // m, and for one beneath the point it moves it up.
  const Vec3 below = Vec3::Up * ((top.y - place.y) * kSightMargin);
  // The cross product is level and as long as the flat distance, so from 10 m away the side rays
  // start 1.5 m to either side.
  const Vec3 beside = Cross(Vec3::Up, top - place) * kSideMargin;
  const auto isFreeFrom = [&](Vec3 from) {
    return !Obstacle(from, Normalize(top - from), Distance(from, top), kHiding);
  };
  return isFreeFrom(place) && isFreeFrom(place + below) && isFreeFrom(place + beside) && isFreeFrom(place - beside) &&
         IsDrawnFree(place, top);
}

}  // namespace

bool HasRoom(Vec3 place, LayerMask obstacles) {
  std::vector<Ref<Collider>> touched;
  Physics().SphereAll(place, kClearance, obstacles, touched);
  // Touching a pane is no hindrance, and with nothing touched the answer is true.
  return std::ranges::all_of(touched, [](const Ref<Collider>& one) { return one->Object().tag == Tag_Glass; });
}

std::optional<float> Obstacle(Vec3 from, Vec3 direction, float length, LayerMask obstacles) {
  std::vector<RayHit> hits;
  Physics().RayAll({from, direction}, length, obstacles, hits);
  // The first hit that isn't glass gives the distance, which relies on the hits being in order
  // from near to far.
  const auto solid = std::ranges::find_if(hits, [](const RayHit& hit) { return hit.object->tag != Tag_Glass; });
  return solid == hits.end() ? std::nullopt : std::optional(solid->distance);
}

// Equal points have no direction between them, so they are answered before Normalize.
bool IsFree(Vec3 from, Vec3 to) { return from == to || !Obstacle(from, Normalize(to - from), Distance(from, to)); }

bool IsDrawnFree(Vec3 place, Vec3 point) {
  constexpr float kPointsOwnRoom = 0.3f;
  // The last 0.3 m are not asked about, or the drawn surface at the point itself could hide it. A
  // point no farther off than that counts as free.
  const float length = Distance(place, point) - kPointsOwnRoom;
  return length <= 0 || District::SightAlong({place, Normalize(point - place)}, length, ClearPanes::Pass) >= length;
}

float ShareSeen(Vec3 place, Subject subject) {
  return ShareOf(subject, [place](const Ball& ball) {
    return IsInSightWithMargin(place, ball.center + Vec3::Up * (ball.radius / 2));
  });
}

float ShareCrossed(Vec3 place, Subject body) {
  constexpr int kSteps = 32;
  constexpr int kRows = 5;  // up and down, or a handrail would pass between two of them
  constexpr float kRowHeight = 0.07f;
  int crossed = 0;
  for (int step = 0; step < kSteps; ++step) {
    // Each point lies in the middle of its step. Step 7, for instance, is 7.5/32 or 0.23 of the
    // way along and, being in row 2, 0.14 m higher.
    const Vec3 along = Lerp(body.front().center, body.back().center, (static_cast<float>(step) + 0.5f) / kSteps);
    const Vec3 point = along + Vec3::Up * (static_cast<float>(step % kRows) * kRowHeight);
    if (!IsInSight(place, point)) ++crossed;
  }
  return static_cast<float>(crossed) / kSteps;
}

float ShareOfBustCrossed(Vec3 place, const SceneObject& person) {
  constexpr int kColumns = 17;
  constexpr float kHalfWidths[] = {0.16f, 0.32f};
  constexpr float kHeights[] = {1.64f, 1.36f};
  // The columns spread across the line of sight, so their full width faces the camera however he
  // himself is turned.
  const Vec3 aside = Normalize(Cross(Vec3::Up, person.Position() - place));
  int crossed = 0;
  for (const int row : {0, 1}) {
    for (int column = 0; column < kColumns; ++column) {
      // Runs from -1 at column 0 through 0 at column 8 to 1 at column 16.
      const float share = 2.0f * static_cast<float>(column) / (kColumns - 1) - 1;
      const Vec3 part = person.Position() + Vec3::Up * kHeights[row] + aside * (kHalfWidths[row] * share);
      if (!IsDrawnFree(place, part)) ++crossed;
    }
  }
  return static_cast<float>(crossed) / (2 * kColumns);
}

float ShareOfDeadSeen(Vec3 place, Subject body, const NpcController& person) {
  const auto isSeen = [&](const Ball& part) {
    const Vec3 top = part.center + Vec3::Up * part.radius;
    std::vector<RayHit> hits;
    Physics().RayAll({place, Normalize(top - place)}, Distance(place, top), kHiding, hits);
    // All hits are looked at, not just the nearest, since his own limbs and people left out of the
    // picture have to be seen through. What is on Layer_Sight isn't taken for a limb, even beneath
    // his own object.
    const auto hides = [&](const RayHit& hit) {
      const bool isHisLimb = hit.object->layer != Layer_Sight && hit.object->FindAbove<NpcController>() == &person;
      return hit.object->tag != Tag_Glass && !isHisLimb && !IsLeftOut(*hit.object);
    };
    return std::ranges::none_of(hits, hides) && IsDrawnFree(place, top);
  };
  // The body must not be empty, as its first ball is read before anything is counted.
  return isSeen(body.front()) ? ShareOf(body, isSeen) : 0;
}

float ShareBehindPeople(Vec3 place, Subject body, const NpcController& star) {
  constexpr float kHalfWidth = 0.45f;
  constexpr float kSameFloor = 1.9f;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return 0;
  const std::vector<NpcController*> people = mission->Object().FindAllBelow<NpcController>();
  const auto isHidden = [&](const Ball& part) {
    const Vec3 way = Flat(part.center - place);
    return std::ranges::any_of(people, [&](const NpcController* other) {
      const Vec3 feet = other->Object().Position();
      const Vec3 toOther = Flat(feet - place);
      // Projects the other onto the level line of sight, where 0 is the camera and 1 the body. At
      // 0.3 of a 10 m line he stands 3 m away and hides the part if he is within 0.45 m of the
      // line.
      const float along = Dot(toOther, way) / Dot(way, way);
      return other != &star && other->Object().layer != Layer_Dead && std::abs(feet.y - part.center.y) < kSameFloor &&
             along > 0 && along < 1 && Distance(way * along, toOther) < kHalfWidth;
    });
  };
  return ShareOf(body, isHidden);
}

float ShareBehindArms(Vec3 place, const NpcController& person, Vec3 wound) {
  using enum HumanBone;
  constexpr std::pair<HumanBone, HumanBone> kParts[] = {{LeftUpperArm, LeftLowerArm},
                                                        {LeftLowerArm, LeftHand},
                                                        {RightUpperArm, RightLowerArm},
                                                        {RightLowerArm, RightHand}};
  constexpr int kSteps = 4;
  constexpr float kThickness = 0.07f;  // half of it
  constexpr float kOwnRoom = 0.08f;    // a shot arm is no cover
  const auto isHidden = [&](float lift) {
    const Vec3 point = wound + Vec3::Up * lift;
    const Vec3 way = Normalize(point - place);
    return std::ranges::any_of(kParts, [&](const auto& part) {
      const SceneObject* const from = person.BoneNode(part.first);
      const SceneObject* const to = person.BoneNode(part.second);
      // A missing bone skips the whole part, so it hides nothing. Otherwise five points are tried
      // from joint to joint.
      for (int step = 0; from && to && step <= kSteps; ++step) {
        const Vec3 bone = Lerp(from->Position(), to->Position(), static_cast<float>(step) / kSteps);
        const float along = Dot(bone - place, way);
        // The point of the arm must be more than 8 cm nearer than the wound and within 7 cm of the
        // ray.
        if (along < Distance(place, point) - kOwnRoom && Distance(place + way * along, bone) < kThickness) return true;
      }
      return false;
    });
  };
  constexpr float kLifts[] = {-0.1f, 0, 0.1f};
  return static_cast<float>(std::ranges::count_if(kLifts, isHidden)) / std::size(kLifts);
}

Vec3 GazeOf(const NpcController& person) { return PointsTo(person, HumanBone::Head, Vec3::Forward); }

bool IsFaceTurnedTo(Vec3 place, const NpcController& person) {
  // About 81 degrees, so a pure profile at 90 does not pass.
  constexpr float kLeast = 0.15f;  // the cosine of the angle
  const Vec3 gaze = GazeOf(person);
  // The test for zero has to come first, as the head bone is read right after it.
  return gaze == Vec3::Zero || Dot(gaze, Normalize(place - person.BoneNode(HumanBone::Head)->Position())) > kLeast;
}

float DepthBehind(Vec3 point, Vec3 way) {
  constexpr float kFar = 50;
  constexpr float kTurns[] = {-20, 0, 20};  // degrees
  constexpr float kRise = 4;
  float depth = 0;
  for (const float turn : kTurns) {
    const Ray view{point, Quat::LookRotation(way) * Quat::Euler(-kRise, turn, 0) * Vec3::Forward};
    const float free = Obstacle(view.origin, view.direction, kFar).value_or(kFar);
    // The root gives the first metres more weight: 12.5 m of 50 already count as half. With 50,
    // 12.5 and 12.5 m in the three directions the mean is 0.67.
    depth += std::sqrt(District::SightAlong(view, free) / kFar);
  }
  return depth / static_cast<float>(std::size(kTurns));
}

// One sees less far there than on either side.
bool HasPostAbove(Vec3 place, Vec3 head) {
  constexpr float kFar = 60;
  constexpr float kHeights[] = {0.3f, 0.6f};  // metres
  constexpr float kSlips[] = {-0.1f, 0, 0.1f};
  constexpr float kBeside = 0.55f;
  constexpr float kNearer = 0.8f;
  const Vec3 aside = Normalize(Cross(Vec3::Up, head - place));
  return std::ranges::any_of(kHeights, [&](float height) {
    const auto sight = [&](float way) {
      return District::SightAlong({place, Normalize(head + Vec3::Up * height + aside * way - place)}, kFar);
    };
    // With 40 and 50 m beside the head the limit is 32 m, and a ray over it that ends at 20 m
    // marks a post. A wall that spans all of them at a like distance does not.
    const float about = kNearer * std::min(sight(-kBeside), sight(kBeside));
    return std::ranges::any_of(kSlips, [&](float slip) { return sight(slip) < about; });
  });
}

float ShareHiddenAbout(Vec3 place, Vec3 point, float metres) {
  constexpr int kTurns = 8;
  constexpr float kGround = -0.05f;  // below the point
  const Quat view = Quat::LookRotation(point - place);
  int hidden = 0;
  int asked = 0;
  for (int turn = 0; turn < kTurns; ++turn) {
    const float angle = 2 * kPi * static_cast<float>(turn) / kTurns;
    const Vec3 about = view * Vec3{std::cos(angle), std::sin(angle), 0} * metres;
    // The ring stands square to the line of sight. On a level view at 1 m its three lower points
    // are left out, and each of the other five counts a fifth.
    if (about.y < kGround) continue;
    ++asked;
    if (!IsInSight(place, point + about)) ++hidden;
  }
  return static_cast<float>(hidden) / static_cast<float>(std::max(asked, 1));
}

float ShareOfForeground(Vec3 place, Vec3 subject, float slope, float aspect) {
  constexpr int kColumns = 6;  // on each side
  constexpr int kRowsBelow = 2;
  constexpr int kRowsAbove = 4;
  constexpr float kRow = 0.3f;      // of half the picture
  constexpr float kGround = 0.05f;  // below the subject
  const Quat rotation = Quat::LookRotation(subject - place);
  const float reach = Distance(place, subject);
  float taken = 0;
  for (int column = -kColumns; column <= kColumns; ++column) {
    for (int row = -kRowsBelow; row <= kRowsAbove; ++row) {
      const float aside = static_cast<float>(column) / kColumns * aspect * slope;
      const Vec3 way = Normalize(rotation * Vec3{aside, static_cast<float>(row) * kRow * slope, 1});
      const float free = Obstacle(place, way, reach).value_or(reach);
      const float seen = std::min(free, District::SightAlong({place, way}, free, ClearPanes::Pass));
      // What ends a ray lower than 5 cm beneath the subject is taken for ground. The weight falls
      // from nearly 2 at the lens to 1 at the subject, so an obstacle halfway counts 1.5.
      if (seen < reach && (place + way * seen).y > subject.y - kGround) taken += 2 - seen / reach;
    }
  }
  // The divisor is the number of rays, 13 columns by 7 rows, so this is a mean weight and not a
  // plain count.
  return static_cast<float>(taken) / ((2 * kColumns + 1) * (kRowsBelow + 1 + kRowsAbove));
}

}  // namespace Vantage
