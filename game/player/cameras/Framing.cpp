#include "game/player/cameras/Framing.h"

#include <algorithm>
#include <array>
#include <functional>
#include <iterator>
#include <utility>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/mission/MissionCtrl.h"
#include "game/npc/NpcController.h"
#include "game/npc/RestingHead.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/effects/EffectManager.h"

namespace Framing {
namespace {

constexpr float kClearance = 0.18f;  // beyond the corners of the near plane
constexpr float kLeastDepth = 0.1f;
constexpr float kNearestPlace = 1.3f;
constexpr float kSightMargin = 0.4f;  // of the camera's height: copings and sills stand out beyond their colliders
constexpr float kSideMargin = 0.15f;  // of its distance: so do jambs and pilasters
constexpr float kAboveTheBody = 0.3f;
constexpr float kHipsAboveFeet = 0.8f;
constexpr float kWaves = 0.15f;
constexpr std::string_view kSplashEffect = "187";
constexpr float kSplashSeconds = 6;

// Degrees. A glide that went farther round would pass over the falling body.
constexpr float kBestElevation = 19;
constexpr float kElevations[] = {kBestElevation, 30, 48, 66, 12};
constexpr int kTurnStep = 20;
constexpr int kWidestGlide = 80;
constexpr float kRanges[] = {1, 0.6f};  // shares of the wish: where no camera fits, one may fit nearer

// What a place is worth, against 1 for staying on the camera's side.
constexpr float kWorthOfSight = 12;
constexpr float kWorthOfRoom = 3;
constexpr float kWorthOfProfile = 2.4f;
constexpr float kWorthOfHeadEnd = 0.5f;
constexpr float kWorthOfFace = 10;
constexpr float kFaceInProfile = 0.33f;  // the cosine of the angle from which one knows him; more is worth no more
constexpr float kWorthOfElevation = 2;
constexpr float kWorthOfClearView = 8;
constexpr float kWorthOfWhole = 40;   // a lamp post crosses a fifteenth of him
constexpr float kWorthOfFall = 2.5f;  // to be seen from half way

Vec3 MeanOf(Subject subject) {
  Vec3 sum;
  for (const Ball& ball : subject) sum += ball.center;
  return sum / static_cast<float>(subject.size());
}

// On a plane one metre before the camera.
struct Extent {
  Vec2 low{kInfinity, kInfinity};
  Vec2 high{-kInfinity, -kInfinity};
};

Extent ExtentOf(Subject subject, Vec3 place, Quat rotation) {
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

Vec3 TopOf(const Ball& ball) { return ball.center + Vec3::Up * (ball.radius / 2); }

bool IsClear(Vec3 place, const Ball& ball) {
  const Vec3 top = TopOf(ball);
  const Vec3 below = Vec3::Up * ((top.y - place.y) * kSightMargin);
  const Vec3 beside = Cross(Vec3::Up, top - place) * kSideMargin;
  // In a heap of the dead, he should lie on top.
  constexpr LayerMask kHiding = kObstacles | LayerMask::Of({Layer_Dead});
  return std::ranges::all_of(std::array{Vec3::Zero, below, beside, -beside}, [&](Vec3 shift) {
    const Vec3 from = place + shift;
    return !Obstacle(from, Normalize(top - from), Distance(from, top), kHiding);
  });
}

template <class Test>
float ShareOf(Subject subject, Test test) {
  return static_cast<float>(std::ranges::count_if(subject, test)) / static_cast<float>(subject.size());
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
    // Nor may a vehicle go on without its rider. What a stage hand carries may be the star.
    const bool isLeft = body.layer == Layer_Dead || person->invincible2All || body.FindAbove<VehicleController>();
    if (&body == &star || isLeft || !isInTheWay(body)) continue;
    for (Renderer* const part : body.FindAllBelow<Renderer>()) part->SetEnabled(false);
  }
}

struct Candidate {
  Vec3 place;
  float worth = 0;
};

}  // namespace

std::optional<float> Obstacle(Vec3 from, Vec3 direction, float length, LayerMask obstacles) {
  std::vector<RayHit> hits;
  Physics().RayAll({from, direction}, length, obstacles, hits);
  const auto solid = std::ranges::find_if(hits, [](const RayHit& hit) { return hit.object->tag != Tag_Glass; });
  return solid == hits.end() ? std::nullopt : std::optional(solid->distance);
}

bool IsFree(Vec3 from, Vec3 to) { return from == to || !Obstacle(from, Normalize(to - from), Distance(from, to)); }

bool HasRoom(Vec3 place, LayerMask obstacles) {
  std::vector<Ref<Collider>> touched;
  Physics().SphereAll(place, kClearance, obstacles, touched);
  return std::ranges::all_of(touched, [](const Ref<Collider>& one) { return one->Object().tag == Tag_Glass; });
}

float ShareSeen(Vec3 place, Subject subject) {
  return ShareOf(subject,
                 [place](const Ball& ball) { return IsClear(place, ball) && IsDrawnFree(place, TopOf(ball)); });
}

float ShareCrossed(Vec3 place, Subject body) {
  constexpr int kSteps = 32;
  constexpr int kRows = 5;  // up and down, or a handrail would pass between two of them
  constexpr float kRowHeight = 0.07f;
  int crossed = 0;
  for (int step = 0; step < kSteps; ++step) {
    const Vec3 along = Lerp(body.front().center, body.back().center, (static_cast<float>(step) + 0.5f) / kSteps);
    const Vec3 point = along + Vec3::Up * (static_cast<float>(step % kRows) * kRowHeight);
    if (!IsFree(place, point) || !IsDrawnFree(place, point)) ++crossed;
  }
  return static_cast<float>(crossed) / kSteps;
}

bool IsDrawnFree(Vec3 place, Vec3 point) {
  constexpr float kPointsOwnRoom = 0.3f;
  const float length = Distance(place, point) - kPointsOwnRoom;
  return length <= 0 || District::SightAlong({place, Normalize(point - place)}, length) >= length;
}

float Clutter(Vec3 place, Vec3 subject) {
  constexpr float kForeground = 0.5f;  // of the way to the subject
  constexpr int kColumns = 6;          // on each side
  constexpr int kRowsAbove = 3;
  constexpr int kRowsBelow = 2;       // below them is the ground, on which a low camera nearly stands
  constexpr Vec2 kStep{0.1f, 0.15f};  // one metre before the lens

  const Quat rotation = Quat::LookRotation(subject - place);
  const float reach = Distance(place, subject) * kForeground;
  int taken = 0;
  for (int column = -kColumns; column <= kColumns; ++column) {
    for (int row = -kRowsBelow; row <= kRowsAbove; ++row) {
      const Vec3 way = rotation * Vec3{static_cast<float>(column) * kStep.x, static_cast<float>(row) * kStep.y, 1};
      const Vec3 end = place + way * reach;
      if (!IsFree(place, end) || !IsDrawnFree(place, end)) ++taken;
    }
  }
  return static_cast<float>(taken) / ((2 * kColumns + 1) * (kRowsBelow + 1 + kRowsAbove));
}

Vec3 GazeOf(const NpcController& person) { return PointsTo(person, HumanBone::Head, Vec3::Forward); }

bool IsFaceTurnedTo(Vec3 place, const NpcController& person) {
  constexpr float kLeast = 0.15f;  // the cosine of the angle
  const Vec3 gaze = GazeOf(person);
  return gaze == Vec3::Zero || Dot(gaze, Normalize(place - person.BoneNode(HumanBone::Head)->Position())) > kLeast;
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
      for (int step = 0; from && to && step <= kSteps; ++step) {
        const Vec3 bone = Lerp(from->Position(), to->Position(), static_cast<float>(step) / kSteps);
        const float along = Dot(bone - place, way);
        if (along < Distance(place, point) - kOwnRoom && Distance(place + way * along, bone) < kThickness) return true;
      }
      return false;
    });
  };
  constexpr float kLifts[] = {-0.1f, 0, 0.1f};
  return static_cast<float>(std::ranges::count_if(kLifts, isHidden)) / std::size(kLifts);
}

