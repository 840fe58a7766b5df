#include "engine/physics/Muscles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"

namespace {

// How much flesh slows a joint, in newton metres for each radian a second. Arms and head land last.
constexpr float kDampingOfTrunk = 30;
constexpr float kDampingOfNeck = 1.5f;
constexpr float kDampingOfHip = 25;
constexpr float kDampingOfKnee = 18;
constexpr float kDampingOfShoulder = 0.6f;
constexpr float kDampingOfElbow = 0.25f;
constexpr float kShareOnSeat = 0.35f;  // or he would sink too slowly

// His knees give way, one a little before the other. Who is pushed back turns over the first, or he would seem to sit
// down on a chair.
constexpr float kBucklingSeconds = 0.3f;
constexpr float kWhirl = 40;        // radians a second, in each second
constexpr float kLeastPush = 0.2f;  // metres a second
constexpr float kSecondKneeAfter = 0.1f;
constexpr float kBucklingTone = 40;  // newton metres

// Legs slow him as long as they fold under his weight. If they still did as he tips over, his feet would rise.
constexpr float kSecondsUntilLegsAreSlack = 0.6f;
constexpr float kSlackShare = 0.1f;

constexpr float kUprightBack = 0.6f;  // the height of its direction
constexpr float kSettlingSeconds = 1.2f;
constexpr float kSettlingSecondsInTheAir = 0.5f;  // over a chair, legs that went on would lift him
constexpr float kSettlingTone = 2;                // newton metres for each kilogram

// Whoever hardly moves any more stays so, or he would creep and swing on.
constexpr float kSecondsUntilRest = 1.8f;
constexpr float kRestingSpeed = 0.4f;  // metres a second
constexpr float kLastTone = 3;         // newton metres for each kilogram

// Nobody dead balances on his feet or his knees.
constexpr float kHighestLying = 0.4f;       // metres, of his trunk over the lowest of him
constexpr float kHighestHips = 0.22f;       // over a knee, of one who doesn't kneel
constexpr float kHighestSquatting = 0.45f;  // of his hips
constexpr float kLongestStanding = 0.6f;
constexpr float kLongestKneeling = 0.35f;
constexpr float kLongestToppling = 2.2f;
constexpr float kToppling = 9;          // radians a second, in each second
constexpr float kTopplingSpeed = 1.4f;  // radians a second

// Degrees about the axes of each joint, for the right side: inwards, forwards, and away from the body.
struct Posture {
  Vec3 upperLeg;
  Vec3 lowerLeg;
  Vec3 upperArm{};
  Vec3 lowerArm{};
};

constexpr Posture kBuckled{{0, 60, 4}, {0, -100, 0}};
constexpr Posture kYielding{{0, 5, 14}, {0, -35, 0}};  // the second, which swings him round

// Legs slide out to about here. Without that, what came down bent would stay so.
constexpr Posture kUpperLegOnBack{{0, 35, 15}, {0, -65, 0}};
constexpr Posture kLowerLegOnBack{{0, 10, 6}, {0, -30, 0}};
constexpr Posture kOnFront{{0, 0, 9}, {0, -8, 0}};  // a bent knee would hold up the foot

// As he goes down, each arm flies out in another way, or he would lie there like a plank. Then it drops, and only its
// elbow stays bent: held out for longer, it would look frozen.
constexpr float kFlingingSeconds = 0.8f;
constexpr float kSecondsUntilArmsDrop = 0.2f;
constexpr float kSecondsUntilArmsHang = 0.5f;
constexpr float kFlingingTone = 4;  // newton metres for each kilogram
constexpr Posture kFlungArms[] = {{{}, {}, {0, 65, 25}, {0, 45, 0}},
                                  {{}, {}, {0, 5, 60}, {0, 65, 0}},
                                  {{}, {}, {0, 50, 45}, {0, 75, 0}},
                                  {{}, {}, {0, -25, 40}, {0, 30, 0}},
                                  {{}, {}, {0, 35, 75}, {0, 15, 0}}};

// Each side of his body in the air. Without them its own spin would stretch him out like a star.
struct Flight {
  Posture left;
  Posture right;
};

constexpr float kLongestFlight = 1.4f;
constexpr float kToneInTheAir = 14;  // newton metres for each kilogram
constexpr float kSwingOfLegs = 24;   // degrees
constexpr float kSwingOfArms = 45;
constexpr float kSlowestSwing = 0.9f;  // a second
constexpr float kSwingsApart = 0.13f;  // from limb to limb
constexpr Flight kFlights[] = {
    {{{0, 80, 5}, {0, -95, 0}, {0, 70, 20}, {0, 80, 0}}, {{0, -20, 5}, {0, -70, 0}, {0, -35, 30}, {0, 50, 0}}},
    {{{0, 60, 15}, {0, -100, 0}, {0, 40, 60}, {0, 90, 0}}, {{0, 85, 5}, {0, -60, 0}, {0, 60, 10}, {0, 60, 0}}},
    {{{0, -25, 20}, {0, -90, 0}, {0, 90, 30}, {0, 30, 0}}, {{0, -10, 10}, {0, -45, 0}, {0, 20, 70}, {0, 95, 0}}},
    {{{0, 10, 25}, {0, -35, 0}, {0, -30, 40}, {0, 75, 0}}, {{0, 75, 25}, {0, -80, 0}, {0, 85, 45}, {0, 70, 0}}},
};

bool IsLeft(const CharacterJoint& joint) { return joint.Object().name.starts_with("left_"); }

Vec3 GoalOf(const CharacterJoint& joint, const Posture& pose) {
  const std::string_view bone = joint.Object().name;
  const auto own = [&](Vec3 right) { return IsLeft(joint) ? Vec3{-right.x, right.y, -right.z} : right; };
  if (bone.ends_with("upper_leg")) return own(pose.upperLeg);
  if (bone.ends_with("lower_leg")) return own(pose.lowerLeg);
  if (bone.ends_with("upper_arm")) return own(pose.upperArm);
  if (bone.ends_with("lower_arm")) return own(pose.lowerArm);
  return Vec3::Zero;
}

float DampingOf(const CharacterJoint& joint) {
  const std::string_view bone = joint.Object().name;
  if (bone == "head") return kDampingOfNeck;
  if (bone.ends_with("upper_leg")) return kDampingOfHip;
  if (bone.ends_with("lower_leg")) return kDampingOfKnee;
  if (bone.ends_with("upper_arm")) return kDampingOfShoulder;
  if (bone.ends_with("lower_arm")) return kDampingOfElbow;
  return kDampingOfTrunk;
}

float MassOf(const CharacterJoint& joint) { return joint.Object().Find<Rigidbody>()->mass; }

bool IsLeg(const CharacterJoint& joint) { return joint.Object().name.ends_with("leg"); }

bool IsOnSomething(const Rigidbody& hips, Vec3 place, float radius) {
  const int layer = hips.Object().layer;
  const LayerMask others = Physics().touchingLayers.TouchedBy(layer) & ~LayerMask::Of({layer});
  std::vector<Ref<Collider>> touched;
  Physics().SphereAll(place, radius, others, touched);
  return std::ranges::any_of(touched, [](const Ref<Collider>& thing) { return !thing->isTrigger; });
}

// Nothing carries his trunk, and yet he doesn't fall: he kneels on his face, or stands bent double.
bool IsHeldUpByHimself(const Rigidbody& hips, const Rigidbody& chest) {
  constexpr float kFalling = 1;    // metres a second
  constexpr float kBelow = 0.05f;  // metres
  constexpr float kRadius = 0.16f;
  if (hips.velocity.y < -kFalling) return false;
  const auto isCarried = [&](Vec3 part) { return IsOnSomething(hips, part - Vec3::Up * kBelow, kRadius); };
  const Vec3 belly = (hips.Object().Position() + chest.Object().Position()) / 2;
  return std::ranges::none_of(std::array{hips.Object().Position(), belly, chest.Object().Position()}, isCarried);
}

// All that is over what he stands, kneels or sits on.
void Topple(const std::vector<Ref<CharacterJoint>>& joints, Rigidbody& hips, const Rigidbody& chest, Vec3 way) {
  const Vec3 axis = Cross(Vec3::Up, way);
  if (Dot(hips.angularVelocity, axis) > kTopplingSpeed) return;
  const Vec3 more = axis * (kToppling * Clock::kStepLength);
  Vec3 pivot = hips.Object().Position();
  if (IsHeldUpByHimself(hips, chest)) {
    for (const Ref<CharacterJoint>& joint : joints) pivot.y = std::min(pivot.y, joint->Object().Position().y);
  }
  const auto turn = [&](Rigidbody& part) {
    const Vec3 lever = part.Object().Position() - pivot;
    if (lever.y < 0) return;
    part.velocity += Cross(more, lever);
    part.angularVelocity += more;
  };
  turn(hips);
  for (const Ref<CharacterJoint>& joint : joints) turn(*joint->Object().Find<Rigidbody>());
}

// Face down across a thing, his legs would stand out into the air, as neither hips nor knees bend backwards: he slides
// back until they are on the ground.
void SlideBack(const std::vector<Ref<CharacterJoint>>& joints, Rigidbody& hips) {
  constexpr float kShin = 0.4f;     // metres
  constexpr float kHanging = 0.3f;  // below his hips
  constexpr float kHighUp = 0.25f;  // of them, over the lowest of him
  constexpr float kNear = 0.22f;    // to what would carry them
  constexpr float kPush = 13;       // metres a second, in each second
  constexpr float kFastest = 0.9f;
  const Vec3 middle = hips.Object().Position();
  const auto isBelow = [&](const Ref<CharacterJoint>& joint) {
    return joint->Object().Position().y < middle.y - kHighUp;
  };
  if (std::ranges::none_of(joints, isBelow) || !IsOnSomething(hips, middle, kNear)) return;
  Vec3 way;
  for (const Ref<CharacterJoint>& joint : joints) {
    const SceneObject& bone = joint->Object();
    if (!bone.name.ends_with("lower_leg")) continue;
    const Vec3 ankle = bone.Position() - bone.Right() * kShin;
    if (ankle.y < middle.y - kHanging || IsOnSomething(hips, ankle, kNear)) return;
    way += ankle - middle;
  }
  way = Normalize(Flat(way));
  if (Dot(hips.velocity, way) > kFastest) return;
  const Vec3 push = way * (kPush * Clock::kStepLength);
  hips.velocity += push;
  for (const Ref<CharacterJoint>& joint : joints) joint->Object().Find<Rigidbody>()->velocity += push;
}

// An arm that points up would stand there like a post: it falls to the side to which it leans.
void DropArms(const std::vector<Ref<CharacterJoint>>& joints) {
  constexpr float kRaised = 0.12f;  // metres, of an elbow over its shoulder
  constexpr float kFalling = 9;     // metres a second, in each second
  for (const Ref<CharacterJoint>& joint : joints) {
    if (!joint->Object().name.ends_with("lower_arm")) continue;
    const Vec3 upperArm = joint->Object().Position() - joint->connectedBody->Object().Position();
    if (upperArm.y < kRaised) continue;
    joint->Object().Find<Rigidbody>()->velocity += Normalize(Flat(upperArm)) * (kFalling * Clock::kStepLength);
  }
}

// Whom a blast has thrown on his shoulders would keep his feet in the air: they come down away from him.
void DropLegs(const std::vector<Ref<CharacterJoint>>& joints) {
  constexpr float kShin = 0.4f;     // metres
  constexpr float kRaised = 0.22f;  // of an ankle over its hip
  constexpr float kFalling = 26;    // metres a second, in each second
  for (const Ref<CharacterJoint>& joint : joints) {
    const SceneObject& bone = joint->Object();
    if (!bone.name.ends_with("lower_leg")) continue;
    const Vec3 leg = bone.Position() - bone.Right() * kShin - joint->connectedBody->Object().Position();
    if (leg.y < kRaised) continue;
    bone.Find<Rigidbody>()->velocity += (Normalize(Flat(leg)) - Vec3::Up) * (kFalling * Clock::kStepLength);
  }
}

}  // namespace

