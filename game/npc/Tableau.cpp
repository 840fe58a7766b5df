#include "game/npc/Tableau.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Scenery.h"
#include "game/core/Layers.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/Slump.h"

namespace {

using enum HumanBone;

constexpr LayerMask kGround = LayerMask::Of({Layer_Scene, Layer_Collider, Layer_Vehicle});
constexpr LayerMask kSolid = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Collider});

struct Limb {
  Vec3 upper;
  Vec3 lower;
};

struct Trunk {
  Vec3 along;  // up the body
  Vec3 front;
};

// Directions: z from his feet to his head on the ground, or to the wall behind his back; y up; x to his left as he lies
// on his back. Who has no wall lies open to -x, from where his head is on the left: the result comes on the right.
// What points far down rests on the ground. Elbows and knees are never quite straight: their bend tells how the limb is
// turned.
struct Layout {
  Lying lying;
  float hips;  // metres over the ground
  Trunk lap;
  Trunk chest;
  Trunk head;
  Limb leftArm;
  Limb rightArm;
  Limb leftLeg;
  Limb rightLeg;
};

constexpr Layout kLayouts[] = {
    {.lying = Lying::ArmFlung,
     .hips = 0.12f,
     .lap = {{-0.05f, 0, 1}, {0.2f, 1, 0}},
     .chest = {{0.08f, 0.03f, 1}, {-0.1f, 1, 0}},
     .head = {{-0.1f, 0.05f, 1}, {-0.3f, 1, 0}},
     .leftArm = {{0.7f, -0.5f, -1}, {-0.75f, 0.62f, -0.15f}},
     .rightArm = {{-1, -0.5f, 0.55f}, {-0.75f, -0.5f, 1}},
     .leftLeg = {{0.24f, 0, -1}, {0, -0.2f, -1}},
     .rightLeg = {{-0.65f, -0.1f, -0.8f}, {0.5f, -0.5f, -0.85f}}},
    {.lying = Lying::Spread,
     .hips = 0.12f,
     .lap = {{0, 0, 1}, {-0.05f, 1, 0}},
     .chest = {{-0.06f, 0.03f, 1}, {0, 1, 0}},
     .head = {{0.12f, 0.05f, 1}, {0.3f, 1, 0}},
     .leftArm = {{1, -0.5f, 0.35f}, {1, -0.5f, -0.2f}},
     .rightArm = {{-1, -0.5f, 0.1f}, {-0.7f, -0.5f, 0.9f}},
     .leftLeg = {{0.5f, -0.05f, -1}, {0.15f, -0.3f, -1}},
     .rightLeg = {{-0.4f, -0.05f, -1}, {-0.2f, -0.3f, -1}}},
    {.lying = Lying::FaceDown,
     .hips = 0.13f,
     .lap = {{-0.05f, 0, 1}, {-0.3f, -1, 0}},
     .chest = {{0.05f, 0.02f, 1}, {-0.15f, -1, 0}},
     .head = {{-0.1f, 0, 1}, {-0.8f, -0.5f, 0}},
     .leftArm = {{-0.9f, -0.5f, 0.7f}, {0.05f, -0.5f, 1}},
     .rightArm = {{0.6f, -0.5f, -1}, {0.15f, -0.5f, -1}},
     .leftLeg = {{-0.95f, -0.4f, -0.45f}, {0.25f, -0.1f, -1}},
     .rightLeg = {{0.15f, -0.25f, -1}, {0, 0, -1}}},
    {.lying = Lying::OnSide,
     .hips = 0.17f,
     .lap = {{0, 0, 1}, {-1, 0.15f, 0}},
     .chest = {{-0.15f, 0.05f, 1}, {-1, 0.3f, 0}},
     .head = {{-0.2f, -0.15f, 1}, {-1, 0.3f, 0}},
     .leftArm = {{-0.75f, -0.45f, -0.6f}, {-0.9f, -0.6f, 0.35f}},
     .rightArm = {{-1, -0.5f, 0.5f}, {-0.35f, -0.5f, 1}},
     .leftLeg = {{-0.95f, -0.3f, -0.4f}, {0.55f, -0.4f, -0.85f}},
     .rightLeg = {{-0.5f, -0.3f, -0.85f}, {0.45f, -0.5f, -0.9f}}},
    {.lying = Lying::AgainstWall,
     .hips = 0.13f,
     .lap = {{0.05f, 1, 0.35f}, {0, 0.35f, -1}},
     .chest = {{0.22f, 1, 0.12f}, {0.1f, 0.12f, -1}},
     .head = {{0.45f, 0.9f, -0.3f}, {0.1f, -0.35f, -1}},
     .leftArm = {{0.5f, -1, -0.1f}, {0.35f, -1, -0.6f}},
     .rightArm = {{-0.4f, -1, 0.05f}, {0.85f, 0.1f, -0.6f}},
     .leftLeg = {{0.35f, 0.05f, -1}, {0.15f, -0.3f, -1}},
     .rightLeg = {{-0.6f, 0.3f, -0.8f}, {0.35f, -0.6f, -0.9f}}},
    {.lying = Lying::SlidDown,
     .hips = 0.13f,
     .lap = {{0, 0.35f, 1}, {0.1f, 1, -0.35f}},
     .chest = {{0.1f, 0.8f, 0.75f}, {0.05f, 0.75f, -0.8f}},
     .head = {{0.3f, 1, -0.05f}, {0.05f, 0.05f, -1}},
     .leftArm = {{1, -0.6f, -0.15f}, {0.9f, -0.6f, -0.75f}},
     .rightArm = {{-0.55f, -0.8f, -0.35f}, {0.75f, 0.1f, -0.65f}},
     .leftLeg = {{0.3f, 0, -1}, {0.05f, -0.2f, -1}},
     .rightLeg = {{-0.65f, -0.1f, -0.8f}, {0.5f, -0.5f, -0.85f}}},
};

