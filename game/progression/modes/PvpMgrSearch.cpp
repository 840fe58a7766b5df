/*
 * Finds opponents and a map for a match. StartGame opens the matching window, whose timeAction
 * calls GetFightList; the board's reply goes through OthersOnBoard to SetUpMatch, which picks a
 * map, has ChooseOpponents fill pvpPlayerList, and then starts the match or fails the search. All
 * these steps read the mode from curPvpMode, so it has to be set first. limitPvpStartGame must be
 * true while a reply is awaited, or the reply is dropped, and it also decides whether a ticket is
 * given back. DuellistOf ties a name to a look, and `met` keeps recent looks from returning too
 * soon.
 */
#include <algorithm>
#include <functional>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/CountryEntity.h"
#include "game/data/rows/PvpAIEntity.h"
#include "game/data/rows/PvpEntity.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/modes/RankMgr.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PvpMatchingWindow.h"
#include "game/ui/records/PvpMatchingWindowItem.h"

namespace {

// Up to this tier a first match, and one after two losses, brings the weakest opponents.
constexpr int kLastSparedTier = 15;
constexpr int kLossesToBeSpared = 2;

// Solo has one opponent; a team match has 2 * 4 - 1 = 7 others, four enemies and three allies, as
// the player fills the eighth place.
int OthersInMatch(PvpMode mode) {
  return mode == PvpMode::Solo ? PvpMgr::PvpSoloEnemyNum : 2 * PvpMgr::PvpMultiEnemyNum - 1;
}

// Works in steps of 5. An own score of 200 and a draw of 3 give 215. An own score of 3 and a draw
// of -2 would give -7, so the random floor, say 20, is taken instead, and beginners don't all meet
// the same low score.
int ScoreNear(int own) {
  const int least = 5 * GameUtil::GetRandom(0, 11);
  return std::max(least, own + 5 * GameUtil::GetRandom(-10, 11));
}

}  // namespace

void PvpMgr::StartGame(PvpMode mode, Callback start) {
  curPvpMode = mode;
  const auto item = std::make_shared<PvpMatchingWindowItem>();
  // The number is taken when the action is made, not when it runs. A later StartGame raises
  // `searches`, and a reply to this search then no longer matches.
  item->timeAction = [self = Ref(this), search = ++searches, start = std::move(start)] {
    if (self) self->GetFightList(search, start);
  };
  FairyUIManager::Instance().ShowPanelNew(PanelName::PvpMatchingWindow, item);
}

void PvpMgr::CancelSearch() {
  // The flag is cleared as it is read, so a second call gives no second ticket. After SetUpMatch
  // has cleared it, nothing is given back at all.
  if (std::exchange(limitPvpStartGame, false)) {
    ItemManager::Instance().AddItem(ItemType::Ticket, ConstsHelper::Pvp_NeedTicket);
  }
  FairyUIManager::Instance().HidePanelNew(PanelName::PvpMatchingWindow);
}

void PvpMgr::FailSearch() {
  CancelSearch();
  DebugUtil::LogWarning("匹配失败");
  FairyUIManager::UPController(FairyUIManager::Instance().Layer(GComNodeType::FrontTips),
                               FairyUIBase::TranslateText("server_connect_fail"));
}

// Without candidates everyone is made up. No map is chosen here and no counter is raised.
void PvpMgr::GenerateOpponents(PvpMode mode) {
  curPvpMode = mode;
  ChooseOpponents({});
}

// A board that can't be read leaves the search to run into its time limit.
void PvpMgr::GetFightList(int search, const Callback& start) {
  if (offLine) return SetUpMatch({}, start);
  const auto onReply = [self = Ref(this), search, start](const CommonRankData& board, RankMode mode) {
    // The reply may come after this object is gone, after the search was cancelled, or after a
    // newer one began; each of these drops it, as does a board without the player's own rank.
    if (!self || !self->limitPvpStartGame || self->searches != search || !board.myRank) return;
    RankMgr::UpdatePeriodMsg(mode, board);
    self->SetUpMatch(self->OthersOnBoard(board), start);
  };
  RankMgr::GetRanks(RankMgr::GetRankMode(curPvpMode), onReply);
}

// The player's own row gives his score instead.
std::vector<Player> PvpMgr::OthersOnBoard(const CommonRankData& board) const {
  const std::string uid = QZSDKManager::Instance().UID();
  std::vector<Player> others;
  for (auto row = board.ranks.rbegin(); row != board.ranks.rend(); ++row) {
    if (row->uid == uid) {
      // Has to happen before ChooseOpponents, which takes the tier and the scores of the others
      // from the stored score. It does, since this list is built before SetUpMatch is entered.
      SetScore(ToInt(row->score), curPvpMode);
    } else {
      others.push_back(RankMgr::ParsePlayer(*row, RankMgr::GetRankMode(curPvpMode), false));
    }
  }
  return others;
}

