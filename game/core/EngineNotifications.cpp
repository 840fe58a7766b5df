#include "game/core/EngineNotifications.h"

#include "game/core/GameMode.h"
#include "game/core/notifications/AgentStatistics.h"
#include "game/core/notifications/KillItemHurtNumAction.h"
#include "game/core/notifications/KillShow.h"
#include "game/core/notifications/ShowAction.h"

namespace EngineNotifications {
namespace {

// Forgets the handlers afterwards, those added during the raise too. It does so even when one of them fails: what is
// left of one kill must not run at the next.
template <class... Args>
void RaiseOnce(Event<Args...>& event, Args... args) {
  try {
    event(args...);
  } catch (...) {
    event.Clear();
    throw;
  }
  event.Clear();
}

}  // namespace

bool IsKillShowNull() { return !KillShow.HasHandlers(); }

void ClearKillShow() { KillShow.Clear(); }

void AfterKillShow(Tracked& owner, const std::function<void()>& action) {
  if (IsKillShowNull()) {
    action();
  } else {
    KillShow.Add(&owner, action);
  }
}

void RaiseKill(bool killCam) { RaiseOnce(KillShow, killCam); }

void RaiseShowAction() { RaiseOnce(ShowAction); }

void RaiseKillItemHurtNumAction(int hurtNum, bool criticalHurt, const Vec3& hurtPos) {
  if (CurrentMode().rules.showsDamageNumbers) KillItemHurtNumAction(hurtNum, criticalHurt, hurtPos);
}

void RaiseAgentStatistics(AgentStatisticsType type, float value) {
  if (CurrentMode().rules.keepsStatistics) AgentStatistics(type, value);
}

}  // namespace EngineNotifications
