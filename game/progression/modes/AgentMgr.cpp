/*
 * Builds agent runs from path strings, answers what the current level demands, and keeps the
 * counters and records that outlast a run. InitAgentMission drops the old run, counts the new one
 * and fills CurAgentMission, from which chapter, difficulty, score and statistics are worked out.
 * The mode has to be set before those steps, because the counting and the choice of paths depend
 * on it. Daily counters are saved as one record through SaveManager; play counts, bests and passed
 * regions are single values in UPlayerUtils.
 */
#include "game/progression/modes/AgentMgr.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/core/TestNeed.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/EnemyDrop.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/agentPlayerArmor.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/AgentEntity.h"
#include "game/data/rows/AgentNpcEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/RankMgr.h"
#include "game/sdk/GameEvents.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/sdk/USDKUtils.h"

namespace {

// Stored values are found by these names, so a renamed key loses touch with what players have.
constexpr const char* kAgentPlaysKey = "Agent_Play_Times";
constexpr const char* kAgentTrialsKey = "Agent_Weapon_Trial_Times";
constexpr const char* kAgentBestScoreKey = "Agent_Loop_Max_Score";
constexpr const char* kAgentBestRoundKey = "Agent_Loop_Max_Round";

// GetMode_Loop counts this many levels for each region before the current one. Difficulty runs on
// evenly only if a region's level ids span just as many.
constexpr int kLevelsPerRegion = 10;

std::string RegionKey(int region) { return Format("Agent_Region_Pass{0}", region); }

template <class Measure>
float SumOverLevels(const AgentMission* mission, Measure measure) {
  float sum = 0;
  if (!mission) return sum;
  for (const AgentTurn& turn : mission->turnList) {
    for (const AgentLevel& level : turn.levelList) sum += measure(level);
  }
  return sum;
}

const AgentNpcEntity* AgentRowOf(NpcType type) {
  const AgentNpcEntity* const row = ConfigManager::Instance().GetAgentNpcEntity(type);
  if (!row) Log::Error("The table AgentNpc has no row for {0}", type);
  return row;
}

}  // namespace

void AgentMgr::OnCreate() {
  EngineNotifications::EnemyDrop.Add(this, [this](const std::string& code, const Vec3&) { EnemyDropGet(code); });
  EngineNotifications::GotServerTime.Add(this, &AgentMgr::GotServerTimeCallback);
}

// ---- Building a run

void AgentMgr::InitAgentMission(Mode mode, int selectRegion) {
  curMode = mode;
  if (mode == Mode::NORMAL) curRegion = selectRegion;
  // Else the run would be measured by a best that no longer counts, and stay off the new week's board.
  if (mode == Mode::LOOP) RankMgr::RenewPeriod(RankMode::AGENT_Normal);
  InitDatas();
  RegisterDailyPlayTimes();
  CurAgentMission = std::make_shared<AgentMission>(AgentMission{GetAgentTurnList()});
  GameController& game = GameController::Instance();
  game.missionType = MissionType::Agent;
  SetPlayerMaxShield(0);
  playerCurHp = PlayerMaxHp();
  SetPlayerCurShield(0);
  if (mode == Mode::NORMAL) UPlayerUtils::Save(kAgentPlaysKey, PlayTimes() + 1);
  if (game.useFirebaseLog) GameEvents::sendGameStart(game.GetMissionLevel());
}

// Health, shields and rewardCode are left alone: InitAgentMission sets the first two anew, and the
// hub may still have to show the last.
void AgentMgr::InitDatas() {
  CurAgentMission = nullptr;
  AgentRewardList.clear();
  AgentCardList.clear();
  fightAddTotalDic = {};
  PlayerState = AgentState::Idle;
  playerRePlayTime = 0;
  downfall = {};
}

std::vector<AgentTurn> AgentMgr::GetAgentTurnList() const {
  const bool isLoop = curMode == Mode::LOOP;
  const std::string& testId = TestNeed::Instance().agentMissionID;
  const AgentEntity* const testRow =
      isLoop && !testId.empty() ? ConfigManager::Instance().GetAgentEntity(testId) : nullptr;

  std::vector<AgentTurn> turns;
  for (const std::string& path : isLoop ? DrawLoopPaths() : PathsOfRegion(curRegion)) {
    // Taken before the turn is added, so the first turn starts at 0 and shorter turns leave gaps.
    // Were kPerTurn 5, the third turn would start at 10, and id 11 would read back in
    // GetAgentCurMission as chapter 3, level 2. A turn longer than kPerTurn would run into the
    // next one's ids.
    int id = static_cast<int>(turns.size()) * AgentLevel::kPerTurn;
    AgentTurn& turn = turns.emplace_back();
    // A test row turns each turn of an endless run into a single level of that row.
    for (const AgentEntity* const row : testRow ? std::vector{testRow} : ParsePath(path)) {
      turn.levelList.push_back({.id = id++, .agentEntity = row});
    }
  }
  return turns;
}

