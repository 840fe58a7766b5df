// Commands that take the luck out of matches, and that measure how hard they are.
#include <algorithm>
#include <array>
#include <functional>
#include <utility>

#include "app/Session.h"
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Targets.h"
#include "app/script/Windows.h"
#include "app/script/marksman/Marksman.h"
#include "app/script/marksman/Spot.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/LoadingSceneManager.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/match/PvpMultiVirtualPlayerCtrl.h"
#include "game/modes/target/TargetCtrl.h"
#include "game/modes/tower/TowerDefenseCtrl.h"
#include "game/player/PlayerController.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/modes/PvpMgr.h"

namespace {

// Sets the damage of one side's virtual players to 0. It reaches those who are in the list now, so
// the match must already have its players.
void Disarm(ScriptedPlayer& /*player*/, Arguments arguments) {
  const std::optional<PvpCamp> camp = EnumFromName<PvpCamp>(arguments[0]);
  if (!camp) Fail("the sides are Allied and Enemy");
  if (!PvpMultiCtrl::Instance) Fail("there is no team match");
  for (const Ref<PvpMultiVirtualPlayerCtrl>& other : PvpMultiCtrl::Instance->virtualPlayerCtrlList) {
    if (other->camp == *camp) other->aiEntity.damage = 0;
  }
}

void Rank(ScriptedPlayer& player, Arguments arguments) {
  // The score and counts of the save are overwritten, which is why a run on an older one is
  // refused.
  if (!player.session.IsFresh()) Fail("it works only with --fresh");
  const std::optional<PvpMode> mode = EnumFromName<PvpMode>(arguments[0]);
  int score = 0;
  if (!mode || !FromText(arguments[1], score)) Fail("a mode, Solo or Multi, and a score are wanted");
  // The game spares who plays his first match, and who has lost two running. With a score he does neither.
  if (score > 0) {
    // The count is only raised to 1 if it was lower, so a longer record of matches stays.
    PvpMgr::SetPvpEnterCount(std::max(1, PvpMgr::PvpEnterCount()));
    PvpMgr::SetPvpRepeatFailCount(0);
  }
  // A difference is uploaded, not the score itself: to get from 300 to 1200 it sends 900, and to
  // get back it sends -900.
  PvpMgr::UploadScore(score - PvpMgr::GetScore(*mode), *mode);
  // The new score may not show at once, so the command waits for it and later ones can build on
  // it.
  player.AdvanceUntil([&] { return PvpMgr::GetScore(*mode) == score; }, ScriptedPlayer::kUsualPatience);
}

// Whoever is upon him hides the others from him.
const SceneObject& NextFor(const PlayerController& player, const std::vector<SceneObject*>& living) {
  constexpr float kTooNear = 12;
  const auto distance = [&player](const SceneObject* one) {
    return Distance(one->Position(), player.Object().Position());
  };
  const SceneObject& nearest = **std::ranges::min_element(living, {}, distance);
  return distance(&nearest) < kTooNear ? nearest : *living[Random().Index(living.size())];
}

// How a player of so many seconds a man does. He needs the time anew for each man and each life, and picks his men at
// random. Who has gone by then was too quick. Outside matches he lets go of one who hides, and takes whoever shows
// instead.
class Contest {
 public:
  // The player is held by reference and the patterns as a view, so both must outlive the contest.
  Contest(ScriptedPlayer& player, float secondsAMan, std::string_view others, bool isMatch)
      : player(player), secondsAMan(secondsAMan), others(others), isMatch(isMatch) {}

