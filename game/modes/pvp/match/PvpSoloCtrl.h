#pragma once

#include <vector>

#include "game/combat/HitPos.h"
#include "game/modes/pvp/match/PvpMatchCtrl.h"

class PvpSoloVirtualPlayerCtrl;

// One against one, on the root of an arena. Each round puts the two on new points in sight of each other, and ends
// with a kill; two kills win. The higher the player's tier, the farther he has to shoot.
class PvpSoloCtrl : public PvpMatchCtrl {
 public:
  struct SelfElement {
    Ref<SceneObject> bornPoint;
    std::vector<Ref<SceneObject>> relationPointList;  // the opponent's points that go with it
    Ref<SceneObject> cover;                           // what stands before those, and only in this element's rounds

    DESCRIBE(SelfElement, (), bornPoint, relationPointList, cover)
  };

  struct OtherElement {
    std::vector<Ref<SceneObject>> bornPointList;

    DESCRIBE(OtherElement, (), bornPointList)
  };

  static constexpr int kTargetKillNum = 2;

  inline static Ref<PvpSoloCtrl> Instance;

  std::vector<SelfElement> selfElementList;
  std::vector<OtherElement> otherElementList;
  std::vector<std::string> laterScenes;  // whose sky and light the second and the third round have

  Ref<PvpSoloVirtualPlayerCtrl> otherCtrl;  // the same in every round
  int selfKillNum = 0;
  int otherKillNum = 0;

  PvpSoloCtrl() : PvpMatchCtrl(PvpMode::Solo) {}

  void OnCreate() override;
  void OnFrame() override;

  PvpStandings Standings() const override;
  int GetScore(bool isSelf) const { return EntryOf(ScoreTable(), GetScoreIndex(isSelf)); }

  void ShowCoverOf(const SelfElement& element);

  // For those who lay out an arena: relates each of the player's points to all of the opponent's that it can see.
  void RelateionPointsTest();

 private:
  void InitPlayers() override;
  // Where the opponent may begin if the player does so there.
  static std::vector<Ref<SceneObject>> RivalsPoints(const SelfElement& element);
  size_t ChoosePlace() const;
  void InitNextRound();
  void WaitForNextRound();
  void MissionStateChangedCallback(MissionState oldState, MissionState curState) override;
  void ShowScore() override;

  void HearShot();
  void SelfDieCallback();
  void OtherDieCallback(HitPos hitPos);
  void WatchRivalsFall();
  void EndFilmOfRound(HitPos hitPos);
  void Record(bool self);
  void TellWhatArmourWouldDo() const;
  void ShowRoundsScore(const std::string& killer = {});

  int GetScoreIndex(bool self) const;
  int RewardIndex() const override { return GetScoreIndex(true); }
  int LeavePenalty() const override;

  bool isRecord = false;  // this round's kill has been counted
  float roundSeconds = 0;
  float secondsToNextRound = 0;  // while one is to follow
  size_t placeOfRound = 0;       // in `selfElementList`

  DESCRIBE(PvpSoloCtrl, (PvpMatchCtrl), selfElementList, otherElementList, laterScenes)
};
