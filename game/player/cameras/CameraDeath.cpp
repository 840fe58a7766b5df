#include "game/player/cameras/CameraDeath.h"

#include <utility>

#include "engine/base/CatchUp.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/core/EngineNotifications.h"
#include "game/core/Layers.h"
#include "game/mission/MissionCtrl.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/Framing.h"

namespace {

constexpr float kWatchedHeight = 0.8f;  // above the target's feet
constexpr float kWallClearance = 0.5f;
constexpr int kSidesTried = 8;
constexpr Vec3 kFromWreck{0, 5, -12};  // on the side of the sniper, who has a free sight of it
constexpr float kChaseSpeed = 2.5f;    // how eagerly it follows, per second
constexpr float kChaseGazeSpeed = 8;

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

void CameraDeath::OnLateFrame() {
  if (!isInWreck || !targetTrans || !IsLive()) return;
  const float dt = Time().Delta();
  watched = Lerp(watched, targetTrans->Position(), CatchUpShare(kChaseGazeSpeed, dt));
  const Vec3 next = Lerp(Object().Position(), watched + offset, CatchUpShare(kChaseSpeed, dt));
  if (Framing::HasRoom(next)) Object().SetPosition(next);
  Object().LookAt(watched);
}

void CameraDeath::SetTarget(SceneObject* target, bool inWreck) {
  targetTrans = target;
  isInWreck = inWreck;
}

void CameraDeath::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  if (oldState != MissionState::Sniping || curState != MissionState::DeathCam) return;
  if (targetTrans) Watch(*targetTrans);
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->SetCurMissionState(MissionState::Pass);
}

void CameraDeath::Watch(const SceneObject& target) {
  watched = target.Position() + Vec3::Up * kWatchedHeight;
  const Ref<PlayerController> player = PlayerController::Instance;
  offset = isInWreck && player ? Quat::LookRotation(Flat(watched - player->Object().Position())) * kFromWreck
                               : OffsetWithFreeSight(watched, target.Position() + offsetTrans - watched);
  Object().SetPosition(watched + offset);
  Object().LookAt(watched);
  SetLive(true);

  slowMotion = true;
  Time().SetScale(timeScale);
  After(Wait::Frames(frame), [this] { EndSlowMotion(); });
}

void CameraDeath::EndSlowMotion() {
  if (std::exchange(slowMotion, false)) Time().SetScale(1);
}
