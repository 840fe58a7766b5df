/*
 * Lays a dead person in one of the stored reposes, where he fits, and can put him back. WaysToLie
 * lists places and turns in order of preference; Arrange and LetSink lay him in one after another
 * on his real skeleton and take the first that passes their tests. So the pose from before must be
 * saved first, and restored when none does. Arrange leaves a Tableau with that pose, on which Undo
 * depends; ComeDown starts the last moment of a fall, which OnLateFrame carries on. LetSink leaves
 * a Sinking instead, which Undo doesn't touch.
 */
#include "game/npc/Tableau.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <span>
#include <tuple>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/SkirtCloth.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/npc/Adrift.h"
#include "game/npc/Corpse.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/RestingHead.h"
#include "game/npc/Sinking.h"
#include "game/npc/Slump.h"
#include "game/npc/Support.h"

namespace {

using enum HumanBone;

constexpr float kSecondsOfFall = 0.1f;
constexpr float kSecondsOfArms = 0.22f;  // they land last
constexpr float kSecondsOfBounce = 0.2f;
constexpr float kHighestAtRest = 0.27f;  // metres: on knees and elbows he is higher
constexpr float kFallenBefore = 0.8f;    // of his way: the cut leaves out what would show him hover

// Of the way from how he fell to how he lies.
float ShareFallen(float seconds, float secondsOfFall) {
  // For the trunk, with 0.1 s of fall: 0.9 at 0.05 s, 1 at 0.1 s, back to 0.95 at 0.2 s, and 1
  // again from 0.3 s.
  constexpr float kBounce = 0.05f;
  if (seconds < secondsOfFall) return Lerp(kFallenBefore, 1, seconds / secondsOfFall);
  return 1 - kBounce * std::sin(Radians(180 * Clamp01((seconds - secondsOfFall) / kSecondsOfBounce)));
}

// Where he might come to rest.
struct Candidate {
  Repose repose;
  Vec3 place;
  Vec3 towardsHead;
  float top = 0;  // of what holds him
  // Where he should be looked at from: straight away from a wall or rail, else to one side of his
  // body.
  Vec3 openSide;
  int rank = 0;    // of the way to lie, in the mission's taste
  float cost = 0;  // of this place for it
};

constexpr HumanBone kArms[] = {LeftUpperArm, LeftLowerArm, LeftHand, RightUpperArm, RightLowerArm, RightHand};

Vec3 FeetOf(const NpcController& person) {
  return (person.animator->Bone(LeftFoot)->Position() + person.animator->Bone(RightFoot)->Position()) / 2;
}

bool IsDrawn(const NpcController& person) {
  const std::vector<SkinnedMeshRenderer*> skins = person.Object().FindAllBelow<SkinnedMeshRenderer>();
  // Someone without any skin counts as drawn; one whose skins are all off doesn't.
  return skins.empty() || std::ranges::any_of(skins, &SkinnedMeshRenderer::IsEnabled);
}

// Dead or alive.
bool LiesOnSomebody(const NpcController& person) {
  constexpr float kReach = 0.17f;
  constexpr float kToFeet = 0.35f;
  const auto touches = [&](Vec3 point, float reach, LayerMask people) {
    std::vector<Ref<Collider>> touched;
    Physics().SphereAll(point, reach, people, touched);
    return std::ranges::any_of(touched, [&](const Ref<Collider>& part) {
      const auto* const other = part->Object().FindAbove<NpcController>();
      return other && other != &person && IsDrawn(*other);
    });
  };
  // Both the middle and the far end of each part are tried, for another body may lie across
  // between two joints. People in Layer_Npc get a wider berth, of 0.35 m.
  return std::ranges::any_of(LaidBody::kParts, [&](const auto& part) {
    const Vec3 from = person.animator->Bone(part.first)->Position();
    const Vec3 to = person.animator->Bone(part.second)->Position();
    return touches(to, kReach, LayerMask::Of({Layer_Dead})) ||
           touches((from + to) / 2, kReach, LayerMask::Of({Layer_Dead})) ||
           touches(to, kToFeet, LayerMask::Of({Layer_Npc}));
  });
}

// By a bush, which one can fall into, or by a table or a bench.
bool IsCovered(const NpcController& person) {
  constexpr float kHeight = 1.2f;
  constexpr float kOwnRoom = 0.2f;
  return std::ranges::any_of(std::array{Head, Chest, Hips}, [&](HumanBone bone) {
    const Ray down{person.animator->Bone(bone)->Position() + Vec3::Up * kHeight, -Vec3::Up};
    // The ray ends 0.2 m above the bone, so that neither his own thickness nor the ground under
    // him counts. What is drawn and what is solid are asked separately, since a thing may be one
    // without the other.
    return District::SightAlong(down, kHeight - kOwnRoom) < kHeight - kOwnRoom ||
           Physics().RayNearest(down, kHeight - kOwnRoom, kSolidToTheDead);
  });
}

Vec3 DirectionOfFall(const NpcController& person) {
  const Vec3 leaning = Flat(person.animator->Bone(Head)->Position() - person.animator->Bone(Hips)->Position());
  // With his head exactly over his hips there is no lean to go by, so he falls on his back.
  return Normalize(leaning == Vec3::Zero ? -person.Object().Forward() : leaning);
}

// Who sits with his legs before him may lean forward, but can't roll over them.
Vec3 DirectionOfSinking(const NpcController& person) {
  constexpr float kStretched = 0.55f;  // metres from his hips: who kneels has his feet behind him
  const Vec3 leaning = DirectionOfFall(person);
  const Vec3 legs = Flat(FeetOf(person) - person.animator->Bone(Hips)->Position());
  // Feet 0.7 m ahead in the way he leans turn the fall round, away from them; feet behind him give
  // a negative product and change nothing.
  return Dot(legs, leaning) > kStretched ? -Normalize(legs) : leaning;
}

// How differently each of his limbs points, from 0 to 2.
float UnlikenessTo(const Repose& repose, const NpcController& person, Vec3 towardsHead) {
  const std::pair<std::pair<HumanBone, HumanBone>, Vec3> limbs[] = {
      {{LeftUpperArm, LeftLowerArm}, repose.leftArm.upper},    {{LeftLowerArm, LeftHand}, repose.leftArm.lower},
      {{RightUpperArm, RightLowerArm}, repose.rightArm.upper}, {{RightLowerArm, RightHand}, repose.rightArm.lower},
      {{LeftUpperLeg, LeftLowerLeg}, repose.leftLeg.upper},    {{LeftLowerLeg, LeftFoot}, repose.leftLeg.lower},
      {{RightUpperLeg, RightLowerLeg}, repose.rightLeg.upper}, {{RightLowerLeg, RightFoot}, repose.rightLeg.lower}};
  const Quat frame = Quat::LookRotation(towardsHead);
  // Distances between unit vectors: 0 for the same way, about 1.4 for a right angle, 2 for the
  // opposite. The chest and the eight limbs count alike in the mean.
  float sum = Distance(person.animator->Bone(Chest)->Forward(), frame * Normalize(repose.chest.front));
  for (const auto& [bones, way] : limbs) {
    const Vec3 limb = person.animator->Bone(bones.second)->Position() - person.animator->Bone(bones.first)->Position();
    sum += Distance(Normalize(limb), frame * Normalize(way));
  }
  return sum / static_cast<float>(std::size(limbs) + 1);
}

bool HasStraightLegs(const Repose& repose) {
  constexpr float kStraight = 0.85f;  // the cosine of how far a thigh points aside
  // The z of a repose runs towards the head, so straight thighs come near -1. The larger of the
  // two decides, so one bent leg is enough to fail.
  return std::max(Normalize(repose.leftLeg.upper).z, Normalize(repose.rightLeg.upper).z) < -kStraight;
}

// What holds him tells of the place, so the rarest comes first. Of the ways that it allows, the mission's taste
// chooses; who was seen lying stays as he is as far as he can.
std::vector<Candidate> WaysToLie(const NpcController& person, Tableau::Seen seen, Vec3 eye, Tableau::HeadAt headAt,
                                 int taste, bool isEyeFixed = false) {
  constexpr int kMostAlike = 100;
  constexpr float kLikenesses = 8;
  constexpr float kFarthestGround = 1.5f;
  constexpr float kFarthestTurn = 30;   // degrees, of who was seen lying
  constexpr float kFarthestSwing = 95;  // before one's eyes: he would whirl round on his seat
  constexpr float kCostOfQuarterTurn = 1;
  constexpr float kCostOfMetre = 4;
  constexpr float kWorthOfOpenSide = 1;
  constexpr float kCostOfUnlikeness = 5;
  constexpr float kSlack = 0.2f;
  constexpr float kOnSide = 0.2f;  // how far his front points up or down
  constexpr Vec3 kOverKerbs{0, 0.3f, 0};
  constexpr Vec3 kShifts[] = {{},           {0, 0, 0.35f}, {0, 0, -0.35f}, {0.5f, 0, 0}, {-0.5f, 0, 0},
                              {0, 0, 0.8f}, {0, 0, -0.8f}, {0.9f, 0, 0},   {-0.9f, 0, 0}};

  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const Vec3 hips = at(Hips);
  const auto ground = Physics().RayNearest({hips + Vec3::Up * 0.2f, -Vec3::Up}, kFarthestGround, kGroundOfTheDead);
  // Without ground within reach there is no way to lie, and the callers leave him in the pose he
  // had.
  if (!ground) return {};
  const bool wasLying = seen == Tableau::Seen::Lying;
  const bool sinks = seen == Tableau::Seen::Sinking;
  const Vec3 fallen = sinks ? DirectionOfSinking(person) : DirectionOfFall(person);
  const Vec3 toEye = Normalize(Flat(eye - hips));
  const bool wasSeen = seen != Tableau::Seen::Moved;
  const auto* const corpse = person.Object().Find<Corpse>();
  const bool wouldSitUp = corpse && corpse->HasBeenSeenLanding();
  const auto* const skirt = person.animator->Bone(Hips)->Find<SkirtCloth>();
  const bool wearsGown = skirt && skirt->IsLong();
  // Stays 0 for one who was moved unseen, so he may come to lie on either side.
  const float front = wasSeen ? person.animator->Bone(Chest)->Forward().y : 0;

  std::vector<Candidate> ways;
  const std::span<const Repose> reposes = Repose::All();
  const std::vector<Support> supports = SupportsNear(ground->point);
  for (int i = 0; i < std::ssize(reposes); ++i) {
    const bool isMirrored = headAt == Tableau::HeadAt::Right;
    const Repose repose = isMirrored ? reposes[i].Mirrored() : reposes[i];
    const auto alike = static_cast<int>(std::ranges::count(reposes, repose.held, &Repose::held));
    // The repose faces up where he was seen face down, or the other way round: a front of -0.9 and
    // a lap of 0.8 give 0.8, which is over 0.2. If either is nearly on its side, it doesn't count.
    const bool liesOtherwise = std::abs(front) > kOnSide && -repose.lap.front.y * Sign(front) > kOnSide;
    // What holds him is worth 100 a step, and taste only orders within it: as ByGround is 2, the
    // repose at index 5 with taste 2 and 4 alike gets 200 + 7 % 4 = 203.
    const int rank = static_cast<int>(repose.held) * kMostAlike + (i + taste) % alike;
    for (const Support& support : supports) {
      if (support.held != repose.held || wasLying || sinks || wouldSitUp || liesOtherwise) continue;
      // Nobody rises as he falls, or after it.
      if (hips.y - ground->point.y < support.top - kSlack) continue;
      const float cost = Distance(support.foot, ground->point);
      // Both get the same rank and cost, and the stable sort keeps the side that was asked for
      // first.
      for (const Repose& either : {repose, repose.Mirrored()}) {
        ways.push_back({either, support.foot + support.away * repose.before, -support.away, support.top, support.away,
                        rank, cost});
      }
    }
    if (repose.held != Held::ByGround) continue;
    // Over a bent leg a gown would stand like a tent.
    const bool isUnfit = wearsGown && !HasStraightLegs(repose);
    for (const float degrees : {0.0f, 30.0f, -30.0f, 60.0f, -60.0f, 90.0f, -90.0f, 135.0f, -135.0f, 180.0f}) {
      if (wasLying && std::abs(degrees) > kFarthestTurn) continue;
      if (sinks && !isEyeFixed && std::abs(degrees) > kFarthestSwing) continue;
      const Vec3 towardsHead = Quat::Euler(0, degrees, 0) * fallen;
      // Seen from there, his head is on the left; for HeadAt::Right the mirrored repose opens to
      // the other side.
      const Vec3 openSide = Cross(towardsHead, Vec3::Up) * (isMirrored ? -1.0f : 1.0f);
      const float unlikeness = wasLying || sinks ? UnlikenessTo(repose, person, towardsHead) : 0;
      // A quarter turn costs 1, as much as is won by an open side that faces the eye and isn't at
      // right angles to it. A shift of 0.35 m adds 1.4.
      const float cost = kCostOfQuarterTurn * std::abs(degrees) / 90 - kWorthOfOpenSide * Dot(openSide, toEye) +
                         (sinks ? kCostOfUnlikeness * unlikeness : 0);
      for (const Vec3 shift : kShifts) {
        const Vec3 above = ground->point + Quat::LookRotation(towardsHead) * shift + kOverKerbs;
        // Tested 0.3 m up, so a kerb doesn't bar the way, but a wall between him and the new place
        // does.
        if (Physics().Between(ground->point + kOverKerbs, above, kSolidToTheDead)) continue;
        const auto below = Physics().RayNearest({above, -Vec3::Up}, kFarthestGround, kGroundOfTheDead);
        if (!below) continue;
        // One who sinks is ranked by cost alone. For one seen lying, likeness goes in steps of an
        // eighth: 0.30 and 0.37 both give 2, and cost decides between them. For others each
        // mismatch adds 100, which puts the repose behind the fitting ones.
        const int rankHere = sinks      ? 0
                             : wasLying ? static_cast<int>(kLikenesses * unlikeness)
                                        : rank + (liesOtherwise ? kMostAlike : 0) + (isUnfit ? kMostAlike : 0);
        ways.push_back({repose, below->point, towardsHead, 0, openSide, rankHere, cost + kCostOfMetre * Length(shift)});
      }
    }
  }
  const auto showsSoles = [&](const Candidate& way) {
    constexpr float kSolesInFront = -0.42f;  // the cosine of the angle to his head
    return isEyeFixed && way.repose.held == Held::ByGround && Dot(way.towardsHead, toEye) < kSolesInFront;
  };
  // Soles towards a fixed eye weigh more than any rank, but such ways stay in the list as a last
  // resort.
  std::ranges::stable_sort(ways, {},
                           [&](const Candidate& way) { return std::tuple(showsSoles(way), way.rank, way.cost); });
  return ways;
}

// Both must come from the same skeleton, for bones are matched by index. Only local turns are
// mixed, so where the hips are is left to the caller.
template <typename ShareOf>
void PoseBetween(const BonePlaces& falling, const BonePlaces& lying, ShareOf shareOf) {
  for (std::size_t i = 0; i < lying.turns.size(); ++i) {
    const auto& [bone, turn] = lying.turns[i];
    if (bone) bone->SetLocalRotation(Slerp(falling.turns[i].second, turn, shareOf(*bone)));
  }
}

float HeightOfHead(const NpcController& person) {
  return person.animator->Bone(Head)->Position().y - Sinking::LowestOf(person);
}

// With his trunk on the ground, and his head no farther from it than his arm is thick: in metres over the lowest of
// him.
bool LiesStretched(const NpcController& person, float highest = 0.4f) {
  constexpr float kShortest = 1.05f;
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const float lowest = Sinking::LowestOf(person);
  // The length of more than 1.05 m from head to feet rules out one who is flat but curled up.
  return std::ranges::all_of(std::array{Head, Chest, Hips},
                             [&](HumanBone part) { return at(part).y - lowest < highest; }) &&
         Length(Flat(at(Head) - FeetOf(person))) > kShortest;
}

// Not with a leg up against a wall.
bool HasLegsDown(const NpcController& person) {
  constexpr float kHighest = 0.32f;  // metres, of an ankle over the lowest of him
  const float lowest = Sinking::LowestOf(person);
  return std::ranges::all_of(std::array{LeftFoot, RightFoot}, [&](HumanBone foot) {
    return person.animator->Bone(foot)->Position().y - lowest < kHighest;
  });
}

}  // namespace

