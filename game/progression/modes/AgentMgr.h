#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/data/NpcType.h"
#include "game/progression/CardEntity.h"
#include "game/progression/GetRewardItem.h"
#include "game/progression/modes/AgentMission.h"
#include "game/progression/modes/AgentRewardEntity.h"
#include "game/progression/modes/IAgentPlayer.h"
#include "game/progression/modes/PlaysLeft.h"

// Where the player stands in the run, for the windows that may lead out of it.
NAMED_ENUM(AgentState, None = -1, Idle, Fail, Victory);

// A region of the normal agent run.
struct NormalElement {
  int region = 0;
  std::string title;
  int recommendCE = 0;  // the fight power that the player should bring
  std::string paths;    // its turns: places in `AgentMgr::pathList`, joined by "-"

  DESCRIBE(NormalElement, (), region, title, recommendCE, paths)
};

// The saved record of `AgentMgr`: today's counters.
struct AgentSaveData {
  int agentFreeCount = 0;  // normal runs begun for nothing
  int agentADCount = 0;    // and for a video
  DateTime firstLoginTimeForDay;
  int ShowPanelTime = 0;  // how often the hub has offered the launcher

  DESCRIBE(AgentSaveData, (), agentFreeCount, agentADCount, firstLoginTimeForDay, ShowPanelTime)
};

// Who has brought the player down, if it was a person.
struct Downfall {
  NpcType by = NpcType::None;
  int feet = 0;  // from him
};

// The agent mode: runs of short fights. It holds all that a run carries from one fight to the next, and what lasts
// between runs. A run itself is never saved; its loot is paid as it falls.
//
// The run and the records are in AgentMgr.cpp, loot in AgentMgrRewards.cpp, cards in AgentMgrCards.cpp.
class AgentMgr : public TSingleton<AgentMgr>, public SaveAble<AgentSaveData> {
 public:
  // Through one region's turns, or through turns drawn at random until the player falls.
  NAMED_MEMBER_ENUM(Mode, NORMAL, LOOP);
  using StatisticsType = AgentStatisticsType;
  using Rewards = std::vector<AgentRewardEntity>;
  using Cards = std::vector<std::shared_ptr<CardEntity>>;

  static constexpr int kRewardCount = 8;  // the first so many kills of a level draw on its pool

  // ---- Authored

  std::vector<NormalElement> normals;
  std::vector<std::string> pathList;      // each a turn's levels: points of the Agent table, joined by "-"
  std::vector<std::string> testPathList;  // in its place for endless runs, with `useTestPath`
  bool useTestPath = true;
  int roundMax_Loop = 100;  // the turns of an endless run
  // After so many levels an enemy has eight times his row's hit points, or attack.
  float AGENT_NORMAL_NPC_HP_RATIO = 20;
  float AGENT_LOOP_NPC_HP_RATIO = 20;
  float AGENT_NORMAL_NPC_ATK_RATIO = 15;
  float AGENT_LOOP_NPC_ATK_RATIO = 15;

  // ---- The run

  Mode curMode = Mode::NORMAL;
  int curRegion = 1;                              // of the current or the last normal run
  std::shared_ptr<AgentMission> CurAgentMission;  // null between runs
  Rewards AgentRewardList;
  Cards AgentCardList;
  OrderedMap<FightAdditionType, float> fightAddTotalDic;
  AgentState PlayerState = AgentState::Idle;
  Ref<IAgentPlayer> player;  // each level's enters himself
  float playerCurHp = 0;
  int playerRePlayTime = 0;  // the revives that he has used
  Downfall downfall;
  std::string rewardCode;  // what the last run brought, until the hub has shown it
  std::vector<int> RewardPool;

  void OnCreate() override;

  // Starts a run, and counts it. The caller then loads the scene.
  void InitAgentMission(Mode mode, int selectRegion);
  // Forgets the current run.
  void InitDatas();
  std::vector<AgentTurn> GetAgentTurnList() const;
  // One row for each point. A point without rows is logged and left out.
  static std::vector<const AgentEntity*> ParsePath(std::string_view path);

  // Null without a run, and when it is complete. The queries below then answer for a run's first level.
  AgentLevel* CurLevel() const { return CurAgentMission ? CurAgentMission->GetCurLevel() : nullptr; }
  // The turn, and the level within it; both from 1.
  void GetAgentCurMission(int& nowChapter, int& nowLevel) const;
  // How far he has come, from 0. Each region counts on from the one before.
  int GetMode_Loop() const;
  // Of an enemy in the current level. A kind without a row is logged, and as weak as can be.
  float GetNpcHp(NpcType type) const;
  float GetNpcATK(NpcType type) const;