bool NeedsWall(Lying lying) { return lying == Lying::AgainstWall || lying == Lying::SlidDown; }

Vec3 Mirrored(Vec3 v) { return {-v.x, v.y, v.z}; }
Trunk Mirrored(Trunk part) { return {Mirrored(part.along), Mirrored(part.front)}; }
Limb Mirrored(Limb limb) { return {Mirrored(limb.upper), Mirrored(limb.lower)}; }
Layout Mirrored(const Layout& pose) {
  return {pose.lying,
          pose.hips,
          Mirrored(pose.lap),
          Mirrored(pose.chest),
          Mirrored(pose.head),
          Mirrored(pose.rightArm),
          Mirrored(pose.leftArm),
          Mirrored(pose.rightLeg),
          Mirrored(pose.leftLeg)};
}

// His bones, laid out in one pose at one place.
class Figure {
 public:
  explicit Figure(const Animator& animator) : animator(animator) {}

  void Lay(const Layout& pose, Vec3 place, Vec3 towardsHead) {
    floor = place.y;
    frame = Quat::LookRotation(towardsHead);
    const Vec3 above = place + Vec3::Up * kStep;
    const float rise = GroundBelow(above + frame * Vec3::Forward * kTrunk) - floor;
    if (!NeedsWall(pose.lying) && std::abs(rise) < kStep)
      frame = Quat::LookRotation(towardsHead * kTrunk + Vec3::Up * rise);
    Bone(Hips).SetPosition({place.x, floor + pose.hips, place.z});
    Turn(Hips, pose.lap);
    Turn(Spine, {pose.lap.along + pose.chest.along, pose.lap.front + pose.chest.front});
    Turn(Chest, pose.chest);
    Turn(Neck, {pose.chest.along + pose.head.along, pose.chest.front + pose.head.front});
    Turn(Head, pose.head);
    LayArm({LeftUpperArm, LeftLowerArm, LeftHand}, pose.leftArm);
    LayArm({RightUpperArm, RightLowerArm, RightHand}, pose.rightArm);
    LayLeg({LeftUpperLeg, LeftLowerLeg, LeftFoot}, pose.leftLeg);
    LayLeg({RightUpperLeg, RightLowerLeg, RightFoot}, pose.rightLeg);
  }

  // Whether no part of him is in anything, and his trunk lies on something.
  bool Fits() const {
    constexpr float kRadius = 0.06f;
    constexpr float kLift = 0.06f;  // off the ground on which he lies
    const auto isFree = [&](const auto& part) {
      return std::ranges::none_of(std::array{0.3f, 0.9f}, [&](float share) {
        const Vec3 point = Lerp(At(part.first), At(part.second), share) + Vec3::Up * kLift;
        return Physics().SphereTouchesAny(point, kRadius, kSolid);
      });
    };
    const auto isHeld = [&](HumanBone part) { return floor - GroundBelow(At(part)) < kStep; };
    return std::ranges::all_of(std::array{Hips, Chest, Head}, isHeld) && std::ranges::all_of(Tableau::kParts, isFree);
  }

