// What the kill camera's picture is made of: the cameras that draw into it, the jolts, the image effects and particles.
#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Random.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/core/AudioManager.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/mission/MissionCtrl.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/XRayEnding.h"
#include "game/player/effects/EffectManager.h"
#include "game/player/effects/PostEffect_BSC.h"
#include "game/player/effects/PostEffect_Bokeh.h"
#include "game/player/effects/PostEffect_RadialBlur.h"
#include "game/player/weapons/HitInfo.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr float kGunInSightUntil = 0.16f;  // progress
constexpr float kCloseUpFrom = 0.85f;
constexpr float kDarkestFrom = 0.97f;
constexpr float kAssistNearPlane = 0.02f;
constexpr float kNearPlaneShare = 0.5f;  // of the way to the bullet
constexpr float kBulletScale = 2;        // larger than life
constexpr float kBulletLength = 0.064f;
// Of the picture's height: alone in the air, and beside a whole person.
constexpr float kBulletInFlight = 0.5f;
constexpr float kLeastBullet = 0.17f;
constexpr float kMostForeshortened = 0.45f;
constexpr float kLeastBulletFrom = 0.93f;  // progress
constexpr float kMostGrowth = 3.4f;
constexpr float kGrowthInDepth = 1.5f;  // for each metre from its goal, where nothing tells its size
constexpr float kGrowsFrom = 0.04f;     // progress: it is no wider than the barrel that it comes out of
constexpr float kGrownFrom = 0.2f;
constexpr float kReachOfHands = 1.5f;  // metres from the victim
constexpr float kLargestBelonging = 2;
constexpr float kHighestSeat = 0.72f;  // below his chest
constexpr float kSecondsToSoak = 7;
constexpr float kFirstStain = 0.028f;  // its radius
constexpr float kLastStain = 0.1f;
constexpr float kLastStainOnFace = 0.045f;
constexpr int kJoltVibrato = 10;
constexpr float kJoltRandomness = 90;
constexpr float kFaintestBlur = 0.05f;
constexpr float kFarthestBlurCenter = 6;
constexpr int kStreaksDownSample = 2;
constexpr float kWakeLength = 0.12f;
constexpr float kRingsFrom = 0.75f;         // the sine of the angle from which one sees them
constexpr Vec3 kKeyLightAngles{20, 25, 0};  // from over the camera's shoulder
constexpr float kKeyLightByDay = 0.15f;
constexpr float kKeyLightByNight = 0.9f;
// What is left of it at the end: one must know his face in his own shadow, and tell him from a dark street.
constexpr float kKeyLightLeftByDay = 0.25f;
constexpr float kKeyLightLeftByNight = 0.6f;

constexpr const char* kStrikeSound = "Audios/world/strike";
constexpr std::string_view kTrailEffect = "169";
constexpr std::string_view kEntryEffect = "170";
constexpr std::string_view kHeadEffect = "171";
constexpr std::string_view kWhirlEffect = "172";
constexpr std::string_view kTrunkEffect = "173";
constexpr std::string_view kGroinEffect = "179";
constexpr std::string_view kBloodEffect = "1731";
constexpr std::string_view kDustEffect = "1732";
constexpr float kEntryBeforeGoal = 0.11f;  // clear of clothes and bones
constexpr int kBeforeBones = 5000;         // as a material's order
constexpr Vec3 kBulletTail{0, 0, -0.015f};
constexpr float kImpactSeconds = 1.5f;
constexpr float kEndless = 0;

std::string_view WoundEffectOf(HitArea area) {
  if (area == HitArea::Head) return kHeadEffect;
  return area == HitArea::Egg ? kGroinEffect : kTrunkEffect;
}

const SceneObject& TrunkBoneNextTo(Vec3 place, const Animator& figure) {
  using enum HumanBone;
  const SceneObject* const bones[] = {figure.Bone(Hips), figure.Bone(Spine), figure.Bone(Chest), figure.Bone(Head)};
  return **std::ranges::min_element(bones, {},
                                    [place](const SceneObject* bone) { return Distance(bone->Position(), place); });
}

}  // namespace

