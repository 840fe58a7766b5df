/*
 * Splits an animation id into a family, its hundreds, and a variant, the remainder, and hands both
 * to an Animator as integers. IsOne and the constructor read text through the same NumberOf, so
 * what IsOne turns down becomes family 0, variant 0.
 */
#include "game/npc/AnimId.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <optional>

#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "game/core/ConstsHelper.h"

namespace {

constexpr int kVariantsOfFamily = 100;

std::optional<int> NumberOf(std::string_view text) {
  constexpr std::string_view kDance = "special_";
  constexpr int kFirstDance = 3000;
  if (!text.starts_with(kDance)) return TryParse<int>(text);
  const std::optional<int> dance = TryParse<int>(text.substr(kDance.size()));
  // "special_2" gives 3000 + 2 * 100 = 3200, which the constructor splits into family 32, variant
  // 0.
  return dance ? std::optional(kFirstDance + *dance * kVariantsOfFamily) : std::nullopt;
}

// Empty for a family that has no variants.
std::string_view VariantParameter(StateID family) {
  switch (family) {
    case StateID::Idle:
    case StateID::Idle_2: return ConstsHelper::IdleAction;
    case StateID::Walk: return ConstsHelper::WalkAction;
    case StateID::Attack: return ConstsHelper::AttackAction;
    case StateID::Die: return ConstsHelper::DieAction;
    case StateID::Special: return ConstsHelper::SpecialAction;
    case StateID::Climb: return ConstsHelper::ClimbAction;
    case StateID::Run: return ConstsHelper::RunAction;
    case StateID::Drop: return ConstsHelper::DropAction;
    case StateID::Jump: return ConstsHelper::JumpAction;
    default: return {};
  }
}

}  // namespace

bool AnimId::IsOne(std::string_view text) { return NumberOf(text).has_value(); }

AnimId::AnimId(std::string_view text) {
  const int number = NumberOf(text).value_or(0);
  family = static_cast<StateID>(number / kVariantsOfFamily);
  variant = number % kVariantsOfFamily;
}

void AnimId::PlayOn(Animator& animator) const {
  animator.SetInteger(ConstsHelper::StateID, static_cast<int>(family));
  // For a family without a parameter the variant goes unused, and the parameters of other families
  // keep their old values.
  if (const std::string_view parameter = VariantParameter(family); !parameter.empty()) {
    animator.SetInteger(parameter, variant);
  }
  // A second attack with the same id leaves both integers as they were, so only the trigger tells
  // the controller of it.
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

std::string AnimId::OfFright(std::string_view name) {
  constexpr const char* kWays[] = {"616", "645", "643", "644", "642"};
  // A name hashes alike throughout a run, so nobody's way has to be stored.
  return kWays[std::hash<std::string_view>()(name) % std::size(kWays)];
}

bool AnimId::ShowsFright() const {
  // Variants, not whole ids: they count only within Special, while Run counts with any variant.
  constexpr int kFrights[] = {16, 17, 18, 19, 37, 42, 43, 44, 45, 46, 47, 48, 49, 50, 56};
  return family == StateID::Run || (family == StateID::Special && std::ranges::count(kFrights, variant) > 0);
}
