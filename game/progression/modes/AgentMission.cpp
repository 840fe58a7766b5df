/*
 * Keeps the statistics of a run and finds the place the player has reached in it. No index is
 * stored: the current turn and level are searched for afresh as the first that is not complete, so
 * setting a level's `complete` is all that moves the run on. The pointers returned lead into the
 * vectors and don't outlive a change to their size.
 */
#include "game/progression/modes/AgentMission.h"

#include <algorithm>

#include "engine/base/Math.h"
#include "game/core/ConstsHelper.h"

namespace {

constexpr int kMostKillsThatScore = 10;  // of each kind, in one level
constexpr float kScoreGrowthPerTurn = 0.1f;

// Any type without a counter of its own lands in `kill`. Damage is a float and must be handled
// before this is called.
int AgentLevel::*CounterOf(AgentStatisticsType type) {
  switch (type) {
    case AgentStatisticsType::HeadKill: return &AgentLevel::headKill;
    case AgentStatisticsType::PropKill: return &AgentLevel::propKill;
    case AgentStatisticsType::SpecialWeaponKill: return &AgentLevel::specialWeaponKill;
    case AgentStatisticsType::Revive: return &AgentLevel::revive;
    default: return &AgentLevel::kill;
  }
}

}  // namespace

void AgentLevel::Count(AgentStatisticsType type, float value) {
  if (type == AgentStatisticsType::Damage) {
    damage += value;
  } else {
    this->*CounterOf(type) += ToInt(value);
  }
}

float AgentLevel::Statistic(AgentStatisticsType type) const {
  return type == AgentStatisticsType::Damage ? damage : static_cast<float>(this->*CounterOf(type));
}

// Level id 12 is in turn 12 / 5 = 2, so its ratio is 1.2, and 14 kills score as 10 * RATIO_KILL *
// 1.2. Damage has neither the cap nor the ratio, and revives don't count.
float AgentLevel::Score() const {
  using namespace ConstsHelper;
  const int turn = id / kPerTurn;
  const float ratio = 1 + kScoreGrowthPerTurn * static_cast<float>(turn);
  const auto score = [ratio](int kills, float each) {
    return static_cast<float>(std::min(kills, kMostKillsThatScore)) * each * ratio;
  };
  return damage * RATIO_DAMAGE + score(kill, RATIO_KILL) + score(headKill, RATIO_HEAD_KILL) +
         score(propKill, RATIO_PROP_KILL) + score(specialWeaponKill, RATIO_SPECIALWEAPON_KILL);
}

AgentLevel* AgentTurn::GetCurLevel() {
  const auto level = std::ranges::find(levelList, false, &AgentLevel::complete);
  return level == levelList.end() ? nullptr : &*level;
}

// Both checks must come before the `+ 1`: the first rules out a null level, the second a step past
// the end.
AgentLevel* AgentTurn::GetNextLevel() { return CheckComplete() || CheckEndLevel() ? nullptr : GetCurLevel() + 1; }

// A turn without levels counts as complete, so GetCurTurn passes over it.
bool AgentTurn::CheckComplete() const { return std::ranges::all_of(levelList, &AgentLevel::complete); }

bool AgentTurn::CheckEndLevel() { return !levelList.empty() && GetCurLevel() == &levelList.back(); }

AgentTurn* AgentMission::GetCurTurn() {
  const auto turn = std::ranges::find(turnList, false, &AgentTurn::CheckComplete);
  return turn == turnList.end() ? nullptr : &*turn;
}

AgentLevel* AgentMission::GetCurLevel() {
  AgentTurn* const turn = GetCurTurn();
  return turn ? turn->GetCurLevel() : nullptr;
}

bool AgentMission::CheckComplete() const { return std::ranges::all_of(turnList, &AgentTurn::CheckComplete); }
