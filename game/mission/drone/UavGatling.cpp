/*
 * Runs the drone's gun from the opening of its mode to the impact of its bullets. The mode shows
 * or hides the view and the panel, while the state says whether the trigger is held. `OnFrame`
 * fires, updates the heat, shows it and turns an idle view towards the targets. A shot is a ray
 * through the middle of the picture; its hits are recorded at once, but dealt out by a callback
 * that goes with the tracer.
 */
#include "game/mission/drone/UavGatling.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/HumanBone.h"
#include "engine/base/Clock.h"
#include "engine/effects/DecalRenderer.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Template.h"
#include "game/combat/BulletFlight.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"
#include "game/core/notifications/PlayerInjured.h"
#include "game/mission/MainController.h"
#include "game/mission/drone/CameraUavGatling.h"
#include "game/mission/drone/DroneFall.h"
#include "game/mission/drone/GatlingMod.h"
#include "game/mission/drone/UAVGatlingJudgeCtrl.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/PoolManager.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/pad/UavBase.h"
#include "game/player/pad/UavMgr.h"
#include "game/player/weapons/BulletPath.h"
#include "game/player/weapons/HitManager.h"
#include "game/player/weapons/ShotEffects.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/UAVShootPanel.h"

namespace {

constexpr float kGatlingReach = 500;
constexpr float kShareOfForceInSplash = 0.5f;
constexpr Vec3 kLift{0, 0.5f, 0};   // shot from above, they would only be pressed to the ground
constexpr float kTracerBegins = 3;  // metres from the lens
constexpr Vec3 kChest{0, 1.2f, 0};
constexpr float kHoleSize = 0.2f;  // with the stone that breaks off

}  // namespace

void UavGatling::OnCreate() {
  curUav->ModeChanged.Add(this, &UavGatling::ModeChangedCallback);
  UavMgr::GatlingCameraFovChanged.Add(this, [this](float value) {
    if (CheckCtrlAble()) UpdateFov(value);
  });
  EngineNotifications::PlayerInjured.Add(this, [this] {
    if (!CheckCtrlAble()) return;
    if (cameraShaker) cameraShaker->OnShake(hitShakeArgs);
    SceneObject& eye = cameraUavGatling->Object();
    // Injuries can go on after the death, so an eye that already has a `DroneFall` doesn't get a
    // second one. The gun's camera is handed over because it draws on top of the view and so
    // finishes the picture.
    if (!PlayerController::Instance->IsAlive() && !eye.Find<DroneFall>()) eye.Add<DroneFall>().Begin(*gatlingMod->cam);
  });
}

void UavGatling::OnStart() {
  curUav->Carry(Object());
  gatlingMod = CloneTemplate("Prefabs/Weapon/GatlingMod", modContainer.Get())->Find<GatlingMod>();
  bulletHoles = CloneTemplate("Effects/BulletHoles")->Find<DecalRenderer>();
  // Comes last because `ShowView` uses the `gatlingMod` cloned above.
  ShowView(false);
}

bool UavGatling::CheckCtrlAble() const { return curUav->Mode() == UavMode::Gatling; }

void UavGatling::ModeChangedCallback(UavMode mode) {
  const bool isOpen = mode == UavMode::Gatling;
  if (isOpen) {
    FairyUIManager::Instance().ShowPanelNew(PanelName::UAVShootPanel);
  } else {
    FairyUIManager::Instance().HidePanelNew(PanelName::UAVShootPanel);
    // `OnFrame` doesn't look at the mode when it decides to fire. Without this, a trigger held
    // while the mode closes would keep the gun firing.
    ChangeState(State::Idle);
  }
  ShowView(isOpen);
}

void UavGatling::ShowView(bool show) {
  cameraUavGatling->SetLive(show);
  gatlingMod->HandleGatlingModVisable(show);
}

void UavGatling::UpdateFov(float value) {
  cameraUavGatling->SetFoVWithBar(value);
  cameraUavGatling->SetMirrorSensitivity(value);
}

// ---- Looking

bool UavGatling::HasFreeWayTo(const SceneObject& person) const {
  const Vec3 from = cameraUavGatling->Object().Position();
  const Vec3 way = person.Position() + kChest - from;
  // Only the scene's layer blocks the way, so other people in between don't hide anyone.
  return !Vantage::Obstacle(from, Normalize(way), Length(way), LayerMask::Of({Layer_Scene}));
}

