/*
 * Directs one level of the agent run as a sequence of mission states. Once loading is over,
 * `Begin` enters Briefing, where a trial weapon or the deal of cards is shown; the step to Sniping
 * starts the fight, and Pass, Revive or Fail ends or interrupts it. Most reactions hang on
 * `MissionStateChangedCallback`, which sees both the old and the new state. The level comes in
 * through `Init` and is shared with the run, so what is counted or completed here is seen there.
 * Deaths set the camera flags before the pass, and `Complete` closes the level when the walk is
 * over.
 */
#include "game/modes/agent/AgentCtrl.h"

#include <optional>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/tween/Tweener.h"
#include "game/core/ConstsHelper.h"
#include "game/core/EngineNotifications.h"
#include "game/core/EventsManager.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/AgentStatistics.h"
#include "game/core/notifications/GunBtnEnable.h"
#include "game/core/notifications/KillShow.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/data/rows/AgentEntity.h"
#include "game/mission/MissionJudgeController.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/CardMgr.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityRandomWindow.h"
#include "game/ui/panels/AgentFailedWindow.h"
#include "game/ui/panels/AgentPauseWindow.h"

namespace {

constexpr float kSecondsToSeeHimFall = 1.5f;
constexpr int kLevelOfTrial = ConstsHelper::AGENT_TRIAL_LEVEL_PUSH - 1;
constexpr const char* kFirstTrialWeapon = "202";

struct TrialOffer {
  std::shared_ptr<WeaponTrial> card;  // null: there is none, and the cards are dealt
  bool isFree = false;
  bool isReplenish = false;
};

// The checks run in order of precedence. Endless runs and an RPG in hand rule an offer out, then a
// trial already held decides, and what remains depends on the level. An empty result makes the
// caller open the deal of cards instead.
TrialOffer TrialOfferFor(const AgentLevel& level) {
  const AgentMgr& agent = AgentMgr::Instance();
  if (agent.curMode == AgentMgr::Mode::LOOP || WeaponManager::Instance().CheckWeaponRPG()) return {};
  if (const std::shared_ptr<WeaponTrial> held = agent.GetWeaponTrial()) {
    // A trial with uses left needs no new offer. A spent one is offered again as a replenishment,
    // on whatever level he stands.
    if (!held->IsUsedUp()) return {};
    return {.card = held, .isReplenish = true};
  }
  if (level.id != kLevelOfTrial) return {};

  const CardMgr& cards = CardMgr::Instance();
  // Early on the offer is certain and free, without a roll. The fixed first weapon is chosen if it
  // exists and beats his own; otherwise the card manager picks one with no id given.
  if (AgentMgr::PlayTimes() == 1 || AgentMgr::WeaponTrialTimes() == 0) {
    const std::shared_ptr<WeaponTrial> first = cards.GetAgentCardWeapon(kFirstTrialWeapon);
    const bool isGift = first && CardMgr::BeatsOwnWeapon(*first);
    return {.card = isGift ? first : cards.GetAgentCardWeapon({}), .isFree = true};
  }
  const RemoteValues& remote = QZSDKManager::Instance();
  // The roll has to come out below the remote odds: with odds of 30, a 29 brings an offer and a 30
  // brings the cards.
  if (Random().Range(0, 100) >= remote.agentTrialOdds) return {};
  return {.card = cards.GetAgentCardWeapon({}), .isFree = !remote.agentTrialAD};
}

// A score has to beat the stored best to be saved and uploaded; an equal one changes nothing. That
// lets a fall and a later pass both report here, since a lower or repeated score is dropped.
void RecordEndlessScore(bool isWin) {
  const AgentMgr& agent = AgentMgr::Instance();
  const int score = agent.GetScore(isWin);
  if (agent.curMode != AgentMgr::Mode::LOOP || score <= AgentMgr::MaxScoreLoop()) return;
  AgentMgr::SetMaxScoreLoop(score);
  AgentMgr::UploadScore(score, AgentMgr::Mode::LOOP);
}

}  // namespace

