/*
 * Plays the death of the player's body for its own camera and puts things back when he revives.
 * `OnDie` turns the body to his killer, picks a place for the lens and starts the fall; from then
 * on `OnFrame` drives the camera by `watchedSeconds`, first on the fall and after `kCutsAt` on the
 * killer. Without a killer the camera gets one fixed pose and `OnFrame` does nothing. `OnCreate`
 * has to come first, since it makes `lens` and `sharp` and notes the authored view that later
 * calls rely on.
 */
#include "game/player/PvpRealPlayerEquipCtrl.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/animation/HumanBone.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/tween/Tweener.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/effects/PostEffect_Bokeh.h"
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

// Beside his own body until it has come to rest.
constexpr Vec3 kPastBody{1.5f, 1.7f, -3.9f};
// Balls along the fallen body, centre and radius in his own space; `OnDie` moves the centres into
// the world before the search uses them.
constexpr Framing::Ball kAsHeLies[] = {{{0, 0.15f, -1.6f}, 0.15f}, {{0, 0.2f, -0.8f}, 0.2f}, {{0, 0.1f, 0}, 0.1f}};
constexpr float kFromBody = 3.9f;
constexpr Vec3 kStanding{0, 1, 0};
constexpr float kFallSeconds = 0.45f;
constexpr float kHalfFigure = 1.1f;  // metres about his middle: in a narrow room the lens is wider
constexpr float kHalfFallen = 0.85f;
constexpr float kWidest = 78;
constexpr float kShaken = 2.6f;  // degrees, as he strikes the ground
constexpr float kShakenCalming = 9;
constexpr float kShakenRocking = 42;

// Then before the face of his killer, with the world behind that out of focus.
constexpr float kCutsAt = 0.88f;
constexpr Vec3 kKillersChest{0, 1.42f, 0};
constexpr float kFromKiller = 2.6f;
constexpr float kHalfPicture = 0.68f;  // metres about his chest
constexpr float kStillCloser = 0.06f;  // a second, for as long as one sees him
constexpr float kDefocus = 0.55f;

constexpr float kPaceOfFall = 1.7f;  // or he would still stand when the slow picture leaves him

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
  // Noted before anything moves the camera or changes its angle: `OnDie` starts from this place
  // and `OnRevive` goes back to this angle.
  authoredView = m_Camera->Object().LocalPosition();
  wide = m_Camera->fieldOfView;
  m_Camera->cullingMask = *CullingMaskOf(CameraType::Player) | LayerMask::Of({Layer_Player});
  m_Camera->depth = CameraDepth::kKill;
  lens = &m_Camera->Object().FindOrAdd<PostEffect_Bokeh>();
  sharp = &m_Camera->Object().AddChild("Sharp").Add<Camera>();
  sharp->SetEnabled(false);
  sharp->clear = CameraClear::Nothing;
  sharp->cullingMask = LayerMask::Of({Layer_Display});
  // Drawn after the main camera and without clearing, so the killer lands sharp on top of the
  // blurred picture.
  sharp->depth = m_Camera->depth + 0.5f;
  sharp->nearClipPlane = m_Camera->nearClipPlane;
  sharp->farClipPlane = m_Camera->farClipPlane;
  if (animator) animator->Object().FindOrAdd<Face>().dead = kDead;
  // Comes last because it uses `wide`, `lens` and `sharp`. It also takes the state from None to
  // Idle and turns the camera off.
  OnRevive();
}

void PvpRealPlayerEquipCtrl::Init(const EquipmentList& pieces, const SceneObject* head) {
  EquipmentManager::Instance().CreateSuitPlay(pieces, &Object(), head);
}

void PvpRealPlayerEquipCtrl::ChangeState(State state) {
  // The animator gets the enum's number (Idle is 1, Die is 2), so the order of `State` must match
  // its graph. Setting the same state twice sends nothing.
  if (std::exchange(curState, state) != state && animator) animator->SetInteger("state", static_cast<int>(state));
}