bool UavGatling::Sees(const SceneObject& person) const {
  const Vec3 point = cameraUavGatling->camera->WorldToViewportPoint(person.Position() + kChest);
  // Viewport coordinates run from 0 to 1 across the picture, so the middle is 0.5. A point at
  // (0.9, 0.5) is 0.4 off and still inside. `z` must be positive, since a point behind the camera
  // can project into the same range.
  const bool isInPicture = point.z > 0 && std::max(std::abs(point.x - 0.5f), std::abs(point.y - 0.5f)) < 0.5f;
  return isInPicture && HasFreeWayTo(person);
}

// Nobody likes to search. Who has seen no target for a moment is turned to where most of them are, until he sees one or
// takes the view in hand.
void UavGatling::TurnToMostTargets() {
  constexpr float kPatience = 1.2f;
  constexpr float kDegreesASecond = 50;
  constexpr float kGroup = 12;  // metres around one of them

  const Ref<MainController> mission = MainController::Instance;
  if (!mission || !mission->gatlingJudgeCtrl) return;
  std::vector<const SceneObject*> targets = mission->gatlingJudgeCtrl->TargetsLeft();
  const bool seesOne = std::ranges::any_of(targets, [this](const SceneObject* target) { return Sees(*target); });
  // The seconds add up only while no target is seen; a single one in view sets them back to 0.
  secondsAlone = seesOne ? 0 : secondsAlone + Time().Delta();
  if (secondsAlone < kPatience) return;

  // Targets behind walls are dropped, as turning to them would show nothing to shoot at.
  std::erase_if(targets, [this](const SceneObject* target) { return !HasFreeWayTo(*target); });
  std::vector<Vec3> largest;
  for (const SceneObject* const middle : targets) {
    std::vector<Vec3> group;
    for (const SceneObject* const target : targets) {
      if (Distance(target->Position(), middle->Position()) < kGroup) group.push_back(target->Position());
    }
    // Each target is tried as the middle of a group and counts itself. With targets at 0, 10 and
    // 20 m on a line, the one at 10 gathers all three and the outer ones two each, so its group
    // wins. Of equal groups the first stays.
    if (group.size() > largest.size()) largest = std::move(group);
  }
  // The step depends on the frame's length: at 0.02 seconds it is 1 degree. The camera ignores the
  // call while its breathing is stopped.
  cameraUavGatling->TurnTowards(largest, kDegreesASecond * Time().Delta());
}

// ---- Firing

void UavGatling::ChangeState(State state) {
  // A full timer makes the first `LogicFire` shoot at once. Repeated calls with the same state
  // leave the timer alone, so they don't disturb the rate of fire.
  if (std::exchange(m_State, state) != state && state == State::Fire) fireTimer = fireInterval;
}

void UavGatling::OnFrame() {
  // A finger may rest on the button through a pause, a lesson or the verdict.
  const bool firing = m_State == State::Fire && MissionCtrl::IsSniping() && Time().Scale() > 0;
  if (firing) LogicFire();
  // An overheated gun counts as standing still, even with the trigger held.
  TurnBarrels(firing && !heat.OverHeat());
  // Follows the shot, so its heat is clamped, and may lock the gun, in the same frame. The glow
  // and the event come after this and show the new value.
  heat.Update(Time().Delta(), firing);
  gatlingMod->ShowHeat(heat.Share());
  if (CheckCtrlAble() && MissionCtrl::IsSniping()) TurnToMostTargets();
  UavMgr::RaiseGatlingEnergyChanged(heat.Share(), heat.OverHeat());
}

void UavGatling::LogicFire() {
  // At most one shot a frame, and time beyond the interval is dropped. With an interval of 0.1 and
  // frames of 0.04 seconds, the timer goes 0.04, 0.08, 0.12, so shots come every 0.12 seconds.
  if (fireTimer >= fireInterval) {
    OnFire();
    fireTimer = 0;
  }
  fireTimer += Time().Delta();
}

// The gun has a camera of its own. Its tracers leave from where the player sees the muzzle, at any zoom.
Vec3 UavGatling::SeenMuzzle(const Camera& eye) const {
  const Vec3 place = gatlingMod->cam->WorldToScreenPoint(gatlingMod->muzzlePoint->Position());
  // Takes the muzzle's pixel in the gun's camera and sends a ray of the view's camera through it.
  // The depth is left out, as it belongs to the other camera.
  const Ray ray = eye.ScreenPointToRay({place.x, place.y});
  return ray.origin + ray.direction * kTracerBegins;
}

void UavGatling::TurnBarrels(bool turn) {
  // Goes on only when the barrels start or stop, so each sound plays once per change and not every
  // frame.
  if (std::exchange(barrelsTurn, turn) == turn) return;
  AudioManager::Instance().PlaySound2D(turn ? spinUpAudio : spinDownAudio);
}