// True also when he already has a Tableau or Adrift has taken him, so it doesn't promise a new
// one. False means that he keeps the pose he had, be it because that is good enough or for want of
// room.
bool Tableau::Arrange(NpcController& person, Seen seen, Vec3 eye, HeadAt headAt, int taste, bool isEyeFixed) {
  if (person.Object().Find<Tableau>()) return true;
  if (auto* const sinking = person.Object().Find<Sinking>()) Destroy(*sinking);
  // What has crushed him lies on him, and who has died on a chair sits there.
  const bool hasHisPlace = person.CurHitType() == HitType::JZX || person.animator->Object().Find<Slump>() ||
                           person.npcModelCtrl->Limbs().muscles.IsSeated();
  if (hasHisPlace && seen != Seen::Moved) return false;
  if (seen == Seen::Moved) Slump::End(*person.animator);

  if (Adrift::TakeAtOnce(person)) return true;
  // One has seen him come to rest.
  if (seen == Seen::Lying && LiesStretched(person) && HasLegsDown(person)) return false;

  const RagdollState stateBefore = person.npcModelCtrl->state;
  // All that describes how he fell has to be read before the first Lay, which changes the bones.
  BonePlaces before = BonePlaces::Of(*person.animator);
  const Quat fallBefore = Quat::LookRotation(DirectionOfFall(person));
  constexpr float kHighestHips = 0.18f;
  const float heightBefore = HeightOfHead(person);
  LaidBody body(person);
  for (const Candidate& way : WaysToLie(person, seen, eye, headAt, taste, isEyeFixed)) {
    body.Lay(way.repose, way.place, way.towardsHead, way.top);
    if (!body.Fits() || LiesOnSomebody(person) || IsCovered(person)) continue;
    BonePlaces lying = BonePlaces::Of(*person.animator);
    BonePlaces falling;
    if (seen == Seen::Falling) {
      before.Restore();
      SceneObject& hips = *person.animator->Bone(Hips);
      // Turns him about the vertical until he falls towards where his head will lie, so that the
      // blend needn't swing him round.
      hips.SetRotation(Quat::LookRotation(way.towardsHead) * Inverse(fallBefore) * hips.Rotation());
      falling = BonePlaces::Of(*person.animator);
      PoseBetween(falling, lying, [](const SceneObject&) { return kFallenBefore; });
      // Whoever was as low already lies there, and so does who would hover over his bent legs.
      const float hipsUp = person.animator->Bone(Hips)->Position().y - Sinking::LowestOf(person);
      // Tried at 0.8, where the shown fall begins: if his head were higher there than he had it,
      // or his hips more than 0.18 m up, the fall is dropped and he simply lies there.
      if (HeightOfHead(person) > heightBefore || hipsUp > kHighestHips) falling = {};
      lying.Restore();
    }
    Tableau& tableau = Keep(person, stateBefore, std::move(before));
    tableau.openSide = way.openSide;
    tableau.lying = std::move(lying);
    tableau.falling = std::move(falling);
    // With a fall still to be shown, OnLateFrame does this once he has landed.
    if (tableau.falling.turns.empty()) person.BleedHere();
    return true;
  }
  before.Restore();
  return false;
}

