/*
 * Makes people duck by bending their bones on top of what the clip shows. DuckFrom chooses who is
 * near enough and startles him; that sets a direction, a depth and a timer, and stops his attacks.
 * Each late frame then runs the timer down, gives the attacks back when it ends, and moves the
 * bend towards its goal before it is laid on the bones.
 */
#include "game/npc/Flinch.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/NpcController.h"
#include "game/npc/Slump.h"
#include "game/npc/actions/Attack.h"

namespace {

constexpr float kSeconds = 1;
constexpr float kSecondsDown = 0.12f;  // for all the way
constexpr float kSecondsUp = 0.5f;     // the last of them

// Metres to the blast.
constexpr float kNear = 8;
constexpr float kFar = 28;

constexpr float kDepthOfBlow = 0.6f;
constexpr float kLeg = 0.43f;  // from hip to knee, and from there to the foot
constexpr float kKneeDegrees = 52;
constexpr float kLeanDegrees = 16;
constexpr std::pair<HumanBone, float> kBends[] = {
    {HumanBone::Spine, 16}, {HumanBone::Chest, 14}, {HumanBone::Neck, 8}, {HumanBone::Head, 12}};

}  // namespace

void Flinch::Startle(Vec3 source) {
  const Vec3 way = Flat(Object().Position() - source);
  const float distance = Length(way);
  const bool isStruck = distance < 0.01f;
  // Full depth up to 8 m and none from 28 m on: at 18 m it is (28 - 18) / 20 = 0.5.
  const float how = isStruck ? kDepthOfBlow : Clamp01((kFar - distance) / (kFar - kNear));
  // While he is still held down, a weaker shock changes nothing; once he is rising, even that
  // sends him down again.
  if (how <= 0 || (secondsLeft > kSecondsUp && how < depth)) return;
  // From his own place there is no direction to normalize, so he gives way backwards.
  away = isStruck ? Object().Forward() * -1.f : Normalize(way);
  depth = how;
  if (secondsLeft <= 0) HoldFire(true);
  secondsLeft = kSeconds;
}

void Flinch::HoldFire(bool holds) const {
  for (Attack* const attack : Object().FindAll<Attack>()) attack->SetEnabled(!holds);
}

void Flinch::OnLateFrame() {
  if (secondsLeft <= 0 && bend <= 0) return;
  pose.TakeBack();
  const float passed = Time().Delta();
  const bool wasDown = secondsLeft > 0;
  secondsLeft -= passed;
  const NpcController* const person = Object().Find<NpcController>();
  // He falls by his own clip.
  if (!person || !person->IsAlive()) secondsLeft = 0;
  // Needs both the earlier and the new time, so that his attacks come back in just the one frame
  // in which the timer ends.
  if (wasDown && secondsLeft <= 0) HoldFire(false);
  // The goal stays at full depth until half a second is left, then shrinks: with 0.25 s left it is
  // half. The step limits the speed, so a depth of 0.6 is reached in about 0.07 s.
  bend = MoveTowards(bend, depth * Clamp01(secondsLeft / kSecondsUp), passed / kSecondsDown);
  if (person && person->animator && bend > 0) Duck(*person->animator, SmoothStep(bend));
}

void Flinch::Duck(const Animator& figure, float share) {
  const Vec3 right = Object().Right();
  const Quat lean = Quat::AngleAxis(kLeanDegrees * share, Cross(Vec3::Up, away));
  if (IsUpright(figure)) {
    const float knee = kKneeDegrees * share;
    // Thigh and shin both tilt by the knee's angle, which shortens the leg: at 52 degrees by 0.86
    // * (1 - 0.616), about 0.33 m. The hips have to make up for that, or the feet would leave the
    // ground.
    pose.Turn(figure, HumanBone::Hips, {}, 2 * kLeg * (1 - std::cos(Radians(knee))));
    // Thigh, shin and foot turn by -52, 104 and -52 degrees at full share. They add up to zero, so
    // the soles stay as level as the clip has them.
    const Quat thigh = Quat::AngleAxis(-knee, right);
    const Quat shin = Quat::AngleAxis(2 * knee, right);
    for (const HumanBone bone : {HumanBone::LeftUpperLeg, HumanBone::RightUpperLeg}) pose.Turn(figure, bone, thigh);
    for (const HumanBone bone : {HumanBone::LeftLowerLeg, HumanBone::RightLowerLeg}) pose.Turn(figure, bone, shin);
    for (const HumanBone bone : {HumanBone::LeftFoot, HumanBone::RightFoot}) pose.Turn(figure, bone, thigh);
  }
  for (const auto& [bone, degrees] : kBends) {
    const Quat bend = Quat::AngleAxis(degrees * share, right);
    // Only the spine gets the lean, since it carries chest, neck and head along; on each of them
    // it would add up.
    pose.Turn(figure, bone, bone == HumanBone::Spine ? lean * bend : bend);
  }
}

void DuckFrom(Vec3 burst) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const Ref<NpcController>& person : mission->AllNpcList) {
    if (!person || !person->IsAlive()) continue;
    // Who panics has his own way to react, unless he already has this component.
    const bool mayDuck = person->affectedPanicLevel == PanicLevel::None || person->Object().Find<Flinch>();
    if (!mayDuck || person->invincible2All || person->CurVehicle()) continue;
    // Startle measures over the ground, which is no farther than this, so whoever passes here gets
    // a depth above zero.
    if (Distance(person->Object().Position(), burst) < kFar) person->Object().FindOrAdd<Flinch>().Startle(burst);
  }
}
