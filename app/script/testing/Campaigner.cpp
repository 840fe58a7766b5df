/*
 * Plays the campaign in turns: each pass of PlayThrough lets some time go by, works out the goal
 * afresh and offers the turn to the screens in a fixed order, until one of them acts. They judge
 * by the buttons within reach, so little is remembered between turns but counters and needsCoins.
 * AnswerPopup raises that flag, which leads him out of the other panels to the money missions on
 * the map, and a mission won in PlayMission lowers it. Time, wins and losses are booked on the
 * tally of the goal's chapter, which Report logs in the end.
 */
#include "app/script/testing/Campaigner.h"

#include <algorithm>

#include "app/Session.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Windows.h"
#include "app/script/testing/Attempt.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/arsenal/guns/GunList.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/menus/MissionStart.h"
#include "game/menus/map/ChapterReward.h"
#include "game/mission/MainController.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr float kThinkingSeconds = 0.7f;  // before each tap
constexpr float kBreakSeconds = 60;
// At 0.7 seconds each, some 63 seconds in which no button of his comes within reach.
constexpr int kMostIdleThoughts = 90;
constexpr int kMostTapsBetweenMissions = 300;
constexpr int kMostLossesInARow = 4;
// This many stop him on the spot, while going over kMostRepeats is only held against him when the
// campaign is through.
constexpr int kHopelessRepeats = 30;

// What he does when one of these is within reach, the first before the others.
constexpr std::string_view kAnswers[] = {
    "GameTipWindow/btn_continue",
    "GetRewardPanel/ggragh_touch",
    "GetGunPanel/btn_install",
    "GetGunPanel/btn_exit",
    "GetLeadPanel/btn_skip",
    "LevelUpPanel/list_reward/0/btn_receive",
    "ChapterRewardWindow/btn_receive",
    "BlueWeaponRecomWindow/btn_quit",
    "LeaderADSWindow/btn_quit",
    "EvaluationWindow/btn_later",
    "GuidPanel/btn_attack",
    "GuidPanel/btn_upgrade",
    "GuidPanel/btn_diomandup",
    "GuidPanel/btn_continue",
    "ChooseLeadPanel/zhezhao",
    "NewVictoryPanel/btn_continue",
    "NewFailPanel/btn_exit",
    "NewFailPanel/btn_retry",
    "ShortageWindow/btn_change",
    "BOSSPanel/btn_continue",
    "ChoosePanel/btn_back",
    "HomePanel/com_mission/btn_play",
};

// A button that isn't shown counts as not selected, so the callers go on to tap it.
bool IsSelected(std::string_view button) {
  const auto* const found = dynamic_cast<const ui::Button*>(ui::FindShown(button));
  return found && found->Selected();
}

// With all its parts.
bool CanReach(const WeaponData& rifle, const MissionEntity& mission) {
  // Reckons with what the rifle can become and not with what it is now, so that he doesn't buy
  // another while upgrades would do.
  WeaponProperty best = rifle.GetWeaponMaxAttributeByComponentCategory();
  best += rifle.BaseStats();
  return Requirements::StatsSuffice(Requirements::CompareStats(best, mission));
}

}  // namespace

