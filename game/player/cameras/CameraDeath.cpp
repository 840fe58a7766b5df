#include "game/player/cameras/CameraDeath.h"

#include <utility>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/core/EngineNotifications.h"
#include "game/core/Layers.h"
#include "game/mission/MissionCtrl.h"

namespace {

constexpr float kWatchedHeight = 0.8f;  // above the target's feet
constexpr float kWallClearance = 0.5f;
constexpr int kSidesTried = 8;

// The offset itself if the target can be seen from there; else the side with the most room, short of the wall.
Vec3 OffsetWithFreeSight(Vec3 watched, Vec3 offset) {
  constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene, Layer_Vehicle});
  Vec3 best;
  for (int side = 0; side < kSidesTried; ++side) {
    const Vec3 direction = Quat::Euler(0, 360.0f * static_cast<float>(side) / kSidesTried, 0) * Normalize(offset);
    const auto wall = Physics().RayNearest({watched, direction}, Length(offset) + kWallClearance, kWalls);
    if (!wall) return direction * Length(offset);
    const float room = wall->distance - kWallClearance;
    if (room > Length(best)) best = direction * room;
  }
  return best == Vec3::Zero ? offset : best;
}

}  // namespace

void CameraDeath::OnCreate() {
  CameraBase::OnCreate();
  SetLive(false);
  SetCameraDepth(CameraDepth::kKill);
}

void CameraDeath::OnStart() {
  DrawOutlines();
  // Later than the mission's other listeners, so that they hear of DeathCam before they hear of the pass.
  EngineNotifications::MissionStateChanged.Add(this, &CameraDeath::MissionStateChangedCallback);
}

void CameraDeath::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  if (oldState != MissionState::Sniping || curState != MissionState::DeathCam) return;
  if (targetTrans) Watch(*targetTrans);
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->SetCurMissionState(MissionState::Pass);
}

void CameraDeath::Watch(const SceneObject& target) {
  const Vec3 watched = target.Position() + Vec3::Up * kWatchedHeight;
  Object().SetPosition(watched + OffsetWithFreeSight(watched, target.Position() + offsetTrans - watched));
  Object().LookAt(watched);
  SetLive(true);

  slowMotion = true;
  Time().SetScale(timeScale);
  After(Wait::Frames(frame), [this] { EndSlowMotion(); });
}

void CameraDeath::EndSlowMotion() {
  if (std::exchange(slowMotion, false)) Time().SetScale(1);
}
