#pragma once

#include <vector>

#include "game/hud/BoardColor.h"
#include "game/mission/MissionDirector.h"

class AudioSource;
class TargetBase;
class TargetSpawn;

// A run of target practice. Boards rise in waves; those of the colour that is drawn for the run count, and any other
// costs time. A wave's first board always has that colour. As soon as none of that colour stands, the next wave rises
// while this one falls. The last wave fills the range: all that is still wanted is there at once, and so is everybody
// else; whoever can slide does, and the wind blows as hard as it can.
//
// Each hit wins time back, a far one more than a near one, and so do a bull's-eye and every fifth hit in a row. A miss
// ends the row. The first hits win much and the last ones little, and a full clock takes little more: so a slow player
// gets far before his time is out, and a quick one still sees it run down. Waves, too, stay up ever more shortly, and
// rise ever farther away.
//
// A course may turn after some hits, so that who has found his rhythm must look anew: another colour counts, or the
// wind comes from the other side.
//
// The range throws a `signal:turn` with that, a `signal:lastWave` with the last wave, and a `signal:streak` at every
// fifth hit in a row.
class TargetCtrl : public MissionDirector {
 public:
  using TargetType = BoardColor;

  inline static Ref<TargetCtrl> Instance;

  float totalTime = 90;  // the seconds left
  float hitErrorTime = 5;
  float secondsAHit = 0;  // that one wins back on average, at the range's mean distance
  int targetNum = 10;     // valid hits that win
  int waveTargetMin = 3;
  int waveTargetMax = 6;
  float waveDurationMin = 3;
  float waveDurationMax = 6;
  int wantedOfWave = 1;       // of its boards that surely have the colour that counts; above 1, no other
  int hitsATurn = 0;          // after which the course turns; 0 for never
  bool turnsColor = false;    // by each turn
  float gale = 0;             // the strongest wind that a turn brings
  Ref<SceneObject> windsock;  // it blows along its own x, and is authored for a wind to the right
  int masterSeconds = 0;      // that a master has left
  std::vector<Ref<TargetSpawn>> allSpawnList;  // when empty, all places below it

  TargetType targetType = TargetType::Gray;
  int validHitNum = 0;
  int streak = 0;  // valid hits since the last mistake or miss
  int bestStreak = 0;
  int bullsEyes = 0;
  bool isBestTime = false;                      // the run is won, faster than any before
  int waveIndex = 0;                            // waves so far
  std::vector<Ref<TargetSpawn>> usedSpawnList;  // the places whose board is not down yet

  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

  std::string GetMissionID() const override { return "Target_01_01"; }
  MissionEarnings Earnings() const override;
  void RecordPass() override;

  bool CheckWin() const { return validHitNum >= targetNum; }

 protected:
  void Begin() override;
  void BeginPlay() override;
  void MissionStateChangedCallback(MissionState oldState, MissionState curState) override;

 private:
  void ShowClock() const;
  void TargetEnd();

  void Turn();
  void Blow(float strength);
  void CreateWave();
  std::vector<Ref<TargetSpawn>> WhereToRise(bool isLast) const;
  void BeginLastWave() const;
  void HideWave();
  void NextWave();
  bool CheckAliedTargetExist() const;
  void TargetHitedCallback(const TargetBase& board, bool bullsEye);
  void CountHit(const TargetBase& board, bool bullsEye);
  void Praise(bool bullsEye) const;
  void RingBell(bool bullsEye) const;
  float ShareOfCourse() const;
  float SecondsAHit() const;  // that the next one wins at the mean distance
  float SecondsStillToWin() const;
  void ChangeTime(float seconds);
  void Tell(const char* signal) const;
  void TargetEndCallback(TargetSpawn& place);

  float fullClock = 0;     // seconds, as the run began
  float waveSeconds = 0;   // until the boards lie down
  float meanDistance = 0;  // of all places from the player
  bool isLastWave = false;
  Ref<AudioSource> ticking;
  int shotsAtLastHit = 0;
  int hitsAtNextTurn = 0;

  DESCRIBE(TargetCtrl, (MissionDirector), totalTime, hitErrorTime, secondsAHit, targetNum, waveTargetMin, waveTargetMax,
           waveDurationMin, waveDurationMax, wantedOfWave, hitsATurn, turnsColor, gale, masterSeconds, windsock,
           allSpawnList)
};