void Muscles::GiveWay() {
  secondsLimp = kBucklingSeconds;
  isFromClip = true;
}

void Muscles::Tumble() {
  flight = Random().Range(0, static_cast<int>(std::size(kFlights)));
  secondsLimp = secondsInAir = sinking = 0;
  hasLain = false;
}

void Muscles::Trail() {
  if (flight < 0) Tumble();
  secondsLimp = 0;
}

void Muscles::Pull(Rigidbody& hips, Rigidbody& chest) {
  secondsLimp += Clock::kStepLength;
  if (flight >= 0) return Fly(hips);
  isComingToRest =
      secondsLimp > kSecondsUntilRest && std::max(Length(hips.velocity), Length(chest.velocity)) < kRestingSpeed;
  if (isSeated) return Slacken(kShareOnSeat);

  // A bone's x points down the body.
  const bool isUpright = -chest.Object().Right().y > kUprightBack;
  const bool isFrontDown = chest.Object().Forward().y < 0;
  const Vec3 toRight = hips.Object().Up();
  if (secondsTilted == 0) {
    isLeftUppermost = onlooker && isFrontDown ? Dot(toRight, *onlooker - hips.Object().Position()) < 0
                                              : Dot(toRight, chest.velocity) > toRight.y;
  }
  if (!isUpright || secondsTilted > 0) secondsTilted += Clock::kStepLength;
  if (secondsLimp <= Clock::kStepLength) {
    const Vec3 place = hips.Object().Position();
    fling = FloorToInt(std::abs(place.x + place.z) * 10) % static_cast<int>(std::size(kFlungArms));
    const bool isPushedBack = Dot(chest.Object().Forward(), hips.velocity + chest.velocity) < -kLeastPush;
    whirl = !isPushedBack ? 0 : isLeftUppermost ? 1 : -1;
  }
  if (secondsLimp < kBucklingSeconds) {
    for (Rigidbody* const part : {&hips, &chest}) part->angularVelocity.y += whirl * kWhirl * Clock::kStepLength;
  }
  const Stance stance = StanceOf(hips, chest);
  // Whom a clip has laid down lies well: his legs needn't slide anywhere.
  const bool hasBeenLaid = std::exchange(isFromClip, false) && stance == Stance::Lying;
  if (hasBeenLaid) secondsTilted = secondsLimp = kSecondsUntilRest;
  hasLain = hasLain || stance == Stance::Lying;
  if (hasLain) StayDown(hips, chest);
  if (secondsTilted > 0) {
    Settle(isFrontDown, stance);
  } else {
    Sink();
  }
  if (!hasLain && secondsLimp < kFlingingSeconds) {
    FlingArms();
  } else if (secondsLimp < kLongestToppling) {
    DropArms(joints);
    if (hasLain) DropLegs(joints);
  }
  const bool isTired = secondsLimp > (isUpright ? kLongestStanding : kLongestKneeling);
  if (isTired && secondsLimp < kLongestToppling && (isUpright || stance == Stance::Balancing)) {
    Topple(joints, hips, chest, Normalize(Flat(toRight)) * (isLeftUppermost ? 1.0f : -1.0f));
  }
  if (isFrontDown && secondsLimp > kLongestStanding && secondsLimp < kLongestToppling) SlideBack(joints, hips);
}

