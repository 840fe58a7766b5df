/*
 * Runs the team match from spawning to the applause for the best player. On each frame the clock
 * runs first, then the talk, the participants' logic and the revivals, and last the check for the
 * end. A death goes through `PlayerDieCallback`, which gives the other side its point and puts the
 * dead one into `deadList`, from where `DoRelive` brings him back. The killer's personal count is
 * booked separately, and `AnnounceKill` then rebuilds the standings. Each side draws its places
 * from a queue of free points, to which `Relive` returns the old point before it takes another.
 */
#include "game/modes/pvp/match/PvpMultiCtrl.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "engine/base/Random.h"
#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameUtil.h"
#include "game/modes/pvp/match/BornPoint.h"
#include "game/modes/pvp/match/PvpMultiVirtualPlayerCtrl.h"
#include "game/modes/pvp/match/PvpPlayerCtrl.h"
#include "game/modes/pvp/match/PvpScoreInfoPanel.h"
#include "game/modes/pvp/match/Spectator.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/PvpTabWindow.h"

namespace {

constexpr float kOvertimeSeconds = 10;
constexpr float kReliveSeconds = 5;
// Counts as part of the wait for the revival, because the fall doesn't stop the countdown in
// `deadList`.
constexpr float kSecondsOfOwnFall = 1.5f;  // of them
constexpr float kPaceOfOwnFall = 0.6f;
constexpr float kSecondsToMakeGood = 3;  // a kill by which one side leads
constexpr float kSecondsUntilTheBest = 0.6f;
constexpr float kLastPart = 30;  // seconds, at which a mate tells how it stands
constexpr int kPlayerIsTargetOneIn = 4;
constexpr float kFirstSeconds = 10;
constexpr int kTestKillsOfWinner = 20;
constexpr int kTestKillsOfLoser = 10;

// A point without a `BornPoint` gives an empty list, and so counts as one that has no view of the
// mates.
std::vector<Ref<SceneObject>> MatesPointsOf(const Ref<SceneObject>& point) {
  const BornPoint* const own = point->Find<BornPoint>();
  return own ? own->matesPoints : std::vector<Ref<SceneObject>>();
}

bool OverlooksMates(const Ref<SceneObject>& point) { return !MatesPointsOf(point).empty(); }

}  // namespace

// ---- Setting up

void PvpMultiCtrl::OnCreate() {
  Instance = this;
  PvpMatchCtrl::OnCreate();
  // Only the enemies' list needs the check: after a swap it is the player's, and without such a
  // point he would have no view of his mates. This has to be settled before `InitPlayers` copies
  // the lists.
  const bool isChoice = std::ranges::any_of(enemyBornPointList, OverlooksMates);
  if (isChoice && Random().Range(0, 2) == 0) std::swap(enemyBornPointList, alliedBornPointList);
}

void PvpMultiCtrl::InitPlayers() {
  // Shuffled copies serve as the queues of free points, so the full lists stay as they are.
  enemyUnusedPointList = GameUtil::Shuffle(enemyBornPointList);
  alliedUnusedPointList = GameUtil::Shuffle(alliedBornPointList);
  // The player comes first, since the mates' points are chosen by what `selfCtrl->CurBornPoint`
  // overlooks.
  InitSelf();
  // The front of the list makes up the enemy side and the rest the allied one, each numbered from
  // 0. With four enemies, index 3 is enemy 3 and index 5 is ally 1.
  for (int index = 0; Player & other : PvpMgr::Instance().pvpPlayerList) {
    const bool isEnemy = index < PvpMgr::PvpMultiEnemyNum;
    InitOther(other, isEnemy ? PvpCamp::Enemy : PvpCamp::Allied, isEnemy ? index : index - PvpMgr::PvpMultiEnemyNum);
    ++index;
  }
  *standings = Standings();
}