  void Play() {
    const std::function<void()> usual = std::exchange(player.afterFrame, {});
    // The hook measures each frame's real time and adds it only if he is fighting at its end, so
    // time spent dead or waiting is left out. It calls the earlier hook first, which would
    // otherwise go silent during the contest.
    player.afterFrame = [&, before = start]() mutable {
      if (usual) usual();
      const double now = Time().Now(TimeBase::Real);
      if (IsFighting()) secondsPlayed += now - before;
      before = now;
    };
    while (!player.HasEnded() && !IsOver()) {
      // The list is made anew for each man, since others may have died or hidden while the last
      // was dealt with.
      const std::vector<SceneObject*> living = Candidates(others);
      if (IsFighting() && !living.empty()) {
        const std::string name = NextFor(*PlayerController::Instance, living).name;  // it may outlive him
        TakeOn(name);
      } else {
        // With nobody to shoot at, the game has to go on by a frame, or this loop would spin
        // without change.
        player.Frames(1);
      }
    }
    // The hook refers to locals of this method, so it has to be gone before they are.
    player.afterFrame = usual;
  }

  void Report() const {
    // Whatever is not a pass is called lost, also when the script ended before the match did.
    const char* const verdict = MissionCtrl::CurrentState() == MissionState::Pass ? "won" : "lost";
    // The modes are tried in turn, and the first that exists writes the line; a mission of none of
    // these kinds gets only its verdict.
    if (const Ref<TargetCtrl> range = TargetCtrl::Instance) {
      return Log::Info("match: {0}, {1} hits, {2} of them bull's-eyes, with {3} shots, {4} s left", verdict,
                       range->validHitNum, range->bullsEyes, range->ShootBulletNum, ToInt(range->totalTime));
    }
    if (const Ref<TowerDefenseCtrl> night = TowerDefenseCtrl::Instance) {
      return Log::Info("match: {0} gifts left", night->ShowScore());
    }
    const auto* const match = dynamic_cast<const PvpMatchCtrl*>(MissionCtrl::Current());
    if (!match) return Log::Info("match: {0}", verdict);
    const PvpStandings standings = match->Standings();
    // The player's own record must be among the allied ones, as it is read without a check.
    const auto own = std::ranges::find(standings.allied, true, &PvpPlayerRecord::isSelf);
    Log::Info("match: {0} {1}:{2}, {3} kills and {4} deaths of his own, {5} of {6} s played", verdict,
              standings.Kills(PvpCamp::Allied), standings.Kills(PvpCamp::Enemy), own->killNum, own->dieNum,
              ToInt(secondsPlayed), ToInt(Time().Now(TimeBase::Real) - start));
  }

 private:
  static bool IsOver() {
    const MissionState state = MissionCtrl::CurrentState();
    // Revive counts as an end too, so he doesn't get up again within one contest.
    return state == MissionState::Pass || state == MissionState::Fail || state == MissionState::Revive;
  }

  // One who has fallen can only wait for his next life.
  static bool IsFighting() {
    const Ref<PlayerController> self = PlayerController::Instance;
    return MissionCtrl::IsSniping() && self && self->IsAlive();
  }

  static bool IsHidden(SceneObject* one) {
    const Ref<PlayerController> self = PlayerController::Instance;
    // Without a player nobody can be seen, so everyone counts as hidden.
    return !self || !Spot::MostExposed(*one, "", self->playerCamera->Object().Position());
  }

  // Of several patterns the first that anybody fits.
  std::vector<SceneObject*> Candidates(std::string_view patterns) const {
    std::vector<SceneObject*> living;
    for (const std::string_view pattern : SplitViews(patterns, ',')) {
      living = LivingMatches(pattern);
      // The hidden are dropped before the list is checked, so a pattern whose men all hide gives
      // way to the next one.
      if (!isMatch) std::erase_if(living, IsHidden);
      if (!living.empty()) break;
    }
    return living;
  }

  void TakeOn(const std::string& name) {
    // The time he needs passes before the first shot. If his man is dead or, outside matches,
    // hidden by then, the loop below doesn't run and Play picks another.
    player.Advance(secondsAMan);
    // Asked again after each try, so the man's death or his own ends it, and a miss leads to
    // another shot without a new wait.
    while (IsFighting() && !Candidates(name).empty()) {
      if (isMatch) {
        player.AsMarksman().Kill({.patterns = {name}});
      } else {
        std::vector<std::string> inOrder = Split(others, ',');
        // The man he chose goes before the general patterns, so the others are open to him but
        // come second.
        inOrder.insert(inOrder.begin(), name);
        player.AsMarksman().ShootOnce({.patterns = std::move(inOrder)});
      }
    }
  }

