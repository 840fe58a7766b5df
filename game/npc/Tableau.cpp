#include "game/npc/Tableau.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "game/core/Layers.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/Slump.h"
#include "game/npc/Support.h"

namespace {

using enum HumanBone;

constexpr LayerMask kGround = LayerMask::Of({Layer_Scene, Layer_Collider, Layer_Vehicle});

struct Limb {
  Vec3 upper;
  Vec3 lower;
};

struct Trunk {
  Vec3 along;  // up the body
  Vec3 front;
};

// Directions: z from his feet to his head on the ground, or to what holds him; y up; x to his left as he lies on his
// back. On the ground he lies open to -x, from where his head is on the left.
// What points far down rests on the ground. Elbows and knees are never quite straight: their bend tells how the limb is
// turned.
struct Layout {
  Held held;
  float before;  // metres from his hips to what holds him
  float hips;    // metres over the ground, or over the top of a rail
  Trunk lap;
  Trunk chest;
  Trunk head;
  Limb leftArm;
  Limb rightArm;
  Limb leftLeg;
  Limb rightLeg;
};

constexpr Layout kLayouts[] = {
    // Hanging over a rail.
    {.held = Held::ByRail,
     .before = 0.14f,
     .hips = -0.02f,
     .lap = {{0, 0.75f, 0.65f}, {0, -0.65f, 0.75f}},
     .chest = {{0.08f, -0.55f, 0.85f}, {0, -0.85f, -0.55f}},
     .head = {{0.1f, -1, 0.35f}, {-0.2f, -0.35f, -1}},
     .leftArm = {{0.25f, -1, 0.3f}, {0.1f, -1, 0.45f}},
     .rightArm = {{-0.3f, -1, 0.15f}, {0.1f, -1, 0.3f}},
     .leftLeg = {{0.2f, -1, -0.15f}, {0.05f, -1, -0.5f}},
     .rightLeg = {{-0.12f, -1, 0}, {-0.1f, -1, -0.3f}}},
    // On his knees, his arms over it.
    {.held = Held::ByRail,
     .before = 0.27f,
     .hips = -0.38f,
     .lap = {{0, 1, 0.1f}, {0, -0.1f, 1}},
     .chest = {{0.1f, 1, 0.4f}, {-0.1f, -0.4f, 1}},
     .head = {{0.45f, -0.05f, 1}, {-0.8f, -0.5f, 0.3f}},
     .leftArm = {{0.3f, 0.15f, 1}, {-0.15f, -1, 0.45f}},
     .rightArm = {{-0.25f, 0.15f, 1}, {-0.25f, -1, 0.4f}},
     .leftLeg = {{0.15f, -1, 0.1f}, {0.1f, -0.5f, -1}},
     .rightLeg = {{-0.35f, -1, 0.2f}, {-0.15f, -0.5f, -1}}},
    // Over it on his back.
    {.held = Held::ByRail,
     .before = 0.16f,
     .hips = -0.04f,
     .lap = {{0, 0.7f, 0.7f}, {0, 0.7f, -0.7f}},
     .chest = {{0.1f, -0.3f, 1}, {0.1f, 1, 0.3f}},
     .head = {{0.15f, -0.85f, 0.6f}, {-0.3f, 0.6f, 0.85f}},
     .leftArm = {{0.85f, -0.6f, 0.6f}, {0.25f, -1, 0.5f}},
     .rightArm = {{-0.6f, -0.8f, 0.7f}, {-0.25f, -1, 0.1f}},
     .leftLeg = {{0.3f, -0.8f, -0.6f}, {0.1f, -1, 0.05f}},
     .rightLeg = {{-0.2f, -1, -0.3f}, {-0.1f, -1, -0.05f}}},
    // Against a wall.
    {.held = Held::ByWall,
     .before = 0.21f,
     .hips = 0.13f,
     .lap = {{0.05f, 1, 0.35f}, {0, 0.35f, -1}},
     .chest = {{0.22f, 1, 0.12f}, {0.1f, 0.12f, -1}},
     .head = {{0.45f, 0.9f, -0.3f}, {0.1f, -0.35f, -1}},
     .leftArm = {{0.5f, -1, -0.1f}, {0.35f, -1, -0.6f}},
     .rightArm = {{-0.4f, -1, 0.05f}, {0.85f, 0.1f, -0.6f}},
     .leftLeg = {{0.35f, 0.05f, -1}, {0.15f, -0.3f, -1}},
     .rightLeg = {{-0.6f, 0.3f, -0.8f}, {0.35f, -0.6f, -0.9f}}},
    // Slid down it.
    {.held = Held::ByWall,
     .before = 0.6f,
     .hips = 0.13f,
     .lap = {{0, 0.35f, 1}, {0.1f, 1, -0.35f}},
     .chest = {{0.1f, 0.8f, 0.75f}, {0.05f, 0.75f, -0.8f}},
     .head = {{0.3f, 1, -0.05f}, {0.05f, 0.05f, -1}},
     .leftArm = {{1, -0.6f, -0.15f}, {0.9f, -0.6f, -0.75f}},
     .rightArm = {{-0.55f, -0.8f, -0.35f}, {0.75f, 0.1f, -0.65f}},
     .leftLeg = {{0.3f, 0, -1}, {0.05f, -0.2f, -1}},
     .rightLeg = {{-0.65f, -0.1f, -0.8f}, {0.5f, -0.5f, -0.85f}}},
    // An arm flung out.
    {.held = Held::ByGround,
     .before = 0,
     .hips = 0.12f,
     .lap = {{-0.05f, 0, 1}, {0.2f, 1, 0}},
     .chest = {{0.08f, 0.03f, 1}, {-0.1f, 1, 0}},
     .head = {{-0.1f, 0.05f, 1}, {-0.3f, 1, 0}},
     .leftArm = {{0.7f, -0.5f, -1}, {-0.75f, 0.62f, -0.15f}},
     .rightArm = {{-1, -0.5f, 0.55f}, {-0.75f, -0.5f, 1}},
     .leftLeg = {{0.24f, 0, -1}, {0, -0.2f, -1}},
     .rightLeg = {{-0.65f, -0.1f, -0.8f}, {0.5f, -0.5f, -0.85f}}},
    // On his knees, bowed to the ground.
    {.held = Held::ByGround,
     .before = 0,
     .hips = 0.32f,
     .lap = {{0, 0, 1}, {0, -1, -0.05f}},
     .chest = {{0.1f, -0.42f, 1}, {0, -1, -0.42f}},
     .head = {{0.1f, -0.35f, 1}, {-0.95f, -0.3f, 0}},
     .leftArm = {{0.8f, -0.7f, 0.9f}, {0.1f, -0.5f, 1}},
     .rightArm = {{-0.7f, -0.8f, 0}, {-0.3f, -0.5f, -1}},
     .leftLeg = {{0.3f, -0.8f, 0.75f}, {0, -0.2f, -1}},
     .rightLeg = {{-0.3f, -0.8f, 0.55f}, {-0.1f, -0.2f, -1}}},
    // Spread out.
    {.held = Held::ByGround,
     .before = 0,
     .hips = 0.12f,
     .lap = {{0, 0, 1}, {-0.05f, 1, 0}},
     .chest = {{-0.06f, 0.03f, 1}, {0, 1, 0}},
     .head = {{0.12f, 0.05f, 1}, {0.3f, 1, 0}},
     .leftArm = {{1, -0.5f, 0.35f}, {1, -0.5f, -0.2f}},
     .rightArm = {{-1, -0.5f, 0.1f}, {-0.7f, -0.5f, 0.9f}},
     .leftLeg = {{0.5f, -0.05f, -1}, {0.15f, -0.3f, -1}},
     .rightLeg = {{-0.4f, -0.05f, -1}, {-0.2f, -0.3f, -1}}},
    // Curled up.
    {.held = Held::ByGround,
     .before = 0,
     .hips = 0.19f,
     .lap = {{0.15f, 0, 1}, {-1, 0.1f, 0.1f}},
     .chest = {{-0.35f, 0.08f, 1}, {-1, 0.3f, -0.3f}},
     .head = {{-0.7f, -0.15f, 0.8f}, {-0.9f, 0.3f, -0.5f}},
     .leftArm = {{-0.9f, -0.2f, -0.6f}, {-0.5f, -0.4f, -0.9f}},
     .rightArm = {{-1, -0.2f, 0.15f}, {-0.3f, -0.5f, 1}},
     .leftLeg = {{-1, 0.1f, 0.1f}, {0.35f, -0.45f, -1}},
     .rightLeg = {{-1, -0.3f, -0.3f}, {0.6f, -0.4f, -0.8f}}},
    // Face down.
    {.held = Held::ByGround,
     .before = 0,
     .hips = 0.13f,
     .lap = {{-0.05f, 0, 1}, {-0.3f, -1, 0}},
     .chest = {{0.05f, 0.02f, 1}, {-0.15f, -1, 0}},
     .head = {{-0.1f, 0, 1}, {-0.8f, -0.5f, 0}},
     .leftArm = {{-0.9f, -0.5f, 0.7f}, {0.05f, -0.5f, 1}},
     .rightArm = {{0.6f, -0.5f, -1}, {0.15f, -0.5f, -1}},
     .leftLeg = {{-0.95f, -0.4f, -0.45f}, {0.25f, -0.1f, -1}},
     .rightLeg = {{0.15f, -0.25f, -1}, {0, 0, -1}}},
    // Turned over half way, one knee up.
    {.held = Held::ByGround,
     .before = 0,
     .hips = 0.14f,
     .lap = {{0.1f, 0, 1}, {-0.75f, 0.7f, 0}},
     .chest = {{-0.12f, 0.04f, 1}, {0.15f, 1, 0}},
     .head = {{-0.3f, 0, 1}, {-0.6f, 1, 0}},
     .leftArm = {{1, -0.4f, 0.9f}, {-0.5f, -0.4f, 1}},
     .rightArm = {{-1, -0.5f, -0.35f}, {-1, -0.5f, 0.5f}},
     .leftLeg = {{-0.9f, 0.65f, -0.3f}, {-0.1f, -1, -0.75f}},
     .rightLeg = {{0.1f, -0.1f, -1}, {0.35f, -0.2f, -1}}},
};

Vec3 Mirrored(Vec3 v) { return {-v.x, v.y, v.z}; }
Trunk Mirrored(Trunk part) { return {Mirrored(part.along), Mirrored(part.front)}; }
Limb Mirrored(Limb limb) { return {Mirrored(limb.upper), Mirrored(limb.lower)}; }
Layout Mirrored(const Layout& pose) {
  return {pose.held,
          pose.before,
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
  explicit Figure(const NpcController& person) : animator(*person.animator), wearer(&person) {}

  // `top`: of what holds him, over the ground.
  void Lay(const Layout& pose, Vec3 place, Vec3 towardsHead, float top) {
    floor = place.y;
    hangs = pose.held == Held::ByRail;
    highest = std::max(kStep, top + kStep / 2);
    frame = Quat::LookRotation(towardsHead);
    const Vec3 above = place + Vec3::Up * kStep;
    const float rise = GroundBelow(above + frame * Vec3::Forward * kTrunk) - floor;
    if (pose.held == Held::ByGround && std::abs(rise) < kStep)
      frame = Quat::LookRotation(towardsHead * kTrunk + Vec3::Up * rise);
    Bone(Hips).SetPosition({place.x, floor + top + pose.hips, place.z});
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
  bool Fits(Held held) const {
    constexpr float kRadius = 0.05f;
    constexpr float kLift = 0.06f;  // off what he lies on
    constexpr float kFromJoint = 0.2f;
    constexpr float kSkull = 0.2f;
    const auto isFree = [&](Vec3 joint, Vec3 end) {
      const Vec3 from = Lerp(joint, end, kFromJoint);
      const Vec3 way = end - from;
      PlacedShape flesh;
      flesh.pose = {from + way / 2 + Vec3::Up * kLift, Quat::FromTo(Vec3::Right, Normalize(way))};
      flesh.halfSize = {Length(way) / 2, 0, 0};
      flesh.radius = kRadius;
      std::vector<Ref<Collider>> touched;
      Physics().ShapeAll(flesh, kSolidToTheDead, touched);
      return std::ranges::all_of(
          touched, [&](const Ref<Collider>& thing) { return thing->Object().FindAbove<NpcController>() == wearer; });
    };
    const auto isHeld = [&](HumanBone part) { return floor - GroundBelow(At(part)) < kStep; };
    return (held == Held::ByRail || std::ranges::all_of(std::array{Hips, Chest, Head}, isHeld)) &&
           isFree(At(Head), At(Head) - Bone(Head).Right() * kSkull) &&
           std::ranges::all_of(Tableau::kParts,
                               [&](const auto& part) { return isFree(At(part.first), At(part.second)); });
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
    const Vec3 from{point.x, std::max(point.y, floor + highest), point.z};
    const auto ground = Physics().RayNearest({from, -Vec3::Up}, from.y - floor + kDeep, kGround);
    return ground ? ground->point.y : floor - kDeep;
  }

  // So that its end lies as high over the ground there as it would on a level one, but not in it. Beyond a rail there
  // may be none.
  Vec3 Rest(HumanBone bone, HumanBone end, Vec3 wanted, float thickness) const {
    constexpr float kSteepest = 0.96f;
    const Vec3 from = At(bone);
    const float length = Distance(from, At(end));
    const Vec3 way = Normalize(frame * wanted);
    const Vec3 reached = from + way * length;
    const float ground = GroundBelow(reached);
    const float drop = hangs ? 0 : std::max(0.0f, floor - ground);
    const float height = std::max(ground + thickness, reached.y - drop);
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
  const NpcController* wearer;
  Quat frame;
  float floor = 0;
  bool hangs = false;
  float highest = kStep;  // over it, of what may lie below him
};

// Where he might come to rest.
struct Candidate {
  Layout layout;
  Vec3 place;
  Vec3 towardsHead;
  float top = 0;  // of what holds him
  Vec3 openSide;
  int rank = 0;    // of the way to lie, in the mission's taste
  float cost = 0;  // of this place for it
};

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

// What holds him tells of the place, so the rarest comes first. Of the ways that it allows, the mission's taste
// chooses.
std::vector<Candidate> WaysToLie(const NpcController& person, Tableau::Seen seen, Vec3 eye, Tableau::HeadAt headAt,
                                 int taste) {
  constexpr int kMostAlike = 10;
  constexpr float kFarthestGround = 1.5f;
  constexpr float kFarthestTurn = 30;  // degrees, of who was seen lying
  constexpr float kCostOfQuarterTurn = 1;
  constexpr float kCostOfMetre = 4;
  constexpr float kWorthOfOpenSide = 1;
  constexpr float kOnSide = 0.2f;  // how far his front points up or down
  constexpr float kFlat = 0.2f;    // metres from the ground to his hips
  constexpr Vec3 kOverKerbs{0, 0.3f, 0};
  constexpr Vec3 kShifts[] = {{},           {0, 0, 0.35f}, {0, 0, -0.35f}, {0.5f, 0, 0}, {-0.5f, 0, 0},
                              {0, 0, 0.8f}, {0, 0, -0.8f}};

  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const Vec3 hips = at(Hips);
  const auto ground = Physics().RayNearest({hips + Vec3::Up * 0.2f, -Vec3::Up}, kFarthestGround, kGround);
  if (!ground) return {};
  const Vec3 leaning = Flat(at(Head) - hips);
  const Vec3 fallen = Normalize(leaning == Vec3::Zero ? -person.Object().Forward() : leaning);
  const Vec3 toEye = Normalize(Flat(eye - hips));
  const bool wasLying = seen == Tableau::Seen::Lying;
  const bool isOnFront = person.animator->Bone(Chest)->Forward().y < 0;

  std::vector<Candidate> ways;
  const std::vector<Support> supports = SupportsNear(ground->point);
  for (int i = 0; i < std::ssize(kLayouts); ++i) {
    const bool isMirrored = headAt == Tableau::HeadAt::Right;
    const Layout layout = isMirrored ? Mirrored(kLayouts[i]) : kLayouts[i];
    const auto alike = static_cast<int>(std::ranges::count(kLayouts, layout.held, &Layout::held));
    const int rank = static_cast<int>(layout.held) * kMostAlike + (i + taste) % alike;
    for (const Support& support : supports) {
      if (support.held != layout.held || wasLying) continue;
      const float cost = Distance(support.foot, ground->point);
      for (const Layout& either : {layout, Mirrored(layout)}) {
        ways.push_back({either, support.foot + support.away * layout.before, -support.away, support.top, support.away,
                        rank, cost});
      }
    }
    if (layout.held != Held::ByGround) continue;
    const float turned = isOnFront ? layout.lap.front.y : -layout.lap.front.y;
    const bool liesOtherwise = turned > kOnSide || layout.hips > kFlat;
    for (const float degrees : {0.0f, 30.0f, -30.0f, 60.0f, -60.0f, 90.0f, -90.0f, 135.0f, -135.0f, 180.0f}) {
      if (wasLying && std::abs(degrees) > kFarthestTurn) continue;
      const Vec3 towardsHead = Quat::Euler(0, degrees, 0) * fallen;
      const Vec3 openSide = Cross(towardsHead, Vec3::Up) * (isMirrored ? -1.0f : 1.0f);
      const float cost = kCostOfQuarterTurn * std::abs(degrees) / 90 - kWorthOfOpenSide * Dot(openSide, toEye);
      for (const Vec3 shift : kShifts) {
        const Vec3 place = ground->point + Quat::LookRotation(towardsHead) * shift;
        if (Physics().Between(ground->point + kOverKerbs, place + kOverKerbs, kSolidToTheDead)) continue;
        ways.push_back({layout, place, towardsHead, 0, openSide, wasLying && liesOtherwise ? rank + kMostAlike : rank,
                        cost + kCostOfMetre * Length(shift)});
      }
    }
  }
  std::ranges::stable_sort(ways, {}, [](const Candidate& way) { return std::pair(way.rank, way.cost); });
  return ways;
}

}  // namespace

bool Tableau::Arrange(NpcController& person, Seen seen, Vec3 eye, HeadAt headAt, int taste) {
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
  Figure figure(person);
  for (const Candidate& way : WaysToLie(person, seen, eye, headAt, taste)) {
    figure.Lay(way.layout, way.place, way.towardsHead, way.top);
    if (!figure.Fits(way.layout.held) || LiesOnSomebody(person)) continue;
    person.animator->SetEnabled(false);
    person.npcModelCtrl->SetRagdollState(RagdollState::Ragdolled);
    person.npcModelCtrl->Limbs().SetLimp(false);
    auto& tableau = person.Object().Add<Tableau>();
    tableau.openSide = way.openSide;
    tableau.before = std::move(before);
    tableau.LetSink(*person.animator, way.layout.held, seen);
    person.BleedHere();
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
  person.BleedHere();
  Destroy(*tableau);
}

void Tableau::Before::Restore(const NpcController& person) const {
  for (const auto& [bone, rotation] : bones) bone->SetLocalRotation(rotation);
  person.animator->Bone(Hips)->SetPosition(hips);
}

void Tableau::LetSink(const Animator& figure, Held held, Seen seen) {
  const auto add = [&](HumanBone part, float degrees) {
    SceneObject* const bone = figure.Bone(part);
    const Quat raised = Quat::AngleAxis(degrees, Normalize(Cross(-bone->Right(), Vec3::Up))) * bone->Rotation();
    sinking.push_back({bone, Inverse(bone->Parent()->Rotation()) * raised, bone->LocalRotation()});
  };
  const bool isLeftAbove = figure.Bone(LeftHand)->Position().y > figure.Bone(RightHand)->Position().y;
  if (seen == Seen::Lying) return add(isLeftAbove ? RightUpperArm : LeftUpperArm, 20);
  add(Spine, held == Held::ByGround ? 24 : 8);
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
