/*
 * Sets a campaign mission up from its row, then follows the play: it counts time, chooses music
 * and decides what the closing camera films. Init stores the row and its level first; the mission
 * id, night test and hit points read those pointers later and have an answer for null. Deaths and
 * mission events arrive through callbacks and end in Film, while showKillCam remembers whether the
 * latest deed was a bullet's. Once the mission is settled, both callbacks return early, so the
 * last picture stays as chosen.
 */
#include "game/mission/MainController.h"

#include <algorithm>
#include <utility>

#include "engine/audio/AudioSource.h"
#include "engine/base/Clock.h"
#include "game/core/AudioManager.h"
#include "game/core/EngineNotifications.h"
#include "game/core/MissionEvent.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/ExtraBulletTask.h"
#include "game/core/notifications/MissionOverTime.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/mission/ExtraTaskJudgeCtrl.h"
#include "game/mission/drone/DronePhase.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/mission/photo/Viewfinder.h"
#include "game/mission/scenery/ScenePerformanceController.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/mission/surveillance/SurveillancePhase.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/props/PropDecorate.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/pad/UavBase.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/campaign/MissionsManager.h"

namespace {

// In the audio manager's list.
enum Track : std::size_t { kNightMusic, kDayMusic, kDuskMusic };

// Each track ends in a climax, after this share of it. One goes there a moment early.
constexpr std::pair<Track, float> kCalmShares[] = {
    {kNightMusic, 2 / 3.0f}, {kDayMusic, 3 / 4.0f}, {kDuskMusic, 3 / 5.0f}};
// In seconds. A day track of 90 s is entered at 90 * 3/4 - 0.02 = 67.48 s.
constexpr float kUpbeat = 0.02f;

// As the play begins, its music is before the climax; the first loud shot leads there, and covers the cut.
void LeadMusic(bool toClimax) {
  AudioManager& audio = AudioManager::Instance();
  const SceneObject* const channel = audio.Object().Child("MusicSourceGame");
  AudioSource* const source = channel ? channel->Find<AudioSource>() : nullptr;
  if (!source || !source->IsPlaying()) return;
  for (const auto& [track, share] : kCalmShares) {
    // Tracks are recognised by their clip, so music that is none of the three plays on untouched.
    // The size test comes first because the list may be shorter than the enum.
    if (track >= audio.gameMusicList.size() || source->clip != audio.gameMusicList[track].audioClip) continue;
    const float climax = source->clip->seconds * share - kUpbeat;
    const bool isThere = source->Seconds() >= climax;
    // Jumps only from the wrong side of the climax. Going back keeps the distance past it: with
    // the climax at 67.48 s, 70 s becomes 2.52 s. In all three tracks the part after the climax is
    // shorter than the part before, so this lands in the calm.
    if (isThere != toClimax) source->Play(toClimax ? climax : source->Seconds() - climax);
  }
}

using Importance = CameraDeath::Importance;

// Without a camera nothing happens, so callers need not test for one. Only deaths pass an
// importance; pictures, props and arrivals count as Named.
void Film(const Ref<CameraDeath>& camera, SceneObject& subject, CameraDeath::Manner manner,
          Importance importance = Importance::Named) {
  if (camera) camera->SetTarget(&subject, manner, importance);
}

template <class Elements>
bool AnyLists(const Elements& elements, const SceneObject& actor) {
  return std::ranges::any_of(elements, [&](const auto& element) { return Lists(element.Targets, actor); });
}

}  // namespace

void MainController::OnCreate() {
  Instance = this;
  MissionDirector::OnCreate();
  IMonitored::Appeared.Add(this, [this](IMonitored& monitored) {
    // One that announces itself again is not entered twice.
    if (!CheckMonitoredAble(monitored)) AllMonitored.emplace_back(&monitored);
  });
}

