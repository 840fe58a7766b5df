#include "game/player/cameras/KillPicture.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderWorld.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/effects/PostEffect_BSC.h"
#include "game/effects/PostEffect_Bokeh.h"
#include "game/effects/PostEffect_RadialBlur.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/props/PropDoor.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/cameras/KillFilm.h"
#include "game/player/cameras/KillFlight.h"
#include "game/player/cameras/KillVictim.h"
#include "game/player/cameras/LastWord.h"
#include "game/player/cameras/SetDressing.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/cameras/XRayEnding.h"

namespace {

constexpr float kCloseUpFrom = 0.85f;  // progress
constexpr float kNearPlane = 0.02f;

}  // namespace

KillPicture::KillPicture(CameraBase& base)
    : base(base),
      camera(*base.camera),
      radialBlur(&base.Object().FindOrAdd<PostEffect_RadialBlur>()),
      bsc(&base.Object().FindOrAdd<PostEffect_BSC>()),
      lens(&base.Object().FindOrAdd<PostEffect_Bokeh>()) {
  constexpr int kStreaksDownSample = 2;
  constexpr Vec3 kFromOverShoulder{20, 25, 0};
  radialBlur->downSample = kStreaksDownSample;
  radialBlur->blurStrengh = 0;
  for (const float defocus : {1.0f, 0.0f}) {  // it has a shader more while it is faint
    lens->defocus = defocus;
    Rendering().Rehearse(*lens);
  }
  lens->focusShare = 1;
  Rendering().Rehearse(*lens);
  lens->focusShare = 0;
  Rendering().Rehearse(*radialBlur);
  Rendering().Rehearse(*bsc);

  const auto addCamera = [this](std::string name, CameraClear clear, LayerMask layers, float order) {
    Camera& added = this->base.Object().AddChild(std::move(name)).Add<Camera>();
    added.SetEnabled(false);
    added.clear = clear;
    added.cullingMask = layers;
    added.depth = camera.depth + order;
    added.nearClipPlane = kNearPlane;
    added.farClipPlane = camera.farClipPlane;
    return &added;
  };
  cameraFocus = addCamera("Camera Focus", CameraClear::Nothing, LayerMask::Of({Layer_Display}), 0.5f);
  cameraAssist = addCamera("Camera Assist", CameraClear::Depth, LayerMask::Of({Layer_Weapon, Layer_Missile}), 1);

  keyLight = &base.Object().AddChild("Key Light").Add<Light>();
  keyLight->SetEnabled(false);
  keyLight->cullingMask = LayerMask::Of({Layer_Missile, Layer_Display, Layer_Dead});
  keyLight->Object().SetLocalAngles(kFromOverShoulder);
}

void KillPicture::Begin(const KillFilm& newFilm, const KillVictim& newVictim, const KillFlight& newFlight) {
  film = &newFilm;
  victim = &newVictim;
  flight = &newFlight;
  radialBlur->blurRadius = film->blurRadius;
  camera.cullingMask = camera.cullingMask | LayerMask::Of({Layer_Display});
  cameraAssist->SetEnabled(true);
  if (victim->inTheOpen) TakeBodyOf(*victim->inTheOpen);
  ChooseCompany();
  if (!victim->person) return;
  SetDressing::ClearPieces(*victim->person);
  ChooseBelongings();
  ClearTheWay();
  isBehindParapet = IsBehindParapet();
}

// As sharp as any other victim, but what stands before him may hide him.
void KillPicture::TakeBodyOf(const NpcController& somebody) {
  belongings.clear();
  for (const Renderer* const part : somebody.Object().FindAllBelow<Renderer>()) {
    const bool isHidden = part->Object().layer == Layer_UI;  // as his speech bubble is
    if (!isHidden && !part->Object().Find<Collider>()) belongings.push_back({&part->Object(), part->Object().layer});
  }
  isBehindParapet = true;
  FindBlinds();
  RaiseBlinds();
}

// Through which the bullet comes.
void KillPicture::FindBlinds() {
  constexpr float kReach = 1.5f;  // metres from him
  const MissionCtrl* const mission = MissionCtrl::Current();
  blinds.clear();
  if (!mission) return;
  for (const PropDoor* const door : mission->Object().FindAllBelow<PropDoor>()) {
    for (MeshRenderer* const part : door->Object().FindAllBelow<MeshRenderer>()) {
      const Bounds bounds = part->WorldBounds();
      const bool isNear = Distance(Min(Max(victim->goal, bounds.min), bounds.max), victim->goal) < kReach;
      const bool stopsBullets = part->Object().Find<Collider>();
      if (part->IsEnabled() && isNear && !stopsBullets && HidesCloseUp(part->Object())) blinds.emplace_back(part);
    }
  }
}