// Leaves openSide, lying and falling to the caller; while falling is empty, ComeDown does nothing.
Tableau& Tableau::Keep(NpcController& person, RagdollState stateBefore, BonePlaces before) {
  LaidBody::HoldStill(person);
  auto& tableau = person.Object().Add<Tableau>();
  tableau.stateBefore = stateBefore;
  tableau.before = std::move(before);
  return tableau;
}

bool Tableau::TurnAsHeLies(NpcController& person, float degrees, Vec3 aside) {
  if (person.Object().Find<Tableau>() || person.Object().Find<Adrift>()) return false;
  if (!LiesStretched(person) || !HasLegsDown(person)) return false;
  constexpr float kReach = 0.6f;  // metres, from above his hips to the ground
  constexpr float kLevel = 0.1f;
  SceneObject& hips = *person.animator->Bone(Hips);
  const Vec3 over = hips.Position() + Vec3::Up * (kReach / 2);
  const auto ground = DrawnGroundBelow(over, kReach);
  const auto groundThere = DrawnGroundBelow(over + aside, kReach);
  if (!ground || !groundThere || std::abs(*groundThere - *ground) > kLevel) return false;
  if (Physics().Between(over, over + aside, kSolidToTheDead)) return false;

  BonePlaces before = BonePlaces::Of(*person.animator);
  const Vec3 middle = (hips.Position() + person.animator->Bone(Chest)->Position()) / 2;
  const Quat turn = Quat::Euler(0, degrees, 0);
  // Moving the hips takes the whole skeleton along. With the middle of his trunk as pivot he turns
  // on the spot; then come the shift and the difference in ground height.
  hips.SetPose(middle + turn * (hips.Position() - middle) + aside + Vec3::Up * (*groundThere - *ground),
               turn * hips.Rotation());
  // Not every wall and plinth has a shape: his limbs would rise on it. A pool is as solid as the ground.
  const auto isOnLevelGround = [&](HumanBone part) {
    const Vec3 place = person.animator->Bone(part)->Position();
    const auto below = DrawnGroundBelow(place + Vec3::Up * kReach, 2 * kReach);
    return below && std::abs(*below - *groundThere) < kLevel && !Water::IsSurface({place.x, *below, place.z});
  };
  const bool isLevel = std::ranges::all_of(std::array{Head, Hips, LeftLowerArm, RightLowerArm, LeftHand, RightHand,
                                                      LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot},
                                           isOnLevelGround);
  LaidBody body(person);
  body.StayAsHeLies();
  if (!isLevel || !body.Fits() || LiesOnSomebody(person) || IsCovered(person)) {
    before.Restore();
    return false;
  }
  Keep(person, person.npcModelCtrl->state, std::move(before)).openSide =
      Normalize(Flat(PointsTo(person, Head, Vec3::Forward)));
  person.BleedHere();
  return true;
}