// A null row is accepted and leaves both entities null. The tests for an existing component keep a
// second call from adding the photo judge, the extra task judge or the remote phase again.
void MainController::Init(const MissionEntity* row) {
  missionEntity = row;
  missionType = MissionsManager::GetMissType(row);
  levelEntity = row ? ConfigManager::Instance().GetLevelEntity(row->level) : nullptr;
  // The ordinary judge and the photo judge exclude each other through CheckPlayerPhoto.
  if (PlayerCtrl() && !CheckPlayerPhoto()) AddJudge();
  if (CheckPlayerPhoto() && !photoJudgeCtrl) {
    photoJudgeCtrl = &Object().Add<PhotoJudgeCtrl>();
    photoJudgeCtrl->Init(*this, photoPassElement, photoFailElements);
    // Sits on the player's object, unlike the judge, which sits on this one.
    viewfinder = &PlayerCtrl()->Object().Add<Viewfinder>();
  }
  if (!ExtraInfos.empty() && !extraTaskJudgeCtrl) {
    extraTaskJudgeCtrl = &Object().Add<ExtraTaskJudgeCtrl>();
    extraTaskJudgeCtrl->Init(*this);
  }
  MonitorMgr::Instance().Reset();
  if (CheckMonitorMode() && !remotePhase) remotePhase = &Object().Add<SurveillancePhase>();
  // Fixed cameras go first: in a level with both, remotePhase is already taken here and no drone
  // phase is added.
  if (GetUavMode() != UavMode::None && !remotePhase) remotePhase = &Object().Add<DronePhase>();
}

bool MainController::CheckUAVMode() const { return PlayerCtrl() && PlayerCtrl()->m_Uav; }

UavMode MainController::GetUavMode() const {
  // The mode the drone is set to open with, not its present one, which HasLostDrone reads from
  // Mode().
  return CheckUAVMode() ? PlayerCtrl()->m_Uav->default_Mode : UavMode::None;
}

void MainController::OnStart() {
  EngineNotifications::ClearKillShow();
  MissionDirector::OnStart();
}

void MainController::MissionEntitiesLoadedCallback() {
  if (ScenePerformanceController::Instance) ScenePerformanceController::Instance->Init();
}

void MainController::OnFrame() {
  MissionDirector::OnFrame();
  // Briefing and cut-scenes cost no time: both the clock of the record and the countdown run only
  // while sniping.
  if (CurMissionState() != MissionState::Sniping) return;
  secondsPlayed += Time().Delta();
  // Zero or less from the start means no limit. The same test makes the alarm ring once: 0.010 s
  // left minus a frame of 0.016 s gives -0.006, the event is raised, and the next frame returns
  // here.
  if (missionTime <= 0) return;
  missionTime -= Time().Delta();
  if (missionTime <= 0) EngineNotifications::RaiseMissionOverTime();
}

std::string MainController::GetMissionID() const { return missionEntity ? missionEntity->id : std::string(); }

bool MainController::CheckNightScene() const { return levelEntity && Contains(levelEntity->scene, "Night"); }

bool MainController::CheckMonitorMode() const {
  // A single null entry turns the whole mode off, not just that camera.
  return !monitorList.empty() && std::find(monitorList.begin(), monitorList.end(), nullptr) == monitorList.end();
}

bool MainController::CheckMonitoredAble(const IMonitored& monitored) const {
  return std::find(AllMonitored.begin(), AllMonitored.end(), &monitored) != AllMonitored.end();
}

// A target has as many as the damage that the row asks of the player's rifle.
float MainController::HitPointsOf(const NpcController& npc) const {
  // Bosses keep their own maxHp even as targets. With a row damage of 120, a target whose maxHp is
  // 100 gets 120, while a bystander beside him keeps 100.
  const bool followsRow =
      missionEntity && IsMainOrSpecial(missionType) && npc.npcType != NpcType::Boss && CheckKillTarget(&npc);
  return followsRow ? missionEntity->damage : npc.maxHp;
}

bool MainController::IsShownUp(const NpcController& npc) const {
  return photoJudgeCtrl && photoJudgeCtrl->IsShownUp(npc.Object());
}

SceneObject* MainController::GetPointByGuideNpc() const {
  // Only the first target of the first pass element is looked at; if that isn't a person, there is
  // no pointer, even when later ones are.
  if (TestNeed::Instance().noGuid || passElements.empty() || passElements.front().Targets.empty()) return nullptr;
  const Ref<SceneObject>& target = passElements.front().Targets.front();
  const NpcController* const npc = target ? target->Find<NpcController>() : nullptr;
  return npc ? npc->GetGuidTransformHead() : nullptr;
}

PropBase* MainController::GetGuideProp() const {
  // The list keeps the order of AllPropList, so the first marked prop there wins.
  const std::vector<PropBase*> props = GetGuidePropList();
  return props.empty() ? nullptr : props.front();
}

std::vector<PropBase*> MainController::GetGuidePropList() const {
  std::vector<PropBase*> props;
  for (const Ref<PropBase>& prop : AllPropList) {
    if (prop && prop->guideProp) props.push_back(prop.Get());
  }
  return props;
}