void PvpRealPlayerEquipCtrl::OnDie(const SceneObject* killer) {
  watched = killer;
  watchedSeconds = 0;
  if (killer) {
    // Has to precede the `InWorld` and `FreePlace` calls below, which turn local points by this
    // rotation.
    Object().SetRotation(Quat::LookRotation(Flat(killer->Position() - Object().Position())));
    // Most fall beside the cover that they have stood behind.
    auto body = std::to_array(kAsHeLies);
    for (Framing::Ball& part : body) part.center = InWorld(part.center);
    const Vec3 behind = FreePlace(kPastBody);
    pastBody = PlaceSearch::Above(body, kFromBody, behind, PlaceSearch::Move::Cut).value_or(behind);
    lookout.reset();
    // Sets the first pose and angle before `Look` turns the camera on, so no frame shows the old
    // view.
    WatchOwnFall();
    if (animator) animator->speed = kPaceOfFall;
  } else {
    // With no killer to cut to, this pose stays until he revives: `watched` is null and `OnFrame`
    // returns at once.
    const Vec3 place = FreePlace(authoredView);
    m_Camera->Object().SetPose(place, Quat::LookRotation(InWorld(kMiddleOfFall) - place));
  }
  Look(true);
  const std::string fall = KillMgr::Instance().GetDieAnimID(HitPos::Body, DieDir::Back);
  // The variant of the fall is set before the state, so it is already there when the animator
  // enters Die.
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
      // A radius of 0 clears the whole vector, which is how `OnRevive` takes the blood away.
      cloth->SetVector("_Wound", metres > 0 ? Vec4{kWound.x, kWound.y, kWound.z, metres} : Vec4{});
      // The same spot mirrored through his body, from z 0.13 to z -0.13.
      cloth->SetVector("_Exit", {kWound.x, kWound.y, -kWound.z, 0});
    }
  }
}

void PvpRealPlayerEquipCtrl::DropWeapon(const std::string& weaponId) const {
  const SceneObject* const model = WeaponManager::GetWeaponPrefab(weaponId, WeaponDisplayPos::Prop);
  if (!model) return;
  SceneObject* const hand = Object().Descendant("right_prop");
  if (!hand) return;
  // A sibling of the body and not its child, so it stays on the ground whatever the body does
  // next.
  SceneObject& weapon = Clone(*model, Object().Parent());
  GameObjectUtil::SetLayer(weapon, Layer_Player);
  // On his left, if something stands to his right.
  const bool isFree = !Physics().Between(InWorld(kOverFloor), InWorld(kAtItsMuzzle), LayerMask::Of({Layer_Scene}));
  // Mirrors the drop: x 0.8 becomes -0.8 here, and the turn of 35 and 90 degrees becomes -35 and
  // -90 below.
  const Vec3 aside{isFree ? 1.0f : -1.0f, 1, 1};
  const Vec3 to = InWorld(kBesideHim * aside);
  const Quat lying = Object().Rotation() * Quat::Euler(kOnItsSide * aside.x);
  // As a body it would be caught between him and his cover.
  auto fall = [=, &weapon, from = hand->Position(), held = hand->Rotation()](float seconds) mutable {
    // For the first 0.08 s the rifle still follows the moving hand, and the last pose read there
    // is where its fall starts.
    const float share = InverseLerp(kHeldSeconds, kHeldSeconds + kDropSeconds, seconds);
    if (share <= 0) {
      from = hand->Position();
      held = hand->Rotation();
    }
    // Squaring the share speeds the rifle up as it drops, while it turns evenly. At 0.23 s the
    // share is 0.5: a quarter of the way down, but half turned.
    weapon.SetPose(Lerp(from, to, share * share), Slerp(held, lying, share));
  };
  // Puts the clone into his hand at once, before the tween first runs.
  fall(0);
  // Linear, because `fall` takes the value as elapsed seconds.
  Tweens().Value(weapon, 0.0f, kHeldSeconds + kDropSeconds, kHeldSeconds + kDropSeconds, fall).SetEase(Ease::Linear);
  Schedule().After(weapon, Wait::Seconds(kSecondsInPicture), [&weapon] { Destroy(weapon); });
}

void PvpRealPlayerEquipCtrl::OnFrame() {
  if (!watched) return;
  watchedSeconds += Time().Delta();
  if (watchedSeconds < kCutsAt) return WatchOwnFall();
  // Once for each death: `OnDie` empties `lookout`, and the cut fills it.
  if (!lookout) CutToKiller();
  WatchKiller();
}

// Others may look through its camera from then on.
void PvpRealPlayerEquipCtrl::OnDisable() { LeaveKiller(); }

