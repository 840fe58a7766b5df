/*
 * Plays how a bystander takes a shot nearby, in two stretches with a clock for each. Strike lets
 * seconds run from a small negative delay through a start and a look round; Alarm sets it past
 * that stretch at once. Then secondsWary runs, and he draws in his head and glances at the source
 * until he is calm and the component destroys itself. Clips are shown over the one that his script
 * has set, and GoOn gives that one back.
 */
#include "game/npc/Startled.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/AnimId.h"
#include "game/npc/Face.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/Slump.h"
#include "game/npc/actions/Attack.h"

namespace {

// What one does on his own feet, and can break off.
constexpr std::array<std::string_view, 22> kInterruptible = {"101", "105", "106", "107", "108", "109", "110", "604",
                                                             "605", "606", "607", "608", "614", "620", "621", "622",
                                                             "623", "624", "625", "626", "636", "639"};
constexpr std::array<std::string_view, 3> kCheers = {"620", "621", "622"};
constexpr std::array kStarts = {"616", "645"};
constexpr std::array kLooks = {"101", "643", "106", "105"};

constexpr float kSecondsOfStart = 1;
constexpr float kSecondsOfTurn = 0.25f;
constexpr float kFarthestTurn = 105;  // degrees
constexpr std::pair<HumanBone, float> kSharesOfTurn[] = {
    {HumanBone::Spine, 0.2f}, {HumanBone::Chest, 0.25f}, {HumanBone::Neck, 0.25f}, {HumanBone::Head, 0.3f}};

// Of who goes on with drawn-in head: how far each bends, in degrees, and the rhythm of his glances.
constexpr std::pair<HumanBone, float> kDrawnIn[] = {
    {HumanBone::Spine, 7}, {HumanBone::Chest, 9}, {HumanBone::Neck, 6}, {HumanBone::Head, -14}};
constexpr float kSecondsBetweenGlances = 4;
constexpr float kSecondsOfGlance = 1.4f;
constexpr float kDepthOfGlance = 0.6f;
constexpr float kSecondsToEaseOff = 4;

// His last picture shows his face.
bool CheersAtTheEnd(const NpcController& person) {
  const MissionState state = MissionCtrl::CurrentState();
  return (state == MissionState::DeathCam || state == MissionState::Pass) &&
         std::ranges::count(kCheers, person.curAnimId) > 0;
}

}  // namespace

// Null for one who doesn't show it, or is still at his first fright.
Startled* Startled::On(NpcController& person, Vec3 source) {
  if (!person.IsAlive() || !person.animator || person.keepsStill) return nullptr;
  if (person.CurVehicle() || person.Object().Find<Attack>()) return nullptr;
  if (!IsUpright(*person.animator) && !IsSeated(*person.animator)) return nullptr;
  Startled& startled = person.Object().FindOrAdd<Startled>();
  // A component just added has no person yet, so this holds back only a further shot during the
  // first fright.
  if (startled.person && startled.IsBreakingOff()) return nullptr;
  // Seeded by his name, so the same person gets the same delays each time.
  RandomGenerator chance(std::hash<std::string>()(person.Name()));
  startled.person = &person;
  startled.source = source;
  startled.secondsOfLook = chance.Range(1.2f, 2.2f);
  // Already past the breaking off, as Alarm wants it; Strike winds it back.
  startled.seconds = kSecondsOfStart + startled.secondsOfLook;
  startled.secondsWary = -chance.Range(0.1f, 0.8f);
  startled.secondsToCalm = chance.Range(20.0f, 32.0f);
  return &startled;
}

void Startled::Alarm(NpcController& person, Vec3 source) { On(person, source); }

void Startled::Strike(NpcController& person, Vec3 impact) {
  Startled* const startled = On(person, impact);
  if (!startled) return;
  startled->doing = person.curAnimId;
  startled->shown = nullptr;
  startled->hasHandsFree = IsUpright(*person.animator) && std::ranges::count(kInterruptible, person.curAnimId) > 0;
  // Half his wary delay, so he starts 0.05 to 0.4 s after the impact. secondsWary then waits at 0
  // until he goes on.
  startled->seconds = startled->secondsWary / 2;
  startled->secondsWary = 0;
}

bool Startled::IsBreakingOff() const { return seconds < kSecondsOfStart + secondsOfLook; }

