/*
 * Takes a running mission from its opening to its verdict in three ways: solved by a script, left
 * alone, or lost on purpose. Each way makes an Attempt, calls Begin to get through the opening,
 * and finishes in End, which waits for the verdict and logs it. Attend has to run after each frame
 * of play, since it counts the seconds and taps lessons away; End calls it itself, and
 * SolveMission hangs it on the solver's frames. Whatever goes against the expectation ends in
 * Fail.
 */
#include "app/script/testing/Attempt.h"

#include <algorithm>

#include "app/Session.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Windows.h"
#include "app/script/marksman/Marksman.h"
#include "app/script/testing/CrowdWatch.h"
#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/render/RenderWorld.h"
#include "engine/ui/stage/Probe.h"
#include "game/mission/MainController.h"
#include "game/mission/MissionJudgeController.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraBase.h"
#include "game/progression/campaign/MissionsManager.h"

namespace {

// Seconds.
constexpr float kLongestOpening = 60;  // with its film
constexpr float kFirstLook = 1.2f;
constexpr float kTakingOutPad = 3;
constexpr float kLongestMission = 90;
constexpr float kLongestBossFight = 180;
constexpr float kLongestEnding = 60;
constexpr float kBulletNearGoal = 1.95f;  // since the kill camera took over
constexpr float kBloodInAir = 0.15f;

// One running mission, as the script's player goes through it.
class Attempt {
 public:
  explicit Attempt(ScriptedPlayer& player, bool withPictures = false) : player(player), withPictures(withPictures) {}

  double Seconds() const { return seconds; }

  // Until the result is due. Whoever has lost must see why, and not his own view with the rifle.
  void WatchLoss() {
    constexpr int kPictures = 4;
    for (int i = 1; i <= kPictures; ++i) {
      // The half keeps the last picture ahead of the result: with an interval of 4.5 s they are
      // taken after 1, 2, 3 and 4 s.
      player.Advance(MainController::Instance->settlementIntervalFail / (kPictures + 0.5f));
      if (withPictures) {
        player.session.DrawnFrame([&] { Rendering().ReadScreen().SavePng(Format("lost_{0}.png", i)); });
      }
    }
    const Ref<PlayerController> self = PlayerController::Instance;
    // Either another camera has taken over, or the mission has no cameraDeath to show. A player
    // who is dead or gone passes as well, so this fails only for one who is alive and still has
    // his own view.
    const bool hasFilm = CameraBase::LiveStandIn() || !MainController::Instance->cameraDeath;
    if (!hasFilm && self && self->IsAlive()) Fail("nothing shows why the mission is lost");
  }

  void Begin() {
    // Asked again and again while time passes, so this condition also does the tapping: each
    // button is pressed when it is ready, until play has begun.
    const auto isInPlay = [this] {
      TapIfReady(player, "PreparePanel/btn_execute");
      TapIfReady(player, "ActivityWeaponWindow/btn_ads");
      return MissionCtrl::IsSniping();
    };
    if (!player.AdvanceUntil(isInPlay, kLongestOpening)) Fail("the mission doesn't begin");
  }

  // After each frame.
  void Attend() {
    // Only sniping counts, so neither the opening nor the films after the last shot use up the
    // time limit.
    if (MissionCtrl::IsSniping()) seconds += Time().Delta();
    // While play runs, there is nothing to tap. A lesson or the wind window can come up with the
    // state still at sniping but time stopped, which is why the scale is asked too.
    if (MissionCtrl::IsSniping() && Time().Scale() > 0) return;
    // He knows his trade, and taps a lesson away.
    if (ui::FindShown("GuidPanel")) player.hand.Tap({static_cast<float>(Rendering().ScreenWidth()) / 2, 100});
    TapIfReady(player, "WindWindow/btn_quit");
  }

  // A pause is no decision. This is also true before play begins, so it means something only after
  // Begin.
  static bool IsDecided() { return !MissionCtrl::IsSniping() && MissionCtrl::CurrentState() != MissionState::Paused; }

  // Lets play go on until it is decided or has lasted so long, and says whether it is won.
  bool End(
      float longest, const std::function<void()>& eachFrame = [] {}) {
    // The seconds may already have been counted by earlier calls of Attend: a script that took 70
    // s of 90 leaves 20 s here. When time runs out undecided, no verdict is awaited, the outcome
    // is logged as open and the result is false, the same as for a loss.
    while (!IsDecided() && seconds < longest) {
      player.Frames(1);
      Attend();
      eachFrame();
    }
    // Must come before the wait for the verdict, which would let the kill camera's film run past.
    if (MissionCtrl::CurrentState() == MissionState::KillCam && withPictures) FilmStrike();
    if (IsDecided() && !player.AdvanceUntil(HasVerdict, kLongestEnding)) Fail("the mission gives no verdict");

    const MainController& mission = *MainController::Instance;
    const bool isWon = mission.CurMissionState() == MissionState::Pass;
    const std::string loss = mission.JudgeCtrl ? Format("lost by {0}", WordOf(mission.JudgeCtrl->CurFailType)) : "lost";
    Log::Info("outcome: {0} after {1:f0} s and {2} shots",
              isWon         ? "won"
              : IsDecided() ? loss
                            : "open",
              seconds, mission.ShootBulletNum);
    return isWon;
  }

 private:
  static bool HasVerdict() {
    return MissionCtrl::CurrentState() == MissionState::Pass || MissionCtrl::CurrentState() == MissionState::Fail;
  }