std::vector<std::string> AgentMgr::PathsOfRegion(int region) const {
  const NormalElement* const element = GetNormalElement(region);
  if (!element) return {};
  std::vector<std::string> paths;
  // For "0-3" the turns are pathList[0] and pathList[3]. An index past the end is logged and left
  // out, so later turns move up.
  for (const std::string_view place : SplitViews(element->paths, '-')) {
    const int index = GameUtil::ToInt(place);
    if (index < std::ssize(pathList)) {
      paths.push_back(pathList[index]);
    } else {
      Log::Error("Agent region {0} names the path {1}, which is not in the list", region, index);
    }
  }
  return paths;
}

// Every path comes once before any comes again.
std::vector<std::string> AgentMgr::DrawLoopPaths() const {
  const std::vector<std::string>& source = useTestPath ? testPathList : pathList;
  std::vector<std::string> paths;
  std::vector<std::string> bag;
  // With three paths and seven turns the bag is filled three times, and a path may come twice in a
  // row across a refill. An empty source ends the loop at once, as there is nothing to draw.
  while (!source.empty() && std::ssize(paths) < roundMax_Loop) {
    if (bag.empty()) bag = source;
    paths.push_back(GameUtil::TakeRandom(bag));
  }
  return paths;
}

std::vector<const AgentEntity*> AgentMgr::ParsePath(std::string_view path) {
  std::vector<const AgentEntity*> rows;
  for (const std::string_view point : SplitViews(path, '-')) {
    const std::vector<const AgentEntity*> choice = ConfigManager::Instance().GetAgentEntities(point);
    if (choice.empty()) {
      Log::Error("AGENT Parse Path Error_____{0}", point);
    } else {
      // A point may have several rows; drawing one here lets runs along the same path differ.
      rows.push_back(choice[Random().Index(choice.size())]);
    }
  }
  return rows;
}

// ---- While it runs

void AgentMgr::GetAgentCurMission(int& nowChapter, int& nowLevel) const {
  nowChapter = CurLevelId() / AgentLevel::kPerTurn + 1;
  nowLevel = CurLevelId() % AgentLevel::kPerTurn + 1;
}

int AgentMgr::GetMode_Loop() const {
  // Level id 4 in region 3 of a normal run gives 4 + 2 * 10 = 24.
  return CurLevelId() + (curMode == Mode::NORMAL ? (curRegion - 1) * kLevelsPerRegion : 0);
}

float AgentMgr::Scaled(float basic, float ratio) const {
  // The factor is cubed below: at 10 with ratio 20 it is 1.5, so a basic value of 100 becomes
  // 337.5 and is cut to 337.
  const float growth = static_cast<float>(GetMode_Loop()) / ratio + 1;
  return std::trunc(growth * growth * growth * basic);
}

float AgentMgr::GetNpcHp(NpcType type) const {
  const AgentNpcEntity* const row = AgentRowOf(type);
  return row ? Scaled(row->basicHp, curMode == Mode::LOOP ? AGENT_LOOP_NPC_HP_RATIO : AGENT_NORMAL_NPC_HP_RATIO) : 1;
}

float AgentMgr::GetNpcATK(NpcType type) const {
  const AgentNpcEntity* const row = AgentRowOf(type);
  const float ratio = curMode == Mode::LOOP ? AGENT_LOOP_NPC_ATK_RATIO : AGENT_NORMAL_NPC_ATK_RATIO;
  return row ? Scaled(row->basicDamage, ratio) : 0;
}

float AgentMgr::PlayerMaxHp() { return EquipmentManager::Instance().HitPointsOf(ConstsHelper::AGENT_PLAYER_MAX_HP); }

void AgentMgr::SetPlayerCurShield(float shield) {
  // Set before the notification, so that listeners read the new value. It is not held to the
  // maximum here.
  playerCurShield = shield;
  EngineNotifications::RaiseAgentPlayerArmor();
}

void AgentMgr::SetPlayerMaxShield(float shield) {
  playerMaxShield = shield;
  EngineNotifications::RaiseAgentPlayerArmor();
}

int AgentMgr::GetScore(bool isWin) const {
  const float share = isWin ? ConstsHelper::RATIO_VICTORY : ConstsHelper::RATIO_DEFEATED;
  return ToInt(SumOverLevels(CurAgentMission.get(), std::mem_fn(&AgentLevel::Score)) * share);
}

int AgentMgr::GetStatistics(StatisticsType type) const {
  return ToInt(SumOverLevels(CurAgentMission.get(), [type](const AgentLevel& level) { return level.Statistic(type); }));
}

// ---- Today's counters

void AgentMgr::Load(std::optional<AgentSaveData> stored) {
  if (stored) {
    // A record of an earlier day stands until GotServerTimeCallback compares its time with the
    // current one.
    today = *stored;
  } else {
    BeginDay();
  }
}

void AgentMgr::SaveCount() { SaveManager::Instance().Save(*this); }

