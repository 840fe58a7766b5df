#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/core/MissionType.h"
#include "game/core/MusicElement.h"
#include "game/mission/ExtraTaskInfo.h"
#include "game/mission/MissionDirector.h"
#include "game/mission/drone/GatlingPassElement.h"
#include "game/mission/photo/PhotoRules.h"
#include "game/mission/surveillance/MonitorRules.h"
#include "game/player/pad/UavMode.h"

class ExtraTaskJudgeCtrl;
class IMonitored;
class Monitor;
class MonitorJudgeCtrl;
class PhotoJudgeCtrl;
class RemotePhase;
class UAVGatlingJudgeCtrl;
class Viewfinder;
struct LevelEntity;
struct MissionEntity;

// Leads a campaign mission from its opening cut-scene over briefing and play to its result window. It sits on the root
// of the level's template (content/templates/Bundles/MissionPrefabs/README.md).
class MainController : public MissionDirector {
 public:
  // Absent once the mission has been cleared: what outlasts it reads the rows from `GameController`.
  inline static Ref<MainController> Instance;

  std::vector<GatlingPassElement> gatlingPassElements;
  // For a player with the camera. A picture counts while the zoom slider, 0 to 100, is in the window.
  PhotoPassElement photoPassElement;
  std::vector<PhotoFailElement> photoFailElements;
  int photoSightDisMin = 0;
  int photoSightDisMax = 100;
  int photoFilmAmount = 10;
  std::vector<ExtraTaskInfo> ExtraInfos;
  std::vector<Ref<Monitor>> monitorList;  // the fixed surveillance cameras, in the order of switching
  bool monitorLaunchBtnVisable = true;    // they have the button that hacks
  std::vector<MonitorPassElement> monitorPassElements;
  MusicElement music;  // with a clip: in place of the game's own track
  // The noise of the place, for as long as play lasts.
  std::shared_ptr<AudioClip> dayAmbience;
  std::shared_ptr<AudioClip> nightAmbience;

  MissionType missionType = MissionType::Main;
  const MissionEntity* missionEntity = nullptr;
  const LevelEntity* levelEntity = nullptr;
  Ref<PhotoJudgeCtrl> photoJudgeCtrl;          // in a mission with the camera
  Ref<Viewfinder> viewfinder;                  // likewise
  Ref<ExtraTaskJudgeCtrl> extraTaskJudgeCtrl;  // in one with extra tasks
  Ref<UAVGatlingJudgeCtrl> gatlingJudgeCtrl;   // in one whose drone has a gatling
  Ref<RemotePhase> remotePhase;                // in one that begins with surveillance cameras or a drone
  Ref<MonitorJudgeCtrl> monitorJudgeCtrl;      // in one with surveillance cameras, fixed or on a drone
  std::vector<Ref<IMonitored>> AllMonitored;   // all that such a camera can lock

  // Right after the level has been cloned. The mission then waits for `MissionEntitiesLoaded` to begin.
  void Init(const MissionEntity* row);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  bool CheckUAVMode() const;
  // In game time, once the mission has ended: the result takes the place of its last picture. One looks at the dead for
  // about as long, whenever his picture comes.
  double ResultAt() const;
  // The mode that the drone opens with; None without a drone.
  UavMode GetUavMode() const;

  // The coins that a win pays now: fewer for a main mission that has been passed before, and for a photo mission that
  // has been passed today.
  static int MissionReward(const MissionEntity& row);

  std::string GetMissionID() const override;
  bool CheckNightScene() const override;
  float HitPointsOf(const NpcController& npc) const override;
  bool IsShownUp(const NpcController& npc) const override;

  // Whether the mission begins with fixed surveillance cameras.
  bool CheckMonitorMode() const;
  bool CheckMonitoredAble(const IMonitored& monitored) const;

  MissionCaption Caption() const override;
  // It was lost because the drone with the gatling was shot down.
  bool HasLostDrone() const;
  // The id of the text that says why it was lost. Empty before.
  std::string ReasonOfLoss() const;
  MissionEarnings Earnings() const override;
  void RecordPass() override;
  void RecordLoss() override;

  // What the tutorial points at: the head of the first target, and the props that are marked for it. Null for none.
  SceneObject* GetPointByGuideNpc() const;
  PropBase* GetGuideProp() const;
  std::vector<PropBase*> GetGuidePropList() const;

 protected:
  void Begin() override;
  void BeginPlay() override;
  void Conclude(const Verdict& verdict) override;
  void ShootNumAdd() override;
  void HandleNotifEvent(const MissionEvent& event) override;
  void MissionStateChangedCallback(MissionState oldState, MissionState curState) override;
  void PhotoPassCallback() override;
  void PhotoFailCallback(PhotoFailType type) override;
  void BehaviorAbleDieCallback(IBehaviorAble* actor, HitType hitType) override;
  void MissionEntitiesLoadedCallback() override;
  void PlayMusic() override;

 private:
  void PlayOpening();
  void PlayAmbience();
  // A new player's first mission has no briefing.
  bool BeginsAtOnce() const;
  void ShowBriefing();
  void ShowBriefingAfterCG();
  void OfferTrialWeapon();
  void ShowSettlementWindow(bool won);
  void PayExtraTasks();
  bool IsAskedForResult() const;
  void LogResult(bool won) const;
  std::string TellDeed() const;

  float secondsPlayed = 0;
  double resultDue = kInfinity;      // in game time, but for a last picture
  std::optional<double> landedAt;    // likewise: whom the last film shows lies there
  std::optional<double> lastShotAt;  // likewise: his last picture has begun

  DESCRIBE(MainController, (MissionDirector), photoPassElement, photoFailElements, photoSightDisMin, photoSightDisMax,
           photoFilmAmount, ExtraInfos, monitorList, monitorLaunchBtnVisable, monitorPassElements, gatlingPassElements,
           music, dayAmbience, nightAmbience)
};