  // The bullet before its goal, and what it does there.
  void FilmStrike() {
    const auto save = [this](const char* file) {
      player.session.DrawnFrame([&] { Rendering().ReadScreen().SavePng(file); });
    };
    // The verdict is only a way out here, in case it comes before the bullet has got that far, so
    // the answer isn't looked at. The second wait lasts until the verdict, and a moment more lets
    // the blood show.
    player.AdvanceUntil(HasVerdict, kBulletNearGoal);
    save("flight.png");
    player.AdvanceUntil(HasVerdict, kLongestEnding);
    player.Advance(kBloodInAir);
    save("hit.png");
  }

  ScriptedPlayer& player;
  const bool withPictures;
  double seconds = 0;
};

template <class Test>
NpcController* FirstLiving(const MainController& mission, Test isMeant) {
  // The first in the list's order who is alive and not invincible, as nobody else could be shot or
  // die for the test. Null when there is none.
  const auto one = std::ranges::find_if(mission.AllNpcList, [&](const Ref<NpcController>& npc) {
    return npc && npc->IsAlive() && !npc->invincible2All && !npc->invincible2Player && isMeant(*npc);
  });
  return one == mission.AllNpcList.end() ? nullptr : one->Get();
}

// By a target's shot, if there is one.
void KillPlayer(const MainController& mission) {
  PlayerController& player = *mission.PlayerCtrl();
  const auto* const shooter = FirstLiving(mission, [&](auto& npc) { return mission.CheckTarget(&npc); });
  const Vec3 toShooter = shooter ? shooter->Object().Position() - player.Object().Position() : Vec3::Zero;
  // The damage is all the health he has at this moment, so it fits whatever he has lost before.
  player.OnHit({.damage = player.curHp, .direction = Normalize(toShooter), .hitType = HitType::Npc});
}

// Whose death loses the mission in that way.
NpcController* VictimFor(MissionFailType way, const MainController& mission) {
  return FirstLiving(mission, [&](const NpcController& npc) {
    // For this way anybody will do who isn't a target. The other ways need a rule of the mission
    // of just that type which lists him, so there may be no victim at all, and LoseMission then
    // fails.
    if (way == MissionFailType::非目标死亡) return !mission.CheckTarget(&npc);
    return std::ranges::any_of(mission.failElements, [&](const FailElement& rule) {
      return rule.type == way && Lists(rule.Targets, npc.Object());
    });
  });
}

}  // namespace

bool SolveMission(ScriptedPlayer& player, const std::string& folder, bool withPictures) {
  if (!player.AdvanceUntil([] { return bool(MainController::Instance); }, kLongestOpening)) Fail("no mission runs");
  const std::string id = MainController::Instance->GetMissionID();
  const float longest = MissionsManager::IsBoss(id) ? kLongestBossFight : kLongestMission;

  // The steps are found by the mission's id in the given folder. The solver is a second player in
  // the same session, so the script's frames can have a hook of their own while the given player
  // keeps his.
  ScriptedPlayer solver(player.session, ReadScript(Format("{0}/{1}.steps", folder, id)), {});
  solver.AsMarksman().takesPictures = withPictures;
  Attempt attempt(player, withPictures);
  attempt.Begin();
  // The given player's hook goes first, then the attempt counts the frame, and only then is it
  // asked whether to stop. Quitting isn't a failure: a script that is cut short by a decision or
  // by the time limit still goes on to End.
  solver.afterFrame = [&] {
    if (player.afterFrame) player.afterFrame();  // it may film him
    attempt.Attend();
    if (Attempt::IsDecided() || attempt.Seconds() > longest) solver.End(ScriptedPlayer::Ending::Quit);
  };
  // The hook is already in place, so this look and the time for the pad count towards the limit.
  solver.Advance(kFirstLook);
  if (MainController::Instance->remotePhase) solver.Advance(kTakingOutPad);
  solver.AsMarksman().TakePicture("first_look");
  if (solver.Play() == ScriptedPlayer::Ending::Failure) Fail("the solution of {0} gets nowhere", id);
  return attempt.End(longest);
}

void LetMissionStand(ScriptedPlayer& player, float seconds, bool withPictures) {
  Attempt attempt(player, withPictures);
  attempt.Begin();
  CrowdWatch crowd;
  // A mission still open after these seconds is as good as a lost one here; only a win fails. The
  // loss is watched only if there is one.
  if (attempt.End(seconds, [&] { crowd.Look(); })) Fail("doing nothing wins");
  if (MissionCtrl::CurrentState() == MissionState::Fail) attempt.WatchLoss();
}

void LoseMission(ScriptedPlayer& player, MissionFailType way) {
  Attempt attempt(player, /*withPictures=*/true);
  attempt.Begin();
  player.Advance(kFirstLook);
  MainController& mission = *MainController::Instance;
  if (way == MissionFailType::关卡超时) {
    // Leaves a single step on the mission's clock, so that it runs out in play and the game itself
    // finds the mission lost.
    mission.missionTime = Clock::kStepLength;
  } else if (way == MissionFailType::玩家死亡) {
    KillPlayer(mission);
  } else if (NpcController* const victim = VictimFor(way, mission)) {
    victim->Succumb(HitType::Bullet, HumanBone::Chest);
  } else {
    Fail("it can't be lost by {0}", WordOf(way));
  }
  // The answer is of no use here, as false can also mean that the mission is still open. So the
  // state is asked instead, and anything but a loss fails.
  attempt.End(kLongestMission);
  if (MissionCtrl::CurrentState() != MissionState::Fail) Fail("it isn't lost by {0}", WordOf(way));
  attempt.WatchLoss();
}
