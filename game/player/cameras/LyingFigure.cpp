/*
 * Judges how a dead person lies and how much of him can be seen from a given place, by measuring
 * between his bones and along lines of sight. The constructor takes down four balls for his body,
 * a point on his trunk and the height of the ground, and the questions about his pose compare
 * these with each other. Other questions read the bones anew, so after he has moved, an old figure
 * would mix two poses. For the face, `GazeTowards` comes first: `ShowsFace` and
 * `ShareOfFaceCovered` both judge the head as it would be turned, not always as it is.
 */
#include "game/player/cameras/LyingFigure.h"

#include <algorithm>
#include <iterator>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/npc/Adrift.h"
#include "game/npc/Corpse.h"
#include "game/npc/LaidBody.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/RestingHead.h"
#include "game/npc/Support.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr float kFastestCarrier = 1.2f;  // metres a second
constexpr float kHighestLying = 1.2f;    // his trunk, over what is below him
constexpr float kFaceInView = 0.93f;     // the cosine of the angle from which his head may stay as it is
constexpr float kSolesInFront = 115;     // degrees from his head

// The order is fixed: head, chest, hips, then one ball midway between the feet. The questions
// below pick them by index, or as front and back, so another order would change their answers
// without an error.
LyingFigure::Body BodyOf(const NpcController& person) {
  using enum HumanBone;
  constexpr float kOverWater = 0.1f;
  constexpr float kHead = 0.16f;
  constexpr float kLimb = 0.12f;
  const auto at = [&](HumanBone bone) {
    const Vec3 place = person.animator->Bone(bone)->Position();
    const Vec3 dry = Water::SurfaceOver(place);
    // An unchanged place means there is no water over it. Otherwise the ball is put 0.1 over the
    // surface, so that what is sunk is looked for where the water hides it.
    return dry == place ? place : dry + Vec3::Up * kOverWater;
  };
  return {{{at(Head), kHead}, {at(Chest), kLimb}, {at(Hips), kLimb}, {(at(LeftFoot) + at(RightFoot)) / 2, kLimb}}};
}

// It looks from a little above the trunk, so that ground into which he has sunk slightly is still
// found. Without ground it gives minus infinity, which drops out of the later `std::max` with the
// height of blood or bone.
float GroundBelow(Vec3 trunk) {
  constexpr float kAbove = 0.25f;  // metres
  constexpr float kReach = 0.75f;
  return DrawnGroundBelow(trunk + Vec3::Up * kAbove, kReach).value_or(-kInfinity);
}

// Seen from `place`, behind a limb that is twice `thickness` thick.
bool IsBehind(Vec3 place, Vec3 part, Vec3 from, Vec3 to, float thickness) {
  // Six points of the limb are tried, both ends among them; one of half a metre is tried every 10
  // cm. A point hides the part if it is nearer than the part along the line of sight and less than
  // `thickness` away from that line.
  constexpr int kSteps = 5;
  const Vec3 way = Normalize(part - place);
  for (int step = 0; step <= kSteps; ++step) {
    const Vec3 limb = Lerp(from, to, static_cast<float>(step) / kSteps);
    const float along = Dot(limb - place, way);
    if (along < Distance(place, part) && Distance(place + way * along, limb) < thickness) return true;
  }
  return false;
}

bool HasHatOn(const NpcController& person) {
  return std::ranges::any_of(person.npcEquipList, [](const Ref<NpcEquip>& piece) {
    return piece && piece->Entity().container == NpcEquip::kOnHead;
  });
}

}  // namespace

// `ground` is worked out from the member `trunk`, so the class must declare `trunk` before it.
LyingFigure::LyingFigure(const NpcController& person)
    : person(person), body(BodyOf(person)), trunk(TrunkOf(person)), ground(GroundBelow(trunk)) {}

// `fromHead` runs from 0 at the head to 1 at the hips.
Vec3 LyingFigure::TrunkOf(const NpcController& person, float fromHead) {
  return Lerp(person.animator->Bone(HumanBone::Head)->Position(), person.animator->Bone(HumanBone::Hips)->Position(),
              fromHead);
}

