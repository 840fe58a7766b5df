#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/progression/modes/AIEvolution.h"
#include "game/progression/modes/Duellist.h"
#include "game/progression/modes/Player.h"
#include "game/progression/modes/PvpCamp.h"
#include "game/progression/modes/PvpMode.h"

struct CommonRankData;
struct CommonRankItem;
struct CountryEntity;
struct PvpAIEntity;
struct PvpEntity;
struct PvpRankEntity;

// What the two kinds of match keep between matches, all of it in the preferences, and the search that sets a match up.
// Nobody plays over a network: opponents are played by the game, under names from the board or made-up ones.
class PvpMgr : public TSingleton<PvpMgr> {
 public:
  using Callback = std::function<void()>;

  static constexpr int PvpSoloEnemyNum = 1;
  static constexpr int PvpMultiEnemyNum = 4;
  static constexpr const char* kStandInWeapon = "109";  // of a player, until a match gives him his own

  bool offLine = false;  // reads no board: all opponents are generated
  // The others of the current match. In a team match the first four are enemies, the last three allies.
  std::vector<Player> pvpPlayerList;
  AIEvolution evolution;
  std::vector<Duellist> duellists;
  bool limitPvpStartGame = false;      // a matching window is open, and a ticket is at stake
  PvpMode curPvpMode = PvpMode::None;  // of the latest search

  // ---- Scores, tiers and counters

  static int GetScore(PvpMode mode);
  static void SetScore(int score, PvpMode mode);  // never below 0
  static int GetLevel(PvpMode mode);
  static const PvpRankEntity* GetPvpRankEntity(PvpMode mode);
  // Sends the stored score, changed by `value`. It is stored, and the callback runs, only when the board has taken it.
  static void UploadScore(int value, PvpMode mode, Callback callback = {});

  // A season's best, for which a reward is still owed.
  static int GetHeightScore();
  static void SetHeightScore(int score);
  static int HeightLevelCurrent();

  static int PvpEnterCount();
  static void SetPvpEnterCount(int count);
  static int PvpRepeatWinCount();
  static void SetPvpRepeatWinCount(int count);
  static int PvpRepeatFailCount();
  static void SetPvpRepeatFailCount(int count);
  static int GetPvpWinCountPeriod(PvpMode mode);
  static void SetPvpWinCountPeriod(PvpMode mode, int count);
  static int GetPvpEnterCountPeriod(PvpMode mode);
  static void SetPvpEnterCountPeriod(PvpMode mode, int count);

  static bool CheckLevelUpReward(PvpMode mode, int level);
  static void SetLevelUpReward(PvpMode mode, int level, bool taken);
  static void ClearLevelUpRewardRecord(PvpMode mode);
  static void ClearLevelUpRewardRecord();

  // For developers: they log the counters.
  static void GetPvpCount();
  static void GetRepeatResult();

  // ---- The search: PvpMgrSearch.cpp

  // The caller has paid a ticket. Opens the matching window; `start` runs once opponents and map are chosen.
  void StartGame(PvpMode mode, Callback start);
  // Closes the matching window and gives the ticket back, once. The second also tells the player that it failed.
  void CancelSearch();
  void FailSearch();
  // For a match that begins without a search: makes up `pvpPlayerList` and sets `curPvpMode`.
  void GenerateOpponents(PvpMode mode);

  // Who he is goes by his name, so that one knows him again.
  const Duellist& DuellistOf(const std::string& nickname) const;

  static std::vector<Player> InitVirtualPlayers(int num, int level);
  // One for each of the others; none when the player's tier has no row.
  static std::vector<int> InitOthersLevel(PvpMode mode);
  static std::string GetVirtualPlayerWeapon(PvpMode mode, PvpCamp camp, int level);
  static std::string GetVirtualPlayerWeapon(const PvpAIEntity* row, bool evoluteAI);
  static std::vector<const EquipmentEntity*> GetVirtualPlayerEquip(PvpMode mode, PvpCamp camp, int level);
  bool CheckEvolute(PvpCamp camp) const;
  PvpAIEntity EvoluteAI(const PvpAIEntity& row) const;

  // Null when no map of the mode is open and ready.
  static const PvpEntity* GetPvpEntityRandomByMaxRegion(int maxRegion, PvpMode mode);
  static bool CheckPvpAssetsReady(const PvpEntity& map);
  static std::vector<std::string> GetScenesName();

  // ---- Names and countries

  // Whether it has the platform's form, "name*country".
  static bool CheckPlayerNameAblePrase(std::string_view nickname);
  static std::string GetNameReal(const Player& player);
  std::string GetPlayerCountry(const Player& player);
  // Drawn at the first question, and the same until the game ends.
  const CountryEntity* GetCountryId(const std::string& uid);
  // As `RankMgr::ParsePlayer`, but of no board.
  static Player ParseRealPlayer(const CommonRankItem& row, bool isSelf);

 private:
  void GetFightList(int search, const Callback& start);
  std::vector<Player> OthersOnBoard(const CommonRankData& board) const;
  void SetUpMatch(std::vector<Player> candidates, const Callback& start);
  bool ChooseOpponents(std::vector<Player> candidates);
  bool WasMetOfLate(const Player& player) const;
  Player TakeOneNotMet(std::vector<Player>& candidates);

  std::vector<const Duellist*> met;  // of late
  int searches = 0;                  // tells the reply that is awaited from those to searches that were given up
  OrderedMap<std::string, const CountryEntity*> playerCountryIdDic;

  DESCRIBE(PvpMgr, (Component), offLine, evolution, duellists)
};
