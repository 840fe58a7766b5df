#include "game/player/PvpRealPlayerEquipCtrl.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/tween/Tweener.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/npc/AnimId.h"
#include "game/npc/Face.h"
#include "game/npc/KillMgr.h"
#include "game/player/cameras/CameraType.h"
#include "game/player/cameras/PlaceSearch.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr Vec3 kOwnChest{0, 1.2f, 0};
constexpr Vec3 kMiddleOfFall{0, 0.7f, -0.4f};
constexpr float kLensFromWall = 0.3f;

// The look at the killer: past the own body until it lies on the ground, up to him, and close.
constexpr Vec3 kPastBody{1.5f, 1.7f, -3.9f};
constexpr Framing::Ball kAsHeLies[] = {{{0, 0.15f, -1.6f}, 0.15f}, {{0, 0.2f, -0.8f}, 0.2f}, {{0, 0.1f, 0}, 0.1f}};
constexpr float kFromBody = 3.9f;
constexpr Vec3 kOwnEye{0, 1.6f, 0};
constexpr Vec3 kStanding{0, 1, 0};
constexpr Vec3 kLying{0, 0.55f, -0.6f};
constexpr float kFallSeconds = 0.45f;
constexpr float kHalfFigure = 1.1f;  // metres about his middle: in a narrow room the lens is wider
constexpr float kWidest = 78;
constexpr float kLooksUpAt = 0.48f;
constexpr float kFindsHimAt = 0.62f;
constexpr float kClosesAt = 0.6f;
constexpr float kIsCloseAt = 0.75f;
constexpr Vec3 kKillersFace{0, 1.6f, 0};
constexpr Vec3 kKillersChest{0, 1.38f, 0};
constexpr Vec3 kKillersShoulder{0.3f, 0, 0};
constexpr float kFromKiller[] = {2.8f, 1.8f, 1.2f};  // if he can't be seen from where he was shot at
constexpr float kHalfPicture = 0.72f;                // metres about his chest
constexpr float kStillCloser = 0.05f;                // a second, for as long as one sees him
constexpr float kPaceOfFall = 1.7f;                  // or he would still stand when the slow picture leaves him

// The rifle that he lets go of: it lies beside him when he does.
constexpr Vec3 kBesideHim{0.8f, 0.03f, -0.1f};  // on its stock
constexpr Vec3 kOnItsSide{0, 35, 90};
constexpr Vec3 kOverFloor{0, 0.2f, 0};
constexpr Vec3 kAtItsMuzzle{1.3f, 0.2f, 0.6f};
constexpr float kHeldSeconds = 0.08f;
constexpr float kDropSeconds = 0.3f;
constexpr float kSecondsInPicture = 1;

// Where he is shot, while he stands at rest, and how far that bleeds.
constexpr Vec3 kWound{0.05f, 1.27f, 0.13f};
constexpr float kFirstBlood = 0.03f;
constexpr float kLastBlood = 0.11f;
constexpr float kBleedingSeconds = 0.6f;

constexpr Face::Look kDead{.open = 0.3f, .wide = -0.2f, .smile = -0.3f, .lids = 1};

}  // namespace

void PvpRealPlayerEquipCtrl::OnCreate() {
  GameObjectUtil::SetLayer(Object(), Layer_Player);
  authoredView = m_Camera->Object().LocalPosition();
  wide = m_Camera->fieldOfView;
  m_Camera->cullingMask = *CullingMaskOf(CameraType::Player) | LayerMask::Of({Layer_Player});
  m_Camera->depth = CameraDepth::kKill;
  if (animator) animator->Object().FindOrAdd<Face>().dead = kDead;
  OnRevive();
}

void PvpRealPlayerEquipCtrl::Init(const EquipmentList& pieces, const SceneObject* head) {
  EquipmentManager::Instance().CreateSuitPlay(pieces, &Object(), head);
}

void PvpRealPlayerEquipCtrl::ChangeState(State state) {
  if (std::exchange(curState, state) != state && animator) animator->SetInteger("state", static_cast<int>(state));
}

void PvpRealPlayerEquipCtrl::OnDie(const SceneObject* killer) {
  watched = killer;
  watchedSeconds = 0;
  if (killer) {
    Object().SetRotation(Quat::LookRotation(Flat(killer->Position() - Object().Position())));
    // Most fall beside the cover that they have stood behind.
    auto body = std::to_array(kAsHeLies);
    for (Framing::Ball& part : body) part.center = InWorld(part.center);
    const Vec3 behind = FreePlace(kPastBody);
    pastBody = PlaceSearch::Above(body, kFromBody, behind, PlaceSearch::Move::Cut).value_or(behind);
    FindLookout();
    WatchKiller();
    if (animator) animator->speed = kPaceOfFall;
  } else {
    const Vec3 place = FreePlace(authoredView);
    m_Camera->Object().SetPose(place, Quat::LookRotation(InWorld(kMiddleOfFall) - place));
  }
  Look(true);
  const std::string fall = KillMgr::Instance().GetDieAnimID(HitPos::Body, DieDir::Back);
  if (animator) animator->SetInteger(ConstsHelper::DieAction, AnimId(fall).variant);
  ChangeState(State::Die);
  if (!KillMgr::ShowsBlood()) return;
  Tweens().Value(Object(), kFirstBlood, kLastBlood, kBleedingSeconds, [this](float metres) { Bleed(metres); });
}

void PvpRealPlayerEquipCtrl::Look(bool looks) const {
  m_Camera->SetEnabled(looks);
  m_Camera->Object().Child("Lamp")->SetActive(looks);
}