// A leg that is wedged in a railing would be pressed out of it, and lift him back to his knees.
void Muscles::StayDown(Rigidbody& hips, Rigidbody& chest) {
  constexpr float kFastestRise = 0.25f;  // metres a second: whoever merely lands may spring back a little
  for (Rigidbody* const part : {&hips, &chest}) {
    if (part->velocity.y > kFastestRise) part->velocity.y = 0;
  }
}

void Muscles::Fly(const Rigidbody& hips) {
  constexpr float kHardKnock = 1.5f;  // metres a second, lost within a step
  const Flight& way = kFlights[flight];
  secondsInAir += Clock::kStepLength;
  float pace = kSlowestSwing;
  for (const Ref<CharacterJoint>& joint : joints) {
    Vec3 goal = GoalOf(*joint, IsLeft(*joint) ? way.left : way.right);
    const float swing = std::sin(2 * kPi * (pace * secondsInAir + pace / kSwingsApart / 3));
    goal.y += swing * (IsLeg(*joint) ? kSwingOfLegs : kSwingOfArms);
    joint->tone = MassOf(*joint) * kToneInTheAir;
    joint->goal = goal;
    pace += kSwingsApart;
  }
  const float sank = std::exchange(sinking, std::max(-hips.velocity.y, 0.0f));
  const bool hasStruck = sank - sinking > kHardKnock;
  if (!hasStruck && secondsLimp < kLongestFlight) return;
  flight = -1;
  secondsLimp = kBucklingSeconds;
}