// Either everything is ready and the match starts, or FailSearch returns the ticket. The map is
// looked for first, so pvpPlayerList is left alone when there is none.
void PvpMgr::SetUpMatch(std::vector<Player> candidates, const Callback& start) {
  // A copy, so that the counters below go to this match's mode even if `start` changes curPvpMode.
  const PvpMode mode = curPvpMode;
  const PvpEntity* const map = GetPvpEntityRandomByMaxRegion(CampaignRoute::FarthestChapter(), mode);
  if (!map || !ChooseOpponents(std::move(candidates))) return FailSearch();

  DebugUtil::Log("匹配成功");
  GameController::Instance().SetCurPvpEntity(map);
  // From here on the ticket is spent: a CancelSearch that comes later finds the flag cleared and
  // returns nothing.
  limitPvpStartGame = false;
  FairyUIManager::Instance().HidePanelNew(PanelName::PvpMatchingWindow);
  if (start) start();
  // Counted after ChooseOpponents, which recognises a first match by a count of 0.
  SetPvpEnterCount(PvpEnterCount() + 1);
  SetPvpEnterCountPeriod(mode, GetPvpEnterCountPeriod(mode) + 1);
}

// Those from the board keep their names and flags, but are made a match for the player. Allies are armed as enemies
// are.
bool PvpMgr::ChooseOpponents(std::vector<Player> candidates) {
  const std::vector<int> levels = InitOthersLevel(curPvpMode);
  // Checked before the list is cleared, so a failure leaves the previous opponents in place.
  if (levels.empty()) return false;

  GameUtil::ShuffleNew(candidates);
  pvpPlayerList.clear();
  while (pvpPlayerList.size() < levels.size()) pvpPlayerList.push_back(TakeOneNotMet(candidates));
  // Players from the board were taken first and made-up ones last. Mixing them again spreads both
  // over the places of enemies and allies.
  GameUtil::ShuffleNew(pvpPlayerList);

  const int ownScore = GetScore(curPvpMode);
  for (size_t index = 0; index < levels.size(); ++index) {
    Player& player = pvpPlayerList[index];
    // The level comes before the weapon and the equipment, which are looked up by it.
    player.level = levels[index];
    player.score = ScoreNear(ownScore);
    player.weapon = GetVirtualPlayerWeapon(curPvpMode, PvpCamp::Enemy, player.level);
    player.equipEntityList = GetVirtualPlayerEquip(curPvpMode, PvpCamp::Enemy, player.level);
  }
  return true;
}

// A name listed in `names` finds its owner; any other is hashed to a place in the list, so a hash
// of 17 among 5 duellists gives index 2. The list must not be empty. The same name gives the same
// look within one run of the game, but std::hash doesn't promise it for the next.
const Duellist& PvpMgr::DuellistOf(const std::string& nickname) const {
  const auto known = std::ranges::find_if(duellists, [&nickname](const Duellist& one) {
    return std::ranges::count(SplitViews(one.names, ','), nickname) > 0;
  });
  return known != duellists.end() ? *known : duellists.at(std::hash<std::string>()(nickname) % duellists.size());
}

bool PvpMgr::WasMetOfLate(const Player& player) const {
  // Compares addresses, not contents. `duellists` must not be refilled or resized while `met`
  // points into it.
  return std::ranges::count(met, &DuellistOf(player.nickname)) > 0;
}

// In one match no two look alike, nor do the opponents of some duels running. Only when the board has nobody else left
// one is made up.
Player PvpMgr::TakeOneNotMet(std::vector<Player>& candidates) {
  auto next = std::ranges::find_if_not(candidates, [this](const Player& one) { return WasMetOfLate(one); });
  // When all candidates left have been met of late, the first is taken all the same, so a look can
  // return. Inventing starts only once the list is empty.
  if (next == candidates.end()) next = candidates.begin();
  Player player;
  if (next != candidates.end()) {
    player = std::move(*next);
    candidates.erase(next);
  } else {
    // Draws until a look is free. As `met` holds at most half of the duellists, there is one to be
    // found.
    do player = InitVirtualPlayers(1, 1).front();
    while (WasMetOfLate(player));
  }
  met.push_back(&DuellistOf(player.nickname));
  // Forgets the oldest. With 16 duellists the latest 8 are remembered, enough to cover the 7
  // others of a team match.
  if (met.size() > duellists.size() / 2) met.erase(met.begin());
  return player;
}

// A negative number gives an empty list. When ChooseOpponents is the user, level, score and weapon
// are only provisional and are replaced there.
std::vector<Player> PvpMgr::InitVirtualPlayers(int num, int level) {
  std::vector<Player> players(std::max(num, 0));
  for (Player& player : players) {
    player.uid = Player::kNoUid;
    player.nickname = RankMgr::GetNameRandom();
    player.weapon = kStandInWeapon;
    player.score = ConfigManager::Instance().GetPvpScoreRandom(level);
    player.level = level;
    const CountryEntity* const country = FairyUIManager::Instance().GetRandomCountry();
    player.country = country ? country->id : "0";
  }
  return players;
}