bool Tableau::LetSink(NpcController& person, Vec3 eye) {
  if (LiesStretched(person, kHighestAtRest)) return false;
  const BonePlaces before = BonePlaces::Of(*person.animator);
  // Rather so that he needn't turn round for the camera.
  const Vec3 toEye = Flat(eye - person.animator->Bone(Hips)->Position());
  // True if the unmirrored repose, laid the way he sinks, would open towards the eye.
  const bool isHeadLeft = Dot(Cross(DirectionOfSinking(person), Vec3::Up), toEye) > 0;
  std::vector<Candidate> ways = WaysToLie(person, Seen::Sinking, eye, isHeadLeft ? HeadAt::Left : HeadAt::Right, 0);
  // Appended, not sorted in: every way with his head at the better side is tried before the first
  // of the other.
  std::ranges::copy(WaysToLie(person, Seen::Sinking, eye, isHeadLeft ? HeadAt::Right : HeadAt::Left, 0),
                    std::back_inserter(ways));
  LaidBody body(person);
  for (const Candidate& way : ways) {
    body.Lay(way.repose, way.place, way.towardsHead, way.top);
    if (!LiesStretched(person) || !body.Fits() || LiesOnSomebody(person) || IsCovered(person)) continue;
    const BonePlaces lying = BonePlaces::Of(*person.animator);
    // Sinking has to start from the pose he has now, so only the goal is kept from the trial.
    before.Restore();
    LaidBody::HoldStill(person);
    person.Object().Add<Sinking>().Init(person, lying);
    return true;
  }
  before.Restore();
  return false;
}