// A small thing before him is left out of the close-up, for good if it is high up. What else he holds, sits on or has
// put down is as sharp there as he is.
void KillPicture::ChooseBelongings() {
  constexpr float kReachOfHands = 1.5f;  // metres from him
  constexpr float kLargest = 2;
  constexpr float kToWing = 2;
  constexpr float kThinnestShell = 0.8f;
  constexpr float kHighestSeat = 0.72f;  // below his chest
  const MissionCtrl* const mission = MissionCtrl::Current();
  blinds.clear();
  if (!mission) return;
  const Vec3 trunk = victim->person->Object().Position() + Vec3::Up;
  const auto* vehicle = victim->person->Object().FindAbove<VehicleController>();
  if (vehicle && vehicle->IsPlace()) vehicle = nullptr;
  for (MeshRenderer* const part : mission->Object().FindAllBelow<MeshRenderer>()) {
    SceneObject& thing = part->Object();
    const bool isHisVehicle =
        vehicle && thing.layer == Layer_Vehicle && thing.FindAbove<VehicleController>() == vehicle;
    const Bounds bounds = part->WorldBounds();
    const Vec3 size = bounds.Size();
    const bool isNear = Distance(Min(Max(trunk, bounds.min), bounds.max), trunk) < kReachOfHands;
    const bool isSmall = std::max({size.x, size.y, size.z}) <= kLargest;
    const bool isThing = (thing.layer == Layer_Scene || thing.layer == Layer_Prop) && isNear && isSmall;
    // He stands in it, and would else be drawn before it.
    const bool isShell = bounds.Contains(trunk) && thing.IsBelow(victim->person->Object()) &&
                         std::min({size.x, size.y, size.z}) > kThinnestShell && !thing.FindAbove<NpcEquip>();
    // The wing that has just lost him: without its cords he would sit in mid-air.
    const auto* const carrier = thing.FindAbove<VehicleController>();
    const bool isWing = carrier && !carrier->HasSeats() && Distance(carrier->Object().Position(), trunk) < kToWing;
    if (!isThing && !isShell && !isHisVehicle && !isWing) continue;
    if (isShell || isWing || !HidesCloseUp(thing)) {
      if (!thing.Find<Collider>()) belongings.push_back({&thing, thing.layer});
    } else if (isThing && bounds.min.y > trunk.y - kHighestSeat) {
      part->SetEnabled(false);
      // Or he would hang on it as he falls.
      for (Collider* const shape : thing.FindAllBelow<Collider>()) shape->SetEnabled(false);
    } else if (isThing && part->IsEnabled()) {
      TakeAway(thing);  // blurred leaves would cut him to pieces
    }
  }
}

// From the first picture on, or a shadow on one of them would turn into somebody else before one's eyes.
void KillPicture::RaiseBlinds() const {
  for (const Ref<Renderer>& blind : blinds) {
    const auto* const door = blind ? blind->Object().FindAbove<PropDoor>() : nullptr;
    if (door && door->Object().tag == Tag_Glass) blind->SetEnabled(false);
  }
}

// With what it consists of, and what stands on it.
void KillPicture::TakeAway(const SceneObject& thing) {
  constexpr float kReach = 0.9f;  // metres
  const Vec3 middle = thing.Find<Renderer>()->WorldBounds().Center();
  const auto* const prop = thing.FindAbove<PropBase>();
  for (MeshRenderer* const part : (prop ? prop->Object() : *thing.Parent()).FindAllBelow<MeshRenderer>()) {
    const bool isNear = Distance(part->WorldBounds().Center(), middle) < kReach;
    if (part->IsEnabled() && isNear && !part->Object().FindAbove<NpcController>()) blinds.emplace_back(part);
  }
}

// Whether the thing would stand before head or wound in the close-up.
bool KillPicture::HidesCloseUp(const SceneObject& thing) const {
  constexpr int kSteps = 96;                                    // or it would miss a blind
  const bool isVehicle = thing.FindAbove<VehicleController>();  // one sits inside its bounds
  const auto* const part = thing.Find<Renderer>();
  const Bounds bounds = part ? part->WorldBounds() : Bounds();
  for (const float progress : {kCloseUpFrom, 1.0f}) {
    const Vec3 place = flight->Track().At(progress);
    for (const Framing::Ball& ball : victim->CloseUp()) {
      const Vec3 way = ball.center - place;
      if (isVehicle && Vantage::Obstacle(place, Normalize(way), Length(way), LayerMask::Of({Layer_Vehicle}))) {
        return true;
      }
      for (int step = 0; step <= kSteps && !isVehicle; ++step) {
        if (bounds.Contains(place + way * (static_cast<float>(step) / kSteps))) return true;
      }
    }
  }
  return false;
}