// Without goals.
void Muscles::Slacken(float shareOfLegs) {
  for (const Ref<CharacterJoint>& joint : joints) {
    joint->damping = DampingOf(*joint) * (isSeated || IsLeg(*joint) ? shareOfLegs : 1);
    joint->tone = isComingToRest ? MassOf(*joint) * kLastTone : 0;
    joint->goal.reset();
  }
}

void Muscles::Sink() {
  Slacken(Lerp(1, kSlackShare, InverseLerp(kBucklingSeconds, kSecondsUntilLegsAreSlack, secondsLimp)));
  for (const Ref<CharacterJoint>& joint : joints) {
    const float start = IsLeft(*joint) == isLeftUppermost ? kSecondKneeAfter : 0;
    if (!IsLeg(*joint) || secondsLimp < start || secondsLimp > kBucklingSeconds) continue;
    joint->tone = kBucklingTone;
    joint->goal = GoalOf(*joint, start > 0 && whirl != 0 ? kYielding : kBuckled);
  }
}

void Muscles::FlingArms() {
  for (const Ref<CharacterJoint>& joint : joints) {
    const std::string_view bone = joint->Object().name;
    if (!bone.ends_with("_arm")) continue;
    const bool drops = bone.ends_with("upper_arm");
    const float left = drops ? 1 - InverseLerp(kSecondsUntilArmsDrop, kSecondsUntilArmsHang, secondsLimp) : 1;
    joint->tone = MassOf(*joint) * kFlingingTone * left;
    joint->goal = GoalOf(*joint, kFlungArms[(fling + IsLeft(*joint)) % std::size(kFlungArms)]);
  }
}

