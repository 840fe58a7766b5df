#include "game/player/PvpRealPlayerEquipCtrl.h"

#include <utility>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/player/cameras/CameraType.h"
#include "game/progression/armour/EquipmentManager.h"

namespace {

constexpr Vec3 kOwnChest{0, 1.2f, 0};
constexpr Vec3 kMiddleOfFall{0, 0.7f, -0.4f};
constexpr float kLensFromWall = 0.3f;

}  // namespace

void PvpRealPlayerEquipCtrl::OnCreate() {
  GameObjectUtil::SetLayer(Object(), Layer_Player);
  authoredView = m_Camera->Object().LocalPosition();
  m_Camera->cullingMask = *CullingMaskOf(CameraType::Player) | LayerMask::Of({Layer_Player});
  m_Camera->depth = CameraDepth::kKill;
  OnRevive();
}

void PvpRealPlayerEquipCtrl::Init(const EquipmentList& pieces) {
  EquipmentManager::Instance().CreateSuitPlay(pieces, &Object());
}

void PvpRealPlayerEquipCtrl::ChangeState(State state) {
  if (std::exchange(curState, state) != state && animator) animator->SetInteger("state", static_cast<int>(state));
}

void PvpRealPlayerEquipCtrl::OnDie() {
  PlaceCamera();
  m_Camera->SetEnabled(true);
  ChangeState(State::Die);
}

void PvpRealPlayerEquipCtrl::OnRevive() {
  m_Camera->SetEnabled(false);
  ChangeState(State::Idle);
}

// Where it is authored, or in front of the wall that stands between.
void PvpRealPlayerEquipCtrl::PlaceCamera() {
  const auto inWorld = [this](Vec3 local) { return Object().Position() + Object().Rotation() * local; };
  const Vec3 way = inWorld(authoredView) - inWorld(kOwnChest);
  const Ray ray{inWorld(kOwnChest), Normalize(way)};
  const auto wall = Physics().RayNearest(ray, Length(way) + kLensFromWall, LayerMask::Of({Layer_Scene}));
  const Vec3 place = ray.origin + ray.direction * (wall ? wall->distance - kLensFromWall : Length(way));
  m_Camera->Object().SetPose(place, Quat::LookRotation(inWorld(kMiddleOfFall) - place));
}