 private:
  static constexpr float kStep = 0.45f;
  static constexpr float kTrunk = 0.6f;

  SceneObject& Bone(HumanBone bone) const { return *animator.Bone(bone); }
  Vec3 At(HumanBone bone) const { return Bone(bone).Position(); }

  // A bone's x points against its length, and its z to his front.
  void Point(HumanBone bone, Vec3 along, Vec3 front) const {
    const Vec3 square = front - along * Dot(front, along);
    Bone(bone).SetRotation(Quat::LookRotation(square, Cross(square, -along)));
  }
  void Turn(HumanBone bone, const Trunk& part) const { Point(bone, Normalize(frame * part.along), frame * part.front); }

  float GroundBelow(Vec3 point) const {
    constexpr float kDeep = 1.5f;
    const Vec3 from{point.x, std::max(point.y, floor + kStep), point.z};
    const auto ground = Physics().RayNearest({from, -Vec3::Up}, from.y - floor + kDeep, kGround);
    return ground ? ground->point.y : floor - kDeep;
  }

  // So that its end lies as high over the ground there as it would on a level one, but not in it.
  Vec3 Rest(HumanBone bone, HumanBone end, Vec3 wanted, float thickness) const {
    constexpr float kSteepest = 0.96f;
    const Vec3 from = At(bone);
    const float length = Distance(from, At(end));
    const Vec3 way = Normalize(frame * wanted);
    const Vec3 reached = from + way * length;
    const float ground = GroundBelow(reached);
    const float height = std::max(ground + thickness, std::min(reached.y, reached.y - floor + ground));
    const float rise = Clamp((height - from.y) / length, -kSteepest, kSteepest);
    return Normalize(Flat(way)) * std::sqrt(1 - rise * rise) + Vec3::Up * rise;
  }

  void LayArm(const std::array<HumanBone, 3>& bones, const Limb& limb) const {
    const Vec3 bend = frame * (Normalize(limb.lower) - Normalize(limb.upper));
    const Vec3 upper = Rest(bones[0], bones[1], limb.upper, 0.055f);
    Point(bones[0], upper, bend);
    const Vec3 lower = Rest(bones[1], bones[2], limb.lower, 0.045f);
    Point(bones[1], lower, bend);
    Bone(bones[2]).SetLocalRotation(Quat());
  }

  void LayLeg(const std::array<HumanBone, 3>& bones, const Limb& limb) const {
    constexpr float kPointed = 0.75f;  // the foot, against straight ahead
    const Vec3 knee = frame * (Normalize(limb.upper) - Normalize(limb.lower));
    const Vec3 upper = Rest(bones[0], bones[1], limb.upper, 0.075f);
    Point(bones[0], upper, knee);
    const Vec3 lower = Rest(bones[1], bones[2], limb.lower, 0.07f);
    Point(bones[1], lower, knee);
    const Vec3 ahead = Normalize(knee - lower * Dot(knee, lower));
    Vec3 toes = Normalize(ahead + lower * kPointed);
    toes.y = std::max(toes.y, -0.1f);
    Point(bones[2], Normalize(toes), ahead * kPointed - lower);
  }

  const Animator& animator;
  Quat frame;
  float floor = 0;
};

// Where he might come to rest, and how well that goes with how he fell.
struct Candidate {
  Layout layout;
  Vec3 place;
  Vec3 towardsHead;
  Vec3 openSide;
  float cost = 0;
};

struct Wall {
  Vec3 foot;
  Vec3 away;
};

// Many colliders only keep people from a rail or an edge.
bool IsSeen(const RayHit& hit, const Ray& ray) {
  constexpr float kTolerance = 0.15f;
  if (hit.object->FindAbove<MeshRenderer>() || hit.object->FindBelow<MeshRenderer>()) return true;
  const Scenery* const district = District::Instance ? District::Instance->Object().FindBelow<Scenery>() : nullptr;
  const float farthest = hit.distance + kTolerance;
  return district && district->Trace(ray, farthest) < farthest;
}