void MainController::ShootNumAdd() {
  MissionDirector::ShootNumAdd();
  const PlayerController* const player = PlayerCtrl();
  // Without a player or weapon controller the shot counts as loud. Further loud shots don't
  // disturb the music while it is past its climax.
  const bool isMuffled = player && player->weaponCtrl && player->weaponCtrl->IsMuffled();
  if (!isMuffled) LeadMusic(/*toClimax=*/true);
  EngineNotifications::RaiseExtraBulletTaskAction();
}

void MainController::PlayMusic() {
  AudioManager& audio = AudioManager::Instance();
  const bool isDusk = levelEntity && Contains(levelEntity->scene, "Dusk");
  // Night is asked first, then dusk; a level without a row gets the day track.
  const Track track = CheckNightScene() ? kNightMusic : isDusk ? kDuskMusic : kDayMusic;
  if (music.audioClip) {
    audio.PlayMusic_Game(music);
  } else if (track < audio.gameMusicList.size()) {
    audio.PlayMusic_Game(audio.gameMusicList[track]);
    // Must follow PlayMusic_Game, since it looks at the clip that the source is playing. A level's
    // own track starts without this.
    LeadMusic(/*toClimax=*/false);
  }
}

void MainController::PlayAmbience() {
  // Dusk has no noise of its own and takes that of the day.
  AudioManager::Instance().PlaySound2D(CheckNightScene() ? nightAmbience : dayAmbience, /*loop=*/true);
}

// ---- What its last picture will show: the last deed before the verdict

void MainController::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType hitType) {
  if (settlemented) return;
  using enum WatchedDeed::Manner;
  showKillCam = hitType == HitType::Bullet;
  SceneObject& victim = actor->CurTransform();
  const bool isNamed = AnyLists(passElements, victim) || AnyLists(failElements, victim);
  // The order decides. A vehicle is a Wreck whatever hit it, even a bullet, and JZX is asked
  // before the environmental kinds, so it gives Buried in either case.
  Film(cameraDeath, victim,
       hitType == HitType::Vehicle || hitType == HitType::RPG || victim.Find<VehicleController>() ? Wreck
       : hitType == HitType::JZX                                                                  ? Buried
       : IsEnvironmental(hitType)                                                                 ? SlowMotion
                                                                                                  : AsItHappens,
       isNamed ? Importance::Named : Importance::Bystander);
}

void MainController::HandleNotifEvent(const MissionEvent& event) {
  if (!event.sender || settlemented) return;
  if (event.eventType == MissionEventType::道具触发) {
    // The last bullet's victim must not be filmed once more.
    showKillCam = false;
    const auto* const thing = event.sender->Find<PropDecorate>();
    // A PropDecorate that wasn't hacked is taken as shot. Other props that are pass targets are
    // filmed as it happens, and props that aren't pass targets are not filmed at all.
    const bool isShot = thing && !thing->WasHacked();
    if (AnyLists(passElements, *event.sender)) {
      Film(cameraDeath, *event.sender, isShot ? CameraDeath::Manner::Shattered : CameraDeath::Manner::AsItHappens);
    }
  }
  if (event.eventType == MissionEventType::拍照成功) {
    Film(cameraDeath, *event.sender, CameraDeath::Manner::AsPhotographed);
  }
  if (event.eventType != MissionEventType::到达终点) return;
  // One who has been shot walks on until the tracer reaches him, but arrives nowhere.
  IBehaviorAble* const actor = event.sender->Find<IBehaviorAble>();
  if (!actor || !actor->IsAlive()) return;
  // Registered before the test for unseen ones below, so their arrival counts although it isn't
  // filmed.
  RegisterBehaviorAbleArrived(actor);
  showKillCam = false;
  // When an unseen one comes to the end of his part, there is still the last victim to be seen.
  const auto* const person = event.sender->Find<NpcController>();
  if (person && person->invincible2All) return;
  // Who comes through is shown from the front, unless he sits in what carries him.
  const auto* const carrier = event.sender->FindAbove<VehicleController>();
  // A pass target on foot is Saved; in a carrier whose IsPlace is false he is filmed as it
  // happens, and so is an arriving actor without an NpcController.
  const bool isSaved = person && AnyLists(passElements, *event.sender) && (!carrier || carrier->IsPlace());
  Film(cameraDeath, *event.sender, isSaved ? CameraDeath::Manner::Saved : CameraDeath::Manner::AsItHappens);
}