void Campaigner::PlayThrough() {
  // Having no goal left isn't enough: he goes on until the map is within reach, and so answers the
  // windows that follow the last mission.
  for (int idleThoughts = 0; Goal() || !IsReady("MapPanel/btn_back"); ++idleThoughts) {
    // He can be stuck in two ways: with nothing to tap, or tapping in a circle. The second never
    // lets the idle thoughts add up, so taps are counted too, from one mission to the next.
    if (idleThoughts > kMostIdleThoughts || tapsSinceMission > kMostTapsBetweenMissions) {
      Report();
      Fail("he is stuck before {0}, with these windows:{1}", Goal() ? Goal()->id : "the end", ShownWindows());
    }
    const double before = Time().Now(TimeBase::Real);
    const double waitedBefore = tally->secondsWaited;
    player.Advance(kThinkingSeconds);
    const MissionEntity* const goal = Goal();
    // The first that acts ends the turn, so the order matters: a running mission, then windows,
    // then the panels. With no goal left he only has to leave the bosses, as the loop ends at the
    // map.
    const bool hasActed = PlayMission() || AnswerPopup() || UseParts() ||
                          (goal ? UseGunList(*goal) || UseBosses(*goal) || UseMap(*goal) : Tap("BOSSPanel/btn_back"));
    if (hasActed) idleThoughts = 0;
    // The clock's advance includes the time he put the game away, which is booked as waited
    // already. A turn of 60.7 seconds with 60 of them waited adds 0.7 here.
    tally->secondsPlayed += Time().Now(TimeBase::Real) - before - (tally->secondsWaited - waitedBefore);
    // Changes only after the turn is booked, so the first turn towards a new chapter still counts
    // for the old one. Chapters count from 1 and tallies from 0.
    if (goal) tally = &tallies.at(MissionsManager::GetMissionChapter(goal) - 1);
  }

  Report();
  // The verdicts come after the report, so the figures are in the log even when one of them
  // throws.
  if (tallies.front().secondsWaited > 0) Fail("the first chapter makes him wait");
  const int mostInARow = std::ranges::max(tallies, {}, &Tally::mostInARow).mostInARow;
  if (mostInARow > kMostRepeats) Fail("he has to play {0} money missions in a row", mostInARow);
}

void Campaigner::Report() const {
  for (int chapter = 1; const Tally& each : tallies) {
    Log::Info(
        "chapter {0}: {1:f1} hours played, {2:f1} waited; {3} missions won, {4} lost; {5} for money, {6} in a row",
        chapter++, each.secondsPlayed / 3600, each.secondsWaited / 3600, each.won, each.lost, each.forMoney,
        each.mostInARow);
  }
}

// ---- What he wants

const MissionEntity* Campaigner::Goal() {
  // The lowest open chapter with something left to play decides. There a boss goes first if he can
  // be played and needs no more damage than the next mission: with 300 against 320 it is the boss,
  // with 340 the mission. A boss who can't be played yet doesn't hold him up, and with no mission
  // left either the search moves on a chapter.
  for (int chapter = 1; CampaignRoute::IsChapterOpen(chapter); ++chapter) {
    const MissionEntity* const next = CampaignRoute::NextMission(chapter);
    const MissionEntity* const boss = CampaignRoute::NextBoss(chapter);
    if (boss && CampaignRoute::CanBePlayed(*boss) && (!next || boss->damage <= next->damage)) return boss;
    if (next) return next;
  }
  return nullptr;
}

// Of those for coins that can be made to reach the goal, the one that hits hardest for its price.
const WeaponData* Campaigner::RifleToBuy(const MissionEntity& goal) {
  std::vector<WeaponData*> rifles = GunList::WeaponsOf(WeaponType::Sniper);
  // A rifle he owns stays in whatever its price, but it too must be of a level no higher than the
  // goal's chapter, and able to reach the goal.
  std::erase_if(rifles, [&](const WeaponData* rifle) {
    const auto [coins, diamonds] = rifle->GetUnlockPrice();
    const bool isOnSale = coins > 0 && diamonds == 0 && !rifle->IsVip();
    return !(isOnSale || rifle->IsUnlock()) || rifle->GetLevel() > MissionsManager::GetMissionChapter(&goal) ||
           !CanReach(*rifle, goal);
  });
  if (rifles.empty()) Fail("no rifle for coins reaches {0}", goal.id);
  // One that he owns costs 0 and so beats those still to be bought. Among the others coins are
  // divided by damage: 6000 for 120 makes 50 and beats 5000 for 80, which makes 62.5.
  return std::ranges::min(rifles, {}, [](const WeaponData* rifle) {
    return rifle->IsUnlock() ? 0 : static_cast<float>(rifle->GetUnlockPrice().coin) / rifle->weaponEntity->damage;
  });
}

