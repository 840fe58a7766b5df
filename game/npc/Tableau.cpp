#include "game/npc/Tableau.h"

#include <algorithm>
#include <array>
#include <span>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "game/core/Layers.h"
#include "game/npc/Adrift.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/Slump.h"
#include "game/npc/Support.h"

namespace {

using enum HumanBone;

// Where he might come to rest.
struct Candidate {
  Repose repose;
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

// By a bush, which one can fall into.
bool IsCovered(const NpcController& person) {
  constexpr float kHeight = 1.2f;
  constexpr float kOwnRoom = 0.2f;
  return std::ranges::any_of(std::array{Head, Chest, Hips}, [&](HumanBone bone) {
    const Vec3 above = person.animator->Bone(bone)->Position() + Vec3::Up * kHeight;
    return District::SightAlong({above, -Vec3::Up}, kHeight - kOwnRoom) < kHeight - kOwnRoom;
  });
}

// What holds him tells of the place, so the rarest comes first. Of the ways that it allows, the mission's taste
// chooses.
std::vector<Candidate> WaysToLie(const NpcController& person, Tableau::Seen seen, Vec3 eye, Tableau::HeadAt headAt,
                                 int taste) {
  constexpr int kMostAlike = 100;
  constexpr float kFarthestGround = 1.5f;
  constexpr float kFarthestTurn = 30;  // degrees, of who was seen lying
  constexpr float kCostOfQuarterTurn = 1;
  constexpr float kCostOfMetre = 4;
  constexpr float kWorthOfOpenSide = 1;
  constexpr float kOnSide = 0.2f;  // how far his front points up or down
  constexpr Vec3 kOverKerbs{0, 0.3f, 0};
  constexpr Vec3 kShifts[] = {{},           {0, 0, 0.35f}, {0, 0, -0.35f}, {0.5f, 0, 0}, {-0.5f, 0, 0},
                              {0, 0, 0.8f}, {0, 0, -0.8f}, {0.9f, 0, 0},   {-0.9f, 0, 0}};

  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const Vec3 hips = at(Hips);
  const auto ground = Physics().RayNearest({hips + Vec3::Up * 0.2f, -Vec3::Up}, kFarthestGround, kGroundOfTheDead);
  if (!ground) return {};
  const Vec3 leaning = Flat(at(Head) - hips);
  const Vec3 fallen = Normalize(leaning == Vec3::Zero ? -person.Object().Forward() : leaning);
  const Vec3 toEye = Normalize(Flat(eye - hips));
  const bool wasLying = seen == Tableau::Seen::Lying;
  const bool isOnFront = person.animator->Bone(Chest)->Forward().y < 0;

  std::vector<Candidate> ways;
  const std::span<const Repose> reposes = Repose::All();
  const std::vector<Support> supports = SupportsNear(ground->point);
  for (int i = 0; i < std::ssize(reposes); ++i) {
    const bool isMirrored = headAt == Tableau::HeadAt::Right;
    const Repose repose = isMirrored ? reposes[i].Mirrored() : reposes[i];
    const auto alike = static_cast<int>(std::ranges::count(reposes, repose.held, &Repose::held));
    const int rank = static_cast<int>(repose.held) * kMostAlike + (i + taste) % alike;
    for (const Support& support : supports) {
      if (support.held != repose.held || wasLying) continue;
      const float cost = Distance(support.foot, ground->point);
      for (const Repose& either : {repose, repose.Mirrored()}) {
        ways.push_back({either, support.foot + support.away * repose.before, -support.away, support.top, support.away,
                        rank, cost});
      }
    }
    if (repose.held != Held::ByGround) continue;
    const float turned = isOnFront ? repose.lap.front.y : -repose.lap.front.y;
    const bool liesOtherwise = turned > kOnSide;
    for (const float degrees : {0.0f, 30.0f, -30.0f, 60.0f, -60.0f, 90.0f, -90.0f, 135.0f, -135.0f, 180.0f}) {
      if (wasLying && std::abs(degrees) > kFarthestTurn) continue;
      const Vec3 towardsHead = Quat::Euler(0, degrees, 0) * fallen;
      const Vec3 openSide = Cross(towardsHead, Vec3::Up) * (isMirrored ? -1.0f : 1.0f);
      const float cost = kCostOfQuarterTurn * std::abs(degrees) / 90 - kWorthOfOpenSide * Dot(openSide, toEye);
      for (const Vec3 shift : kShifts) {
        const Vec3 place = ground->point + Quat::LookRotation(towardsHead) * shift;
        if (Physics().Between(ground->point + kOverKerbs, place + kOverKerbs, kSolidToTheDead)) continue;
        ways.push_back({repose, place, towardsHead, 0, openSide, wasLying && liesOtherwise ? rank + kMostAlike : rank,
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
  if (hasHisPlace && seen != Seen::Moved) return false;
  if (seen == Seen::Moved) Slump::End(*person.animator);

  if (Adrift::TakeAtOnce(person)) return true;

  const RagdollState stateBefore = person.npcModelCtrl->state;
  BonePlaces before = BonePlaces::Of(*person.animator);
  LaidBody body(person);
  for (const Candidate& way : WaysToLie(person, seen, eye, headAt, taste)) {
    body.Lay(way.repose, way.place, way.towardsHead, way.top);
    if (!body.Fits() || LiesOnSomebody(person) || IsCovered(person)) continue;
    LaidBody::HoldStill(person);
    auto& tableau = person.Object().Add<Tableau>();
    tableau.openSide = way.openSide;
    tableau.stateBefore = stateBefore;
    tableau.before = std::move(before);
    tableau.LetSink(*person.animator, way.repose.held, seen);
    person.BleedHere();
    return true;
  }
  before.Restore();
  return false;
}

void Tableau::Undo(NpcController& person) {
  auto* const tableau = person.Object().Find<Tableau>();
  if (!tableau) return;
  tableau->before.Restore();
  person.npcModelCtrl->SetRagdollState(tableau->stateBefore);
  person.animator->SetEnabled(tableau->stateBefore == RagdollState::Animated);
  person.BleedHere();
  Destroy(*tableau);
}

void Tableau::LetSink(const Animator& figure, Held held, Seen seen) {
  const auto add = [&](HumanBone part, float degrees) {
    SceneObject* const bone = figure.Bone(part);
    const Quat raised = Quat::AngleAxis(degrees, Normalize(Cross(-bone->Right(), Vec3::Up))) * bone->Rotation();
    sinking.push_back({bone, Inverse(bone->Parent()->Rotation()) * raised, bone->LocalRotation()});
  };
  const bool isLeftAbove = figure.Bone(LeftHand)->Position().y > figure.Bone(RightHand)->Position().y;
  if (seen != Seen::Falling) return add(isLeftAbove ? RightUpperArm : LeftUpperArm, 20);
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
