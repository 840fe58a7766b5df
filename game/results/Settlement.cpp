#include "game/results/Settlement.h"

#include <cmath>

#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/mission/MissionCtrl.h"
#include "game/sdk/GameEvents.h"

namespace {

constexpr float kPerCent = 100;

MissionEarnings CurrentEarnings() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  return mission ? mission->Earnings() : MissionEarnings();
}

void LogResult(bool won) {
  const GameController& game = GameController::Instance();
  if (game.useFirebaseLog) GameEvents::sendGameResult(game.GetMissionLevel(), won);
}

}  // namespace

namespace Settlement {

Payout Reckon(int missionReward, int extraTasksWon, float incomePerCent, int photoScore) {
  Payout payout{missionReward, missionReward / 2, extraTasksWon * kCoinsPerExtraTask, photoScore};
  const float raised = (incomePerCent / kPerCent + 1) * static_cast<float>(payout.Total());
  payout.lead = ToInt(std::nearbyint(raised)) - payout.Total();
  return payout;
}

int MissionReward() { return CurrentEarnings().coins; }

int ExtraTasksWon() { return CurrentEarnings().extraTasksWon; }

int PhotoScoreReward() { return CurrentEarnings().photoScore; }

void RecordPass() {
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->RecordPass();
  LogResult(true);
}

void RecordLoss() {
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->RecordLoss();
  LogResult(false);
}

void GainExperience() {
  if (const int experience = CurrentEarnings().experience; experience > 0) GameManager::Instance().AddExp(experience);
}

}  // namespace Settlement
