#pragma once

#include "engine/base/DateTime.h"
#include "game/core/MissionState.h"
#include "game/ui/FairyUIBase.h"

class IMonitored;
class MonitorGuide;

namespace ui {
class Slider;
class Text;
}  // namespace ui

// The HUD over a surveillance camera, fixed or on a drone: zoom, the choice of camera, the frame that locks a target,
// his dossier, and the button that hacks. It hides itself when the mission ends or goes to the kill or death camera.
class MonitorPanel : public FairyUIBase {
 public:
  inline static Ref<MonitorPanel> Instance;

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

 private:
  void ChangeCamera(int step);
  void MonitorChangedCallback(int id);
  void CtrlShootNum(int index);
  void ZoomChanged();
  void Launch();

  // The frame follows that point; without one it returns to the middle of the screen.
  void PutFrameOn(SceneObject* point);
  void LockProgressCallback(float value);
  void LockedUpdateCallback(IMonitored* target);
  void MissionStateChanged(MissionState oldState, MissionState curState);

  void StartClock();
  void RunClock();

  Ref<ui::Panel> label;  // "lable_monitor", which holds all else
  Ref<ui::Panel> frame;
  Ref<ui::Panel> dossier;
  Ref<ui::Slider> slider;
  Ref<MonitorGuide> guide;
  TimeSpan clockShift;  // from the game's calendar to the hour that the camera makes up
  int shownSecond = -1;
};