void CameraKill::InitPicture() {
  lens = &Object().FindOrAdd<PostEffect_Bokeh>();
  radialBlur = &Object().FindOrAdd<PostEffect_RadialBlur>();
  radialBlur->downSample = kStreaksDownSample;
  radialBlur->blurStrengh = 0;
  bsc = &Object().FindOrAdd<PostEffect_BSC>();
  for (const float defocus : {1.0f, 0.0f}) {  // it has a shader more while something is sharp
    lens->defocus = defocus;
    Rendering().Rehearse(*lens);
  }
  Rendering().Rehearse(*radialBlur);
  Rendering().Rehearse(*bsc);

  usualFieldOfView = camera->fieldOfView;
  const auto addCamera = [this](std::string name, CameraClear clear, LayerMask layers, float order) {
    Camera& added = Object().AddChild(std::move(name)).Add<Camera>();
    added.SetEnabled(false);
    added.clear = clear;
    added.cullingMask = layers;
    added.depth = camera->depth + order;
    added.fieldOfView = camera->fieldOfView;
    added.nearClipPlane = kAssistNearPlane;
    added.farClipPlane = camera->farClipPlane;
    return &added;
  };
  cameraFocus = addCamera("Camera Focus", CameraClear::Nothing, LayerMask::Of({Layer_Display}), 0.5f);
  cameraAssist = addCamera("Camera Assist", CameraClear::Depth, LayerMask::Of({Layer_Weapon, Layer_Missile}), 1);

  keyLight = &Object().AddChild("Key Light").Add<Light>();
  keyLight->SetEnabled(false);
  keyLight->cullingMask = LayerMask::Of({Layer_Missile, Layer_Display, Layer_Dead});
  keyLight->Object().SetLocalAngles(kKeyLightAngles);

  if (const SceneObject* const bullet = WeaponManager::GetBullet_CameraKill()) {
    bulletTrans = &GameObjectUtil::Clone(*bullet, Object().Parent(), Vec3::Zero, Vec3::One * kBulletScale);
    GameObjectUtil::SetLayer(*bulletTrans, Layer_Missile);
    for (Renderer* const jacket : bulletTrans->FindAllBelow<Renderer>()) jacket->OwnMaterial().SetShader("Polished");
    bulletTrans->SetActive(false);
  }
}

// ---- The camera

// A tween can't shake this camera, which is turned anew in every frame.
void CameraKill::Jolt(const Shake& shake) {
  if (shake.duration <= 0) return;
  const int vibrato = shake.vibrato > 0 ? shake.vibrato : kJoltVibrato;
  jolt.emplace(shake.duration, shake.eulerAngle, vibrato, kJoltRandomness, Random());
  joltSeconds = shake.duration;
  joltAge = 0;
}

void CameraKill::FeelLanding() {
  constexpr float kShareOfStrike = 0.4f;
  if (stage != Stage::Aftermath) return;
  Shake landing = shakeHit;
  landing.eulerAngle = landing.eulerAngle * kShareOfStrike;
  Jolt(landing);
}

void CameraKill::DrawOn(int layer, const NpcController& person) {
  person.Object().layer = layer;
  GameObjectUtil::SetLayer(person.npcModelCtrl->Object(), layer);
  if (person.humanSkeleton) GameObjectUtil::SetLayer(person.humanSkeleton->Object(), layer);
}

