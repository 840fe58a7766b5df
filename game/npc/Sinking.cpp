#include "game/npc/Sinking.h"

#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "game/npc/NpcController.h"

namespace {

constexpr float kUntilHeLies = 0.5f;  // seconds
constexpr float kUntilArmsLie = 0.62f;

}  // namespace

void Sinking::Init(NpcController& person, const BonePlaces& lying) {
  from = BonePlaces::Of(*person.animator);
  to = lying;
  hipsFrom = from.hips->LocalPosition();
  to.Restore();
  hipsTo = to.hips->LocalPosition();
  from.Restore();
}

bool Sinking::IsOver() const { return seconds >= kUntilArmsLie; }

// As things fall: slowly at first.
void Sinking::OnLateFrame() {
  if (IsOver() || !to.hips) return;
  seconds += Time().Delta();
  const auto shareOf = [this](float whole) {
    const float part = Clamp01(seconds / whole);
    return part * part;
  };
  for (std::size_t i = 0; i < to.turns.size(); ++i) {
    const auto& [bone, turn] = to.turns[i];
    if (!bone) continue;
    const std::string_view name = bone->name;
    const bool isArm = name.ends_with("_arm") || name.ends_with("_hand");
    bone->SetLocalRotation(Slerp(from.turns[i].second, turn, shareOf(isArm ? kUntilArmsLie : kUntilHeLies)));
  }
  to.hips->SetLocalPosition(Lerp(hipsFrom, hipsTo, shareOf(kUntilHeLies)));
}