void PvpMultiCtrl::InitSelf() {
  // Also runs at each revival. `SpawnSelf` makes a new player, so the lent scope and the death
  // callback have to be set up again on him.
  SpawnSelf(TakeBornPoint(PvpCamp::Allied, /*isPlayer=*/true));
  selfCtrl->PlayerCameraCtrl()->LendScope(lentScope);
  selfCtrl->OnDie.Add(this, &PvpMultiCtrl::SelfDieCallback);
}

// The first of each side may turn out better than his level.
void PvpMultiCtrl::InitOther(Player& other, PvpCamp camp, int number) {
  const PvpAIEntity* const usual = RowOf(other, camp);
  if (!usual) return;
  const PvpMgr& pvp = PvpMgr::Instance();
  // A copy, so that an improvement stays with this participant and doesn't change the table's row
  // for others of his level.
  PvpAIEntity row = *usual;
  if (number == 0 && pvp.CheckEvolute(camp)) {
    row = pvp.EvoluteAI(row);
    // Written into the shared record before the spawn, so that the participant is set up with the
    // weapon that suits the improved row.
    other.weapon = PvpMgr::GetVirtualPlayerWeapon(&row, /*evoluteAI=*/true);
    DebugUtil::Log("{0} Evolute", camp);
  }

  SceneObject& object = SpawnOther("Prefabs/PvpVirtualPlayer_Multi", Format("{0}_{1}", camp, number));
  auto& participant = *object.Find<PvpMultiVirtualPlayerCtrl>();
  // The point is kept on the participant because `Relive` reads it there to give it back.
  participant.CurBornPoint = &TakeBornPoint(camp);
  participant.StandOn(*participant.CurBornPoint);
  participant.Init(*this, other, row, camp);
  participant.DieCallback.Add(this, [this](IPvpPlayer& dead) { PlayerDieCallback(dead); });
  virtualPlayerCtrlList.emplace_back(&participant);
}

// That which has been free for longest: nobody comes up where somebody has just fallen. The player and his mates take
// points from which he sees them, as long as one is free.
SceneObject& PvpMultiCtrl::TakeBornPoint(PvpCamp camp, bool isPlayer) {
  std::vector<Ref<SceneObject>>& unused = camp == PvpCamp::Allied ? alliedUnusedPointList : enemyUnusedPointList;
  std::vector<Ref<SceneObject>> wanted = unused;
  if (camp == PvpCamp::Allied) {
    // `wanted` keeps the order of the queue. For the player, points without a view drop out; for a
    // mate, those that the player's current point doesn't list.
    std::erase_if(wanted, [&](const Ref<SceneObject>& point) {
      return isPlayer ? !OverlooksMates(point) : std::ranges::count(MatesPointsOf(selfCtrl->CurBornPoint), point) == 0;
    });
  }
  // Without a suitable point the oldest free one has to do. `at` throws on an empty queue, so a
  // side needs at least as many points as members. With four of each all are taken, but a dead
  // man's point comes back before he takes one, so he gets his own again.
  const Ref<SceneObject> point = wanted.empty() ? unused.at(0) : wanted.front();
  std::erase(unused, point);
  return *point;
}

// ---- Play

void PvpMultiCtrl::ShowScore() {
  pvpScoreInfoPanel->RefreshInfo(alliedKillNum, enemyKillNum);
  pvpScoreInfoPanel->ShowClock(ToInt(timer), isOT);
  ShowLiving();
  pvpScoreInfoPanel->OfferTable([this] { ShowTabPanel(/*isDead=*/false); });
}

void PvpMultiCtrl::ShowLiving() const {
  // `PvpMultiEnemyNum` serves as the size of both sides, the player included. With four to a side
  // and one ally in `deadList`, the allied count is 3. The display therefore has to be refreshed
  // whenever `deadList` changes.
  const auto living = [this](PvpCamp camp) {
    const auto isOut = [camp](const PlayerRelive& entry) { return entry.iPvpPlayer->CurCamp() == camp; };
    return PvpMgr::PvpMultiEnemyNum - static_cast<int>(std::ranges::count_if(deadList, isOut));
  };
  pvpScoreInfoPanel->ShowLiving(living(PvpCamp::Allied), living(PvpCamp::Enemy));
}