// A small thing before him is left out of the close-up. What else he holds, sits on or has put down is as sharp there
// as he is, but not what he may fall on, which must stay solid.
void CameraKill::ChooseBelongings() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const Vec3 trunk = npcHited->Object().Position() + Vec3::Up;
  const auto* vehicle = npcHited->Object().FindAbove<VehicleController>();
  if (vehicle && vehicle->IsPlace()) vehicle = nullptr;
  for (MeshRenderer* const part : mission->Object().FindAllBelow<MeshRenderer>()) {
    SceneObject& thing = part->Object();
    const bool isHisVehicle =
        vehicle && thing.layer == Layer_Vehicle && thing.FindAbove<VehicleController>() == vehicle;
    const Bounds bounds = part->WorldBounds();
    const Vec3 size = bounds.Size();
    const bool isNear = Distance(Min(Max(trunk, bounds.min), bounds.max), trunk) < kReachOfHands;
    const bool isSmall = std::max({size.x, size.y, size.z}) <= kLargestBelonging;
    const bool isThing = (thing.layer == Layer_Scene || thing.layer == Layer_Prop) && isNear && isSmall;
    if (!isThing && !isHisVehicle) continue;
    if (!HidesCloseUp(thing)) {
      if (!thing.Find<Collider>()) belongings.push_back({&thing, thing.layer});
    } else if (isThing && bounds.min.y > trunk.y - kHighestSeat && CurrentMode().rules.killCamEndsMission) {
      part->SetEnabled(false);
      // Or he would hang on it as he falls.
      for (Collider* const shape : thing.FindAllBelow<Collider>()) shape->SetEnabled(false);
    }
  }
}

// Whether the thing would stand before head or wound in the close-up.
bool CameraKill::HidesCloseUp(const SceneObject& thing) const {
  constexpr int kSteps = 12;
  const bool isVehicle = thing.FindAbove<VehicleController>();  // one sits inside its bounds
  const auto* const part = thing.Find<Renderer>();
  const Bounds bounds = part ? part->WorldBounds() : Bounds();
  for (const float progress : {kCloseUpFrom, 1.0f}) {
    const Vec3 place = track->At(progress);
    for (const Framing::Ball& ball : CloseUp()) {
      const Vec3 way = ball.center - place;
      if (isVehicle && Framing::Obstacle(place, Normalize(way), Length(way), LayerMask::Of({Layer_Vehicle})))
        return true;
      for (int step = 0; step <= kSteps && !isVehicle; ++step) {
        if (bounds.Contains(place + way * (static_cast<float>(step) / kSteps))) return true;
      }
    }
  }
  return false;
}

// The foreground is drawn through walls. The gun leaves it before one can see that nobody holds it; the victim joins
// it for the close-up, and until then he is as sharp as the place where he stands.
void CameraKill::ChooseForeground() {
  SetCloseUp(process >= kCloseUpFrom || track->HasLeftBullet(process));
  if (xRay && xRay->CurStep() != XRayEnding::Step::Waiting) PutAsideBelongings();
  const bool showsGun = process <= kGunInSightUntil && !track->IsPassedBy(process);
  cameraAssist->cullingMask = isCloseUp  ? LayerMask::Of({Layer_Missile, Layer_Display})
                              : showsGun ? LayerMask::Of({Layer_Missile, Layer_Weapon})
                                         : LayerMask::Of({Layer_Missile});
  // The muzzle that he holds into the lens isn't drawn.
  const float metres = Distance(Object().Position(), bulletTrans->Position());
  const bool isFree = process >= kCloseUpFrom && process < 1;
  cameraAssist->nearClipPlane = isFree ? std::max(kNearPlaneShare * metres, kAssistNearPlane) : kAssistNearPlane;
}

void CameraKill::SetCloseUp(bool on) {
  if (std::exchange(isCloseUp, on) == on) return;
  const LayerMask his = LayerMask::Of({Layer_Display});
  camera->cullingMask = on ? camera->cullingMask & ~his : camera->cullingMask | his;
  cameraFocus->SetEnabled(on);
  for (const Belonging& belonging : belongings) {
    if (belonging.thing) belonging.thing->layer = on ? Layer_Display : belonging.usualLayer;
  }
}