void UavGatling::OnFire() {
  if (heat.OverHeat()) return;
  heat.AddShot();

  const Camera& eye = *cameraUavGatling->camera;
  const Ray ray = eye.ScreenPointToRay(eye.ScreenCenter());
  std::vector<RayHit> hits;
  Physics().RayAll(ray, kGatlingReach, PlayerController::Instance->shootMask, hits);
  if (hits.empty()) return;

  MissionCtrl::Current()->CreateNearMiss({eye.Object().Position(), hits.front().point});
  gatlingMod->PlayMuzzleFire();
  AudioManager& audio = AudioManager::Instance();
  audio.Vary(audio.PlaySound2D(shootAudio));
  if (cameraShaker) cameraShaker->OnShake(shakeArgs);

  // The callback may run when this call is long over, so it owns copies of the ray and the hits,
  // and a `Ref` by which it notices that the gun is gone. `RecordHits` runs here, at the moment of
  // firing: who is caught by the splash depends on where people stand now, not when the callback
  // runs.
  const auto strike = [gun = Ref(this), ray, records = RecordHits(ray, hits), hits] {
    if (!gun) return;
    for (const std::shared_ptr<HitInfo>& record : records) {
      if (record->hitAble) record->hitAble->OnHit(*record);
    }
    if (MissionCtrl* const mission = MissionCtrl::Current()) {
      mission->CreatePanic(hits.front().point, gun->panicRadius, PanicLevel::Level_3);
    }
    PlayShootEffect(ray, hits, *gun, RateOfFire::Hail);
    const RayHit& end = hits.front();
    // Only buildings and ground take a hole, and only at the first hit, even when the bullet goes
    // on.
    if (end.object && (end.object->tag == Tag_Building || end.object->tag == Tag_Ground)) {
      gun->bulletHoles->Paint(end.point, end.normal, kHoleSize, end.object.Get());
    }
  };
  PoolManager::Instance().PlayFireLine(PoolManager::FireLineType::Gatling, SeenMuzzle(eye), hits.front().point, strike);
}

UavGatling::HitInfos UavGatling::RecordHits(const Ray& ray, std::span<const RayHit> hits) const {
  HitInfos records;
  std::vector<const NpcController*> hitDirectly;
  // One bullet can pass through several things. Each point it strikes gives a record for what was
  // hit and one for each living person near it.
  for (const auto [hit, target] : FollowBullet(hits, Penetration::Yes)) {
    const Blow blow{.damage = damage,
                    .point = hit->point,
                    .collider = hit->collider,
                    .force = hitForce,
                    .direction = Normalize(Normalize(Flat(ray.direction)) + kLift),
                    .hitType = HitType::UavGatling};
    records.push_back(HitManager::InitHitInfo(target, blow, hit->normal));
    // Whoever is hit directly is noted before the search for splash, so this point and later ones
    // of the same shot don't hurt him a second time. The cast gives null for anything that isn't
    // part of a person.
    if (const auto* const bone = dynamic_cast<NpcCollider*>(target)) hitDirectly.push_back(bone->GetNpcCtrl());

    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
      const bool isNear = npc && npc->IsAlive() && Distance(npc->Object().Position(), hit->point) <= bulletRadius;
      if (!isNear || std::ranges::count(hitDirectly, npc.Get()) > 0) continue;
      if (std::shared_ptr<HitInfo> splash = RecordSplash(*npc, hit->point)) records.push_back(std::move(splash));
    }
  }
  return records;
}

// None for a person without a body.
std::shared_ptr<HitInfo> UavGatling::RecordSplash(const NpcController& npc, Vec3 impact) const {
  // The splash is dealt to the spine, wherever the bullet struck. It does the full damage with
  // half the force, and pushes away from the impact instead of along the shot.
  const SceneObject* const trunk = npc.BoneNode(HumanBone::Spine);
  NpcCollider* const bone = trunk ? trunk->Find<NpcCollider>() : nullptr;
  if (!bone) return nullptr;
  const Blow blow{.damage = damage,
                  .point = trunk->Position(),
                  .collider = bone->collider,
                  .force = hitForce * kShareOfForceInSplash,
                  .direction = Normalize(Normalize(Flat(trunk->Position() - impact)) + kLift),
                  .hitType = HitType::UavGatling};
  // No surface was struck, so there is no normal to pass on.
  return HitManager::InitHitInfo(bone, blow, Vec3::Zero);
}
