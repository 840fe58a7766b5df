#include "game/npc/Reel.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcController.h"
#include "game/npc/Slump.h"

namespace {

// A clip is made for a slim man: on its way, a hand would pass through a stout one, or through a trunk that is thrown
// about. Hands on the belly may stay there.
void KeepOut(PoseShift& pose, const Animator& figure, HumanBone upperArm, HumanBone lowerArm, HumanBone hand,
             float share) {
  constexpr float kBeside = 0.25f;  // metres from the middle of the hips
  constexpr float kHand = 0.15f;
  constexpr float kBeforeBelly = 0.12f;
  constexpr float kBeforeThighs = 0.25f;
  constexpr float kSoftEdge = 0.05f;
  const auto at = [&](HumanBone bone) { return figure.Bone(bone) ? figure.Bone(bone)->Position() : Vec3::Zero; };
  const Vec3 hips = at(HumanBone::Hips);
  const Vec3 right = Normalize(at(HumanBone::RightUpperLeg) - at(HumanBone::LeftUpperLeg));
  const Vec3 up = Normalize(at(HumanBone::Spine) - hips);
  const Vec3 outwards = hand == HumanBone::RightHand ? right : -right;
  const Vec3 fingers = at(hand) + Normalize(at(hand) - at(lowerArm)) * kHand;
  const Vec3 reached = fingers - hips;
  const float isLow = Clamp01(-Dot(reached, up) / 0.15f);
  const float front = Lerp(kBeforeBelly, kBeforeThighs, isLow);
  const float within = Clamp01((front - Dot(reached, Cross(right, up))) / kSoftEdge);
  const float missing = std::max(0.0f, kBeside - Dot(reached, outwards)) * within * share;
  const Vec3 arm = fingers - at(upperArm);
  if (missing > 0) pose.Turn(figure, upperArm, Quat::FromTo(arm, arm + outwards * missing));
}

}  // namespace

void Reel::Begin(NpcController& victim, Vec3 wound, Vec3 shot) {
  constexpr float kLeast = 14;  // degrees
  constexpr float kMost = 30;
  constexpr float kLowest = 0.28f;  // metres over his hips: a wound below it bends him forward
  constexpr float kSway = 0.45f;    // however he stood
  person = &victim;
  const Vec3 arm = wound - victim.BoneNode(HumanBone::Hips)->Position();
  const bool doublesUp = arm.y < kLowest;
  const Vec3 aside = Flat(arm) - shot * Dot(Flat(arm), shot);
  // Leaning with the shot, and turning with the side that it strikes.
  const Vec3 lean = Cross(Vec3::Up, Flat(shot)) * (doublesUp ? -1 : 1);
  const Vec3 twist = Cross(aside, shot) * (1 / 0.12f);
  axis = Normalize(lean + twist + Flat(shot) * Random().Range(-kSway, kSway));
  degrees = Random().Range(kLeast, kMost);
  push = Cross(Vec3::Up, Normalize(Flat(shot)));
  whip = doublesUp ? 0.5f : Random().Range(0.8f, 1.5f);
}

void Reel::End() {
  body.TakeBack();
  person = nullptr;
}

void Reel::OnLateFrame() {
  constexpr float kThrown = 0.13f;    // seconds
  constexpr float kHeldUntil = 0.4f;  // or he would come up again before his clip lays him down
  constexpr float kSeconds = 0.95f;
  constexpr float kLettingGo = 0.2f;
  constexpr float kTilt = 13;  // degrees
  body.TakeBack();
  if (!person || person->IsLimp() || !person->animator || seconds > kSeconds) return Destroy(*this);
  if (person->animator->Object().Find<Slump>()) return Destroy(*this);  // he sags with the push, and has no clip
  // The blow itself is as quick as ever, however slow the film.
  const bool isStruck = seconds < kThrown && Time().Scale() > 0;
  seconds += isStruck ? Time().RealDelta() : Time().Delta() * person->animator->speed;
  const float share = SmoothStep(Clamp01(seconds / kThrown)) * SmoothStep(InverseLerp(kSeconds, kHeldUntil, seconds));
  const Animator& figure = *person->animator;
  body.Tilt(figure, Quat::AngleAxis(kTilt * share, push));
  const Quat half = Quat::AngleAxis(degrees * share / 2, axis);
  body.Turn(figure, HumanBone::Spine, half);
  body.Turn(figure, HumanBone::Chest, half);
  body.Turn(figure, HumanBone::Neck, Quat::AngleAxis(degrees * share * whip / 2, axis));
  body.Turn(figure, HumanBone::Head, Quat::AngleAxis(degrees * share * whip / 2, axis));
  const float freed = Clamp01((kSeconds - seconds) / kLettingGo);
  KeepOut(body, figure, HumanBone::LeftUpperArm, HumanBone::LeftLowerArm, HumanBone::LeftHand, freed);
  KeepOut(body, figure, HumanBone::RightUpperArm, HumanBone::RightLowerArm, HumanBone::RightHand, freed);
  if (person->humanSkeleton) person->humanSkeleton->Follow(figure);
}
