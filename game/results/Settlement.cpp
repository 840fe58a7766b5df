/*
 * Works out what a win pays and passes the outcome on to the current mission, the event log and
 * the player's experience. Reckon is pure arithmetic on the earnings it gets; the other functions
 * look up the mission themselves and do without one.
 */
#include "game/results/Settlement.h"

#include <cmath>

#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/mission/MissionCtrl.h"
#include "game/sdk/GameEvents.h"

namespace {

constexpr float kPerCent = 100;

void LogResult(bool won) {
  const GameController& game = GameController::Instance();
  if (game.useFirebaseLog) GameEvents::sendGameResult(game.GetMissionLevel(), won);
}

}  // namespace

namespace Settlement {

Payout Reckon(const MissionEarnings& earnings, float incomePerCent) {
  Payout payout{.currency = earnings.currency,
                .mission = earnings.reward,
                .bonus = earnings.reward / 2,
                .extraTasks = earnings.extraTasksWon * kCoinsPerExtraTask,
                .photoScore = earnings.photoScore,
                .streak = earnings.streakBonus};
  // `lead` is still 0 here, so Total is the sum before the raise. A reward of 75 gives a bonus of
  // 37, as the half is cut to a whole number; with one extra task the sum is 132. At 10 per cent
  // that becomes 145.2, rounded to 145, and `lead` is 13.
  const float raised = (incomePerCent / kPerCent + 1) * static_cast<float>(payout.Total());
  payout.lead = ToInt(std::nearbyint(raised)) - payout.Total();
  return payout;
}

MissionEarnings Earnings() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  // Without a mission the earnings are the default ones.
  return mission ? mission->Earnings() : MissionEarnings();
}

void RecordPass() {
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->RecordPass();
  LogResult(true);
}

void RecordLoss() {
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->RecordLoss();
  LogResult(false);
}

void GainExperience() {
  if (const int experience = Earnings().experience; experience > 0) GameManager::Instance().AddExp(experience);
}

}  // namespace Settlement
