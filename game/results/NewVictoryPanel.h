#pragma once

#include <string>

#include "game/mission/Payout.h"
#include "game/results/PassWindow.h"

class RoleShow;

// A mission is won. The lead cheers while the coins that it has paid are counted. Every second win offers them once
// more for a video.
class NewVictoryPanel : public PassWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void RefreshWinTaskOver();
  void UpdateRole();
  void ShowNote();
  void ShowNextMission();
  void ShowPictures();
  void CheckPushAD();
  void EndShow();
  // An offer comes last, so that it neither covers the result nor slips under a thumb on its way to "Continue".
  void Leave();
  void CoinTurn(int startValue, int endValue);
  void DoubleRewardCall();
  static void PanelClose();

  Payout payout;
  std::string recommendation;
  Ref<RoleShow> roleShow;
};