void AgentCtrl::OnCreate() {
  MissionDirector::OnCreate();
  // A count can arrive before `Init` has handed over the level, and is then dropped.
  EngineNotifications::AgentStatistics.Add(this, [this](AgentStatisticsType type, float value) {
    if (agentLevel) agentLevel->Count(type, value);
  });
}

// Takes over the caller's share of the level, then adds the judge.
void AgentCtrl::Init(std::shared_ptr<AgentLevel> level) {
  agentLevel = std::move(level);
  AddJudge();
}

void AgentCtrl::OnStart() {
  MissionDirector::OnStart();
  EngineNotifications::ClearKillShow();
  AgentMgr::Instance().RefreshPool();
  EngineNotifications::RaiseMissionEntitiesLoaded();
}

// The loading window stays for a moment longer, and would hide the deal.
void AgentCtrl::Begin() {
  // Briefing opens windows at once through the state callback, so the state itself is held back
  // until loading has finished.
  After(Wait::Until([] { return !LoadingSceneManager::IsLoading(); }),
        [this] { SetCurMissionState(MissionState::Briefing); });
}

// `nextRoom` may be the template of the room, since nothing but its player's position and
// direction is read. An eye at (0, 2, 5) facing along z puts `ahead` at (0, 2, 25).
void AgentCtrl::LookTowards(const AgentCtrl& nextRoom) const {
  constexpr float kFarEnough = 20;
  const SceneObject& eye = nextRoom.playerCtrl->Object();
  ahead->SetPosition(eye.Position() + eye.Forward() * kFarEnough);
}

// The score is taken here and not at the pass, when the last to be shot has yet to fall and be counted.
bool AgentCtrl::Complete() {
  // The state is tested first, so an early call leaves `complete` untouched. The exchange then
  // sets the flag and returns its old value, which makes a second call for the same level fail and
  // keeps the score from being entered twice.
  if (CurMissionState() != MissionState::Pass || std::exchange(agentLevel->complete, true)) return false;
  RecordEndlessScore(/*isWin=*/true);
  return true;
}

// ---- States

void AgentCtrl::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  using enum MissionState;
  // Undoes the holds taken below for the pause and for the window after a fall. Leaving either
  // state by any way passes through here, so a new way out needs no release of its own.
  if (oldState == Paused || oldState == Revive) Time().Release(*this);
  // A fight that goes on after a failure needs the verdict withdrawn from the judge.
  if (oldState == Fail && curState == Sniping) JudgeCtrl->Forgive();

  if (curState == Briefing) {
    OfferCardsOrTrial();
  } else if (curState == Sniping && oldState == Briefing) {
    // Tied to Briefing as the old state, because Sniping is entered again after a pause or a
    // revive, and the opening must not be repeated then.
    StartSniping();
  } else if (curState == Paused) {
    Time().Hold(*this);
    AgentMgr::Instance().PlayerState = AgentState::Idle;
    FairyUIManager::Instance().ShowPanelNew(PanelName::AgentPauseWindow);
  } else if (curState == Revive) {
    // The state may have changed during the delay. The check keeps a late callback from stopping
    // time and opening the failure window over a fight that has resumed.
    After(Wait::Seconds(kSecondsToSeeHimFall), [this] {
      if (CurMissionState() != Revive) return;
      Time().Hold(*this);
      ShowFailure();
    });
  } else if (curState == Fail) {
    ShowFailure();
  } else if (curState == Pass) {
    EngineNotifications::RaiseGunBtnEnable(false);
    // Listeners learn whether the pass came straight out of the kill camera.
    EngineNotifications::RaiseKill(oldState == KillCam);
  }
}

void AgentCtrl::OfferCardsOrTrial() const {
  FairyUIManager& windows = FairyUIManager::Instance();
  if (const TrialOffer offer = TrialOfferFor(*agentLevel); offer.card) {
    windows.ShowWeaponTrial(MissionType::Agent, offer.card, offer.isFree, offer.isReplenish);
  } else {
    windows.ShowPanelNew(PanelName::ActivityRandomWindow);
  }
}

