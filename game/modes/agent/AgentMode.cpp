#include "game/modes/agent/AgentMode.h"

#include "game/progression/campaign/LevelCode.h"
#include "game/progression/modes/AgentMgr.h"

AgentMode::AgentMode()
    : GameMode({
          .shotsFrighten = true,
          .blastsHurt = true,
          .armourCounts = true,
          .showsDamageNumbers = true,
          .keepsStatistics = true,
          .bossHasBar = true,
          .bossTakesAllWithHim = true,
          .peopleHurtOnlyInPlay = true,
          .attackersAwaitTargets = true,
          .mutesOutsidePlay = true,
          .hasBag = true,
          .showsHitPoints = true,
          .hudOutlastsLoads = true,
          .loadingWindow = PanelName::ActivityLoadingPanel,
      }) {}

void AgentMode::Leave() const { AgentMgr::Instance().InitDatas(); }

MissionContent AgentMode::Content() const { return {.missingMessage = "agent spawn null!"}; }

int AgentMode::AnalyticsCode() const {
  return AgentMgr::Instance().curMode == AgentMgr::Mode::LOOP ? LevelCode::kAgentLoop : LevelCode::kAgentNormal;
}

float AgentMode::Buff(FightAdditionType type) const { return AgentMgr::Instance().GetFightBuffTotal(type); }
