#pragma once

#include <string>
#include <vector>

#include "game/mission/MissionDirector.h"
#include "game/modes/racing/road/RacingStageElement.h"
#include "game/modes/racing/road/RoadJourney.h"
#include "game/modes/racing/road/TrackSpeedElements.h"

class CameraRacing;
class RacingCarCtrl;
class RacingEffectCtrl;
class RacingFightPanel;
class RacingObstacleCtrl;
class RacingTrackCtrl;
class RacingZombieCtrl;
struct RacingEntity;

// Leads a race: a track, which is won at its finish, or the endless road, which ends with the wreck. It makes car and
// camera, and lays the road along z a stage at a time, just ahead of the car (RacingCtrlRoad.cpp).
class RacingCtrl : public MissionDirector {
 public:
  inline static Ref<RacingCtrl> Instance;

  static constexpr size_t trackVisableCount = 2;  // the pieces of road that there are at a time
  static constexpr float kKeptBehind = 100;       // metres behind the car, for what stands on the road

  // ---- Authored

  bool infinite = false;  // the endless road
  // A track takes the stages of the first band in their order; the endless road draws from all.
  std::vector<RacingStageElement> stageElements;
  TrackSpeedElements trackSpeedElements;
  Ref<SceneObject> skyline;  // hills and what stands before them
  RoadJourney journey;

  // ---- While it runs

  const RacingEntity* racingEntity = nullptr;
  Ref<RacingCarCtrl> carCtrl;  // both from the briefing on
  Ref<CameraRacing> cameraRacing;
  Ref<RacingFightPanel> fightPanel;  // from the start on
  bool isTriggerEnd = false;         // the car has crossed the finish
  int maxDis = 0;                    // metres
  int killZombiesNormal = 0;         // those that the car has run over
  int killZombiesChase = 0;
  int killZombiesBomb = 0;
  int killZombiesStrong = 0;
  int KillHoldTime = 0;      // the longest streak of kills, kept by the HUD
  bool isBestScore = false;  // the track is won, with more points than ever before

  int stageCount = 0;  // stages laid so far
  int passTrack = 0;   // pieces whose end the car has reached
  // The oldest first. What stands on the road is inactive until the car comes near.
  std::vector<Ref<RacingTrackCtrl>> trackList;
  std::vector<Ref<RacingZombieCtrl>> zombieList;
  std::vector<Ref<RacingObstacleCtrl>> obstacleList;
  std::vector<Ref<RacingEffectCtrl>> effectList;

  // Right after the template has been cloned.
  void Init(const RacingEntity* row) { racingEntity = row; }
  void OnCreate() override;
  void OnStart() override;
  void OnStep() override;
  void OnEnable() override;
  void OnDisable() override;

  void SetComplete() { SetCurMissionState(MissionState::Pass); }

  // What winning that track pays now, without a streak: less once it has been passed.
  static MissionEarnings Racingreward(const RacingEntity& track);
  int GetCurScore() const;
  // What the run pays on the endless road.
  int GetTokenInfinite() const;

  std::string GetMissionID() const override;
  MissionCaption Caption() const override;
  MissionEarnings Earnings() const override;
  void RecordPass() override;
  void RecordLoss() override;

  // ---- The road

  // How far ahead of the car things come to life, and how far the camera draws; both by the picture quality.
  static float GetViewObj();
  static float GetViewDis();
  // Whether the race is on and the car has left that thing so far behind that it may go.
  static bool IsLeftBehind(const SceneObject& thing);

  // Up to the finish, in metres; not of the endless road.
  float TrackLength() const;
  // The template of the next stage; null when a track has no more.
  const RacingStageCtrl* GetRacingStageObj() const;
  // The car has reached the end of a piece.
  void RegisterPassTrack();
  // Destroys the piece, and lays the next stage.
  void RemoveTrack(RacingTrackCtrl& track);

  // Only those that `apply` are taken.
  void RegisterZombie(RacingZombieCtrl& zombie);
  void RegisterObstacle(RacingObstacleCtrl& obstacle);
  void RegisterEffect(RacingEffectCtrl& effect);
  void RemoveZombie(RacingZombieCtrl& zombie);
  void RemoveObstacle(RacingObstacleCtrl& obstacle);
  void RemoveEffect(RacingEffectCtrl& effect);

 protected:
  void BeginPlay() override;
  PanelName::Id PauseWindow() const override;
  void MissionStateChangedCallback(MissionState oldState, MissionState curState) override;

 private:
  void ShowBriefing(bool announceLoaded);
  void CreateCar();
  void CreateCamera();
  void CelebrateCrossing();
  void ShowSettlementWindow(bool isWin);
  void ShowResult(bool isWin) const;

  void LoadScene();
  void TryLoadScene();
  void OfferFirstBurst();

  Vec3 usualGravity;

  DESCRIBE(RacingCtrl, (MissionDirector), infinite, stageElements, trackSpeedElements, skyline, journey)
};
