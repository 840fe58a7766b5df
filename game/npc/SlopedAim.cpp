/*
 * Bends an attacker's spine and chest towards a higher or lower target, easing the kept angle in
 * each late frame and laying it on afresh after the last bend is taken back.
 */
#include "game/npc/SlopedAim.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "game/combat/IPlayer.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcController.h"

namespace {

// On his feet or on a knee, with any gun.
constexpr std::array<std::string_view, 9> kAims{"104", "112", "113", "117", "301", "302", "303", "304", "309"};
constexpr float kSteepest = 35;         // degrees
constexpr float kDegreesASecond = 120;  // as he raises his gun
constexpr float kShoulder = 1.4f;       // metres

}  // namespace

void SlopedAim::OnLateFrame() {
  pose.TakeBack();
  const auto* const person = Object().Find<NpcController>();
  if (!person || !person->animator) return;
  const Animator& figure = *person->animator;
  const bool aims = person->killTarget && !person->IsLimp() && std::ranges::count(kAims, figure.ClipName()) > 0;
  // Also runs while he doesn't aim, so the bend eases back to 0 and doesn't snap: from 30 degrees
  // that takes a quarter of a second.
  degrees = MoveTowards(degrees, aims ? DegreesDown() : 0, kDegreesASecond * Time().Delta());
  if (degrees == 0) return;
  const Quat half = Quat::AngleAxis(degrees / 2, Object().Right());
  pose.Turn(figure, HumanBone::Spine, half);
  pose.Turn(figure, HumanBone::Chest, half);
  if (person->humanSkeleton) person->humanSkeleton->Follow(figure);
}

// Needs a killTarget, which the caller has checked: it is dereferenced here unasked.
float SlopedAim::DegreesDown() const {
  const SceneObject& target = *Object().Find<NpcController>()->killTarget;
  const IPlayer* const player = target.Find<IPlayer>();
  const float height = target.Find<NpcController>() ? kShoulder : 0;  // of what he aims at
  // A person 2 m lower and 4 m off gives atan2(-2, 4), so about 27 degrees down; the two shoulder
  // heights cancel out.
  const Vec3 way =
      (player ? player->UnderFire() : target).Position() - Object().Position() + Vec3::Up * (height - kShoulder);
  return std::clamp(-Degrees(std::atan2(way.y, Length(Flat(way)))), -kSteepest, kSteepest);
}