void PvpRealPlayerEquipCtrl::Bleed(float metres) const {
  for (SkinnedMeshRenderer* const piece : Object().FindAllBelow<SkinnedMeshRenderer>()) {
    for (const std::shared_ptr<Material>& cloth : piece->Materials()) {
      cloth->SetVector("_Wound", metres > 0 ? Vec4{kWound.x, kWound.y, kWound.z, metres} : Vec4{});
      cloth->SetVector("_Exit", {kWound.x, kWound.y, -kWound.z, 0});
    }
  }
}

void PvpRealPlayerEquipCtrl::FindLookout() {
  lookout = InWorld(kOwnEye);
  for (const float metres : kFromKiller) {
    if (!SeesWhole(*watched)) lookout = PlaceSearch::Before(*watched, metres);
  }
}

// Neither a roof over his face nor a post before a shoulder.
bool PvpRealPlayerEquipCtrl::SeesWhole(const SceneObject& killer) const {
  const Vec3 shoulder = Quat::LookRotation(Flat(killer.Position() - lookout)) * kKillersShoulder;
  constexpr LayerMask kBeforeHim = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Collider});
  const bool isInSight = std::ranges::all_of(
      std::array{kKillersFace, kKillersChest + shoulder, kKillersChest - shoulder}, [&](Vec3 local) {
        const Vec3 part = killer.Position() + local;
        return !Vantage::Obstacle(lookout, Normalize(part - lookout), Distance(lookout, part), kBeforeHim) &&
               Vantage::IsDrawnFree(lookout, part);
      });
  return isInSight && Vantage::ShareOfBustCrossed(lookout, killer) == 0;
}

void PvpRealPlayerEquipCtrl::DropWeapon(const std::string& weaponId) const {
  const SceneObject* const model = WeaponManager::GetWeaponPrefab(weaponId, WeaponDisplayPos::Prop);
  if (!model) return;
  SceneObject* const hand = Object().Descendant("right_prop");
  if (!hand) return;
  SceneObject& weapon = Clone(*model, Object().Parent());
  GameObjectUtil::SetLayer(weapon, Layer_Player);
  // On his left, if something stands to his right.
  const bool isFree = !Physics().Between(InWorld(kOverFloor), InWorld(kAtItsMuzzle), LayerMask::Of({Layer_Scene}));
  const Vec3 aside{isFree ? 1.0f : -1.0f, 1, 1};
  const Vec3 to = InWorld(kBesideHim * aside);
  const Quat lying = Object().Rotation() * Quat::Euler(kOnItsSide * aside.x);
  // As a body it would be caught between him and his cover.
  auto fall = [=, &weapon, from = hand->Position(), held = hand->Rotation()](float seconds) mutable {
    const float share = InverseLerp(kHeldSeconds, kHeldSeconds + kDropSeconds, seconds);
    if (share <= 0) {
      from = hand->Position();
      held = hand->Rotation();
    }
    weapon.SetPose(Lerp(from, to, share * share), Slerp(held, lying, share));
  };
  fall(0);
  Tweens().Value(weapon, 0.0f, kHeldSeconds + kDropSeconds, kHeldSeconds + kDropSeconds, fall).SetEase(Ease::Linear);
  Schedule().After(weapon, Wait::Seconds(kSecondsInPicture), [&weapon] { Destroy(weapon); });
}

void PvpRealPlayerEquipCtrl::OnFrame() {
  if (!watched) return;
  const bool wasFar = watchedSeconds < kClosesAt;
  watchedSeconds += Time().Delta();
  if (wasFar && watchedSeconds >= kClosesAt) FindLookout();  // in a team match he has gone on meanwhile
  WatchKiller();
}

void PvpRealPlayerEquipCtrl::WatchKiller() {
  const auto share = [this](float from, float to) { return SmoothStep(InverseLerp(from, to, watchedSeconds)); };
  const float close = share(kClosesAt, kIsCloseAt);
  const Vec3 place = Lerp(pastBody, lookout, close);
  const Vec3 body = InWorld(Lerp(kStanding, kLying, share(0, kFallSeconds)));
  const Vec3 chest = watched->Position() + kKillersChest;
  m_Camera->Object().SetPose(place, Slerp(Quat::LookRotation(body - place), Quat::LookRotation(chest - place),
                                          share(kLooksUpAt, kFindsHimAt)));
  const float half = kHalfPicture * std::exp(-kStillCloser * std::max(watchedSeconds - kIsCloseAt, 0.0f));
  const float narrow = 2 * Degrees(std::atan(half / Distance(lookout, chest)));
  const float whole = 2 * Degrees(std::atan(kHalfFigure / Distance(pastBody, InWorld(kStanding))));
  const float first = std::clamp(whole, wide, kWidest);
  m_Camera->fieldOfView = first * std::pow(narrow / first, close);
}

void PvpRealPlayerEquipCtrl::OnRevive() {
  watched = nullptr;
  Look(false);
  m_Camera->fieldOfView = wide;
  if (animator) animator->speed = 1;
  if (curState == State::Die) Bleed(0);
  ChangeState(State::Idle);
}

Vec3 PvpRealPlayerEquipCtrl::InWorld(Vec3 local) const { return Object().Position() + Object().Rotation() * local; }

Vec3 PvpRealPlayerEquipCtrl::FreePlace(Vec3 local) const {
  const Vec3 way = InWorld(local) - InWorld(kOwnChest);
  const Ray ray{InWorld(kOwnChest), Normalize(way)};
  const auto wall = Physics().RayNearest(ray, Length(way) + kLensFromWall, LayerMask::Of({Layer_Scene}));
  return ray.origin + ray.direction * (wall ? wall->distance - kLensFromWall : Length(way));
}