// Something must be within reach below his trunk, and he may not be moving fast, as on a carrier.
// Without a `Corpse` there is no speed to object to.
bool LyingFigure::HasComeDown() const {
  const auto* const corpse = person.Object().Find<Corpse>();
  if (person.Object().Find<Adrift>()) return true;  // an open sea has no ground
  return Physics().RayNearest({trunk, -Vec3::Up}, kHighestLying, Vantage::kObstacles) &&
         !(corpse && corpse->Speed() > kFastestCarrier);
}

bool LyingFigure::IsSitting() const {
  constexpr float kUpright = 0.2f;  // his chest over his hips
  return body[1].center.y - body[2].center.y > kUpright;
}

// Both must be high: with his head at 0.1, the hips have to be over 0.45 and the feet over 0.6.
// Raised hips alone are left to `IsArched`.
bool LyingFigure::StandsOnHead() const {
  constexpr float kHips = 0.35f;  // metres over his head
  constexpr float kFeet = 0.5f;
  const float head = body[0].center.y;
  return body[2].center.y - head > kHips && body[3].center.y - head > kFeet;
}

// The hips are held against the higher end. With the head at 0.2 and the feet at 0.3, they must be
// above 0.42, so one who merely lies on a slope doesn't count.
bool LyingFigure::IsArched() const {
  constexpr float kHeight = 0.12f;
  return !IsSitting() && body[2].center.y - std::max(body[0].center.y, body[3].center.y) > kHeight;
}

// Either shoulder may be the upper one, hence the absolute value. A sine of 0.6 is a tilt of about
// 37 degrees.
bool LyingFigure::LiesOnSide() const {
  constexpr float kSteepest = 0.6f;  // the sine of the angle between his shoulders
  const Vec3 way = person.animator->Bone(HumanBone::LeftUpperArm)->Position() -
                   person.animator->Bone(HumanBone::RightUpperArm)->Position();
  return !IsSitting() && !person.Object().Find<Adrift>() && std::abs(Normalize(way).y) > kSteepest;
}

bool LyingFigure::IsCurledUp() const {
  constexpr float kLength = 1.35f;  // metres
  return Length(Flat(body.front().center - body.back().center)) < kLength;
}

bool LyingFigure::HasHeadInAir() const {
  return !IsSitting() && !person.Object().Find<Adrift>() && !LaidBody::HasGroundBelowHead(person);
}

bool LyingFigure::HasFeetInProp() const {
  constexpr float kRadius = 0.05f;
  return std::ranges::any_of(std::array{HumanBone::LeftFoot, HumanBone::RightFoot}, [&](HumanBone foot) {
    return Physics().SphereTouchesAny(person.animator->Bone(foot)->Position(), kRadius, LayerMask::Of({Layer_Prop}));
  });
}

// Gives 0 from beyond his head or feet and 1 or -1 from square beside him, where the sign tells
// the side. If his head points along +z, a place towards -x gives 1 and one towards +x gives -1.
float LyingFigure::HeadingFrom(Vec3 place) const {
  const Vec3 length = Normalize(Flat(trunk - person.animator->Bone(HumanBone::Hips)->Position()));
  return Dot(Cross(length, Vec3::Up), Normalize(Flat(place - trunk)));
}

bool LyingFigure::LiesOnFaceFarFrom(Vec3 place) const {
  constexpr float kFar = 6;        // metres
  constexpr float kOnBack = 0.2f;  // how far his front points up; on his side, he may yet roll over
  return Distance(place, trunk) > kFar && person.animator->Bone(HumanBone::Chest)->Forward().y < kOnBack;
}

// The angle is 0 from beyond his head and 180 from beyond his feet, so 115 is 25 degrees past
// square, towards the feet.
bool LyingFigure::ShowsSoles(Vec3 place) const {
  return !IsSitting() &&
         Angle(Flat(place - body[1].center), Flat(body.front().center - body.back().center)) > kSolesInFront;
}