void PvpMultiCtrl::ShowTabPanel(bool isDead) {
  if (!IsSniping()) return;
  FairyUIManager& windows = FairyUIManager::Instance();
  // The window keeps the callbacks and may call them after the match is gone, so each of them
  // tests this reference first.
  const Ref match = this;
  const auto table = std::make_shared<PvpTabWindowItem>();
  table->die = isDead;
  if (isDead) table->killer = ownKiller;
  // Asked before the panel is shown below, so it is true only if a living player's table was
  // already open when he died.
  table->playshow = isDead && windows.GetPanelVisible(PanelName::PvpTabWindow);
  // Shares the object instead of copying it: `AnnounceKill` overwrites its contents, and a table
  // that is already open sees the new numbers.
  table->standings = standings;
  table->canRelive = [match] { return match && match->CanRelive(); };
  table->relive = [match] {
    if (match) match->DoMyRelive();
  };
  table->watched = [match]() -> std::string {
    const Spectator* const eyes = match ? match->selfCtrl->WatchingAs() : nullptr;
    return eyes && eyes->Mate() ? eyes->Mate()->player.nickname : "";
  };
  table->watchNext = [match] {
    if (Spectator* const eyes = match ? match->selfCtrl->WatchingAs() : nullptr) eyes->WatchNext();
  };
  table->hideAction = [display = pvpScoreInfoPanel] {
    if (display) display->ShowTabBtn(true);
  };
  windows.ShowPanelNew(PanelName::PvpTabWindow, table);
  pvpScoreInfoPanel->ShowTabBtn(false);
}

void PvpMultiCtrl::OnFrame() {
  PvpMatchCtrl::OnFrame();
  if (!IsSniping()) return;
  RunClock();
  talk.OnFrame();
  // He who has just shot the player stands still during the slow fall, so that the view finds him
  // where he fired.
  for (const Ref<PvpMultiVirtualPlayerCtrl>& other : virtualPlayerCtrlList) {
    if (!IsInOwnFall(*other)) other->DoLogic(Time().Delta());
  }
  DoRelive();
  // Comes last, so that a kill scored by the participants' logic in this frame still counts
  // towards the result.
  if (timer <= 0) TimeUp();
}

void PvpMultiCtrl::RunClock() {
  // Keeps the time before this frame's step, so that the next line notices the one frame that
  // crosses the mark, say from 30.01 to 29.99. Overtime starts at 10 and never crosses it.
  const float before = std::exchange(timer, timer - Time().Delta());
  if (before > kLastPart && timer <= kLastPart) talk.TellHowItStands();
  pvpScoreInfoPanel->ShowClock(ToInt(timer), isOT);
  if (timer <= PvpScoreInfoPanel::kLastSeconds) {
    pvpScoreInfoPanel->ShowWarningText("pvpwarning1_key", PvpScoreInfoPanel::Warning::Lasting);
  }
}

void PvpMultiCtrl::TimeUp() {
  // Overtime always runs its full ten seconds: a kill that breaks the tie doesn't end it early. If
  // the kills are level again at its end, another ten seconds follow.
  if (alliedKillNum == enemyKillNum) {
    isOT = true;
    timer = kOvertimeSeconds;
    return pvpScoreInfoPanel->ShowWarningText("pvpwarning2_key", PvpScoreInfoPanel::Warning::Forced);
  }
  AudioManager::Instance().PlaySound(GameSound::TimeOver2);
  pvpScoreInfoPanel->HideWarning();
  PvpEnd(CheckWin(PvpCamp::Allied));
  // Or the view would stay narrow without its scope until the result.
  if (selfCtrl->weaponCtrl) selfCtrl->weaponCtrl->SetCross(0);
  // The delayed step in `SelfDieCallback` returns early once the match is over, so a slow fall
  // that is still running has to be ended here.
  Time().Release(*this);
  After(Wait::Seconds(kSecondsUntilTheBest), [this] { HonourTheBest(); });
}