Vec3 AboveWater(Vec3 point) {
  if (!District::Instance) return point;
  for (const Place& water : District::Instance->GetPlaces().List("water")) {
    point.y = std::max(point.y, water.position.y + kWaves);
  }
  return point;
}

bool IsUnderWater(Vec3 point) { return AboveWater(point) != point; }

std::optional<Vec3> SplashIfSunk(const NpcController& person) {
  const SceneObject* const head = person.BoneNode(HumanBone::Head);
  if (!head || !IsUnderWater(head->Position())) return std::nullopt;
  const Vec3 surface = AboveWater(head->Position());
  EffectManager::Instance().PlayEffect(kSplashEffect, nullptr, surface, Vec3::Zero, 1, kSplashSeconds);
  return surface;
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

std::optional<Vec3> PlaceAbove(Subject body, float metres, Vec3 from, Move move, Vec3 gaze) {
  const Vec3 middle = MeanOf(body) + Vec3::Up * kAboveTheBody;
  const Ball standing{body.back().center + Vec3::Up * kHipsAboveFeet};
  const Vec3 along = Normalize(Flat(body.front().center - body.back().center));
  const Quat towardsCamera = Quat::LookRotation(Flat(from - middle));
  const int widest = move == Move::Glide ? kWidestGlide : 180;

  std::vector<Candidate> candidates;
  for (int turn = -widest; turn <= widest; turn += kTurnStep) {
    for (const float elevation : kElevations) {
      const Vec3 direction = towardsCamera * Quat::Euler(-elevation, static_cast<float>(turn), 0) * Vec3::Forward;
      const float most = Obstacle(middle, direction, metres).value_or(metres) - 2 * kClearance;
      for (const float range : kRanges) {
        const float room = std::min(most, range * metres);
        const Vec3 place = middle + direction * room;
        if (room < kNearestPlace || !HasRoom(place) || (move == Move::Glide && !IsFree(from, place))) continue;

        const bool isHiddenOnTheWay = move == Move::Glide && !IsClear(Lerp(from, place, 0.5f), standing);
        const float towardsHead = Dot(Normalize(Flat(direction)), along);
        const float worth = kWorthOfHeadEnd * towardsHead +
                            kWorthOfFace * Clamp(Dot(gaze, direction), 0, kFaceInProfile) +
                            kWorthOfSight * ShareOf(body, [place](const Ball& ball) { return IsClear(place, ball); }) +
                            kWorthOfRoom * room / metres - kWorthOfProfile * std::abs(towardsHead) -
                            kWorthOfElevation * std::abs(elevation - kBestElevation) / 90 -
                            (move == Move::Glide ? static_cast<float>(std::abs(turn)) / 180 : 0) -
                            (isHiddenOnTheWay ? kWorthOfFall : 0);
        candidates.push_back({place, worth});
        break;
      }
    }
  }
  std::ranges::sort(candidates, std::greater(), &Candidate::worth);

  // What the district's picture hides costs more to find out, and can only lower a worth.
  std::optional<Candidate> best;
  for (Candidate& candidate : candidates) {
    if (best && candidate.worth <= best->worth) break;
    const auto isHidden = [&](const Ball& ball) { return !IsDrawnFree(candidate.place, TopOf(ball)); };
    candidate.worth -= kWorthOfSight * ShareOf(body, isHidden);
    if (best && candidate.worth <= best->worth) continue;
    candidate.worth -= kWorthOfWhole * ShareCrossed(candidate.place, body);
    if (best && candidate.worth <= best->worth) continue;
    candidate.worth -= kWorthOfClearView * Clutter(candidate.place, middle);
    if (!best || candidate.worth > best->worth) best = candidate;
  }
  return best ? std::optional(best->place) : std::nullopt;
}

Vec3 PlaceBefore(const SceneObject& person, float metres) {
  constexpr LayerMask kCover = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Collider});
  // From his eyes to his knees, and his shoulders: a post before one of them cuts him in two.
  constexpr Vec3 kParts[] = {{0, 1.65f, 0}, {0, 1.3f, 0},     {0, 1, 0},
                             {0, 0.55f, 0}, {0.3f, 1.35f, 0}, {-0.3f, 1.35f, 0}};
  constexpr float kMiddle = 1.15f;
  constexpr float kCostOfDegree = 0.004f;

  const auto isSeen = [&](Vec3 place, Vec3 local) {
    const Vec3 part = person.Position() + Quat::LookRotation(Flat(person.Position() - place)) * local;
    return !Obstacle(place, Normalize(part - place), Distance(place, part), kCover) && IsDrawnFree(place, part);
  };
  Candidate best{person.Position() + Vec3::Up * kMiddle + person.Forward() * metres, -kInfinity};
  for (const float elevation : {4.0f, 18.0f, 34.0f}) {
    for (const float turn : {20.0f, -20.0f, 45.0f, -45.0f, 70.0f, -70.0f}) {
      const Vec3 direction =
          Quat::LookRotation(Flat(person.Forward())) * Quat::Euler(-elevation, turn, 0) * Vec3::Forward;
      const Vec3 place = person.Position() + Vec3::Up * kMiddle + direction * metres;
      if (!HasRoom(place, kCover)) continue;
      const auto seen = std::ranges::count_if(kParts, [&](Vec3 part) { return isSeen(place, part); });
      const float worth = static_cast<float>(seen) - kCostOfDegree * (std::abs(turn) + elevation);
      if (worth > best.worth) best = {place, worth};
    }
  }
  return best.place;
}

}  // namespace Framing