  ScriptedPlayer& player;
  float secondsAMan;
  std::string_view others;
  bool isMatch;
  // Set when the contest is made, not when Play begins; both the first frame's share and the whole
  // time in the report count from here.
  double start = Time().Now(TimeBase::Real);
  double secondsPlayed = 0;
};

void Compete(ScriptedPlayer& player, Arguments arguments) {
  float seconds = 0;
  if (!FromText(arguments[0], seconds)) Fail("seconds are wanted");
  // With seconds alone it is a match against the Enemy side; a second argument names the targets
  // and lets him give up those who hide.
  const bool isMatch = arguments.size() == 1;
  Contest contest(player, seconds, isMatch ? "Enemy*" : arguments[1], isMatch);
  contest.Play();
  contest.Report();
}

// What a run has cost him since it was last asked.
struct RoomDiary {
  double since = Time().RealTime();
  float health = Health();

  static float Health() {
    const AgentMgr& run = AgentMgr::Instance();
    return run.playerCurHp + run.PlayerCurShield();
  }
  double Seconds() {
    const double before = std::exchange(since, Time().RealTime());
    return since - before;
  }
  float Harm() {
    const float before = std::exchange(health, Health());
    return before - health;
  }
};

// He takes what is offered first, and never gets up again.
void PlayRun(ScriptedPlayer& player, Arguments arguments) {
  // The order is the priority, as only the first button that is ready is tapped before the next
  // frame.
  static constexpr std::string_view kWayOn[] = {"ActivityWeaponWindow/btn_ads", "ActivityRandomWindow/btn_close",
                                                "ActivityRandomWindow/list_ranAtt/0", "AgentSuccessWindow/btn_next"};
  int region = 0;
  if (!FromText(arguments[0], region)) Fail("a region is wanted");
  const std::string_view targets = arguments.size() > 2 ? arguments[2] : "Foe*";
  AgentMgr::Instance().InitAgentMission(AgentMgr::Mode::NORMAL, region);
  LoadingSceneManager::Instance().LoadScene();
  const EquipmentManager& armour = EquipmentManager::Instance();
  Log::Info("he brings {0} hit points and {1} attack", armour.GetHPShow(), armour.GetAttackShow());
  RoomDiary diary;
  // A run ends by failure, by the window that follows the last reward, or with the script. Between
  // rooms the loop only clears windows.
  while (!player.HasEnded() && !IsReady("AgentFailedWindow") && !IsReady("AirDropWindow")) {
    // The fight may be on while a window still covers its panel, so the fire button must be ready
    // as well.
    if (!MissionCtrl::IsSniping() || !IsReady("FightPanel/btn_fire")) {
      for (const std::string_view button : kWayOn) {
        if (TapIfReady(player, button)) break;
      }
      player.Frames(1);
      continue;
    }
    // Copied before the fight, as another mission may be the current one after it.
    const std::string room = MissionCtrl::Current()->GetMissionID();
    const double waited = diary.Seconds();
    // What changed between the rooms is thrown away here, so that the line below tells only what
    // this room took.
    diary.Harm();
    // Two arguments make Compete treat the room as no match, so he shoots whoever shows.
    Compete(player, std::array{arguments[1], targets});
    const double fought = diary.Seconds();
    Log::Info("{0}: waited {1:f1} s, fought {2:f1} s, lost {3:f0} of {4:f0}", room, waited, fought, diary.Harm(),
              AgentMgr::PlayerMaxHp());
  }
}

}  // namespace

std::span<const Command> MatchCommands() {
  // The numbers bound how many arguments a command takes, and the functions index them
  // accordingly: run reads its third only if it is there.
  static constexpr Command kCommands[] = {
      {"disarm", 1, 1, Disarm}, {"rank", 2, 2, Rank}, {"compete", 1, 2, Compete}, {"run", 2, 3, PlayRun}};
  return kCommands;
}