void AgentCtrl::StartSniping() {
  EventsManager::Instance().ThrowEvent(MissionEventType::关卡开始);
  TakeUpWeapon();
  ShowRoom();
  const AgentMgr& agent = AgentMgr::Instance();
  // The loop counter starts one below the round being played: with a counter of 4 this is round 5,
  // stored if the best so far is 4 or less.
  const int round = agent.GetMode_Loop() + 1;
  if (agent.curMode == AgentMgr::Mode::LOOP && round > AgentMgr::MaxRoundLoop()) AgentMgr::SetMaxRoundLoop(round);
}

// One sees from nearby whom one has to do with, wherever the ground lies on which they stand, and then the whole room.
// Who raises his gun to the eye has seen enough.
void AgentCtrl::ShowRoom() const {
  constexpr float kNearView = 26;
  constexpr float kSeconds = 2.5f;
  CameraPlayer& view = *playerCtrl->PlayerCameraCtrl();
  std::vector<Vec3> people;
  // Empty references and tool men are left out, so the view turns to the people who matter in the
  // fight.
  for (const Ref<NpcController>& npc : AllNpcList) {
    if (npc && !npc->toolMan) people.push_back(npc->Object().Position());
  }
  view.TurnToAll(people);
  // The tween goes on after this function has returned, so the lambda keeps its own handle to the
  // player. It asks for the gun at each step, as the gun can be replaced meanwhile.
  const auto widen = [&view, player = playerCtrl](float fieldOfView) {
    const Ref<WeaponController> gun = player->weaponCtrl;
    if (!gun || gun->Mode() != AimMode::Scope) view.SetFieldOfView(fieldOfView);
  };
  // Widens from 26 to the default field of view in 2.5 seconds, slow at both ends. Steps that fall
  // while he looks through the scope are skipped, and later ones carry on from the tween's current
  // value.
  Tweens().Value(view, kNearView, ConstsHelper::FOVDefault, kSeconds, widen).SetEase(Ease::InOutCubic);
}

// Serves both a fall that can be revived and a final failure, so it can run more than once in a
// level.
void AgentCtrl::ShowFailure() const {
  EngineNotifications::RaiseGunBtnEnable(false);
  ResultDue();
  RecordEndlessScore(/*isWin=*/false);
  FairyUIManager::Instance().ShowPanelNew(PanelName::AgentFailedWindow);
}

// The last death decides which camera shows the pass. Those who fall with their boss must not take his from him.
void AgentCtrl::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType hitType) {
  // Deaths caused by other people leave the flags as the previous death set them.
  if (hitType == HitType::Npc) return;
  const auto* const npc = dynamic_cast<const NpcController*>(actor);
  const bool isBoss = npc && npc->npcType == NpcType::Boss;
  // A bullet asks for the kill camera. The death camera is for environmental deaths and for a boss
  // killed by anything but a bullet: a boss hit by an RPG gets the death camera in the Wreck
  // manner, an ordinary man hit by it does so if that counts as environmental.
  showKillCam = hitType == HitType::Bullet;
  showDeathCam = IsEnvironmental(hitType) || (isBoss && !showKillCam);
  if (!showDeathCam || !cameraDeath) return;
  using enum WatchedDeed::Manner;
  cameraDeath->SetTarget(&actor->CurTransform(), hitType == HitType::RPG ? Wreck : SlowMotion);
}

// ---- Its people

std::string AgentCtrl::GetMissionID() const { return agentLevel->agentEntity->id; }

// Tool men keep the hit points set on them; the others get theirs from the run, by type.
float AgentCtrl::HitPointsOf(const NpcController& npc) const {
  return npc.toolMan ? npc.maxHp : AgentMgr::Instance().GetNpcHp(npc.npcType);
}

// The same split as for hit points: the authored value counts for tool men alone.
float AgentCtrl::AttackOf(const NpcController& npc, float authored) const {
  return npc.toolMan ? authored : AgentMgr::Instance().GetNpcATK(npc.npcType);
}

// Loot depends on whether he is a boss, and on nothing else about him.
std::string AgentCtrl::LootOf(const NpcController& npc) {
  return AgentMgr::Instance().AgentDropCount(npc.npcType == NpcType::Boss);
}