void Muscles::Settle(bool isFrontDown, Stance stance) {
  Slacken(kSlackShare);
  if (secondsTilted > (stance == Stance::Hanging ? kSettlingSecondsInTheAir : kSettlingSeconds)) return;
  for (const Ref<CharacterJoint>& joint : joints) {
    // Bent, it would look broken, or lie under his chest.
    const bool isNeck = stance != Stance::Balancing && joint->Object().name == "head";
    if (!IsLeg(*joint) && !isNeck) continue;
    const Posture& onBack = IsLeft(*joint) == isLeftUppermost ? kUpperLegOnBack : kLowerLegOnBack;
    joint->tone = MassOf(*joint) * kSettlingTone;
    joint->goal = GoalOf(*joint, isFrontDown ? kOnFront : onBack);
  }
}

Muscles::Stance Muscles::StanceOf(const Rigidbody& hips, const Rigidbody& chest) const {
  const float height = hips.Object().Position().y;
  float lowest = height;
  float highest = height;
  bool isOnKnees = true;
  for (const Ref<CharacterJoint>& joint : joints) {
    const std::string_view bone = joint->Object().name;
    const float at = joint->Object().Position().y;
    lowest = std::min(lowest, at);
    if (bone == "chest" || bone == "head") highest = std::max(highest, at);
    if (bone.ends_with("lower_leg") && height - at < kHighestHips) isOnKnees = false;
  }
  if (height - lowest > kHighestSquatting && !IsHeldUpByHimself(hips, chest)) return Stance::Hanging;
  return isOnKnees || highest - lowest > kHighestLying ? Stance::Balancing : Stance::Lying;
}
