/*
 * Turns a surveillance camera by the player's drags, fits its view, sensitivity and lock box to
 * the zoom bar, and finds whom it sees. Both searches rest on `FirstAt`, a ray through a point of
 * the screen. The search in a box goes through the mission's list and uses the ray to rule out
 * what is hidden; the search by ray starts from the hit and then asks the mission whether it
 * counts.
 */
#include "game/mission/surveillance/CameraMonitor.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/ScreenLines.h"
#include "game/core/ConstsHelper.h"
#include "game/mission/MainController.h"
#include "game/mission/surveillance/Monitor.h"
#include "game/mission/surveillance/MonitorJudgeCtrl.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/props/PropCollider.h"

namespace {

constexpr float kFarPlane = 300;
constexpr float kRayLength = 500;

Vec2 OnScreen(const Camera& camera, const SceneObject& point) {
  const Vec3 seen = camera.WorldToScreenPoint(point.Position());
  return {seen.x, seen.y};
}

}  // namespace

void CameraMonitor::OnStart() {
  ShowWorld(kFarPlane);
  DrawOutlines();
  ResetCamTransform(mount);
  // Each camera has a listener of its own, which checks that its monitor is the one in use, so a
  // drag leaves the level's other cameras alone.
  ListenToDrags({.move = [this](Vec2 direction) {
    if (target->CheckCtrlAble() && MissionCtrl::IsSniping()) AroundByMobileInput(direction);
  }});
  camera->drawLines.Add(this, [this](ScreenLines& lines) { DrawLine(lines); });
}

void CameraMonitor::OnFrame() {
  touchCtrl->Control();
  SetTransRotation();
}

// ---- The zoom

void CameraMonitor::SetFoVWithBar(float bar) {
  // Bar 0 gives `FOVMax_Monitor`, bar 1 the last entry of `FOVMin_Monitor`.
  SetFieldOfView(Lerp(ConstsHelper::FOVMax_Monitor, ConstsHelper::FOVMin_Monitor.back(), bar));
}

void CameraMonitor::SetMirrorSensitivity(float bar) {
  const float share = Lerp(ConstsHelper::SensitivityMax_Monitor, ConstsHelper::SensitivityMin_Monitor.back(), bar);
  UseScopeSensitivity(share);
}

void CameraMonitor::SetLockRange(float bar) const {
  MonitorMgr& manager = MonitorMgr::Instance();
  manager.lockHeight =
      Lerp(ConstsHelper::LockRange_Height_Default_Monitor, ConstsHelper::LockRange_Height_Monitor.back(), bar);
  // Both are shares of the screen, of its width and its height, so the division makes the box
  // square in pixels: at 1920 by 1080, a height of 0.4 gives a width of 0.225, and both are 432
  // pixels.
  manager.lockWidth = manager.lockHeight / camera->Aspect();
}

// ---- Whom it sees

IMonitored* CameraMonitor::GetNearMonitored(float width, float height) const {
  if (!MainController::Instance) return nullptr;
  IMonitored* nearest = nullptr;
  float least = kInfinity;
  for (const Ref<IMonitored>& monitored : MainController::Instance->AllMonitored) {
    const SceneObject* const center = monitored ? monitored->GetCenterPoint() : nullptr;
    if (!center || !CheckInView(center->Position(), width, height)) continue;
    const float pixels = GetDis(center->Position());
    // The ray comes last, and only for those that would be the new nearest. A hidden one leaves
    // `least` as it was, so with a hidden one at 40 pixels and a visible one at 90, the second is
    // found.
    if (pixels >= least || CheckOcclude(*monitored)) continue;
    nearest = monitored.Get();
    least = pixels;
  }
  return nearest;
}

IMonitored* CameraMonitor::GetRayMonitored() const {
  IMonitored* const first = FirstAt(camera->ScreenCenter());
  // A hit that the mission doesn't count gives null; the ray doesn't go on to what stands behind
  // it.
  return first && MainController::Instance && MainController::Instance->CheckMonitoredAble(*first) ? first : nullptr;
}

bool CameraMonitor::CheckOcclude(const IMonitored& monitored) const {
  // Needs a centre point, which the search has checked before. A ray that meets nothing counts as
  // hidden too, for instance when the point is farther off than `kRayLength`.
  return FirstAt(OnScreen(*camera, *monitored.GetCenterPoint())) != &monitored;
}

// Null when the first thing there is neither a person nor a prop.
IMonitored* CameraMonitor::FirstAt(Vec2 screenPoint) const {
  const std::optional<RayHit> hit =
      Physics().RayNearest(camera->ScreenPointToRay(screenPoint), kRayLength, MonitorMgr::Instance().layerMask);
  if (!hit) return nullptr;
  // The ray meets a collider, which is led back to its owner, so that `CheckOcclude` can compare
  // addresses: any limb of a person counts as that person.
  if (const NpcCollider* const limb = hit->object->Find<NpcCollider>()) return limb->GetNpcCtrl();
  if (const PropCollider* const part = hit->object->Find<PropCollider>()) return part->GetProp();
  return nullptr;
}

void CameraMonitor::DrawLine(ScreenLines& lines) const {
  // Once the judge has passed the task, the line goes, even if a target is still set.
  const IMonitored* const monitored = MonitorJudgeCtrl::HasPassed() ? nullptr : target->GetLineTarget();
  if (const SceneObject* const center = monitored ? monitored->GetCenterPoint() : nullptr) {
    lines.Add(camera->ScreenCenter(), OnScreen(*camera, *center), MonitorMgr::Instance().matGL);
  }
}