  // With what he wears.
  static float PlayerMaxHp();
  float PlayerCurShield() const { return playerCurShield; }
  float PlayerMaxShield() const { return playerMaxShield; }
  // Each raises `agentPlayerArmor`.
  void SetPlayerCurShield(float shield);
  void SetPlayerMaxShield(float shield);

  // Both over the whole run; 0 without one.
  int GetScore(bool isWin) const;
  int GetStatistics(StatisticsType type) const;

  // ---- Loot

  // As a level begins: shares its budget out among its first kills.
  void RefreshPool();
  // The reward code of what the next one to die drops. `EnemyDrop` then pays and lists it.
  std::string AgentDropCount(bool isBoss) const;
  // Diamonds, tokens and coins, each summed; then the extras.
  Rewards ReturnAllRewardList() const;
  // The player leaves the run: its list becomes `rewardCode`.
  void CollectReward();
  // Diamonds, tokens, coins; within each the largest first.
  static Rewards SortRewardList(Rewards list);
  // Pays and lists the air drop's treasure.
  std::vector<GetRewardItem> GetBoxTreasureReward();

  // ---- Cards

  // Adds a copy to the run. A trial that it holds already is renewed.
  void CollectCard(const std::shared_ptr<CardEntity>& card);
  // Lets the new cards act that act once, and sums up all others anew.
  void HandleCard2Bag();
  // A factor for the cards that lower the enemies' damage or hit points, else a sum; 0 without such a card.
  float GetFightBuffTotal(FightAdditionType type) const { return fightAddTotalDic.ValueOr(type, 0); }
  // After a hit that he survives, and after one that he would not: spends the cards that wait for it.
  void TryRestoreHpHurt();
  bool TryRestoreHpDie();
  // The last that was taken; null for none.
  std::shared_ptr<WeaponTrial> GetWeaponTrial() const;
  int GetCardCollectedAmount(FightAdditionType type, CardQuality quality) const;
  // Whether this level's hand is owed a purple card.
  bool CheckCardInterval() const;
  // Gold, purple, blue.
  Cards SortAgentCardList() const;

  // ---- Between runs

  // Whoever changes it calls `SaveCount`.
  AgentSaveData today;

  AgentSaveData Save() const override { return today; }
  void Load(std::optional<AgentSaveData> stored) override;
  void SaveCount();
  PlaysLeft Left() const;  // of normal runs

  // Normal runs ever begun, and weapons ever borrowed.
  static int PlayTimes();
  static int WeaponTrialTimes();
  // The records of endless runs: the score, and the levels reached.
  static int MaxScoreLoop();
  static int MaxRoundLoop();
  static void SetMaxScoreLoop(int score);
  static void SetMaxRoundLoop(int round);
  // Without a network nothing happens, and the callback never runs.
  static void UploadScore(int score, Mode mode, std::function<void()> callback = {});

  // Null for an unknown region.
  const NormalElement* GetNormalElement(int region) const;
  int GetAgentRegionMin() const { return normals.empty() ? 0 : normals.front().region; }
  int GetAgentRegionMax() const { return normals.empty() ? 0 : normals.back().region; }
  int GetMaxUnlockRegion() const;
  static bool CheckRegionPass(int region);
  static void RegisterRegionPass(int region);

  // The scenes that a run may visit, each once.
  std::vector<std::string> GetScenesNameNormal(int region) const;
  static std::vector<std::string> GetScenesNameLoop();

 private:
  // AgentMgr.cpp
  void RegisterDailyPlayTimes();
  void GotServerTimeCallback();
  void BeginDay();
  static void CountWeaponTrial();
  std::vector<std::string> PathsOfRegion(int region) const;
  std::vector<std::string> DrawLoopPaths() const;
  int CurLevelId() const { return CurLevel() ? CurLevel()->id : 0; }
  float Scaled(float basic, float ratio) const;

  // AgentMgrRewards.cpp
  AgentRewardEntity DrawDrop() const;
  void EnemyDropGet(const std::string& code);
  void Pay(const AgentRewardEntity& reward);

  // AgentMgrCards.cpp
  std::vector<FightAddition*> FightCards() const;
  void Apply(FightAddition& card);
  void AddToTotal(const FightAddition& card);
  void HealBy(const FightAddition& card) const;
  AgentRewardEntity GetGoldboxReward() const;

  float playerCurShield = 0;
  float playerMaxShield = 0;

  DESCRIBE(AgentMgr, (Component), normals, pathList, testPathList, useTestPath, roundMax_Loop,
           AGENT_NORMAL_NPC_HP_RATIO, AGENT_LOOP_NPC_HP_RATIO, AGENT_NORMAL_NPC_ATK_RATIO, AGENT_LOOP_NPC_ATK_RATIO)
};
