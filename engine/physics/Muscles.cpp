#include "engine/physics/Muscles.h"

#include <algorithm>
#include <string_view>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"

namespace {

// Newton metres for each kilogram that they hold. Arms fall as they will.
constexpr float kHeaviestArm = 3;
constexpr float kToneOfArm = 1;
constexpr float kTone = 26;
constexpr float kHighestTone = 250;
constexpr float kHighestToneOfSeated = 3;
constexpr float kSlackShare = 0.02f;
constexpr float kPullingSeconds = 1.5f;  // a pull that went on would make the body crawl

constexpr float kSecondsOfCollapse = 0.8f;
constexpr float kStrengthAfterCollapse = 0.5f;  // enough to stretch out, too little to stand up
constexpr float kStrengthOfWedged = 0.06f;      // between the benches of a boat half of it would lift him

constexpr float kUprightBack = 0.6f;  // the height of its direction
constexpr float kFallingSpeed = 2;    // metres a second
constexpr float kSettlingSeconds = 1.1f;
constexpr float kSettlingTone = 5;
constexpr float kSettlingToneOfArm = 1.4f;  // too little to lift it
constexpr float kSlackUntil = 1.8f;         // seconds
constexpr float kSlackTone = 0.1f;
constexpr float kLastTone = 1;

constexpr float kFlatOnFace = 0.75f;  // his front's direction to the ground: from his side he wouldn't roll over
constexpr float kLeastAside = 0.4f;   // by which his front turns from the ground
constexpr float kRollingMoment = 160;
constexpr float kMomentOnKnees = 450;
constexpr float kHighestHips = 0.22f;  // over a knee, of one who doesn't kneel

// Degrees about the axes of each joint, for the right side: inwards, forwards, and away from the body.
struct Posture {
  Vec3 upperLeg;
  Vec3 lowerLeg;
  Vec3 upperArm;
  Vec3 lowerArm;
  Vec3 head{};
};

constexpr Posture kFalling{{0, 12, 4}, {0, -30, 0}, {0, 10, 0}, {0, 20, 0}};

// One leg is drawn up, the other one nearly straight.
struct Rest {
  Posture drawnUp;
  Posture straight;
};

constexpr Rest kOnBack{{{-50, 32, 40}, {0, -80, 0}, {-50, 0, 60}, {0, 50, 0}},
                       {{-20, 5, 12}, {0, -22, 0}, {0, 10, -5}, {0, 40, 0}}};
constexpr Rest kOnFront{{{0, 75, 30}, {0, -85, 0}, {0, 75, 20}, {0, 60, 0}, {0, -25, 0}},
                        {{-10, 0, 5}, {0, -20, 0}, {0, 20, 30}, {0, 50, 0}, {0, -25, 0}}};

// Each side of his body in the air. Without them its own spin would stretch him out like a star.
struct Flight {
  Posture left;
  Posture right;
};

constexpr float kSecondsInTheAir = 1;
constexpr float kToneInTheAir = 30;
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
  return bone == "head" ? pose.head : Vec3::Zero;
}

float MassOf(const CharacterJoint& joint) { return joint.Object().Find<Rigidbody>()->mass; }

}  // namespace

void Muscles::GiveWay() {
  strength = kStrengthOfWedged;  // with all of it his legs would stay in the air
  secondsLimp = kPullingSeconds;
}

void Muscles::Collapse(bool hasRoom) {
  strength = hasRoom ? kStrengthAfterCollapse : kStrengthOfWedged;
  secondsLimp = -kSecondsOfCollapse;
}

void Muscles::Tumble() {
  flight = Random().Range(0, static_cast<int>(std::size(kFlights)));
  secondsLimp = 0;
}

void Muscles::Pull(Rigidbody& hips, Rigidbody& chest) {
  secondsLimp += Clock::kStepLength;
  if (flight >= 0) return Fly();
  // A bone's x points down the body.
  if (isSeated || -chest.Object().Right().y > kUprightBack) return Fall();

  if (secondsLying == 0) {
    const Vec3 toRight = hips.Object().Up();
    const bool isFlat = chest.Object().Forward().y < -kFlatOnFace;
    isLeftDrawnUp = (onlooker && isFlat ? Dot(toRight, *onlooker - hips.Object().Position()) : toRight.y) < 0;
  }
  const bool isInTheAir = hips.velocity.y < -kFallingSpeed;
  if (!isInTheAir) secondsLying += Clock::kStepLength;
  const bool isOnBack = chest.Object().Forward().y > 0;
  if (!isInTheAir && !isOnBack && secondsLying < kSettlingSeconds) RollAside(hips, chest);
  Settle(isOnBack);
}

void Muscles::Fly() {
  const Flight& way = kFlights[flight];
  for (const Ref<CharacterJoint>& joint : joints) {
    joint->tone = MassOf(*joint) * kToneInTheAir;
    joint->goal = GoalOf(*joint, IsLeft(*joint) ? way.left : way.right);
  }
  if (secondsLimp < kSecondsInTheAir) return;
  flight = -1;
  GiveWay();
}

void Muscles::Fall() {
  const bool isPulling = secondsLimp >= 0 && secondsLimp < kPullingSeconds;
  for (const Ref<CharacterJoint>& joint : joints) {
    const float mass = MassOf(*joint);
    const float whole = std::min(mass * (mass <= kHeaviestArm ? kToneOfArm : kTone), kHighestTone) * strength;
    joint->tone = std::min(whole, isSeated ? kHighestToneOfSeated : whole) * (isPulling ? 1 : kSlackShare);
    joint->goal.reset();
    if (isPulling) joint->goal = GoalOf(*joint, kFalling);
  }
}

// Both carry him, and he would stay so.
bool Muscles::IsOnKnees(const Rigidbody& hips) const {
  return std::ranges::none_of(joints, [&](const Ref<CharacterJoint>& joint) {
    const SceneObject& bone = joint->Object();
    return bone.name.ends_with("lower_leg") && hips.Object().Position().y - bone.Position().y < kHighestHips;
  });
}

// Nobody lies flat on his face: he comes to rest on the arm and the knee of one side.
void Muscles::RollAside(Rigidbody& hips, Rigidbody& chest) const {
  const Vec3 toUpperSide = hips.Object().Up() * (isLeftDrawnUp ? -1.0f : 1.0f);
  const Vec3 axis = Cross(toUpperSide, Vec3::Up);
  const float moment = IsOnKnees(hips) ? kMomentOnKnees : kRollingMoment;
  for (Rigidbody* const body : {&hips, &chest}) {
    const float left = std::max(-kLeastAside - body->Object().Forward().y, 0.0f);
    body->AddRelativeTorque(Vec3::Right * (Sign(Dot(axis, body->Object().Right())) * left * moment));
  }
}

void Muscles::Settle(bool isOnBack) {
  const Rest& rest = isOnBack ? kOnBack : kOnFront;
  const bool isSettling = secondsLying < kSettlingSeconds;
  for (const Ref<CharacterJoint>& joint : joints) {
    const float mass = MassOf(*joint);
    const float settlingTone = mass <= kHeaviestArm ? kSettlingToneOfArm : kSettlingTone;
    // It ebbs away, so that nothing stays up in the air.
    joint->tone = mass * (secondsLying < kSlackUntil
                              ? Lerp(settlingTone, kSlackTone, std::min(secondsLying / kSettlingSeconds, 1.0f))
                              : kLastTone);
    joint->goal.reset();
    if (isSettling) joint->goal = GoalOf(*joint, IsLeft(*joint) == isLeftDrawnUp ? rest.drawnUp : rest.straight);
  }
}