bool LyingFigure::ShowsFace(Vec3 place) const {
  constexpr float kLeast = 0.15f;  // the cosine of the angle from which one sees more than his ear
  const Vec3 head = person.animator->Bone(HumanBone::Head)->Position();
  return Dot(GazeTowards(place), Normalize(place - head)) > kLeast;
}

// Of who sits, his head hangs, and would have to rise.
Vec3 LyingFigure::GazeTowards(Vec3 place) const {
  constexpr float kUpright = 0.14f;  // his chest over his hips
  const Vec3 gaze = Vantage::GazeOf(person);
  const auto height = [&](HumanBone bone) { return person.animator->Bone(bone)->Position().y; };
  // Reads the bones as they are now, with a lower bound than `IsSitting`, so one who is only
  // propped up keeps his own gaze, too.
  if (height(HumanBone::Chest) - height(HumanBone::Hips) > kUpright) return gaze;
  // Within about 21 degrees of the lens his head stays as it is; beyond that, `RestingHead` says
  // where he would look.
  const bool isKnown = Dot(gaze, Normalize(place - person.animator->Bone(HumanBone::Head)->Position())) > kFaceInView;
  return isKnown ? gaze : RestingHead::GazeFor(person, place);
}

Vec3 LyingFigure::Crown() const { return PointsTo(person, HumanBone::Head, Vec3::Up); }

bool LyingFigure::IsSeenFromCrown(Vec3 place) const {
  constexpr float kSlanting = 0.15f;  // the cosine of the angle to it
  return Dot(Normalize(place - person.animator->Bone(HumanBone::Head)->Position()), Crown()) > kSlanting;
}

// Three points of the face are tried, so the result is 0, a third, two thirds or 1.
float LyingFigure::ShareOfFaceCovered(Vec3 place) const {
  using enum HumanBone;
  struct Cover {
    HumanBone from;
    HumanBone to;
    float thickness;  // half of it
  };
  constexpr Cover kCovers[] = {{Chest, Hips, 0.18f},
                               {LeftUpperArm, RightUpperArm, 0.1f},
                               {LeftUpperArm, LeftLowerArm, 0.095f},
                               {RightUpperArm, RightLowerArm, 0.095f},
                               {LeftLowerArm, LeftHand, 0.085f},
                               {RightLowerArm, RightHand, 0.085f},
                               {LeftUpperLeg, LeftLowerLeg, 0.11f},
                               {RightUpperLeg, RightLowerLeg, 0.11f},
                               {LeftLowerLeg, LeftFoot, 0.08f},
                               {RightLowerLeg, RightFoot, 0.08f}};
  // Metres from the head bone: aside, towards the crown, along the gaze. The first two mirror each
  // other, so it doesn't matter to which side `aside` points.
  constexpr Vec3 kFace[] = {{0.04f, 0.13f, 0.09f}, {-0.04f, 0.13f, 0.09f}, {0, 0.05f, 0.1f}};
  constexpr float kSkull = 0.35f;  // the cosine of the angle to the crown
  constexpr float kBrim = 0.1f;
  const Vec3 crown = Crown();
  const Vec3 gaze = GazeTowards(place);
  const Vec3 aside = Cross(crown, gaze);
  const Vec3 head = person.animator->Bone(Head)->Position();
  // The skull isn't among the covers, so a view from too far above the crown is settled here. A
  // bare head allows up to about 70 degrees from the crown before the face counts as covered; a
  // hat demands about 84.
  if (Dot(Normalize(place - head), crown) > (HasHatOn(person) ? kBrim : kSkull)) return 1;
  // `RestingLimbs` will lift what is sunk into it, or into his blood.
  const auto onGround = [&](HumanBone bone) {
    constexpr float kThickness = 0.05f;
    // This `place` is the bone's and hides the outer one, from where one watches.
    const Vec3 place = person.animator->Bone(bone)->Position();
    const float surface = std::max(ground, person.HeightOfBlood(place));
    return Vec3{place.x, std::max(place.y, surface + kThickness), place.z};
  };
  const auto isCovered = [&](Vec3 local) {
    const Vec3 part = head + aside * local.x + crown * local.y + gaze * local.z;
    return std::ranges::any_of(kCovers, [&](const Cover& cover) {
      return IsBehind(place, part, onGround(cover.from), onGround(cover.to), cover.thickness);
    });
  };
  return static_cast<float>(std::ranges::count_if(kFace, isCovered)) / std::size(kFace);
}