// What a man can lean on: as wide as his shoulders, and upright.
std::optional<Wall> WallNear(Vec3 place) {
  constexpr int kDirections = 12;
  constexpr float kFarthest = 1.5f;
  constexpr float kBack[] = {0.35f, 0.8f};  // the heights at which it touches the wall
  constexpr float kHalfShoulders = 0.25f;
  constexpr float kEvenness = 0.08f;
  std::optional<Wall> nearest;
  float least = kFarthest;
  for (int i = 0; i < kDirections; ++i) {
    const Vec3 way = Quat::Euler(0, 360.0f * static_cast<float>(i) / kDirections, 0) * Vec3::Forward;
    const auto hit = Physics().RayNearest({place + Vec3::Up * kBack[0], way}, least, kSolid);
    if (!hit || std::abs(hit->normal.y) > kEvenness) continue;
    const Vec3 away = Normalize(Flat(hit->normal));
    const Vec3 aside = Cross(Vec3::Up, away);
    const auto isEven = [&](float height, float shift) {
      const Vec3 from = hit->point + away * 0.5f + Vec3::Up * (height - kBack[0]) + aside * shift;
      const auto there = Physics().RayNearest({from, -away}, 1, kSolid);
      return there && std::abs(there->distance - 0.5f) < kEvenness && IsSeen(*there, {from, -away});
    };
    const bool isWall = std::ranges::all_of(
        kBack, [&](float height) { return isEven(height, -kHalfShoulders) && isEven(height, kHalfShoulders); });
    if (!isWall) continue;
    least = hit->distance;
    nearest = {{hit->point.x, place.y, hit->point.z}, away};
  }
  return nearest;
}

bool LiesOnSomebody(const NpcController& person) {
  constexpr float kReach = 0.15f;
  return std::ranges::any_of(std::array{Head, Chest, Hips, LeftLowerLeg, RightLowerLeg}, [&](HumanBone bone) {
    std::vector<Ref<Collider>> touched;
    Physics().SphereAll(person.animator->Bone(bone)->Position(), kReach, LayerMask::Of({Layer_Dead}), touched);
    return std::ranges::any_of(touched, [&](const Ref<Collider>& part) {
      const auto* const other = part->Object().FindAbove<NpcController>();
      return other && other != &person;
    });
  });
}

std::vector<Candidate> WaysToLie(const NpcController& person, Tableau::Seen seen, Vec3 eye, int favourite) {
  constexpr float kFarthestGround = 1.5f;
  constexpr float kFarthestTurn = 30;           // degrees, of who was seen lying
  constexpr float kFromWall[] = {0.21f, 0.6f};  // his hips, as he sits there or has slid down
  constexpr float kCostOfQuarterTurn = 1;
  constexpr int kRanks = 4;  // in the mission's taste
  constexpr float kCostOfRank = 0.8f;
  constexpr float kCostOfMetre = 4;
  constexpr float kWorthOfOpenSide = 1;
  const bool wasLying = seen == Tableau::Seen::Lying;
  const float costOfTurningOver = wasLying ? 8 : 0.7f;
  const float costOfWall = wasLying ? 6 : -3;
  constexpr Vec3 kShifts[] = {{},           {0, 0, 0.35f}, {0, 0, -0.35f}, {0.5f, 0, 0}, {-0.5f, 0, 0},
                              {0, 0, 0.8f}, {0, 0, -0.8f}};

  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const Vec3 hips = at(Hips);
  const auto ground = Physics().RayNearest({hips + Vec3::Up * 0.2f, -Vec3::Up}, kFarthestGround, kGround);
  if (!ground) return {};
  const Vec3 leaning = Flat(at(Head) - hips);
  const Vec3 fallen = Normalize(leaning == Vec3::Zero ? -person.Object().Forward() : leaning);
  const Vec3 toEye = Normalize(Flat(eye - hips));
  const bool isOnFront = person.animator->Bone(Chest)->Forward().y < 0;

  std::vector<Candidate> ways;
  const std::optional<Wall> wall = WallNear(ground->point);
  for (int i = 0; i < std::ssize(kLayouts); ++i) {
    const Layout& layout = kLayouts[i];
    const float taste = kCostOfRank * static_cast<float>((i + favourite) % kRanks);
    if (NeedsWall(layout.lying)) {
      const float metres = kFromWall[layout.lying == Lying::SlidDown ? 1 : 0];
      for (const Layout& either : {layout, Mirrored(layout)}) {
        if (wall)
          ways.push_back({either, wall->foot + wall->away * metres, -wall->away, wall->away, taste + costOfWall});
      }
      continue;
    }
    const bool turnsOver = layout.lying != Lying::OnSide && isOnFront != (layout.lying == Lying::FaceDown);
    for (const float degrees : {0.0f, 30.0f, -30.0f, 60.0f, -60.0f, 90.0f, -90.0f, 135.0f, -135.0f, 180.0f}) {
      if (wasLying && std::abs(degrees) > kFarthestTurn) continue;
      const Vec3 towardsHead = Quat::Euler(0, degrees, 0) * fallen;
      const Vec3 openSide = Cross(towardsHead, Vec3::Up);
      const float cost = taste + (turnsOver ? costOfTurningOver : 0) + kCostOfQuarterTurn * std::abs(degrees) / 90 -
                         kWorthOfOpenSide * Dot(openSide, toEye);
      for (const Vec3 shift : kShifts) {
        ways.push_back({layout, ground->point + Quat::LookRotation(towardsHead) * shift, towardsHead, openSide,
                        cost + kCostOfMetre * Length(shift)});
      }
    }
  }
  std::ranges::stable_sort(ways, {}, &Candidate::cost);
  return ways;
}

}  // namespace

