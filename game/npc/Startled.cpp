#include "game/npc/Startled.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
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
constexpr std::array kStarts = {"616", "645"};
constexpr std::array kLooks = {"101", "643", "106", "105"};

constexpr float kSecondsOfStart = 1;
constexpr float kSecondsOfTurn = 0.25f;
constexpr float kFarthestTurn = 105;  // degrees
constexpr std::pair<HumanBone, float> kSharesOfTurn[] = {
    {HumanBone::Spine, 0.2f}, {HumanBone::Chest, 0.25f}, {HumanBone::Neck, 0.25f}, {HumanBone::Head, 0.3f}};

}  // namespace

void Startled::Strike(NpcController& person, Vec3 impact) {
  const bool isBusy = person.CurVehicle() || person.CurMoveSpeed() > 0 || person.Object().Find<Attack>();
  if (!person.IsAlive() || !person.animator || person.keepsStill || isBusy) return;
  const bool hasHandsFree = std::ranges::count(kInterruptible, person.curAnimId) > 0 && IsUpright(*person.animator);
  if (person.Object().Find<Startled>() || (!hasHandsFree && !IsSeated(*person.animator))) return;
  auto& startled = person.Object().Add<Startled>();
  RandomGenerator chance(std::hash<std::string>()(person.Name()));
  startled.person = &person;
  startled.impact = impact;
  startled.doing = person.curAnimId;
  startled.hasHandsFree = hasHandsFree;
  startled.seconds = -chance.Range(0.1f, 0.45f);
  startled.secondsOfLook = chance.Range(1.2f, 2.2f);
}

void Startled::OnLateFrame() {
  pose.TakeBack();
  if (!person || !person->IsAlive() || person->curAnimId != doing || person->CurMoveSpeed() > 0) return Leave();
  const bool wasWaiting = seconds < 0;
  seconds += Time().Delta();
  if (seconds < 0) return;
  if (wasWaiting && person->npcModelCtrl) person->npcModelCtrl->Object().FindOrAdd<Face>().Gasp();
  const float secondsLeft = kSecondsOfStart + secondsOfLook - seconds;
  if (secondsLeft <= 0) return Leave();

  const std::size_t own = std::hash<std::string>()(person->Name());
  Show(seconds < kSecondsOfStart ? kStarts[own % kStarts.size()] : kLooks[own % kLooks.size()]);
  const Vec3 way = Inverse(Object().Rotation()) * Flat(impact - Object().Position());
  const float degrees = std::clamp(Degrees(std::atan2(way.x, way.z)), -kFarthestTurn, kFarthestTurn);
  const float share = SmoothStep(Clamp01(std::min(seconds, secondsLeft) / kSecondsOfTurn));
  for (const auto& [bone, part] : kSharesOfTurn) {
    pose.Turn(*person->animator, bone, Quat::AngleAxis(degrees * share * part, Vec3::Up));
  }
}

void Startled::Show(const char* animId) {
  if (!hasHandsFree || shown == animId) return;
  shown = animId;
  person->ShowAnim(animId);
}

void Startled::Leave() {
  if (shown && person && person->IsAlive() && person->curAnimId == doing) person->ShowAnim(doing);
  Destroy(*this);
}
