// The part of MainController that moves the mission from state to state.

#include <algorithm>
#include <array>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/core/notifications/KillShow.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/mission/Getaway.h"
#include "game/mission/MainController.h"
#include "game/mission/RemotePhase.h"
#include "game/mission/Witnesses.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/Gps.h"
#include "game/player/cameras/LastShot.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CGMaskPanel.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "game/ui/panels/PreparePanel.h"
#include "game/ui/records/CGMaskPanelItem.h"

namespace {

constexpr int kTrialWeaponLevel = 5;
constexpr const char* kFirstMission = "Main_01_01";

// Whether the mission was lost when somebody died or got away, rather than by time, bullets or film.
bool IsDeed(MissionFailType type, std::optional<PhotoFailType> photoType) {
  using enum MissionFailType;
  constexpr MissionFailType kDeeds[] = {目标非意外死亡, 目标死亡, 目标抵达终点, 非目标死亡, 玩家击杀};
  constexpr PhotoFailType kPhotoDeeds[] = {PhotoFailType::目标非意外死亡, PhotoFailType::目标死亡,
                                           PhotoFailType::目标抵达终点};
  return std::ranges::count(kDeeds, type) > 0 || std::ranges::count(kPhotoDeeds, photoType) > 0;
}

// The first missions are steps of the new player's way, by which the logs know them.
struct GuideMission {
  int levelCode;
  std::string_view step;
};
constexpr auto kGuideMissions = std::to_array<GuideMission>({{101, "9"}, {102, "10"}, {103, "11"}, {104, "15"}});

// Calls `lies` as soon as he does. One who dies on his seat never will.
Routine LieDown(Ref<NpcController> victim, std::function<void()> lies) {
  constexpr float kHeadOfLying = 0.7f;  // metres above his feet
  constexpr float kFastest = 0.4f;      // metres a second
  constexpr float kStillFor = 0.15f;    // seconds: not only while his knees hold him up
  Vec3 last;
  for (float still = 0; still < kStillFor;) {
    co_await Wait::NextFrame();
    const Animator* const body = victim ? victim->animator.Get() : nullptr;
    const SceneObject* const head = body ? body->Bone(HumanBone::Head) : nullptr;
    const SceneObject* const foot = body ? body->Bone(HumanBone::LeftFoot) : nullptr;
    if (!head || !foot) co_return;
    const Vec3 place = head->Position();
    const bool isLow = place.y - foot->Position().y < kHeadOfLying;
    const bool isStill = Distance(place, last) < kFastest * Time().Delta();
    still = isLow && isStill ? still + Time().Delta() : 0;
    last = place;
  }
  lies();
}

// Over the film that ends the mission.
void ShowCaption(const std::string& textId) {
  auto item = std::make_shared<CGMaskPanelItem>();
  item->caption = textId;
  FairyUIManager::Instance().ShowPanelNew(PanelName::CGMaskPanel, item);
}

}  // namespace

void MainController::Begin() {
  const bool hasOpening = !GameController::Instance().GetCgID(CGType::MissionStart).empty();
  SetCurMissionState(hasOpening ? MissionState::CG : MissionState::Briefing);
}

void MainController::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  MissionDirector::MissionStateChangedCallback(oldState, curState);

  using enum MissionState;
  const auto moved = [&](MissionState from, MissionState to) { return oldState == from && curState == to; };
  // The place is heard from the briefing until the player leaves. With the music, all that loops has just been stopped.
  if (curState == None) {
    StopSounds();
  } else if (curState == Briefing || curState == KillCam || moved(Sniping, Pass) || moved(Sniping, Fail) ||
             moved(DeathCam, Pass)) {
    PlayAmbience();
  }
  if (moved(None, CG)) {
    PlayOpening();
  } else if (moved(CG, Briefing)) {
    ShowBriefingAfterCG();
  } else if (moved(None, Briefing)) {
    After(Wait::NextFrame(), [this] { ShowBriefing(); });
  } else if (moved(Sniping, Fail) || moved(Sniping, Pass) || moved(KillCam, Pass) || moved(DeathCam, Pass)) {
    ShowSettlementWindow(curState == Pass);
    // Where somebody was saved, his friends come to him over whoever has died for it.
    const bool isWonByDeath = !DieNpcList.empty() && CheckKillTarget(DieNpcList.back().Get());
    if (curState == Pass && !photoJudgeCtrl && isWonByDeath) FrightenWitnesses(*this);
    // Also at a loss: a target that was hit in the same moment must not be left standing.
    EngineNotifications::RaiseKill(oldState == KillCam);
  }
}

void MainController::PlayOpening() {
  if (VariousTimesManager::Instance().GetMissionSuccessTimes(kFirstMission) == 0) {
    QZSDKManager::Instance().GuideLog(GuideStep::Step1);
  }
  PlayOpeningCG(GameUtil::ToInt(GameController::Instance().GetCgID(CGType::MissionStart)));
}

bool MainController::BeginsAtOnce() const {
  return GetMissionID() == kFirstMission && !MissionsManager::Instance().CheckMissionPass(kFirstMission);
}

void MainController::ShowBriefingAfterCG() {
  if (BeginsAtOnce()) {
    After(Wait::NextFrame(), [this] { ShowBriefing(); });
    return;
  }
  FairyUIManager::Instance().ShowPanelNew(PanelName::PreparePanel);
  if (levelEntity && !WeaponManager::Instance().CheckWeaponUnlock(levelEntity->trialWeapon)) OfferTrialWeapon();
}