PlaysLeft AgentMgr::Left() const {
  return {.free = std::max(ConstsHelper::HD_AgentNormalCount_Free - today.agentFreeCount, 0),
          .forVideo = std::max(ConstsHelper::HD_AgentNormalCount_AD - today.agentADCount, 0)};
}

// Free runs are used up before those for a video. With limits of 2 and 3, runs 1 and 2 count as
// free, 3 to 5 as video, and a sixth leaves both counters alone. Nothing here refuses a run, so a
// caller has to ask Left beforehand.
void AgentMgr::RegisterDailyPlayTimes() {
  if (curMode != Mode::NORMAL) return;
  if (today.agentFreeCount < ConstsHelper::HD_AgentNormalCount_Free) {
    ++today.agentFreeCount;
  } else if (today.agentADCount < ConstsHelper::HD_AgentNormalCount_AD) {
    ++today.agentADCount;
  } else {
    return;
  }
  SaveCount();
}

void AgentMgr::GotServerTimeCallback() {
  if (TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), today.firstLoginTimeForDay)) BeginDay();
}

void AgentMgr::BeginDay() {
  // The whole record is replaced, so ShowPanelTime starts over too.
  today = {.firstLoginTimeForDay = TimeMgr::Instance().NowTime()};
  SaveCount();
}

// ---- Records

int AgentMgr::PlayTimes() { return UPlayerUtils::GetInt(kAgentPlaysKey); }

int AgentMgr::WeaponTrialTimes() { return UPlayerUtils::GetInt(kAgentTrialsKey); }

void AgentMgr::CountWeaponTrial() { UPlayerUtils::Save(kAgentTrialsKey, WeaponTrialTimes() + 1); }

int AgentMgr::MaxScoreLoop() { return UPlayerUtils::GetInt(kAgentBestScoreKey); }

int AgentMgr::MaxRoundLoop() { return UPlayerUtils::GetInt(kAgentBestRoundKey); }

// Overwrites without comparing, as SetMaxRoundLoop does, so the caller has to know that it is a
// new best.
void AgentMgr::SetMaxScoreLoop(int score) {
  UPlayerUtils::Save(kAgentBestScoreKey, score);
  DebugUtil::Log("Set MaxScore Loop:{0}", score);
}

void AgentMgr::SetMaxRoundLoop(int round) {
  UPlayerUtils::Save(kAgentBestRoundKey, round);
  DebugUtil::Log("Set MaxRound Loop:{0}", round);
}

void AgentMgr::UploadScore(int score, Mode mode, std::function<void()> callback) {
  if (!USDKUtils::UCommon::IsHaveInternet()) return;
  const RankMode board = mode == Mode::LOOP ? RankMode::AGENT_Normal : RankMode::NONE;
  // The completion ignores whatever it is passed, so the callback runs on any outcome that
  // SetRanks reports.
  RankMgr::SetRanks(board, static_cast<float>(score), 0, RankMgr::GetUserInfo(),
                    [score, mode, callback = std::move(callback)](auto&&...) {
                      if (callback) callback();
                      Log::Info("AgentUploadScoreComplete______模式:{0} 分数:{1}", mode, score);
                    });
}

// ---- Regions

const NormalElement* AgentMgr::GetNormalElement(int region) const {
  const auto element = std::ranges::find(normals, region, &NormalElement::region);
  return element == normals.end() ? nullptr : &*element;
}

int AgentMgr::GetMaxUnlockRegion() const {
  int unlocked = 1;
  for (const NormalElement& element : normals) {
    // Stops at the first region not passed, so normals has to be in ascending order: with 1 and 2
    // passed and 3 not, the answer is 3, whatever is stored for 4.
    if (!CheckRegionPass(element.region)) break;
    unlocked = std::min(ConstsHelper::AGENT_NORMAL_MAX_REGION, element.region + 1);
  }
  return unlocked;
}

bool AgentMgr::CheckRegionPass(int region) { return UPlayerUtils::GetInt(RegionKey(region)) == 1; }

void AgentMgr::RegisterRegionPass(int region) { UPlayerUtils::Save(RegionKey(region), 1); }

std::vector<std::string> AgentMgr::GetScenesNameNormal(int region) const {
  std::vector<std::string> scenes;
  for (const std::string& path : PathsOfRegion(region)) {
    for (const std::string_view point : SplitViews(path, '-')) {
      // All rows of a point count, because ParsePath draws one of them only when the run is built.
      for (const AgentEntity* const row : ConfigManager::Instance().GetAgentEntities(point)) {
        GameUtil::AddDistinct(scenes, row->scene);
      }
    }
  }
  return scenes;
}

std::vector<std::string> AgentMgr::GetScenesNameLoop() {
  // Taken from the whole table, since an endless run draws its paths only as it starts.
  return GameUtil::Distinct(ConfigManager::Instance().lstAgentEntity, &AgentEntity::scene);
}