void Startled::OnLateFrame() {
  pose.TakeBack();
  if (!person || !person->IsAlive() || !person->animator || person->CurVehicle()) return Destroy(*this);
  if (CheersAtTheEnd(*person)) {
    // Comes first, for it gives back the clip that is shown in place of his cheer.
    GoOn();
    return Destroy(*this);
  }
  const float passed = Time().Delta();
  const bool isOnHisWay = person->CurMoveSpeed() > 0;
  if (IsBreakingOff()) {
    const bool wasWaiting = seconds < 0;
    seconds += passed;
    if (seconds < 0) return;
    if (wasWaiting && person->npcModelCtrl) person->npcModelCtrl->Object().FindOrAdd<Face>().Gasp();
    const float secondsLeft = kSecondsOfStart + secondsOfLook - seconds;
    // Relies on curAnimId staying as it was while Show plays another clip: a change means that he
    // has been given something new to do.
    if (secondsLeft <= 0 || isOnHisWay || person->curAnimId != doing) return GoOn();
    const std::size_t own = std::hash<std::string>()(person->Name());
    Show(seconds < kSecondsOfStart ? kStarts[own % kStarts.size()] : kLooks[own % kLooks.size()]);
    return Look(std::min(seconds, secondsLeft) / kSecondsOfTurn);
  }

  secondsWary += passed;
  // Rises within 0.25 s and falls over the last 4: with 24 s to calm it is 0.5 at 22 s.
  const float share = std::min(secondsWary / kSecondsOfTurn, (secondsToCalm - secondsWary) / kSecondsToEaseOff);
  // Below 0 he is still in his delay, and at exactly 0 share is 0 too, so only a positive clock
  // may end it.
  if (secondsWary > 0 && share <= 0) return Destroy(*this);
  if (share <= 0) return;
  if (AnimId(person->curAnimId).ShowsFright() || (!IsUpright(*person->animator) && !IsSeated(*person->animator))) {
    return;
  }
  DrawIn(share);
  const float sinceGlance = std::fmod(secondsWary, kSecondsBetweenGlances);
  // Positive in the first 1.4 s of each 4: at 5 s, min(1, 0.4) / 0.25 is 1.6 and gets clamped to
  // 1; at 6 s it is negative and he doesn't look.
  const float glance = std::min(sinceGlance, kSecondsOfGlance - sinceGlance) / kSecondsOfTurn;
  if (glance > 0) Look(kDepthOfGlance * SmoothStep(Clamp01(glance)) * Clamp01(share));
}

// Who sits has his hands in his lap or on a table. If his trunk moved, they would sink into it.
bool Startled::IsFree(HumanBone bone) const {
  return bone == HumanBone::Neck || bone == HumanBone::Head || !IsSeated(*person->animator);
}

void Startled::Look(float share) {
  const Vec3 way = Inverse(Object().Rotation()) * Flat(source - Object().Position());
  // 0 is straight ahead and 90 to his right; a source right behind him is cut to 105. Of 90
  // degrees, one who is seated turns by only 49.5, with neck and head.
  const float degrees = std::clamp(Degrees(std::atan2(way.x, way.z)), -kFarthestTurn, kFarthestTurn);
  for (const auto& [bone, part] : kSharesOfTurn) {
    if (!IsFree(bone)) continue;
    pose.Turn(*person->animator, bone, Quat::AngleAxis(degrees * SmoothStep(Clamp01(share)) * part, Vec3::Up));
  }
}

void Startled::DrawIn(float share) {
  // Trunk and neck bow by 22 degrees in sum and the head comes up by 14, so his face ends up bent
  // by only 8.
  for (const auto& [bone, degrees] : kDrawnIn) {
    if (!IsFree(bone)) continue;
    pose.Turn(*person->animator, bone, Quat::AngleAxis(degrees * SmoothStep(Clamp01(share)), Object().Right()));
  }
}

void Startled::Show(const char* animId) {
  if (!hasHandsFree || shown == animId) return;
  shown = animId;
  person->ShowAnim(animId);
}

void Startled::GoOn() {
  // If he has been given another clip meanwhile, that one is left alone.
  if (shown && person->curAnimId == doing) person->ShowAnim(doing);
  shown = nullptr;
  seconds = kSecondsOfStart + secondsOfLook;
}
