/*
 * Flies a drone along its path and switches its two cameras. UavStateCallback() turns the engine
 * on and off, and only while it is on does OnLateFrame() rest or move the drone. DoIdle() sets off
 * after a rest, DoMove() steers to the next point, and TakeNextPoint() picks the one after it by
 * the move type. Entering a mode other than None turns both cameras off.
 */
#include "game/player/pad/UavBase.h"

#include <utility>

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/player/PlayerController.h"
#include "game/player/pad/Pad.h"
#include "game/player/pad/UavMgr.h"

namespace {

// Metres, each by itself: so near, a point is reached, and so near its height is kept.
constexpr float kArrivalRadius = 1;
constexpr float kHeightTolerance = 1;

}  // namespace

void UavBase::OnCreate() {
  if (PlayerController::Instance) PlayerController::Instance->m_Uav = this;
  UavMgr::UavState.Add(this, &UavBase::UavStateCallback);
  SetCameraEnable(UavViewType::None);
}

PadPicType UavBase::GetPicType() const {
  if (default_Mode == UavMode::Gatling) return PadPicType::START_GATLING;
  return default_Mode == UavMode::Monitor && isCar ? PadPicType::START_CAR : PadPicType::START_UAV;
}

void UavBase::Carry(SceneObject& attachment) {
  const Vec3 position = Object().Position();
  const Quat rotation = attachment.Rotation();
  // Becomes a sibling of the drone, not a child: OnLateFrame() gives it the drone's position but
  // not its turns. The rotation was read before the parent changes, so that it stays the same in
  // the world.
  attachment.SetParent(Object().Parent());
  attachment.SetPose(position, rotation);
  carried = &attachment;
}

// ---- Modes and views

void UavBase::UavStateCallback(bool open) {
  isEngine = open;
  if (!open) ChangeState(UavStateEnum::Idle);
  SetCameraEnable(open ? UavViewType::ThirdView : UavViewType::None);
}

void UavBase::RaiseModeChanged(UavMode mode) {
  if (!isEngine || mode == m_Mode) return;
  m_Mode = mode;
  ModeChanged(mode);
  SetCameraEnable(m_Mode == UavMode::None ? UavViewType::ThirdView : UavViewType::None);
}

void UavBase::ChangeCamera(UavViewType viewType) {
  if (m_Mode == UavMode::None) SetCameraEnable(viewType);
}

void UavBase::SetCameraEnable(UavViewType viewType) {
  if (cameraFView) cameraFView->SetEnabled(viewType == UavViewType::FirstView);
  if (cameraTView) cameraTView->SetEnabled(viewType == UavViewType::ThirdView);
}

// ---- The flight

void UavBase::OnLateFrame() {
  if (!isEngine) return;
  if (state == UavStateEnum::Idle) {
    DoIdle(Time().Delta());
  } else {
    DoMove(Time().Delta());
  }
  if (carried) carried->SetPosition(Object().Position());
}

void UavBase::ChangeState(UavStateEnum newState) {
  // Asking for the state it is already in changes nothing, so the sound isn't started twice.
  if (std::exchange(state, newState) == newState) return;
  if (state == UavStateEnum::Idle) {
    AudioManager::Instance().StopSound(MoveSound());
  } else if (MissionCtrl::IsSniping()) {  // the verdict stops all loops, and nobody would stop a later one
    AudioManager::Instance().PlaySound(MoveSound(), /*loop=*/true);
  }
}

void UavBase::DoIdle(float seconds) {
  timer += seconds;
  if (timer < idleDuration) return;
  timer = 0;
  if (CheckPath() && !CheckArrivedEndPoint()) ChangeState(UavStateEnum::Move);
}

void UavBase::DoMove(float seconds) {
  // Must come before the next point is taken, as TakeNextPoint() would send a drone of type Once
  // back to the start.
  if (CheckArrivedEndPoint()) return ChangeState(UavStateEnum::Idle);
  const PathElement& next = pathElements[nextPointIndex];
  if (CheckArrivedTarget(next.point)) return TakeNextPoint();

  SceneObject& drone = Object();
  const Vec3 way = next.point - drone.Position();
  // Turns on the level only and then flies where its nose points, so it reaches the point in a
  // curve. With a rotateSpeed of 2, a frame of 0.05 seconds makes a tenth of the remaining turn;
  // the clamp keeps a long frame from overshooting.
  drone.SetRotation(Slerp(drone.Rotation(), Quat::LookRotation(Flat(way)), Clamp01(rotateSpeed * seconds)));
  // A ratio of 0 counts as 1, so it doesn't halt the drone.
  const float speed = horizontalSpeed * (next.speedRatio == 0 ? 1 : next.speedRatio);
  const float climb = std::abs(way.y) > kHeightTolerance ? Sign(way.y) * verticalSpeed : 0;
  drone.SetPosition(drone.Position() + drone.Rotation() * Vec3{0, climb, speed} * seconds);
}

void UavBase::TakeNextPoint() {
  // A path of one point stays at index 0, also for PingPong, which would otherwise step off it.
  if (moveType != UavMoveType::PingPong || LastIndex() == 0) {
    nextPointIndex = nextPointIndex == LastIndex() ? 0 : nextPointIndex + 1;
    return;
  }
  // With three points the index runs 0, 1, 2, 1, 0, 1: the direction changes only at the ends.
  if (nextPointIndex == 0 || nextPointIndex == LastIndex()) pingpongBack = nextPointIndex != 0;
  nextPointIndex += pingpongBack ? -1 : 1;
}

bool UavBase::CheckArrivedTarget(Vec3 position) const {
  // Height doesn't count, so a point right above the drone is reached.
  return Length(Flat(position - Object().Position())) < kArrivalRadius;
}

bool UavBase::CheckArrivedEndPoint() const {
  return moveType == UavMoveType::Once && nextPointIndex == LastIndex() &&
         CheckArrivedTarget(pathElements.back().point);
}
