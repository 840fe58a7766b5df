#pragma once

#include "game/core/MissionState.h"
#include "game/ui/FairyUIBase.h"

namespace ui {
class ProgressBar;
class Slider;
}  // namespace ui

// The HUD of the drone's gatling: a button that fires while it is held, the zoom, and the gun's heat. The gatling opens
// and hides it. Until mission 1-37 is passed it stops time for two lessons, on the button and on the heat.
class UAVShootPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

 private:
  void MissionStateChanged(MissionState oldState, MissionState curState);
  void SetTemperature(float value, bool overHeat);
  void UpdateTrigger() const;
  void Zoom() const;

  void CheckUAVGuid();
  void PointAtButton();
  void PointAtHeat();
  void ShowLesson(ui::Object& object, std::string_view textId);
  void EndGuid();

  Ref<ui::Panel> shootButton;  // these two leave the window while the guide's overlay holds them
  Ref<ui::ProgressBar> heatBar;
  Ref<ui::Slider> slider;
  bool isHeld = false;     // the button, by a finger
  bool ShootGuid = false;  // the first lesson is due or up: the gun doesn't fire
  bool stopsTime = false;
};
