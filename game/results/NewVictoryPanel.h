#pragma once

#include <optional>
#include <string>

#include "game/results/PassWindow.h"
#include "game/results/Settlement.h"

class RoleShow;

// A mission is won. Its show pays the coins, records the pass and gives experience; the lead cheers while the coins are
// counted. Every second win offers them once more for a video.
class NewVictoryPanel : public PassWindow {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void RefreshWinTaskOver();
  void UpdateRole();
  void ShowNextMission();
  void ShowPictures();
  void CheckPushAD();
  void EndShow();
  // An offer comes last, so that it neither covers the result nor slips under a thumb on its way to "Continue".
  void Leave();
  void CoinTurn(int startValue, int endValue);
  void DoubleRewardCall();
  static void PanelClose();

  Settlement::Payout payout;
  std::optional<int> newLevel;  // celebrated once the coins are counted
  std::string recommendation;
  Ref<RoleShow> roleShow;
};
