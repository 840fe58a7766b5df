#pragma once

#include <vector>

#include "game/core/MissionState.h"
#include "game/modes/racing/car/Steering.h"
#include "game/ui/FairyUIBase.h"

class RacingCarCtrl;
class RacingCtrl;
class bianyuanxueji;

// The HUD of a race: the car's health and energy, score and streak, the arrows, the burst, and the guides to both.
// On a keyboard the arrow keys or A and D steer, and the space bar fires the burst.
class RacingFightPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnFrame() override;

  // The energy has been filled for the first burst of all.
  void CheckGuidDash();
  // He has passed something by a hand's breadth, which was on his left or his right, and has been paid energy for it.
  void ShowNearMiss(bool onLeft) const { GetTransition(onLeft ? "NearLeft" : "NearRight").Play(); }

 private:
  using Dir = Steering::Dir;
  enum class Guide { None, Steering, Burst };  // the pages of "guildType"
  void MissionStateChangedCallback(MissionState oldState, MissionState state);
  void RacingHpCtrl(int curHp, bool max);
  void ShowGoal(const RacingCtrl& race);
  void UrgeToBurst();
  void CtrlTrudgeShow(int curPower);
  bool ShowsBurst() const;
  void CtrlScoreShow(int score);
  void CtrlZombieDeadBloodShow(int zombieLevel, const Vec3& screenPoint, int score);
  void ShowScoreTip(int zombieLevel, Vec3 screenPoint, int score);
  void CountStreak();

  void Steer();
  void Dash();
  void Pause();

  // After the delay it stops the race for the guide's tip, unless that has been seen.
  Routine ShowGuide(Guide guide, float delay);
  void SetGuide(Guide guide);
  void EndGuide(Guide guide);

  Ref<RacingCarCtrl> car;
  Ref<bianyuanxueji> xueji;
  bool holdsLeft = false;  // by a finger
  bool holdsRight = false;
  Dir firstHeld = Dir::Forward;  // while both are held, the other one steers
  int shownDistance = 0;
  int shownScore = 0;
  float fullFor = 0;  // seconds for which a burst has been ready
  int killnum = 0;    // of the present streak
  std::vector<Ref<ui::Panel>> scoreTips;
};