// Under the X-ray he shines alone in the dark. What burns away with him, as the body of his vehicle does, may stay; its
// panes would wash him out.
void CameraKill::PutAsideBelongings() {
  const auto burnsAway = [](const SceneObject& thing) {
    const auto* const part = thing.Find<MeshRenderer>();
    return part && std::ranges::all_of(part->sharedMaterials, [](const std::shared_ptr<Material>& material) {
             return material && material->ShaderName() == "Dissolve";
           });
  };
  for (const Belonging& belonging : std::exchange(belongings, {})) {
    if (belonging.thing && !burnsAway(*belonging.thing)) belonging.thing->layer = belonging.usualLayer;
  }
}

// Drawn over a crowd, he would float.
void CameraKill::ClearTheWay() const {
  constexpr float kSeenFrom = 0.6f;
  constexpr float kStep = 0.05f;
  constexpr float kKnees = 0.5f;
  if (!CurrentMode().rules.killCamEndsMission) return;
  std::vector<Framing::Ball> body = CloseUp();
  for (const float height : {kKnees, 2 * kKnees}) {
    body.push_back({npcHited->Object().Position() + Vec3::Up * height});
  }
  for (float progress = kSeenFrom; progress <= 1; progress += kStep) {
    Framing::ClearWay(track->At(progress), body, npcHited->Object());
  }
}

void CameraKill::ClearTheSet() const {
  if (!npcHited || !CurrentMode().rules.killCamEndsMission) return;
  Framing::ClearSight(restPoint, IsFrozen() ? std::vector<Framing::Ball>() : BodyAsItWillLie(), npcHited->Object());
}

void CameraKill::FindOthers() {
  constexpr float kReachOfDead = 1.6f;
  constexpr float kReachOfCompany = 6;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !npcHited) return;
  for (NpcController* const person : mission->Object().FindAllBelow<NpcController>()) {
    if (person == npcHited.Get() || person->invincible2All) continue;  // as stage hands are
    const float metres = Distance(person->Object().Position(), npcHited->Object().Position());
    const bool isDead = person->Object().layer == Layer_Dead;
    if (isDead && metres < kReachOfDead) heap.emplace_back(person);
    if (!isDead && metres < kReachOfCompany) company.emplace_back(person);
  }
}

// The farther off the camera, the larger the bullet has to be.
void CameraKill::GrowBullet() const {
  SceneObject* const model = bulletTrans->Child(0);
  if (!model) return;
  const float height = HeightAt(Distance(Object().Position(), bulletTrans->Position()));
  const float share = Lerp(kBulletInFlight, kLeastBullet, InverseLerp(kFramingFrom, kLeastBulletFrom, process));
  const float most = kMostGrowth + kGrowthInDepth * route->MetresLeft(process);
  // Whoever awaits it beside the victim sees it come nearly end-on.
  const float aside = Length(Cross(Normalize(bulletTrans->Position() - Object().Position()), route->Direction()));
  const float seen = track->HasLeftBullet(process) ? std::max(aside, kMostForeshortened) : 1;
  const float growth = Clamp(share * height / (kBulletLength * seen), 1.0f, most);
  model->SetLocalScale(Vec3::One * Lerp(1, growth, SmoothStep(InverseLerp(kGrowsFrom, kGrownFrom, process))));
}

// The streaks run along the flight, whichever way the camera looks.
void CameraKill::DoBlur() {
  const float strength = process < 1 && !track->HasLeftBullet(process) && !track->IsPassedBy(process)
                             ? KillMgr::Instance().blurCurve.Evaluate(process)
                             : 0;
  radialBlur->blurStrengh = strength > kFaintestBlur ? strength : 0;

  const Vec3 ahead = camera->WorldToViewportPoint(Object().Position() + route->Direction());
  const auto fromMiddle = [](float share) { return Clamp(2 * share - 1, -kFarthestBlurCenter, kFarthestBlurCenter); };
  radialBlur->blurCenter = {fromMiddle(ahead.x), fromMiddle(ahead.y)};
}

