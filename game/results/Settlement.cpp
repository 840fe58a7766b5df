#include "game/results/Settlement.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/mission/MainController.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/results/MissionCaption.h"
#include "game/sdk/GameEvents.h"

namespace {

constexpr int kPaidExtraTasks = 2;
constexpr int kExperience = 1;
constexpr int kBossExperience = 2;
constexpr float kPerCent = 100;

MissionType Mode() { return GameController::Instance().missionType; }

// Null in the other modes, which leave the last campaign row standing.
const MissionEntity* Row() {
  return Settlement::IsMainOrSpecial() ? GameController::Instance().CurMissionEntity() : nullptr;
}

void LogResult(bool won) {
  const GameController& game = GameController::Instance();
  if (game.useFirebaseLog) GameEvents::sendGameResult(game.GetMissionLevel(), won);
}

}  // namespace

namespace Settlement {

Payout Reckon(int missionReward, int extraTasksWon, float incomePerCent) {
  Payout payout{missionReward, missionReward / 2, extraTasksWon * kCoinsPerExtraTask};
  const float raised = (incomePerCent / kPerCent + 1) * static_cast<float>(payout.Total());
  payout.lead = ToInt(std::nearbyint(raised)) - payout.Total();
  return payout;
}

bool IsMainOrSpecial() { return Mode() == MissionType::Main || Mode() == MissionType::Special; }

int MissionReward() { return Row() ? MainController::MissionReward(*Row()) : 0; }

int ExtraTasksWon() {
  if (!IsMainOrSpecial()) return 0;
  const MissionCaption caption = MissionCaption::Current();
  const auto paid = caption.extraTasks | std::views::take(kPaidExtraTasks);
  return static_cast<int>(std::ranges::count(paid, true, &MissionCaption::ExtraTask::won));
}

void RecordPass() {
  if (const MissionEntity* const mission = Row()) {
    MissionsManager::Instance().RegisterMainPass(mission->id);
    TaskMgr::Instance().RegisterTask(Mode() == MissionType::Main ? TaskType::主线 : TaskType::刷钱关, 1);
  }
  LogResult(true);
}

void RecordLoss() {
  if (Mode() == MissionType::Main) TaskMgr::Instance().RegisterTask(TaskType::主线, 1);
  LogResult(false);
}

void GainExperience() {
  const MissionEntity* const mission = Row();
  if (!mission) return;
  const bool isBoss = Mode() == MissionType::Main && MissionsManager::IsBoss(mission->id);
  GameManager::Instance().AddExp(isBoss ? kBossExperience : kExperience);
}

}  // namespace Settlement
