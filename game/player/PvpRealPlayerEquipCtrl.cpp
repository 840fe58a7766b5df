#include "game/player/PvpRealPlayerEquipCtrl.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Camera.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/npc/LetFall.h"
#include "game/player/cameras/CameraType.h"
#include "game/player/cameras/Framing.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr Vec3 kOwnChest{0, 1.2f, 0};
constexpr Vec3 kMiddleOfFall{0, 0.7f, -0.4f};
constexpr float kLensFromWall = 0.3f;

// The look at the killer: past the own body until it lies on the ground, and then close.
constexpr Vec3 kPastBody[] = {{1.5f, 1.7f, -3.9f}, {-1.5f, 1.7f, -3.9f}, {3.1f, 1.7f, -2.6f}, {-3.1f, 1.7f, -2.6f}};
constexpr Vec3 kStanding{0, 1, 0};
constexpr Vec3 kLying{0, 0.55f, -0.6f};
constexpr float kFallSeconds = 0.4f;
constexpr float kCloseSeconds = 0.52f;
constexpr Vec3 kKillersChest{0, 1.15f, 0};
constexpr float kFromKiller = 2.8f;
constexpr float kRoundKiller = 2.5f;  // degrees a second, for as long as one sees him
constexpr float kPaceOfFall = 2.3f;   // or he would still stand when the slow picture closes on the killer

// The rifle that he lets go of.
constexpr Vec3 kBeforeChest{0.25f, 1.25f, 0.35f};
constexpr Vec3 kDrop{0.5f, -1.5f, 0};  // metres a second
constexpr Vec3 kTumble{1, 0.8f, -2};   // radians a second
constexpr float kSecondsOfDrop = 1;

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

void PvpRealPlayerEquipCtrl::OnDie(const SceneObject* killer) {
  watched = killer;
  watchedSeconds = 0;
  if (killer) {
    Object().SetRotation(Quat::LookRotation(Flat(killer->Position() - Object().Position())));
    const auto room = [this](Vec3 place) { return Distance(FreePlace(place), InWorld(kOwnChest)); };
    pastBody = FreePlace(*std::ranges::max_element(kPastBody, {}, room));
    beforeKiller = Framing::PlaceBefore(*killer, kFromKiller);
    WatchKiller();
    if (animator) animator->speed = kPaceOfFall;
  } else {
    const Vec3 place = FreePlace(authoredView);
    m_Camera->Object().SetPose(place, Quat::LookRotation(InWorld(kMiddleOfFall) - place));
  }
  m_Camera->SetEnabled(true);
  ChangeState(State::Die);
}

void PvpRealPlayerEquipCtrl::DropWeapon(const std::string& weaponId) const {
  const SceneObject* const model = WeaponManager::GetWeaponPrefab(weaponId, WeaponDisplayPos::Prop);
  if (!model) return;
  SceneObject& weapon = Clone(*model, Object().Parent());
  weapon.SetPose(InWorld(kBeforeChest), Object().Rotation());
  LetFall(weapon, Object().Rotation());
  // It would be caught between him and his cover, and the picture leaves it before it reaches the ground.
  for (Collider* const shape : weapon.FindAllBelow<Collider>()) shape->isTrigger = true;
  Rigidbody& body = *weapon.Find<Rigidbody>();
  body.velocity = Object().Rotation() * kDrop;
  body.angularVelocity = Object().Rotation() * kTumble;
  Schedule().After(weapon, Wait::Seconds(kSecondsOfDrop), [&weapon] { Destroy(weapon); });
}

void PvpRealPlayerEquipCtrl::OnFrame() {
  if (!watched) return;
  watchedSeconds += Time().Delta();
  WatchKiller();
}

void PvpRealPlayerEquipCtrl::WatchKiller() {
  const float share = SmoothStep(InverseLerp(kFallSeconds, kCloseSeconds, watchedSeconds));
  const Vec3 killer = watched->Position();
  const float turned = kRoundKiller * std::max(watchedSeconds - kCloseSeconds, 0.0f);
  const Vec3 place = Lerp(pastBody, killer + Quat::Euler(0, turned, 0) * (beforeKiller - killer), share);
  const Vec3 body = InWorld(Lerp(kStanding, kLying, SmoothStep(watchedSeconds / kFallSeconds)));
  m_Camera->Object().SetPose(
      place, Slerp(Quat::LookRotation(body - place), Quat::LookRotation(killer + kKillersChest - place), share));
}

void PvpRealPlayerEquipCtrl::OnRevive() {
  m_Camera->SetEnabled(false);
  ChangeState(State::Idle);
}

Vec3 PvpRealPlayerEquipCtrl::InWorld(Vec3 local) const { return Object().Position() + Object().Rotation() * local; }

Vec3 PvpRealPlayerEquipCtrl::FreePlace(Vec3 local) const {
  const Vec3 way = InWorld(local) - InWorld(kOwnChest);
  const Ray ray{InWorld(kOwnChest), Normalize(way)};
  const auto wall = Physics().RayNearest(ray, Length(way) + kLensFromWall, LayerMask::Of({Layer_Scene}));
  return ray.origin + ray.direction * (wall ? wall->distance - kLensFromWall : Length(way));
}