// If he has fallen, he is back for it.
void PvpMultiCtrl::HonourTheBest() {
  if (settlemented) return;
  const PvpStandings final = Standings();
  // Ties never get this far, so if the allies haven't won, the enemies have. The ranking puts the
  // best first.
  const PvpPlayerRecord& best = final.Of(CheckWin(PvpCamp::Allied) ? PvpCamp::Allied : PvpCamp::Enemy).front();
  FairyUIManager::Instance().HidePanelNew(PanelName::FightPanel);
  FairyUIManager::Instance().HidePanelNew(PanelName::PvpTabWindow);
  pvpScoreInfoPanel->ShowTabBtn(false);
  pvpScoreInfoPanel->ShowWords(Format(FairyUIBase::TranslateText("pvp_best"), best.player.nickname, best.killNum));
  if (best.isSelf) return selfCtrl->Applaud(nullptr);

  const auto isHe = [&best](const Ref<PvpMultiVirtualPlayerCtrl>& other) {
    return other->camp == best.camp && other->player.nickname == best.player.nickname;
  };
  // The search can't fail: apart from the player's, who has returned above, each record was built
  // from a participant in this very list.
  PvpMultiVirtualPlayerCtrl& other = **std::ranges::find_if(virtualPlayerCtrlList, isHe);
  if (!other.IsAlive()) other.Init();
  other.Triumph();
  selfCtrl->Applaud(&other.Object());
}

void PvpMultiCtrl::PvpEndTest(bool isWin) {
  if (!IsSniping()) return;
  // The totals must differ, or `TimeUp` would start overtime instead of ending the match. The
  // personal counts stay as they are.
  alliedKillNum = isWin ? kTestKillsOfWinner : kTestKillsOfLoser;
  enemyKillNum = isWin ? kTestKillsOfLoser : kTestKillsOfWinner;
  TimeUp();
}

// In the first seconds, in which he looks about him, one is enough.
bool PvpMultiCtrl::IsSpared() const {
  // With 90 seconds on the clock this holds until 80 are left. During that time a living opponent
  // who is after the player keeps the others off him.
  if (isOT || timer < kSeconds - kFirstSeconds) return false;
  return std::ranges::any_of(virtualPlayerCtrlList, [this](const Ref<PvpMultiVirtualPlayerCtrl>& other) {
    return other->IsAlive() && other->killTarget == &selfCtrl->Object();
  });
}

SceneObject* PvpMultiCtrl::GetTarget(PvpCamp camp) const {
  // Only the allied side includes the player, and he is drawn one time in four. Otherwise the
  // choice falls on a living mate, so the result can be null while the player still lives, if all
  // his mates are dead.
  const bool isPlayer = camp == PvpCamp::Allied && Random().Range(0, kPlayerIsTargetOneIn) == 0;
  if (isPlayer && !IsSpared()) return &selfCtrl->Object();
  for (const Ref<PvpMultiVirtualPlayerCtrl>& other : GameUtil::Shuffle(virtualPlayerCtrlList)) {
    if (other->camp == camp && other->IsAlive()) return &other->Object();
  }
  return nullptr;
}

// ---- Deaths

bool PvpMultiCtrl::IsInOwnFall(const PvpMultiVirtualPlayerCtrl& other) const {
  // `OnFrame` uses this to hold the killer still, and the killer's `IsInvincible` to keep him from
  // dying in the picture.
  return Time().Scale() < 1 && other.IsAlive() && selfCtrl->killer == &other.Object();
}