// ---- The screens

bool Campaigner::PlayMission() {
  const MissionState state = MissionCtrl::CurrentState();
  // In any other state the turn passes on, so that the windows after a mission can be answered.
  if (!MainController::Instance || (state != MissionState::Briefing && state != MissionState::Sniping)) return false;
  const MissionEntity& mission = *MainController::Instance->missionEntity;
  Log::Info("campaigner: {0} with {1}, {2} coins, {3} stamina; {4} taps and {5:f1} seconds since the last", mission.id,
            WeaponManager::Instance().curWeaponData->weaponEntity->name,
            ItemManager::Instance().GetItem(ItemType::Coin), ItemManager::Instance().GetItem(ItemType::Power),
            tapsSinceMission, Time().Now(TimeBase::Real) - missionEnded);

  const bool hasWon = SolveMission(player, solutions);
  // A lost mission starts these counts anew as well, since it shows that he still gets from one
  // mission to the next.
  tapsSinceMission = 0;
  missionEnded = Time().Now(TimeBase::Real);
  if (!hasWon) {
    ++tally->lost;
    // Only a win sets this back, so losses of different missions add up.
    if (++lossesInARow == kMostLossesInARow) Fail("he can't win {0}", mission.id);
    return true;
  }

  lossesInARow = 0;
  // One win is enough to send him shopping again. If the coins still don't suffice, the window
  // that says so raises the flag once more, and the row of money missions grows, as only another
  // kind of win breaks it.
  needsCoins = false;
  const bool isForMoney = MissionsManager::GetMissType(&mission) == MissionType::Special;
  ++(isForMoney ? tally->forMoney : tally->won);
  moneyMissionsInARow = isForMoney ? moneyMissionsInARow + 1 : 0;
  tally->mostInARow = std::max(tally->mostInARow, moneyMissionsInARow);
  if (moneyMissionsInARow == kHopelessRepeats) Fail("money missions get him nowhere");
  return true;
}

bool Campaigner::AnswerPopup() {
  // Noted before the tap, which may take the window away.
  if (IsReady("LackItemWindow/btn_close")) needsCoins = true;
  // Stops at the first button that could be tapped, so one window is answered in a turn.
  return Tap("LackItemWindow/btn_close") || std::ranges::any_of(kAnswers, [this](auto name) { return Tap(name); });
}

bool Campaigner::UseMap(const MissionEntity& goal) {
  // Makes one tap in a turn on the way to a mission: chapter, tab, stop, start. Each turn looks
  // again at what is selected, so a tap that had no effect is simply repeated.
  if (!IsReady("MapPanel/btn_back") || MissionStart::IsRunning()) return false;
  if (ChapterReward::IsDue()) return Tap("MapPanel/btn_reward");
  if (RestFor(goal)) return true;

  // Lists count from 0 and missions from 1: level 5 of chapter 2 is the stop list_level/4 under
  // list_chapter/1.
  const MissionId id = MissionId::Parse(goal.id);
  const std::string chapter = Format("MapPanel/list_chapter/{0}", id.chapter - 1);
  if (!IsSelected(chapter)) return Tap(chapter);
  // Bosses have a panel of their own, where UseBosses takes over. Without coins he stays here for
  // the money missions, even when the goal is a boss.
  if (id.IsBoss() && !needsCoins) return Tap("MapPanel/com_tabs/btn_boss");
  const std::string_view tab = needsCoins ? "MapPanel/com_tabs/btn_special" : "MapPanel/com_tabs/btn_main";
  if (!IsSelected(tab)) return Tap(tab);
  const std::string stop = Format("MapPanel/list_level/{0}/btn_level", id.level - 1);
  // On the money tab he picks no stop, but starts what it offers.
  return needsCoins || IsSelected(stop) ? Tap("MapPanel/com_level/btn_start") : Tap(stop);
}

