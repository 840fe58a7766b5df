#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/progression/FightAdditionType.h"

// A region of the normal agent run.
struct NormalElement {
  int region = 0;
  std::string title;
  int recommendCE = 0;  // the fight power that the player should bring
  std::string paths;    // its turns: places in `AgentMgr::pathList`, joined by "-"

  DESCRIBE(NormalElement, (), region, title, recommendCE, paths)
};

// The agent mode: runs of short fights.
class AgentMgr : public TSingleton<AgentMgr> {
 public:
  enum class Mode { NORMAL, LOOP };

  std::vector<NormalElement> normals;
  std::vector<std::string> pathList;  // each a turn's levels: points of the Agent table, joined by "-"
  Mode curMode = Mode::NORMAL;
  OrderedMap<FightAdditionType, float> fightBuffTotals;  // of the cards that the current run has collected
  // What the player carries from one fight of the run to the next.
  float playerCurhp = 0;
  float playerCurShield = 0;
  float playerMaxShield = 0;

  // Forgets the current run.
  void InitDatas() { fightBuffTotals = {}; }
  float GetFightBuffTotal(FightAdditionType type) const { return fightBuffTotals.ValueOr(type, 0); }

  // The scenes that a run may visit, each once.
  std::vector<std::string> GetScenesNameNormal(int region) const;
  static std::vector<std::string> GetScenesNameLoop();

  DESCRIBE(AgentMgr, (Component), normals, pathList)
};
