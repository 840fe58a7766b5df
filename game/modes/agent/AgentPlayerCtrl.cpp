#include "game/modes/agent/AgentPlayerCtrl.h"

#include <algorithm>

#include "game/core/EngineNotifications.h"
#include "game/progression/modes/AgentMgr.h"

void AgentPlayerCtrl::AddHp(float hp) {
  AgentMgr& agent = AgentMgr::Instance();
  const float healed = curHp + hp * (1 + agent.GetFightBuffTotal(FightAdditionType::生命回复效果提升) / 100);
  if (healed > maxHp && agent.GetFightBuffTotal(FightAdditionType::血量护盾转化) > 0) AddCurShield(healed - maxHp);
  curHp = std::min(healed, maxHp);
  agent.playerCurHp = curHp;
  if (!CheckHpError()) EngineNotifications::RaisePlayerDead(false);
  EngineNotifications::RaiseAddHpAction();
}

void AgentPlayerCtrl::AddCurShield(float shield) {
  curShield = std::min(curShield + shield, maxShield);
  AgentMgr::Instance().SetPlayerCurShield(curShield);
}

void AgentPlayerCtrl::AddMaxShield(float shield) {
  maxShield += shield;
  AgentMgr::Instance().SetPlayerMaxShield(maxShield);
  AddCurShield(shield);
}