bool Campaigner::UseBosses(const MissionEntity& goal) {
  if (!IsReady("BOSSPanel/btn_back") || MissionStart::IsRunning()) return false;
  if (needsCoins || !MissionsManager::IsBoss(goal.id)) return Tap("BOSSPanel/btn_back");
  return RestFor(goal) || Tap("BOSSPanel/com_level/btn_start");
}

bool Campaigner::UseGunList(const MissionEntity& goal) {
  if (!IsReady("GunPanel/btn_back") || MissionStart::IsRunning()) return false;
  if (needsCoins) return Tap("GunPanel/btn_back");

  const WeaponData* const inHand = WeaponManager::Instance().curWeaponData.get();
  if (CanReach(*inHand, goal)) {
    // Asks about the rifle as it is now, where CanReach asked about its best. Good enough now, he
    // goes on; otherwise he upgrades it. Without a button to continue he didn't come here to
    // prepare a mission, and goes back.
    const bool isReady = Requirements::StatsSuffice(MissionsManager::Instance().ContrastWeaponAndChapterData(goal.id));
    const bool isPreparing = IsReady("GunPanel/btn_continue");
    return Tap(!isPreparing ? "GunPanel/btn_back" : isReady ? "GunPanel/btn_continue" : "GunPanel/btn_upgrade");
  }

  // A tap on a row brings its neighbour into view.
  const WeaponData* const wanted = RifleToBuy(goal);
  const std::vector<WeaponData*> rows = GunList::WeaponsOf(WeaponType::Sniper);
  const auto rowOf = [](std::ptrdiff_t index) { return Format("GunPanel/list_gun/{0}", index); };
  const std::ptrdiff_t index = std::ranges::find(rows, wanted) - rows.begin();
  if (IsSelected(rowOf(index))) return Tap(wanted->IsUnlock() ? "GunPanel/btn_install" : "GunPanel/btn_money");
  // The row may be out of view, so he tries it first and then its neighbours ever farther away:
  // for row 5 that is 5, 4, 6, 3, 7. Each tap brings the list closer, and a later turn finds the
  // row itself.
  for (std::ptrdiff_t away = 0; away < std::ssize(rows); ++away) {
    if (Tap(rowOf(index - away)) || Tap(rowOf(index + away))) return true;
  }
  return false;
}

bool Campaigner::UseParts() {
  if (!IsReady("PartsPanel/btn_back") || MissionStart::IsRunning()) return false;
  if (needsCoins) return Tap("PartsPanel/btn_back");
  // A price on this button means that an upgrade can be hurried for diamonds. He pays if he can,
  // and otherwise puts the game away for a minute and looks again. A text that isn't a number
  // counts as 0.
  if (const ui::Object* const price = ui::FindShown("PartsPanel/btn_upgradenow/text_number")) {
    const int diamonds = TryParse<int>(ui::TextOf(*price).value_or("")).value_or(0);
    if (ItemManager::Instance().CanAfford(ItemType::Diamond, diamonds)) return Tap("PartsPanel/btn_upgradenow");
    PutAway(kBreakSeconds);
    return true;
  }
  // He puts on what he has before he buys more, and continues only when neither can be tapped.
  return Tap("PartsPanel/btn_equip") || Tap("PartsPanel/btn_moneyup") || Tap("PartsPanel/com_start/btn_continue");
}

// ---- His hand and his time

bool Campaigner::Tap(std::string_view name) {
  const bool hasTapped = TapIfReady(player, name);
  tapsSinceMission += hasTapped;
  return hasTapped;
}

bool Campaigner::RestFor(const MissionEntity& mission) {
  // Having rested also ends the turn, even if the stamina still falls short; the next turn asks
  // again.
  if (ItemManager::Instance().CanAfford(ItemType::Power, MissionStart::StaminaCost(mission))) return false;
  PutAway(kBreakSeconds);
  return true;
}

void Campaigner::PutAway(float seconds) {
  player.session.SpendInBackground(seconds);
  player.Frames(1);
  // PlayThrough takes this off the time played, so it has to match what the session was told to
  // spend.
  tally->secondsWaited += seconds;
}
