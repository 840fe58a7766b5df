#include "game/npc/AnimId.h"

#include "engine/animation/Animator.h"
#include "game/core/GameUtil.h"

namespace {

constexpr int kVariantsOfFamily = 100;

// Empty for a family that has no variants.
std::string_view VariantParameter(StateID family) {
  switch (family) {
    case StateID::Idle:
    case StateID::Idle_2: return "IdleAction";
    case StateID::Walk: return "WalkAction";
    case StateID::Attack: return "AttackAction";
    case StateID::Die: return "DieAction";
    case StateID::Special: return "SpecialAction";
    case StateID::Climb: return "ClimbAction";
    case StateID::Run: return "RunAction";
    case StateID::Drop: return "DropAction";
    case StateID::Jump: return "JumpAction";
    default: return {};
  }
}

}  // namespace

AnimId::AnimId(std::string_view text) {
  const int number = GameUtil::ToInt(text);
  family = static_cast<StateID>(number / kVariantsOfFamily);
  variant = number % kVariantsOfFamily;
}

void AnimId::PlayOn(Animator& animator) const {
  animator.SetInteger("StateID", static_cast<int>(family));
  if (const std::string_view parameter = VariantParameter(family); !parameter.empty()) {
    animator.SetInteger(parameter, variant);
  }
  if (family == StateID::Attack) animator.SetTrigger("OnAttack");
  if (family == StateID::Die) animator.SetTrigger("OnDie");
}

std::string AnimId::OfPerson(StateID state) {
  switch (state) {
    case StateID::Idle: return "101";
    case StateID::Walk: return "201";
    case StateID::Run: return "801";
    default: return {};
  }
}
