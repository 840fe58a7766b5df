#pragma once

#include <functional>

#include "game/progression/ActivityType.h"
#include "game/ui/FairyUIBase.h"

// The hub of the special modes. It chooses and starts target practice, agent runs and the endless road, leads to the
// garage, and shows what an agent run has brought home.
class ActivityPanel : public FairyUIBase {
 public:
  int agent_Normal_Region = 1;  // the one that the agent's card shows

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

  // It stays selected from visit to visit.
  void Select(ActivityType type);

 private:
  void BindExit(std::string_view button, UISound sound, std::function<void()> open);
  void ShowModes();
  void ChooseFirst() const;
  void ShowSelection();
  void UpdateBtnShow() const;
  void UpdateBtnPlayState() const;

  // One at a time, each when the one before has closed.
  Routine ShowDuePopups();
  static void CheckGameEnd();

  void StartPlay();
  void StartTarget();
  void StartAgent();
  void StartAgentLoop();
  void OpenGarage();
  void StartEndlessRoad();
  // `choose` sets the mission to be loaded, once the play is granted.
  void LoadForDailyPlay(int adPosition, std::function<void()> choose);
  static void LoadForTicket(const std::function<void()>& choose);

  ActivityType selectType = ActivityType::None;
};