void PvpRealPlayerEquipCtrl::LeaveKiller() {
  // Runs from `OnDisable` as well, possibly before `OnCreate` has made these two.
  if (lens) lens->defocus = 0;
  if (sharp) sharp->SetEnabled(false);
  // Taking the list out leaves it empty, so a second call can't set old layers again.
  for (const auto& [part, layer] : std::exchange(layersOfKiller, {})) {
    if (part) part->layer = layer;
  }
}

void PvpRealPlayerEquipCtrl::WatchOwnFall() const {
  const float sinceStruck = watchedSeconds - kFallSeconds;
  // Starts as he strikes the ground at 0.45 s with 2.6 degrees, then rocks and fades: 0.1 s later
  // it is about -0.5.
  const float jolt =
      sinceStruck > 0 ? kShaken * std::exp(-kShakenCalming * sinceStruck) * std::cos(kShakenRocking * sinceStruck) : 0;
  // Between hips and chest, read from the bones, so the lens follows the animated fall and not the
  // object, which stays put.
  const Vec3 body =
      animator ? Lerp(animator->Bone(HumanBone::Hips)->Position(), animator->Bone(HumanBone::Chest)->Position(), 0.5f)
               : InWorld(kStanding);
  m_Camera->Object().SetPose(pastBody, Quat::LookRotation(body - pastBody) * Quat::Euler(jolt, 0, jolt / 2));
  const float half = Lerp(kHalfFigure, kHalfFallen, SmoothStep(InverseLerp(0, kCutsAt, watchedSeconds)));
  // The angle that shows `half` metres to either side of him. From 3.9 m with 1.1 m that is about
  // 31.5 degrees; the cap takes over when the lens is nearer than some 1.4 m.
  m_Camera->fieldOfView = std::min(2 * Degrees(std::atan(half / Distance(pastBody, body))), kWidest);
}

void PvpRealPlayerEquipCtrl::CutToKiller() {
  lookout = PlaceSearch::Before(*watched, kFromKiller);
  lens->defocus = kDefocus;
  sharp->SetEnabled(true);
  for (const Renderer* const part : watched->FindAllBelow<Renderer>()) {
    // The old layer is noted before it is overwritten, as `LeaveKiller` needs it. On Layer_Display
    // `sharp` can draw him.
    layersOfKiller.emplace_back(&part->Object(), part->Object().layer);
    part->Object().layer = Layer_Display;
  }
}

void PvpRealPlayerEquipCtrl::WatchKiller() const {
  const Vec3 chest = watched->Position() + kKillersChest;
  m_Camera->Object().SetPose(*lookout, Quat::LookRotation(chest - *lookout));
  // Shrinks by about 6 percent a second: 0.68 m at the cut, about 0.5 m five seconds later.
  const float half = kHalfPicture * std::exp(-kStillCloser * (watchedSeconds - kCutsAt));
  // Both cameras need the same angle, or the sharp figure would not cover the blurred one.
  m_Camera->fieldOfView = sharp->fieldOfView = 2 * Degrees(std::atan(half / Distance(*lookout, chest)));
}

void PvpRealPlayerEquipCtrl::OnRevive() {
  watched = nullptr;
  LeaveKiller();
  Look(false);
  m_Camera->fieldOfView = wide;
  if (animator) animator->speed = 1;
  // Checked before `ChangeState` overwrites Die; after any other state there is no blood to
  // remove.
  if (curState == State::Die) Bleed(0);
  ChangeState(State::Idle);
}

Vec3 PvpRealPlayerEquipCtrl::InWorld(Vec3 local) const { return Object().Position() + Object().Rotation() * local; }

Vec3 PvpRealPlayerEquipCtrl::FreePlace(Vec3 local) const {
  const Vec3 way = InWorld(local) - InWorld(kOwnChest);
  const Ray ray{InWorld(kOwnChest), Normalize(way)};
  // The ray goes on for `kLensFromWall` beyond the place, so a wall just behind it counts too. For
  // a place 4.2 m away, a wall at 4.4 m puts the lens at 4.1 m.
  const auto wall = Physics().RayNearest(ray, Length(way) + kLensFromWall, LayerMask::Of({Layer_Scene}));
  return ray.origin + ray.direction * (wall ? wall->distance - kLensFromWall : Length(way));
}