void MainController::ShowBriefing() {
  if (CurMissionState() != MissionState::Briefing) return;
  if (BeginsAtOnce()) {
    SetCurMissionState(MissionState::Sniping);
    return;
  }
  FairyUIManager::Instance().ShowPanelNew(PanelName::PreparePanel);
  const bool isMain = missionType == MissionType::Main;
  if (isMain && levelEntity && levelEntity->trialWeapon != WeaponManager::Instance().curWeaponID) OfferTrialWeapon();
}

void MainController::OfferTrialWeapon() {
  if (levelEntity->trialWeapon.empty()) return;
  const auto trial = std::make_shared<WeaponTrial>(GameUtil::ToInt(levelEntity->trialWeapon), kTrialWeaponLevel);
  FairyUIManager::Instance().ShowWeaponTrial(MissionType::Main, trial, /*isFree=*/true, /*isReplenish=*/false);
}

void MainController::BeginPlay() {
  MissionsManager& missions = MissionsManager::Instance();
  missions.SetMainLevelCount(missions.MainLevelCount() + 1);
  if (remotePhase) {
    remotePhase->Begin();
  } else {
    TakeUpWeapon();
  }

  if (IsMainOrSpecial(missionType) && GetSettlementAdd(SettlementAdditionType::挑战不消耗体力)) {
    ItemManager::Instance().AddItem(ItemType::Power, 1);
  }
  AudioManager::Instance().PlaySound(UISound::MissionStart);
}

void MainController::PhotoPassCallback() {
  DebugUtil::Log("Photo Pass.");
  Accept({.won = true});
}

void MainController::PhotoFailCallback(PhotoFailType type) {
  DebugUtil::Log("Photo Fail.");
  Accept({.photoFailType = type});
}

// A loss shows who died or got away, and photographs end on their last subject. Who gets away may be somebody unseen.
void MainController::Conclude(const Verdict& verdict) {
  const bool isDeed = verdict.won ? bool(photoJudgeCtrl) : IsDeed(verdict.failType, verdict.photoFailType);
  if (cameraDeath && isDeed) verdict.won ? cameraDeath->Watch() : cameraDeath->WatchLoss();
  const bool hasPicture = !cameraDeath || cameraDeath->IsLive();
  // The player sees himself fall, or his drone. A surveillance camera shows neither.
  const CameraBase* const remote = CameraBase::LiveStandIn();
  const bool seesFall =
      verdict.failType == MissionFailType::玩家死亡 && (!remote || remote->type == CameraType::UavGatling);
  if (!verdict.won && !hasPicture && !seesFall) ShowWhoGetsAway(*this);

  if (verdict.failType == MissionFailType::目标抵达终点 || verdict.photoFailType == PhotoFailType::目标抵达终点) {
    LetGoOn(*this);
  } else if (!verdict.won && isDeed) {
    FrightenWitnesses(*this);
  }

  if (!photoJudgeCtrl) return MissionDirector::Conclude(verdict);
  photoJudgeCtrl->CurFailType = verdict.photoFailType;
  SetCurMissionState(verdict.won ? MissionState::Pass : MissionState::Fail);
}

void MainController::ShowSettlementWindow(bool won) {
  if (std::exchange(settlemented, true)) return;
  ResultDue();
  if (!DieNpcList.empty()) {
    StartRoutine(LieDown(DieNpcList.back(), [this] { landedAt = Time().Now(TimeBase::Game); }));
  }
  if (!won) ShowCaption(ReasonOfLoss());
  resultDue = Time().Now(TimeBase::Game) + (won ? settlementIntervalPass : settlementIntervalFail);
  LastShot::Begun.Add(this, [this] { lastShotAt = Time().Now(TimeBase::Game); });
  const auto isDue = [this] { return Time().Now(TimeBase::Game) >= ResultAt() || IsAskedForResult(); };
  After(Wait::Until(isDue), [this, won] {
    if (!won) FairyUIManager::Instance().HidePanelNew(PanelName::CGMaskPanel);
    if (CurMissionState() == MissionState::None) return;
    if (won) PayExtraTasks();
    FairyUIManager::Instance().ShowPanelNew(won ? PanelName::NewVictoryPanel : PanelName::NewFailPanel);
  });
  LogResult(won);
}

double MainController::ResultAt() const {
  constexpr double kShortest = 1.8;  // seconds
  constexpr double kLongest = 2.7;
  return lastShotAt ? std::clamp(resultDue, *lastShotAt + kShortest, *lastShotAt + kLongest) : resultDue;
}

// By a tap, once the film of the last shot has shown the victim fall. Taps before that hurry the film.
bool MainController::IsAskedForResult() const {
  constexpr double kSeenLying = 0.2;  // seconds
  return landedAt && Time().Now(TimeBase::Game) > *landedAt + kSeenLying && Input().IsTapped();
}

void MainController::LogResult(bool won) const {
  if (!IsMainOrSpecial(missionType)) return;
  QZSDKManager& platform = QZSDKManager::Instance();
  const int levelCode = GameController::Instance().GetMissionLevel();
  const PlayerController* const player = PlayerCtrl();
  const int gpsUses = player && player->m_Gps ? player->m_Gps->usedCount : 0;
  platform.StageLogNew(ToText(levelCode), won ? "1" : "0", PlayerRoleMgr::Instance().curPlayerId,
                       WeaponManager::Instance().curWeaponID, ToText(gpsUses));
  for (const GuideMission& mission : kGuideMissions) {
    if (mission.levelCode == levelCode) platform.GuideLogNew(mission.step);
  }
}
