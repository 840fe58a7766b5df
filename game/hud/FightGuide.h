#pragma once

#include <string_view>

#include "engine/scene/Component.h"
#include "game/hud/windGuidBase.h"

class FightPanel;
class PropBase;
class TargetItem;
class TargetUiShowItem;

namespace ui {
class Panel;
}

// The HUD's tutor: the lessons of the first campaign missions, each until its mission has been passed, and the buttons
// that a new player doesn't have yet. It sits beside the `FightPanel`, so its waits end when that is hidden.
class FightGuide : public Component {
 public:
  // Of the first mission; also the pages of the HUD's controller "guideOutState".
  enum class Step { None, Look, Target, Zoom, Aim, Fire };

  void Init(FightPanel& fightPanel, ui::Panel& fightLabel);

  // At each show of the HUD: begins the mission's lesson anew.
  void CheckGuid();
  // The zoom slider has moved.
  void CheckSlider();
  // The scope is down again.
  void CheckGuid3Replay();
  // The GPS has been used.
  void EndGpsStep();

  Step CurStep() const { return step; }
  bool GpsFree() const { return gpsFree; }

 private:
  void ShowButtons();
  void BeginLesson(std::string_view missionId);
  Routine Later(float seconds, std::function<void()> action);
  void Delay(float seconds, std::function<void()> action);
  void Say(std::string_view textId);

  void SetStep(Step newStep);
  void PointAtTarget();
  bool HasZoomed() const;
  void TeachAiming();
  void PointAtExtraTask();
  void PointAtProp(std::string_view textId);
  Routine TakeTipAwayAfter(Ref<PropBase> prop);
  void PutArrowOverTarget();
  void PointFromEdge(SceneObject& place);
  Routine SayFireOnceAimed();
  void ShotFired();
  void PointAtGps();
  Routine RecommendGps();
  void StopPointingAtGps();
  static void Explain(windGuidBase::Lesson lesson);

  Ref<FightPanel> hud;
  Ref<ui::Panel> label;
  Ref<ui::Panel> gpsButton;  // leaves the label while the guide's overlay holds it
  Ref<TargetItem> targetArrow;
  Ref<TargetUiShowItem> edgePointer;  // towards what has an arrow, while that is out of sight
  Step step = Step::None;
  bool hasSeenFire = false;
  bool gpsFree = false;
  bool pointsAtGps = false;  // and time stands still until it is pressed
};