void PvpMultiCtrl::SelfDieCallback(NpcController* killer) {
  ++selfDieNum;
  // Must come before `CountKillOf`, which rebuilds the standings: their score changes depend on
  // which side leads, and so on the new totals.
  PlayerDieCallback(*selfCtrl);
  if (auto* const rival = dynamic_cast<PvpMultiVirtualPlayerCtrl*>(killer)) {
    ShowOwnKiller(*rival);
    rival->CountKillOf(selfCtrl->player);
  }
  // Until then the picture belongs to the fall. Only afterwards does time run normally again, and
  // the player goes over to watching with the table open.
  selfCtrl->After(Wait::Seconds(kSecondsOfOwnFall), [this] {
    if (!IsSniping()) return;  // the match has ended meanwhile
    Time().Release(*this);
    pvpScoreInfoPanel->ShowWords("");
    selfCtrl->WatchMatch();
    ShowTabPanel(/*isDead=*/true);
  });
}

void PvpMultiCtrl::PlayerDieCallback(IPvpPlayer& dead) {
  // Scores by the dead one's side alone, so a death without a known killer counts as well.
  ++(dead.CurCamp() == PvpCamp::Allied ? enemyKillNum : alliedKillNum);
  pvpScoreInfoPanel->RefreshInfo(alliedKillNum, enemyKillNum);
  deadList.push_back({&dead, kReliveSeconds});
  if (const auto* const other = dynamic_cast<PvpMultiVirtualPlayerCtrl*>(&dead)) talk.StopWatchingFor(*other);
  ShowLiving();
}

void PvpMultiCtrl::CountSelfKill(const Player& victim, HitPos hitPos) {
  // Raises only the personal count. The team's total has its point from the victim's death, and
  // adding one here would count the kill twice.
  ++selfKillNum;
  if (hitPos == HitPos::Head) ++headShootNum;
  AnnounceKill(selfCtrl->player, victim, PvpCamp::Allied, hitPos);
}

void PvpMultiCtrl::ShowOwnKiller(PvpMultiVirtualPlayerCtrl& killer) {
  // Kept beyond the fall, because `ShowTabPanel` hands the same words to the table later.
  ownKiller = ShotBy(killer);
  talk.GiveWay();
  killer.ShowOutline();
  pvpScoreInfoPanel->ShowWords(ownKiller);
  if (killer.IsAlive()) WatchOwnFall(killer, kPaceOfOwnFall);  // else his cover would be all that one sees of him
}

void PvpMultiCtrl::AnnounceKill(const Player& killer, const Player& victim, PvpCamp killersCamp, HitPos hitPos) {
  const bool involvesSelf = &killer == &selfCtrl->player || &victim == &selfCtrl->player;
  // The kill list gets its entry first; the standings follow, and need both the totals and the
  // killer's count to be up to date.
  pvpScoreInfoPanel->ShowKillListItem({killer, victim, killersCamp, hitPos, involvesSelf});
  *standings = Standings();
}

// ---- Revivals

bool PvpMultiCtrl::CanRelive() const {
  // Nobody pays to come back to a match that is decided. A tie goes on.
  const int lead = std::abs(alliedKillNum - enemyKillNum);
  // Each kill of the gap is reckoned at three seconds: four behind or ahead needs 12 seconds on
  // the clock, so at 11 the offer is gone. At a tie the limit is 0.
  if (!IsSniping() || timer < kSecondsToMakeGood * static_cast<float>(lead)) return false;
  return std::ranges::count(deadList, Ref<IPvpPlayer>(selfCtrl.Get()), &PlayerRelive::iPvpPlayer) > 0;
}

void PvpMultiCtrl::DoMyRelive() {
  // Only ends the wait; the revival itself is left to `DoRelive`. If others who are due stand
  // before him in the list, he follows a frame later for each. Without an entry for him nothing
  // happens.
  for (PlayerRelive& entry : deadList) {
    if (entry.iPvpPlayer.Get() == selfCtrl.Get()) entry.reliveTime = 0;
  }
}

