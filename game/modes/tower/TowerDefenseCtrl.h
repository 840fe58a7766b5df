#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "game/core/MusicElement.h"
#include "game/mission/MissionDirector.h"

class EffectController;
class TargetUiShowItem;

// A night at the tree. Thieves come in waves, take parcels and run; whoever falls with his parcel gives it back, and a
// citizen who falls costs a gift too. A citizen then carries the parcel back to the tree. Waves grow with the hour.
// With each that has cost no gift the next is larger, and comes sooner; after a dear one it is smaller. The last one
// comes at a fixed hour, so that nothing cuts it short, or a little earlier to who has just finished with another. The
// night ends with it, or when the time or the stock is out, and always as a pass: what is left decides the pay.
//
// The thieves' own actions walk them, and throw `stole` and `arrival`. The mission itself throws a `signal:wave` with
// each wave, and a `signal:lastWave` with the last. When most gifts are saved, the parcels give a `signal:feast`, and
// citizens hear a `signal:cheer`, as they hear a `signal:duck` when it gets loud. Thieves without a parcel then hear a
// `signal:caught`.
class TowerDefenseCtrl : public MissionDirector {
 public:
  // What every living thief must have done before the next wave is called.
  NAMED_MEMBER_ENUM(SpawnType, Steal, Arrived);

  struct NpcStatus {
    Ref<NpcController> npcCtrl;
    int parcels = 0;  // that he carries
    Ref<EffectController> stealEmoji{};
    Ref<TargetUiShowItem> arrow{};  // towards him, while he carries it out of sight
    bool arrived = false;

    bool IsUp() const;
  };

  inline static Ref<TowerDefenseCtrl> Instance;

  int totalScore = 30;  // gifts at the start
  int stealScore = 5;
  int errorScore = 1;
  // They wait switched off, in the order in which the night brings them. Each wave copies some neighbours in this list,
  // and the last wave its end: `maxNpcCount` thieves who come together, and never before.
  std::vector<Ref<NpcController>> templateNpcList;
  std::vector<Ref<NpcController>> nonTargetNpcList;  // the citizens
  int maxWave = 10;
  int minNpcCount = 1;
  int maxNpcCount = 5;
  float spawnInterval = 5;
  SpawnType spawnType = SpawnType::Steal;
  Vec3 feastView{18, -2.2f, 2};  // from the tree's top, in the world
  bool initAllNpcHp = true;      // anybody falls to any hit
  MusicElement music;

  int curWave = 0;
  bool isLastWave = false;
  std::vector<NpcStatus> npcStatusList;  // of the thieves who are on stage

  void OnCreate() override;
  void OnFrame() override;

  // The gifts under the tree, and the same with those that a thief still carries.
  int ShowScore() const { return showScore; }
  int RealScore() const { return realScore; }
  bool CheckWin() const { return realScore > 0; }

  std::string GetMissionID() const override;
  bool CheckNightScene() const override { return true; }
  bool CheckKillTarget(const NpcController* npc) const override;
  float HitPointsOf(const NpcController& npc) const override;
  void CreatePanic(Vec3 position, float radius, PanicLevel level, const SceneObject* source = nullptr) override;
  MissionEarnings Earnings() const override { return {.giftsLeft = showScore}; }
  // For the gifts, up to the day's caps. A night that is held may earn as much as a mission for each star on top.
  Payout Pay() override;

 protected:
  void Begin() override;
  void BeginPlay() override;
  void MissionStateChangedCallback(MissionState oldState, MissionState curState) override;
  void HandleNotifEvent(const MissionEvent& event) override;
  void PlayMusic() override;

 private:
  static void ShowBriefing();
  void TowerEnd();
  void ShowSettlementWindow(bool won);

  void SpawnNpc();
  int HowManyAreLured(int giftsLost) const;
  float ShareOfNight() const;
  std::vector<Ref<NpcController>> WhoMayCome() const;
  int DrawWaveSize() const;
  bool CheckSpawnAble() const;
  bool IsOver() const;
  NpcStatus* StatusOf(const NpcController* npc);
  void OnStolen(NpcStatus& thief);
  void OnArrived(NpcStatus& thief);
  void OnDeath(NpcController& npc);
  void SendForParcelOf(NpcController& thief) const;
  // Ends the mission at 0.
  void SetShowScore(int score);
  void SetRealScore(int score);
  void ShowStock() const;
  // Over those who carry a parcel.
  void PlaceBubbles() const;

  static void Tell(SceneObject& whom, const char* signal);
  void TellCitizens(const char* signal, Vec3 place, float radius) const;
  void ShowLastPicture();
  void ClearAwayGear() const;
  void GatherRound(Vec3 tree) const;
  void HoldFeast() const;

  int showScore = 0;
  int realScore = 0;
  int thievesSoFar = 0;
  int armourTips = 0;   // that plate has earned him
  int stockAtWave = 0;  // as the last one came
  int lured = 0;        // thieves by whom the next one is larger than usual
  bool ready2Spawn = false;
  float spawnTimer = 0;
  float wholeNight = 0;   // seconds
  Ref<SceneObject> pile;  // of parcels under the tree

  DESCRIBE(TowerDefenseCtrl, (MissionDirector), totalScore, stealScore, errorScore, templateNpcList, nonTargetNpcList,
           maxWave, minNpcCount, maxNpcCount, spawnInterval, spawnType, feastView, initAllNpcHp, music)
};
