#pragma once

#include <memory>
#include <string_view>

#include "game/mission/MissionDirector.h"
#include "game/modes/pvp/PvpRecords.h"

class AudioClip;
class PvpPlayerCtrl;
class PvpScoreInfoPanel;
class PvpVirtualPlayerCtrl;
struct PvpAIEntity;

// What both kinds of match do alike: the line-up before play, the HUD, the streaks, the result with its score, and the
// penalty for one who leaves. The others are those of `PvpMgr::pvpPlayerList`.
class PvpMatchCtrl : public MissionDirector {
 public:
  std::shared_ptr<AudioClip> dayAmbience;
  std::shared_ptr<AudioClip> nightAmbience;

  const PvpMode mode;
  Ref<PvpPlayerCtrl> selfCtrl;
  Ref<PvpScoreInfoPanel> pvpScoreInfoPanel;  // from the first briefing's end on
  int headShootNum = 0;                      // the player's kills by a head shot

  void OnStart() override;
  void OnApplicationPause(bool paused) override;

  std::string GetMissionID() const override { return "Pvp_01_01"; }
  bool CheckNightScene() const override;

  // With the score changes that would follow if the match ended now.
  virtual PvpStandings Standings() const = 0;

 protected:
  explicit PvpMatchCtrl(PvpMode mode) : mode(mode) {}

  // Of a list like "22|16|-5|-8"; 0 for one that it lacks.
  static int EntryOf(std::string_view list, int index);
  // Of the player's tier, which scores everybody: the changes that the table gives for this mode.
  std::string_view ScoreTable() const;

  virtual void InitPlayers() = 0;
  // Fills the score display, which has just been shown.
  virtual void ShowScore() = 0;
  // Which of the tier's position rewards is the player's.
  virtual int RewardIndex() const = 0;
  virtual int LeavePenalty() const = 0;

  void Begin() override;
  void MissionStateChangedCallback(MissionState oldState, MissionState curState) override;

  // A new player, in place of the last.
  void SpawnSelf(SceneObject& bornPoint);
  // The name must be his alone.
  SceneObject& SpawnOther(std::string_view templatePath, std::string name);
  // How that participant plays. Null, and a line in the log, when the table doesn't know his level.
  const PvpAIEntity* RowOf(const Player& other, PvpCamp camp) const;
  int FeetTo(const PvpVirtualPlayerCtrl& other) const;
  // Words for the player's death.
  std::string ShotBy(const PvpVirtualPlayerCtrl& killer) const;
  // The player has fallen to him, and for a slow moment sees first his own body and then his killer.
  void WatchOwnFall(PvpVirtualPlayerCtrl& killer, float pace);
  void PvpEnd(bool isWin);

  std::vector<PvpRound> rounds;           // of a duel, so far
  std::shared_ptr<PvpResultItem> result;  // once the match is over
  bool isAbandoned = false;               // the player has been away: nothing goes on under the notice

 private:
  void ShowBriefing();
  void ShowPvpEndPanel();

  Ref<SceneObject> selfContainer;
  Ref<SceneObject> othersContainer;
  bool ApplicationPause = false;  // the board has taken the penalty

  DESCRIBE(PvpMatchCtrl, (MissionDirector), dayAmbience, nightAmbience)
};