// One a frame at most: a new body and its suit are the dearest thing that a match makes.
void PvpMultiCtrl::DoRelive() {
  // Everybody's wait goes on, even if only one is revived now. Whoever is due but not served falls
  // below zero and is found in a later frame.
  for (PlayerRelive& entry : deadList) entry.reliveTime -= Time().Delta();
  const auto due = std::ranges::find_if(deadList, [](const PlayerRelive& entry) { return entry.reliveTime <= 0; });
  if (due == deadList.end()) return;
  // Taken before the erase, which makes `due` invalid.
  IPvpPlayer& dead = *due->iPvpPlayer;
  deadList.erase(due);
  Relive(dead);
  ShowLiving();
}

void PvpMultiCtrl::Relive(IPvpPlayer& dead) {
  // What is needed of the dead one is read first, since `InitSelf` replaces the player and `dead`
  // must not be used after that. His point goes to the end of the queue, behind those that have
  // been free for longer.
  const PvpCamp camp = dead.CurCamp();
  (camp == PvpCamp::Allied ? alliedUnusedPointList : enemyUnusedPointList).push_back(dead.CurBornPoint);
  // A participant keeps his object, record and counts and only gets a new life. The player is made
  // anew, which is why his counts are held by the match.
  if (auto* const other = dynamic_cast<PvpMultiVirtualPlayerCtrl*>(&dead)) {
    other->CurBornPoint = &TakeBornPoint(camp);
    other->StandOn(*other->CurBornPoint);
    other->Init();
    other->Relive();
  } else {
    FairyUIManager::Instance().HidePanelNew(PanelName::PvpTabWindow);
    InitSelf();
    selfCtrl->Relive();
  }
}

// ---- The score

bool PvpMultiCtrl::CheckWin(PvpCamp camp) const {
  // False for both sides at a tie, so `Standings` then scores both from the losers' list.
  return camp == PvpCamp::Allied ? alliedKillNum > enemyKillNum : enemyKillNum > alliedKillNum;
}

PvpStandings PvpMultiCtrl::Standings() const {
  const auto ranking = [this](PvpCamp camp) {
    std::vector<PvpPlayerRecord> records;
    // Put in first, because the stable sort leaves him ahead of mates with the same numbers.
    if (camp == PvpCamp::Allied) records.push_back({selfCtrl->player, camp, selfKillNum, selfDieNum, /*isSelf=*/true});
    for (const Ref<PvpMultiVirtualPlayerCtrl>& other : virtualPlayerCtrlList) {
      if (other->camp == camp) records.push_back({other->player, camp, other->killNum, other->dieNum});
    }
    // Kills are negated so that more of them sort first, while fewer deaths do. Five kills and one
    // death give (-5, 1), which precedes (-5, 2).
    std::ranges::stable_sort(records, std::less(),
                             [](const PvpPlayerRecord& each) { return std::pair(-each.killNum, each.dieNum); });
    // Has to follow the sort, as the score depends on the final place.
    for (int place = 0; PvpPlayerRecord & record : records) record.scoreChange = GetScore(CheckWin(camp), place++);
    return records;
  };
  return {.allied = ranking(PvpCamp::Allied), .enemy = ranking(PvpCamp::Enemy)};
}

// The table has a list for the winners and one for the losers; `place` counts from 0.
int PvpMultiCtrl::GetScore(bool isWin, int place) const {
  // For "22|16,-5|-8", place 1 gives 16 to a winner and -8 to a loser. A table without exactly two
  // lists gives 0.
  const std::vector<std::string_view> lists = SplitViews(ScoreTable(), ',');
  return lists.size() == 2 ? EntryOf(lists[isWin ? 0 : 1], place) : 0;
}

int PvpMultiCtrl::RewardIndex() const {
  const std::vector<PvpPlayerRecord> team = Standings().allied;
  // The player is always among the allied records, so this is his place in his own team, counted
  // from 0.
  return static_cast<int>(std::ranges::find(team, true, &PvpPlayerRecord::isSelf) - team.begin());
}