// Drawn over a crowd, he would float.
void KillPicture::ClearTheWay() const {
  constexpr float kSeenFrom = 0.6f;  // progress
  constexpr float kStep = 0.05f;
  constexpr float kKnees = 0.5f;
  const SceneObject& star = victim->person->Object();
  KillVictim::Body body = victim->CloseUp();
  for (const float height : {kKnees, 2 * kKnees}) body.push_back({star.Position() + Vec3::Up * height});
  for (float progress = kSeenFrom; progress <= 1; progress += kStep) {
    Framing::ClearWay(flight->Track().At(progress), body, star);
  }
  // Whoever is to come back for the last word leaves the dead his room at the hit, and would be seen to vanish there.
  constexpr float kBeside = 1.5f;  // metres
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const LastWord* const guest : mission->Object().FindAllBelow<LastWord>()) {
    const SceneObject& person = guest->Object();
    if (guest->IsThing() || &person == &star || Distance(person.Position(), star.Position()) > kBeside) continue;
    for (Renderer* const part : person.FindAllBelow<Renderer>()) part->SetEnabled(false);
  }
}

// Or anything else that leaves head and wound free. Drawn over it, he would hang in the air before it.
bool KillPicture::IsBehindParapet() const {
  constexpr float kAnkles = 0.1f;
  constexpr float kKnees = 0.5f;
  const auto hidesLegs = [&](float progress) {
    return std::ranges::any_of(std::array{kAnkles, kKnees}, [&, place = flight->Track().At(progress)](float height) {
      const Vec3 leg = victim->person->Object().Position() + Vec3::Up * height;
      return !Vantage::IsFree(place, leg) || !Vantage::IsDrawnFree(place, leg);
    });
  };
  const auto isFreeFrom = [&](float progress) {
    return std::ranges::all_of(victim->CloseUp(), [&, place = flight->Track().At(progress)](const Framing::Ball& ball) {
      return Vantage::IsFree(place, ball.center) && Vantage::IsDrawnFree(place, ball.center);
    });
  };
  return (hidesLegs(kCloseUpFrom) || hidesLegs(1)) && isFreeFrom(kCloseUpFrom) && isFreeFrom(1);
}

// The gun leaves the foreground before one can see that nobody holds it; the victim joins it for the close-up, and
// until then he is as sharp as the place where he stands.
void KillPicture::FilmFlight() {
  constexpr float kNearPlaneShare = 0.5f;  // of the way to the bullet
  const float progress = flight->Progress();
  SetCloseUp(progress >= kCloseUpFrom || flight->Track().HasLeftBullet(progress));
  if (victim->xRay && victim->xRay->CurStep() != XRayEnding::Step::Waiting) PutAsideBelongings();
  const bool showsGun = flight->HasFlownAhead() || flight->IsAtRifle();
  cameraAssist->cullingMask = isCloseUp  ? LayerMask::Of({Layer_Missile, Layer_Display})
                              : showsGun ? LayerMask::Of({Layer_Missile, Layer_Weapon})
                                         : LayerMask::Of({Layer_Missile});
  // The muzzle that he holds into the lens isn't drawn. Over his shoulder, he himself is nearer than the bullet.
  constexpr float kHisRoom = 0.5f;
  const Vec3 place = base.Object().Position();
  const float metres = std::min(Distance(place, flight->Bullet().Position()),
                                (Distance(place, victim->CloseUp().front().center) - kHisRoom) / kNearPlaneShare);
  const bool isFree = progress >= kCloseUpFrom && progress < 1;
  cameraAssist->nearClipPlane = isFree ? std::max(kNearPlaneShare * metres, kNearPlane) : kNearPlane;
}

void KillPicture::ShowBlinds(bool shown) const {
  for (const Ref<Renderer>& blind : blinds) {
    if (blind) blind->SetEnabled(shown);
  }
}

void KillPicture::SetCloseUp(bool on) {
  if (std::exchange(isCloseUp, on) == on) return;
  ShowBlinds(!on);
  const LayerMask his = LayerMask::Of({Layer_Display});
  camera.cullingMask = on ? camera.cullingMask & ~his : camera.cullingMask | his;
  for (const Belonging& belonging : belongings) {
    if (belonging.thing) belonging.thing->layer = on ? Layer_Display : belonging.usualLayer;
  }
}

