/*
 * Answers in two ways which parts to raise for a mission. `CheapestPlan` and `PlanFor` search
 * whole combinations of levels for the lowest price that suffices. `Propose` looks just one level
 * ahead: for range, stability and damage it asks `Advisor` which part's next level serves best,
 * while zoom and clip have one part each. `GetCates` stands apart and picks from candidates that
 * are already valued. Nothing here changes the weapon.
 */
#include "game/progression/weapons/UpgradeAdvisor.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/base/Log.h"
#include "game/core/TimeMgr.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/PartWaits.h"
#include "game/progression/weapons/WeaponData.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

using Part = ComponentCategory;
using Stat = float WeaponProperty::*;

constexpr Stat kDamage = &WeaponProperty::damage;
constexpr Stat kRange = &WeaponProperty::range;
constexpr Stat kStability = &WeaponProperty::stability;

// Weighs the parts of one weapon by what their next levels would do for one mission.
class Advisor {
 public:
  Advisor(const WeaponData& weapon, const RequirementChecks& met, const MissionEntity& mission)
      : weapon(weapon), met(met) {
    required.damage = mission.damage;
    required.range = mission.range;
    required.stability = mission.stability;
  }

  Part ForRange() const {
    // Past this line both the muzzle and the body would reach the range, so the other requirements
    // may decide between them.
    if (const auto plain = PlainChoice(Part::muzzle, kRange)) return *plain;

    const Part closer = BodyIfCloser(Part::muzzle, kRange);
    const bool bothSteady = Reaches(Part::body, kStability) && Reaches(Part::muzzle, kStability);
    // Stability is lacking and at least one part wouldn't mend it: the one that does wins, and if
    // neither does, the one that overshoots the range less.
    if (!met[Requirement::Stability] && !bothSteady) return OnlyOneReaching(Part::muzzle, kStability).value_or(closer);
    if (met[Requirement::Damage]) return closer;
    if (const auto stronger = OnlyOneReaching(Part::muzzle, kDamage)) return *stronger;

    // When either would mend range and stability, and neither the damage, the greater step is taken.
    const bool tooWeak = !met[Requirement::Stability] && !Reaches(Part::body, kDamage);
    // If the body would beat the range by 5 and the muzzle by 12, `closer` is the body and the
    // muzzle is chosen.
    if (tooWeak) return closer == Part::body ? Part::muzzle : Part::body;
    return closer;
  }

  Part ForStability() const {
    if (const auto plain = PlainChoice(Part::grip, kStability)) return *plain;
    return OnlyOneReaching(Part::grip, kDamage).value_or(BodyIfCloser(Part::grip, kStability));
  }

  // Of the parts that can still be raised: one that is enough before one that isn't, then the nearest to the mark.
  Part ForDamage() const {
    const auto rank = [this](Part part) {
      // False sorts before true, so parts that can be raised and those that reach the mark come
      // first. With surpluses of -2 for ammo, 9 for the muzzle and 4 for the body, the body wins.
      // On a tie the part listed first does.
      return std::tuple(IsFull(part), !Reaches(part, kDamage), std::abs(Surplus(part, kDamage)));
    };
    return std::ranges::min({Part::ammo, Part::muzzle, Part::body}, {}, rank);
  }

 private:
  bool IsFull(Part part) const { return !weapon.GetNextLevelData(part); }

  // By how much the weapon would beat the requirement with the part's next level.
  float Surplus(Part part, Stat stat) const {
    // A weapon of range 80 whose next muzzle adds 15 beats a required 90 by 5; a negative result
    // is what would still be lacking.
    return (*weapon.weaponProperty).*stat + weapon.GetNextLevelData1(part).*stat - required.*stat;
  }

  bool Reaches(Part part, Stat stat) const { return Surplus(part, stat) >= 0; }

  // The next three choose between the body and a rival.

  std::optional<Part> OnlyOneReaching(Part rival, Stat stat) const {
    // No answer when both reach the mark or neither does, so callers must bring another criterion.
    if (Reaches(Part::body, stat) == Reaches(rival, stat)) return std::nullopt;
    return Reaches(rival, stat) ? rival : Part::body;
  }

  Part BodyIfCloser(Part rival, Stat stat) const {
    // On equal distance the rival is kept.
    return std::abs(Surplus(Part::body, stat)) < std::abs(Surplus(rival, stat)) ? Part::body : rival;
  }

  // None when either would do.
  std::optional<Part> PlainChoice(Part rival, Stat stat) const {
    // A part that can't be raised loses to one that can, before any stats are compared.
    if (IsFull(rival) != IsFull(Part::body)) return IsFull(rival) ? Part::body : rival;
    if (const auto only = OnlyOneReaching(rival, stat)) return only;
    // The line above has ruled out that just one reaches the mark, so here neither does and the
    // nearer one is taken.
    if (!Reaches(rival, stat)) return BodyIfCloser(rival, stat);
    return std::nullopt;
  }

  const WeaponData& weapon;
  const RequirementChecks& met;
  WeaponProperty required;
};

// Tries all combinations of levels, but none that is dearer than one already found.
class PlanSearch {
 public:
  PlanSearch(const WeaponData& weapon, const std::function<bool(WeaponProperty)>& suffices,
             const std::function<int(const ComponentData&, int)>& priceOf)
      : weapon(weapon), suffices(suffices), priceOf(priceOf) {}

  // Can be called only on an expiring object, as it moves the result out.
  std::optional<UpgradePlan> Run() && {
    Extend({}, *weapon.weaponProperty, weapon.Parts());
    return std::move(cheapest);
  }