// Only the arm whose shoulder is nearer to `place` is tried. Both the middle of its forearm and
// its wrist must be hidden, though not by the same thing: trunk, upper arm or head will do. The
// upper arm stands for the whole arm in the result.
std::optional<HumanBone> LyingFigure::ArmHiddenFrom(Vec3 place) const {
  using enum HumanBone;
  constexpr float kHalfTrunk = 0.13f;  // metres
  constexpr float kHalfArm = 0.08f;
  constexpr float kHalfHead = 0.1f;
  constexpr float kToCrown = 0.16f;
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const bool isLeftNear = Distance(place, at(LeftUpperArm)) < Distance(place, at(RightUpperArm));
  const Vec3 shoulder = at(isLeftNear ? LeftUpperArm : RightUpperArm);
  const Vec3 elbow = at(isLeftNear ? LeftLowerArm : RightLowerArm);
  const Vec3 wrist = at(isLeftNear ? LeftHand : RightHand);
  const Vec3 head = at(Head);
  const bool isHidden = std::ranges::all_of(std::array{(elbow + wrist) / 2, wrist}, [&](Vec3 part) {
    return IsBehind(place, part, at(Chest), at(Hips), kHalfTrunk) || IsBehind(place, part, shoulder, elbow, kHalfArm) ||
           IsBehind(place, part, head, head + Crown() * kToCrown, kHalfHead);
  });
  if (!isHidden) return std::nullopt;
  return isLeftNear ? LeftUpperArm : RightUpperArm;
}

std::optional<HumanBone> LyingFigure::ArmBehindHead(Vec3 place) const {
  using enum HumanBone;
  constexpr float kToMiddle = 0.1f;  // metres
  constexpr float kToPalm = 0.08f;
  constexpr float kFarther = 0.06f;
  constexpr float kBeside = 0.34f;
  const Vec3 head = person.animator->Bone(Head)->Position() + Crown() * kToMiddle;
  const Vec3 sight = Normalize(head - place);
  for (const auto& [upper, hand] : {std::pair{LeftUpperArm, LeftHand}, std::pair{RightUpperArm, RightHand}}) {
    const SceneObject& wrist = *person.animator->Bone(hand);
    // From the middle of the head to the palm. Its part along the sight tells how much farther off
    // the palm is, the rest how far beside the head. A palm 0.2 farther and 0.3 aside counts, one
    // 0.05 farther doesn't. If both arms do, the left is given.
    const Vec3 fromHead = wrist.Position() - wrist.Right() * kToPalm - head;
    const float farther = Dot(fromHead, sight);
    if (farther > kFarther && Length(fromHead - sight * farther) < kBeside) return upper;
  }
  return std::nullopt;
}

float LyingFigure::ShareSeen(Vec3 place) const { return Vantage::ShareOfDeadSeen(place, body, person); }

// He may sit, and what hides his legs isn't on the way from his head to his feet.
float LyingFigure::ShareCrossed(Vec3 place) const {
  // The hips belong to both halves, so no gap is left between trunk and legs. With a trunk share
  // of 0.5 and a leg share of 1, one who lies gets 0.75, but a sitter (0.5 + 0.2) / 2 = 0.35.
  constexpr float kLegsOfSitter = 0.2f;
  const Framing::Subject whole = body;
  const float legs = Vantage::ShareCrossed(place, whole.last(2)) * (IsSitting() ? kLegsOfSitter : 1);
  return (Vantage::ShareCrossed(place, whole.first(3)) + legs) / 2;
}
