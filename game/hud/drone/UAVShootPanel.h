#pragma once

#include "game/core/MissionState.h"
#include "game/ui/FairyUIBase.h"

namespace ui {
class ProgressBar;
class Slider;
}  // namespace ui

// The HUD of the drone's gatling: a button that fires while it is held, the zoom, the gun's heat, how many are left,
// and the player's wounds. The gatling opens and hides it. Until mission 1-37 is passed it stops time for two lessons:
// on the button until he presses it, and on the heat when he lets go.
class UAVShootPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

 private:
  void MissionStateChanged(MissionState oldState, MissionState curState);
  void SetTemperature(float value, bool overHeat);
  void UpdateTrigger();
  void Zoom() const;
  void ShowTargetsLeft() const;
  void PointAside() const;

  void CheckUAVGuid();
  void Teach(bool pulls);
  void PointAtButton();
  void PointAtHeat();
  void PutOffLesson();
  void ShowLesson(ui::Object& object, std::string_view textId, const std::function<void()>& onEscape);
  void EndGuid();

  Ref<ui::Panel> shootButton;  // these two leave the window while the guide's overlay holds them
  Ref<ui::ProgressBar> heatBar;
  Ref<ui::Slider> slider;
  RoutineHandle lesson;    // the first, until it begins
  bool isHeld = false;     // the button, by a finger
  bool ShootGuid = false;  // the first lesson is due or up
  bool heatGuid = false;   // the second is due
  bool stopsTime = false;
};
