/*
 * Keeps the gatling's view in `targetAngles`: drags, recoil, breathing and the guided turn all
 * change these angles, and `OnFrame` applies them once at its end. Touching or dragging ends the
 * breathing, and letting go starts it again. `TurnTowards` reads that state to leave a held view
 * alone.
 */
#include "game/mission/drone/CameraUavGatling.h"

#include "engine/base/Clock.h"
#include "game/core/ConstsHelper.h"
#include "game/mission/drone/UavGatling.h"

void CameraUavGatling::OnCreate() {
  constexpr float kGatlingFarPlane = 300;
  CameraTurning::OnCreate();
  ShowWorld(kGatlingFarPlane);
  SetFieldOfView(ConstsHelper::FOVDefault_Gatling);
}

void CameraUavGatling::OnStart() {
  DrawOutlines();
  ResetCamTransform(Mount::Moving);

  const auto begin = [this] { breathingSetting.EndBreathing(); };
  const auto move = [this](Vec2 direction) {
    if (target->CheckCtrlAble()) AroundByMobileInput(direction);
    breathingSetting.EndBreathing();
  };
  const auto end = [this] {
    if (target->CheckCtrlAble()) breathingSetting.StartBreathing();
  };
  ListenToDrags({begin, move, end});
}

void CameraUavGatling::OnFrame() {
  touchCtrl->Control();
  if (!target->CheckCtrlAble()) return;
  // Recoil goes first and breathing waits, so the two never move the angles in the same frame.
  if (recoilSetting.IsStart()) {
    recoilSetting.DoRecoil(targetAngles, Time().Delta());
    breathingSetting.StartBreathing();  // anew, around where the kick ends
  } else if (breathingSetting.IsStart()) {
    breathingSetting.DoBreathing(targetAngles, Time().Delta());
  }
  SetTransRotation();
}

void CameraUavGatling::TurnTowards(std::span<const Vec3> places, float degrees) {
  if (!breathingSetting.IsStart()) return;
  const Vec2 before = targetAngles;
  TurnToAll(places);
  const Vec2 way = targetAngles - before;
  // A longer turn is cut down along its own direction: a way of (3, 4) has length 5, so with
  // `degrees` at 1 the view moves by (0.6, 0.8). A shorter one is kept whole, so the view doesn't
  // overshoot.
  if (const float length = Length(way); length > degrees) targetAngles = before + way * (degrees / length);
  breathingSetting.StartBreathing();  // anew, around where it looks now
}

void CameraUavGatling::StartRecoil() {
  if (target->CheckCtrlAble()) recoilSetting.StartRecoil(FieldOfView());
}

void CameraUavGatling::SetFoVWithBar(float bar) {
  // The bar runs from wide to narrow: 0 gives the maximum field of view, 1 the last of the
  // minimums.
  SetFieldOfView(Lerp(ConstsHelper::FOVMax_Gatling, ConstsHelper::FOVMin_Gatling.back(), bar));
}

void CameraUavGatling::SetMirrorSensitivity(float bar) {
  const float factor = Lerp(ConstsHelper::SensitivityMax_Gatling, ConstsHelper::SensitivityMin_Gatling.back(), bar);
  UseScopeSensitivity(factor);
}