void Tableau::LayOutOthers(const SceneObject& star, Vec3 eye) {
  constexpr float kReach = 12;        // metres
  constexpr float kFromFeet = -0.8f;  // the cosine of the angle to his head
  int left = 5;                       // to look for room for each takes time
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
    const bool isDead = &other->Object() != &star && other->Object().layer == Layer_Dead && other->animator;
    if (!isDead || !IsDrawn(*other) || other->CurVehicle() || other->Object().Find<Adrift>()) continue;
    const Vec3 hips = other->animator->Bone(Hips)->Position();
    const bool isSeenFromFeet = Dot(DirectionOfFall(*other), Normalize(Flat(eye - hips))) < kFromFeet;
    const bool liesWell = !isSeenFromFeet && LiesStretched(*other, kHighestAtRest);
    // The count goes down last, so only those who are near and lie badly use up one of the five
    // tries, whether or not room is found.
    if (liesWell || Distance(hips, star.Position()) > kReach || left-- <= 0) continue;
    // A fixed eye lifts the limit on turns and puts ways that show his soles last. If nothing
    // fits, he stays as he was.
    Arrange(*other, Seen::Sinking, eye, HeadAt::Left, 0, /*isEyeFixed=*/true);
  }
}

void Tableau::Undo(NpcController& person) {
  auto* const tableau = person.Object().Find<Tableau>();
  if (!tableau) return;
  tableau->before.Restore();
  person.npcModelCtrl->SetRagdollState(tableau->stateBefore);
  // Enabled after any other state, it would pose over the restored bones.
  person.animator->SetEnabled(tableau->stateBefore == RagdollState::Animated);
  if (tableau->falling.turns.empty()) person.BleedHere();
  Destroy(*tableau);
}