// Under the X-ray he shines alone in the dark. What burns away with him, as the body of his vehicle does, may stay; its
// panes would wash him out.
void KillPicture::PutAsideBelongings() {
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

void KillPicture::Film(float progress, float back, float settled, bool hasLastShot) {
  constexpr float kDarkestFrom = 0.97f;
  constexpr float kKeyLightByDay = 0.15f;
  constexpr float kKeyLightByNight = 0.9f;
  // What is left of it at the end: one must know his face in his own shadow, and tell him from a dark street.
  constexpr float kKeyLightLeftByDay = 0.3f;
  constexpr float kKeyLightLeftByNight = 0.9f;
  constexpr float kDefocusInFall = 0.35f;
  constexpr float kFallsFrom = 0.8f;
  cameraFocus->fieldOfView = cameraAssist->fieldOfView = camera.fieldOfView;
  for (Belonging& part : belongings) {
    // His death gives him another layer.
    const bool isLeftOut = victim->inTheOpen && isCloseUp && part.thing && part.thing->layer != Layer_Display;
    if (isLeftOut) part.usualLayer = std::exchange(part.thing->layer, Layer_Display);
  }
  // In the dark he throws no shadow, and need not be drawn twice.
  cameraFocus->SetEnabled(isCloseUp && victim->Dive() == 0);
  cameraAssist->clear = cameraFocus->IsEnabled() && isBehindParapet ? CameraClear::Nothing : CameraClear::Depth;
  StreakAlongFlight();
  if (back > kFallsFrom && !victim->inTheOpen) {
    ShowBlinds(true);  // he falls beside them
    blinds.clear();    // what is put aside for the last picture stays so
  }
  if (!hasLastShot) {
    lens->gloom = SmoothStep(victim->Dive());  // he who is seen through glows in the dark
    // Sparks fly off a thing, before what is near and far: they would be cut off where the blur begins.
    const bool isSoft = !company.empty() && Rendering().QualityLevel() >= RenderWorld::kMiddleQuality;
    lens->defocus = Lerp(film->defocusCurve.Evaluate(progress), isSoft ? kDefocusInFall * (1 - settled) : 0, back);
    FocusOnVictim(back);
    RippleAir();
  }
  const float gloom = SmoothStep(InverseLerp(kCloseUpFrom, kDarkestFrom, progress)) * (1 - back);
  bsc->brightness = Lerp(1, KillMgr::Instance().camEndBrightness, gloom);
  const float night = Rendering().atmosphere.lamps;
  keyLight->intensity =
      Lerp(Lerp(kKeyLightByDay, kKeyLightByNight, night), Lerp(kKeyLightLeftByDay, kKeyLightLeftByNight, night), back);
  keyLight->SetEnabled(keyLight->intensity > 0);
}

// Whichever way the camera looks.
void KillPicture::StreakAlongFlight() {
  constexpr float kFaintest = 0.05f;
  constexpr float kFarthestCenter = 6;
  const Curve& curve = film->blurCurve.Keys().empty() ? KillMgr::Instance().blurCurve : film->blurCurve;
  const float strength = flight->IsRide() ? curve.Evaluate(flight->Progress()) : 0;
  radialBlur->blurStrengh = strength > kFaintest ? strength : 0;

  const Vec3 ahead = camera.WorldToViewportPoint(base.Object().Position() + flight->Route().Direction());
  const auto fromMiddle = [](float share) { return Clamp(2 * share - 1, -kFarthestCenter, kFarthestCenter); };
  radialBlur->blurCenter = {fromMiddle(ahead.x), fromMiddle(ahead.y)};
}

// The world is out of focus behind the bullet. While the camera comes near him, he and the place where he stands come
// into it; but while all streaks past, nothing else as far away does, or one would see of what the streaks consist.
void KillPicture::FocusOnVictim(float back) {
  constexpr float kMetre = 1;
  constexpr float kTooSmall = 0.04f;  // of the picture's height
  constexpr float kLarge = 0.14f;
  constexpr float kReachOfFall = 2.2f;  // metres, or it would end in the midst of what he falls beside
  constexpr float kReachInStreaks = 1.2f;
  constexpr float kStrongStreaks = 0.3f;
  const NpcController* const other = victim->inTheOpen.Get();
  const Vec3 hips = other ? other->animator->Bone(HumanBone::Hips)->Position() : victim->Hips();
  const Vec3 inPicture = camera.WorldToViewportPoint(hips);
  const float metres = inPicture.z;
  lens->focusShare = lens->focusRadius = 0;
  lens->blursForeground = !isBehindParapet;  // whose soft edge would cut him off hard
  if (metres <= 0) return;
  const Depths depths = DepthsOfVictim(metres);
  lens->focus = (depths.nearest + depths.farthest) / 2;
  lens->focusReach = std::max(depths.farthest - lens->focus, kReachOfFall * back);
  lens->focusShare = SmoothStep(InverseLerp(kTooSmall, kLarge, kMetre / base.HeightAt(metres))) * (1 - victim->Dive());
  lens->focusMiddle = {inPicture.x, inPicture.y};
  if (radialBlur->blurStrengh > 0) {
    const float streaks = std::min(radialBlur->blurStrengh / kStrongStreaks, 1.0f);
    lens->focusRadius = kReachInStreaks / base.HeightAt(metres) / streaks;
  }
}

// All of him is sharp, with his rifle: an arm that is held out of focus would dissolve before his face. So is whoever
// stands with him.
void KillPicture::ChooseCompany() {
  constexpr float kReach = 2.6f;  // metres
  const NpcController* const star = victim->inTheOpen ? victim->inTheOpen.Get() : victim->person.Get();
  const MissionCtrl* const mission = MissionCtrl::Current();
  company.clear();
  if (!star || !mission) return;
  for (NpcController* const one : mission->Object().FindAllBelow<NpcController>()) {
    const bool isNear = Distance(one->Object().Position(), star->Object().Position()) < kReach;
    if (one->animator && isNear) company.emplace_back(one);
  }
}

KillPicture::Depths KillPicture::DepthsOfVictim(float middle) const {
  constexpr float kReach = 2.2f;  // metres before and behind him
  constexpr float kRoom = 0.15f;  // about a bone
  constexpr float kRoomOfThing = 0.6f;
  constexpr float kLongestThing = 1.8f;  // that one holds
  using enum HumanBone;
  const Vec3 ahead = base.Object().Forward();
  Depths depths{middle, middle};
  const auto add = [&](Vec3 place, float radius) {
    const float metres = Dot(place - base.Object().Position(), ahead);
    if (std::abs(metres - middle) > kReach) return;
    depths.nearest = std::min(depths.nearest, std::max(metres - radius, 0.0f));
    depths.farthest = std::max(depths.farthest, metres + radius);
  };
  for (const Ref<NpcController>& one : company) {
    if (!one) continue;
    for (const HumanBone bone : {Head, Hips, LeftLowerArm, RightLowerArm, LeftHand, RightHand, LeftFoot, RightFoot}) {
      if (const SceneObject* const part = one->animator->Bone(bone)) add(part->Position(), kRoom);
    }
    for (const MeshRenderer* const thing : one->Object().FindAllBelow<MeshRenderer>()) {
      const Bounds box = thing->WorldBounds();
      const Vec3 half = box.Size() / 2;
      if (thing->IsEnabled() && 2 * Length(half) < kLongestThing) add(box.Center(), Dot(Abs(ahead), half));
    }
  }
  if (company.empty()) add(victim->goal, kRoomOfThing);
  return depths;
}

void KillPicture::Sharpen() { lens->defocus = 0; }

void KillPicture::RippleAir() {
  constexpr float kWakeLength = 0.12f;
  const Vec3 place = flight->Bullet().Position();
  const Vec3 direction = flight->Route().Direction();
  const Vec3 bullet = camera.WorldToViewportPoint(place);
  const Vec3 wake = camera.WorldToViewportPoint(place - direction * kWakeLength);
  lens->bullet = {bullet.x, bullet.y};
  lens->wake = {wake.x, wake.y};
  // Only from aside do the waves show their edges.
  const float aside = Length(Cross(Normalize(place - base.Object().Position()), direction));
  const bool isFlying = flight->Progress() > 0 && flight->Progress() < 1;
  lens->ripple = isFlying && wake.z > 0 ? SmoothStep(InverseLerp(0.3f, 0.7f, aside)) : 0;
}

void KillPicture::End() {
  if (isCloseUp && !victim->person) SetCloseUp(false);
  isCloseUp = isBehindParapet = false;
  cameraFocus->SetEnabled(false);
  cameraAssist->SetEnabled(false);
  camera.cullingMask = camera.cullingMask | LayerMask::Of({Layer_Display});
}