void CameraKill::DoBSC() {
  const float back = InverseLerp(0, screenBackDuration, timerAfterSlowMotion);
  const float gloom = SmoothStep(InverseLerp(kCloseUpFrom, kDarkestFrom, process)) * (1 - back);
  if (!lastShot) {
    lens->gloom = SmoothStep(dive);  // he who is seen through glows in the dark
    lens->defocus = defocusCurve.Evaluate(process) * (1 - back);
    FocusOnVictim();
    RippleAir();
  }
  bsc->brightness = Lerp(1, KillMgr::Instance().camEndBrightness, gloom);
  const float night = Rendering().atmosphere.lamps;
  keyLight->intensity =
      Lerp(Lerp(kKeyLightByDay, kKeyLightByNight, night), Lerp(kKeyLightLeftByDay, kKeyLightLeftByNight, night), back);
  keyLight->SetEnabled(keyLight->intensity > 0);
}

// The world is out of focus behind the bullet. While the camera comes near him, the place where he stands comes into
// it; in the close-up he alone is sharp, as the camera beside this one draws him.
void CameraKill::FocusOnVictim() {
  constexpr float kRadius = 1;  // metre
  constexpr float kTooSmall = 0.04f;
  constexpr float kLarge = 0.14f;
  constexpr float kOnlyHimFrom = 0.93f;  // progress
  lens->focusShare = 0;
  if (!npcHited || process >= kOnlyHimFrom || track->HasLeftBullet(process)) return;
  const Vec3 trunk = npcHited->Object().Position() + Vec3::Up;
  const Vec3 middle = camera->WorldToViewportPoint(trunk);
  if (middle.z <= 0) return;
  lens->focus = middle.y;
  lens->focusReach = kRadius / HeightAt(middle.z);
  lens->focusShare = SmoothStep(InverseLerp(kTooSmall, kLarge, lens->focusReach)) *
                     (1 - SmoothStep(InverseLerp(kCloseUpFrom, kOnlyHimFrom, process)));
}

void CameraKill::RippleAir() {
  const Vec3 place = bulletTrans->Position();
  const Vec3 sight = Normalize(place - Object().Position());
  const Vec3 bullet = camera->WorldToViewportPoint(place);
  const Vec3 wake = camera->WorldToViewportPoint(place - route->Direction() * kWakeLength);
  lens->bullet = {bullet.x, bullet.y};
  lens->wake = {wake.x, wake.y};
  // Only from aside do the waves show their edges.
  const float aside = Length(Cross(sight, route->Direction()));
  lens->ripple = process > 0 && process < 1 && wake.z > 0 ? SmoothStep(InverseLerp(0.3f, 0.7f, aside)) : 0;
  if (stage != Stage::Flight) return;
  // From behind, the rings of its trail would fill the picture. In flight there are no other particles.
  for (const Ref<ParticleSystem>& stream : particles) {
    if (stream) aside > kRingsFrom ? stream->Play(WithChildren::No) : stream->Stop(WithChildren::No);
  }
}

// Blood spreads on his clothes about the bullet's way through him.
Routine CameraKill::SoakClothes() const {
  SkinnedMeshRenderer* const skin =
      npcHited && npcHited->npcModelCtrl ? npcHited->npcModelCtrl->GetEnableSMR() : nullptr;
  if (!skin || !skin->mesh || !fleshWound) co_return;
  // Where the X-ray has shown the bullet, which may be a hand's breadth from where it struck.
  const Vec3 struck = (xRay ? hitInfo->hitPoint : fleshWound)->Position();
  const SceneObject* const part = xRay ? &TrunkBoneNextTo(struck, *npcHited->animator) : fleshWound->Parent();
  const auto bone = std::ranges::find(skin->bones, part, &Ref<SceneObject>::Get);
  if (bone == skin->bones.end()) co_return;

  const Mat4 toRest = Inverse((*bone)->WorldMatrix() * skin->mesh->bindPoses[bone - skin->bones.begin()]);
  const Vec3 wound = toRest.TransformPoint(struck);
  const Vec3 shot = Normalize(toRest.TransformVector(route->Direction()));
  const std::vector<std::shared_ptr<Material>> clothes = skin->Materials();
  const float last = KillMgr::GetHitArea(*hitInfo) == HitArea::Head ? kLastStainOnFace : kLastStain;
  float seconds = 0;
  while (seconds < kSecondsToSoak) {
    const float radius = Lerp(kFirstStain, last, std::sqrt(seconds / kSecondsToSoak));
    for (const std::shared_ptr<Material>& cloth : clothes) {
      cloth->SetVector("_Wound", {wound.x, wound.y, wound.z, radius});
      cloth->SetVector("_Shot", {shot.x, shot.y, shot.z, 0});
    }
    co_await Wait::NextFrame();
    if (Time().Scale() > 0) seconds += Time().RealDelta();
  }
}