bool Tableau::Arrange(NpcController& person, Seen seen, Vec3 eye, int taste) {
  if (person.Object().Find<Tableau>()) return true;
  // What has crushed him lies on him, and who has died on a chair sits there.
  const bool hasHisPlace = person.CurHitType() == HitType::JZX || person.animator->Object().Find<Slump>() ||
                           person.npcModelCtrl->Limbs().muscles.IsSeated();
  if (hasHisPlace) return false;

  Before before{person.npcModelCtrl->state, person.animator->Bone(Hips)->Position(), {}};
  for (int number = 0; number <= static_cast<int>(RightToes); ++number) {
    SceneObject* const bone = person.animator->Bone(static_cast<HumanBone>(number));
    if (bone) before.bones.emplace_back(bone, bone->LocalRotation());
  }
  Figure figure(*person.animator);
  for (const Candidate& way : WaysToLie(person, seen, eye, taste)) {
    figure.Lay(way.layout, way.place, way.towardsHead);
    if (!figure.Fits() || LiesOnSomebody(person)) continue;
    person.animator->SetEnabled(false);
    person.npcModelCtrl->SetRagdollState(RagdollState::Ragdolled);
    person.npcModelCtrl->Limbs().SetLimp(false);
    auto& tableau = person.Object().Add<Tableau>();
    tableau.openSide = way.openSide;
    tableau.before = std::move(before);
    tableau.LetSink(*person.animator, way.layout.lying, seen);
    return true;
  }
  before.Restore(person);
  return false;
}

void Tableau::Undo(NpcController& person) {
  auto* const tableau = person.Object().Find<Tableau>();
  if (!tableau) return;
  tableau->before.Restore(person);
  person.npcModelCtrl->SetRagdollState(tableau->before.state);
  person.animator->SetEnabled(tableau->before.state == RagdollState::Animated);
  Destroy(*tableau);
}

void Tableau::Before::Restore(const NpcController& person) const {
  for (const auto& [bone, rotation] : bones) bone->SetLocalRotation(rotation);
  person.animator->Bone(Hips)->SetPosition(hips);
}

void Tableau::LetSink(const Animator& figure, Lying lying, Seen seen) {
  const auto add = [&](HumanBone part, float degrees) {
    SceneObject* const bone = figure.Bone(part);
    const Quat raised = Quat::AngleAxis(degrees, Normalize(Cross(-bone->Right(), Vec3::Up))) * bone->Rotation();
    sinking.push_back({bone, Inverse(bone->Parent()->Rotation()) * raised, bone->LocalRotation()});
  };
  const bool isLeftAbove = figure.Bone(LeftHand)->Position().y > figure.Bone(RightHand)->Position().y;
  if (seen == Seen::Lying) return add(isLeftAbove ? RightUpperArm : LeftUpperArm, 20);
  add(Spine, NeedsWall(lying) ? 8 : 24);
  add(Chest, 14);
  add(LeftUpperArm, isLeftAbove ? 20 : 45);
  add(RightUpperArm, isLeftAbove ? 45 : 20);
  add(isLeftAbove ? LeftUpperLeg : RightUpperLeg, 24);
}

void Tableau::OnLateFrame() {
  constexpr float kSeconds = 0.4f;
  if (seconds >= kSeconds) return;
  seconds += Time().Delta();
  const float share = std::min(seconds / kSeconds, 1.0f);
  for (const Bend& bend : sinking) {
    if (bend.bone) bend.bone->SetLocalRotation(Slerp(bend.from, bend.to, share * share));  // faster and faster
  }
}