std::vector<int> PvpMgr::InitOthersLevel(PvpMode mode) {
  const PvpRankEntity* const tier = GetPvpRankEntity(mode);
  if (!tier) return {};

  std::vector<int> offered;
  std::vector<int> weights;
  // An entry is a level and its weight: "3,70|4,30" offers level 3 with weight 70 and level 4 with
  // 30. An entry without a weight gets 0.
  for (const std::string_view entry : SplitViews(mode == PvpMode::Solo ? tier->aiSolo : tier->aiMulti, '|')) {
    const auto parts = SplitViews(entry, ',');
    offered.push_back(GameUtil::ToInt(parts[0]));
    weights.push_back(parts.size() > 1 ? GameUtil::ToInt(parts[1]) : 0);
  }

  const bool isSpared =
      tier->level <= kLastSparedTier && (PvpEnterCount() == 0 || PvpRepeatFailCount() >= kLossesToBeSpared);
  std::vector<int> levels(OthersInMatch(mode));
  // Each of the others draws a level for himself, but a spared player meets the first entry
  // throughout, so the weakest level has to be listed first.
  for (int& level : levels) level = offered[isSpared ? 0 : GameUtil::Odds(weights)];
  return levels;
}

std::string PvpMgr::GetVirtualPlayerWeapon(PvpMode mode, PvpCamp camp, int level) {
  return GetVirtualPlayerWeapon(ConfigManager::Instance().GetPvpAIEntity(mode, camp, level), false);
}

std::string PvpMgr::GetVirtualPlayerWeapon(const PvpAIEntity* row, bool evoluteAI) {
  if (!row) return "101";
  const std::vector<std::string> weapons = Split(row->weapons, ',');
  // An evolved opponent gets the last weapon of the row, so the order in the table matters; the
  // others get any of them.
  return evoluteAI ? weapons.back() : weapons[Random().Index(weapons.size())];
}

std::vector<const EquipmentEntity*> PvpMgr::GetVirtualPlayerEquip(PvpMode mode, PvpCamp camp, int level) {
  const PvpAIEntity* const row = ConfigManager::Instance().GetPvpAIEntity(mode, camp, level);
  return row ? EquipmentManager::GetRandomSuit(row->equip) : EquipmentList();
}

bool PvpMgr::CheckEvolute(PvpCamp camp) const {
  return GameUtil::GetRandom(0, 100) < (camp == PvpCamp::Allied ? evolution.alliedOdds : evolution.enemyOdds);
}

// Changes a copy, so the config row stays as it is. Only the timing and the striking back come
// from the drawn attribute; weapons and equipment remain those of the row.
PvpAIEntity PvpMgr::EvoluteAI(const PvpAIEntity& row) const {
  PvpAIEntity evolved = row;
  if (evolution.attributeList.empty()) return evolved;
  const AIEvolution::Attribute& temper = evolution.attributeList[Random().Index(evolution.attributeList.size())];
  evolved.seekDurationMin = temper.seekDurationMin;
  evolved.seekDurationMax = temper.seekDurationMax;
  evolved.reSeekDurationMin = temper.reSeekDurationMin;
  evolved.reSeekDurationMax = temper.reSeekDurationMax;
  evolved.atkInterval = temper.atkInterval;
  evolved.strikeBackOdds = temper.strikeBackOdds;
  evolved.strikeBackInterval = temper.strikeBackInterval;
  return evolved;
}

// The maps stay in the config table, and the pointer returned leads into it.
const PvpEntity* PvpMgr::GetPvpEntityRandomByMaxRegion(int maxRegion, PvpMode mode) {
  std::vector<const PvpEntity*> maps;
  for (const PvpEntity& map : ConfigManager::Instance().lstPvpEntity) {
    const bool isOpen = map.region <= std::min(maxRegion, ConstsHelper::MaxChapterCount);
    if (isOpen && map.mode == static_cast<int>(mode) && CheckPvpAssetsReady(map)) maps.push_back(&map);
  }
  // No two matches in a row look the same.
  const PvpEntity* const last = GameController::Instance().CurPvpEntity();
  const auto isElsewhere = [last](const PvpEntity* map) { return !last || map->prefab != last->prefab; };
  // The last map's look is left out only if another remains; a player with a single look open gets
  // it again instead of no match. Without a last map nothing is left out.
  if (std::ranges::any_of(maps, isElsewhere)) std::erase_if(maps, std::not_fn(isElsewhere));
  return maps.empty() ? nullptr : maps[Random().Index(maps.size())];
}

bool PvpMgr::CheckPvpAssetsReady(const PvpEntity& map) { return BundlesManager::Instance().CheckSceneReady(map.scene); }

std::vector<std::string> PvpMgr::GetScenesName() {
  return GameUtil::Distinct(ConfigManager::Instance().lstPvpEntity, &PvpEntity::scene);
}