// The victim is back among the things of the world, which may hide it.
void CameraKill::ResetCameraCullMask() {
  isCloseUp = false;
  cameraFocus->SetEnabled(false);
  cameraAssist->SetEnabled(false);
  camera->cullingMask = camera->cullingMask | LayerMask::Of({Layer_Display});
}

// ---- The particles

EffectController* CameraKill::PlayEffect(std::string_view id, SceneObject* parent, Vec3 position, Vec3 angles,
                                         float scale, float liveTime) {
  EffectController* const effect = EffectManager::Instance().PlayEffect(id, parent, position, angles, scale, liveTime);
  if (!effect) return nullptr;
  for (ParticleSystem* const stream : effect->Object().FindAllBelow<ParticleSystem>()) particles.emplace_back(stream);
  return effect;
}

void CameraKill::PlayTrail() {
  bulletTrailEffect = PlayEffect(kTrailEffect, bulletTrans.Get(), kBulletTail, Vec3::Zero, 1, kEndless);
}

// One sees it come from behind him, and go through him. Only a skull hides it until it comes out.
void CameraKill::ShowBulletThroughBody() const {
  if (KillMgr::GetHitArea(*hitInfo) == HitArea::Head) return;
  for (Renderer* const jacket : bulletTrans->FindAllBelow<Renderer>()) {
    jacket->OwnMaterial().throughWalls = true;
    jacket->OwnMaterial().order = kBeforeBones;
  }
}

void CameraKill::PlayImpact() {
  if (bulletTrailEffect) bulletTrailEffect->Hide();
  AudioManager::Instance().PlaySound2D(Resources().Load<AudioClip>(kStrikeSound));
  const Vec3 entry = bulletTrans->Position() - route->Direction() * kEntryBeforeGoal;
  PlayAtBullet(kEntryEffect, entry);
  if (!xRay) return PlayExit();

  PlayEffect(kWhirlEffect, bulletTrans.Get(), kBulletTail, Vec3::Zero, 1, kEndless);
  PlayAtBullet(WoundEffectOf(KillMgr::GetHitArea(*hitInfo)), entry);
}

void CameraKill::PlayExit() {
  PlayAtBullet(KillMgr::CheckBloodEffect() ? kBloodEffect : kDustEffect, bulletTrans->Position());
}

// Large enough to tell from afar.
void CameraKill::PlayAtBullet(std::string_view id, Vec3 place) {
  const float lensShare = std::min(FieldOfView() / usualFieldOfView, 1.0f);
  const float scale = lensShare * std::sqrt(std::max(Distance(Object().Position(), place), 1.0f));
  PlayEffect(id, nullptr, place, bulletTrans->Angles(), scale, kImpactSeconds);
}

// Particles live in game time, in which these would stand still.
void CameraKill::KeepEffectsAtPace() const {
  for (const Ref<ParticleSystem>& stream : particles) {
    if (stream) stream->playbackSpeed = KillMgr::RealTimePace();
  }
  for (const Ref<ParticleSystem>& stream : earlierEffects) {
    if (stream) stream->playbackSpeed = KillMgr::RealTimePace();
  }
}