void Tableau::ComeDown() {
  const auto* const person = Object().Find<NpcController>();
  // seconds is infinite until the fall begins, so a second call does nothing.
  const bool hasComeDown = seconds < kInfinity;
  if (falling.turns.empty() || hasComeDown || !person) return;
  // Read while he still lies in his final pose, for ShowFall holds him to these two values.
  feet = FeetOf(*person);
  lowest = Sinking::LowestOf(*person);
  seconds = 0;
  ShowFall(*person);
}

// Lasts 0.42 s, as long as the arms need; false also while seconds is infinite.
bool Tableau::IsComingDown() const { return seconds < kSecondsOfArms + kSecondsOfBounce; }

void Tableau::OnLateFrame() {
  auto* const person = Object().Find<NpcController>();
  if (!IsComingDown() || !person) return;
  seconds += Time().Delta();
  ShowFall(*person);
  // By now each share is back at 1, so he bleeds where he finally lies.
  if (!IsComingDown()) person->BleedHere();
}

// About his feet, and on the ground.
void Tableau::ShowFall(const NpcController& person) const {
  PoseBetween(falling, lying, [&](const SceneObject& bone) {
    const bool isArm = std::ranges::any_of(kArms, [&](HumanBone arm) { return person.animator->Bone(arm) == &bone; });
    return ShareFallen(seconds, isArm ? kSecondsOfArms : kSecondsOfFall);
  });
  SceneObject& hips = *person.animator->Bone(Hips);
  // Must follow the blend, which moves his feet and his lowest point about the hips. The skeleton
  // is shifted back by what they have strayed: a lowest point 0.05 m too high brings him down by
  // 0.05 m.
  hips.SetPosition(hips.Position() + Flat(feet - FeetOf(person)) + Vec3::Up * (lowest - Sinking::LowestOf(person)));
}