 private:
  // `plan` leads to `stats`; the parts that follow may still be raised.
  void Extend(UpgradePlan plan, WeaponProperty stats, std::span<const ComponentData> parts) {
    // Prices must not be negative: a branch can then only get dearer, and can be dropped here. Of
    // two plans at the same price the one found first stays.
    if (cheapest && plan.price >= cheapest->price) return;
    if (suffices(stats)) {
      // Raising more parts couldn't make it cheaper, so this branch ends. A weapon that suffices
      // as it is gives an empty plan at price 0.
      cheapest = std::move(plan);
      return;
    }
    if (parts.empty()) return;

    const ComponentData& part = parts.front();
    // The part is first left as it is, then raised one level at a time, each time with all choices
    // for the parts behind it. `plan` and `stats` are passed by value, so no branch sees the steps
    // of another.
    Extend(plan, stats, parts.subspan(1));
    // A plan never raises the muffler.
    if (part.category == Part::muffler) return;
    // `steps[level]` leads from `level` to the next. From level 2 the first pass adds `steps[2]`
    // and the second adds `steps[3]` on top, so stats, price and the list of steps grow together.
    for (int level = weapon.GetComponentCategoryLevel(part.category); level < WeaponData::kMaxLevel; ++level) {
      stats += part.steps[level];
      plan.price += priceOf(part, level);
      plan.steps.push_back(part.category);
      Extend(plan, stats, parts.subspan(1));
    }
  }

  const WeaponData& weapon;
  const std::function<bool(WeaponProperty)>& suffices;
  const std::function<int(const ComponentData&, int)>& priceOf;
  std::optional<UpgradePlan> cheapest;
};

bool TakesTime(const WeaponData& weapon, const std::vector<Part>& steps) {
  return std::ranges::any_of(weapon.Parts(), [&](const ComponentData& part) {
    const int level = weapon.GetComponentCategoryLevel(part.category);
    // The plan names a part once for each level it gains, so the count gives the level it ends at.
    const int wanted = level + static_cast<int>(std::ranges::count(steps, part.category));
    const std::optional<DateTime> arrival = weapon.GetWaitTime(part.category);
    if (wanted > level && arrival && *arrival > TimeMgr::Instance().UtcNow()) return true;
    // A step with an arrival is already paid for, and the line above has judged its wait, so the
    // count starts one later. At level 1 with a plan up to 3, only `steps[2]` is then examined.
    for (int next = arrival ? level + 1 : level; next < wanted; ++next) {
      if (PartWaits::LengthOf(part.steps[next]) > TimeSpan()) return true;
    }
    return false;
  });
}

}  // namespace

std::optional<UpgradePlan> UpgradeAdvisor::CheapestPlan(
    const WeaponData& weapon, const std::function<bool(WeaponProperty)>& suffices,
    const std::function<int(const ComponentData&, int level)>& priceOf) {
  // The search keeps references to its arguments, which is enough because it runs to its end
  // within this expression.
  return PlanSearch(weapon, suffices, priceOf).Run();
}

std::optional<UpgradePlan> UpgradeAdvisor::PlanFor(const MissionEntity& mission) {
  const WeaponData& weapon = *WeaponManager::Instance().curWeaponData;
  const auto suffices = [&](WeaponProperty stats) {
    return Requirements::StatsSuffice(MissionsManager::Instance().CheckGear(stats, mission));
  };
  const auto priceOf = [&](const ComponentData& part, int level) {
    // The next level of a part that has a wait time was paid for when the wait began. It costs
    // nothing here, so the search favours it; later levels of the same part have their full price.
    const bool isPaid = level == weapon.GetComponentCategoryLevel(part.category) && weapon.GetWaitTime(part.category);
    return isPaid ? 0 : static_cast<int>(part.steps[level].coinCost);
  };
  std::optional<UpgradePlan> plan = CheapestPlan(weapon, suffices, priceOf);
  // Time is worked out only for the finished plan: price alone decides which plan wins, even if a
  // slightly dearer one would need no wait.
  if (plan) plan->takesTime = TakesTime(weapon, plan->steps);
  return plan;
}

std::vector<NeedUpComponent> UpgradeAdvisor::Propose(const WeaponData& weapon, const RequirementChecks& levelCheck,
                                                     const MissionEntity& mission) {
  std::vector<NeedUpComponent> proposals;
  const auto propose = [&](Part part) {
    // A part without a price for its next level is dropped, and one chosen for two requirements is
    // listed once. The list can therefore be shorter than the number of failed checks, or empty.
    const auto price = weapon.NextLevelPrice(part);
    const bool isListed = std::ranges::count(proposals, part, &NeedUpComponent::category) > 0;
    if (price && !isListed) proposals.push_back({part, price->amount});
  };

  const Advisor advisor(weapon, levelCheck, mission);
  // Proposals keep this order, so a part that serves both range and damage stands in the place of
  // the range.
  if (!levelCheck[Requirement::Range]) propose(advisor.ForRange());
  if (!levelCheck[Requirement::Stability]) propose(advisor.ForStability());
  if (!levelCheck[Requirement::Damage]) propose(advisor.ForDamage());
  if (!levelCheck[Requirement::Zoom]) propose(Part::scope);
  if (!levelCheck[Requirement::Clip]) propose(Part::clip);
  return proposals;
}

ComponentCategory UpgradeAdvisor::GetCates(std::span<const UpData> candidates) {
  // Values of 0 sort behind all others: of 0, 30 and 12 the 12 is taken. A candidate with 0 is
  // chosen only if all have 0, and an empty span gives `none`, which is logged.
  const auto lowest = std::ranges::min_element(
      candidates, {}, [](const UpData& one) { return std::pair(one.values == 0, one.values); });
  const Part part = lowest == candidates.end() ? Part::none : lowest->category;
  if (part == Part::none) Log::Error("出bug了");
  return part;
}
