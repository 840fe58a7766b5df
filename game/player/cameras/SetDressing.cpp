#include "game/player/cameras/SetDressing.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/effects/Debris.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"
#include "game/npc/Furniture.h"
#include "game/npc/LaidBody.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/sceneprops/SceneDropPropController.h"
#include "game/npc/sceneprops/SceneTrapPropController.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/cameras/LyingFigure.h"
#include "game/player/cameras/ShownThing.h"

namespace SetDressing {
namespace {

// All that is seen of a thing which a director would have put aside: a chair or a suitcase, but no wall. Whatever
// somebody has let go of is one, like an open umbrella.
std::vector<MeshRenderer*> MovableThing(const SceneObject& shape) {
  constexpr float kLargest = 1.4f;  // metres
  const auto* const prop = shape.FindAbove<PropBase>();
  const auto* const shown = shape.FindAbove<MeshRenderer>();
  if (!prop && !shown) return {};
  std::vector<MeshRenderer*> parts = (prop ? prop->Object() : shown->Object()).FindAllBelow<MeshRenderer>();
  if (shown && LayerMask::Of({Layer_NpcEquip, Layer_Display}).Has(shown->Object().layer)) return parts;
  const bool isLarge = std::ranges::any_of(parts, [](const MeshRenderer* part) {
    const Vec3 size = part->WorldBounds().Size();
    return std::max({size.x, size.y, size.z}) > kLargest;
  });
  return isLarge ? std::vector<MeshRenderer*>() : parts;
}

// As of a blast, and no flames or scorched ground.
bool IsPuff(const ParticleSystem& system) {
  constexpr float kShort = 2;  // seconds
  const ParticleStream& stream = system.stream;
  const bool isShort = stream.rate <= 0 || (stream.emit > 0 && stream.emit < kShort);
  return isShort && !system.loop && stream.life.y > 0;
}

bool Holds(const MeshRenderer& piece, Vec3 place) {
  const Vec3 inside = piece.Object().ToLocal(place);
  const Bounds& own = piece.mesh->LocalBounds();
  return Min(Max(inside, own.min), own.max) == inside;
}

bool GoesThroughTheDead(const MeshRenderer& piece) {
  constexpr float kReach = 0.4f;
  std::vector<Ref<Collider>> touched;
  const Bounds box = piece.WorldBounds();
  Physics().SphereAll(box.Center(), Length(box.Size()) / 2 + kReach, LayerMask::Of({Layer_Dead}), touched);
  return std::ranges::any_of(touched,
                             [&](const Ref<Collider>& part) { return Holds(piece, part->Object().Position()); });
}

// A long thing may lie across his face with its middle far beside it.
bool HidesHead(const MeshRenderer& piece, Vec3 head, Vec3 place) {
  constexpr int kSteps = 24;
  for (int step = 1; step < kSteps; ++step) {
    if (Holds(piece, Lerp(head, place, static_cast<float>(step) / kSteps))) return true;
  }
  return false;
}

// What has just been let go of, like a hat, comes down beside him.
bool PushAside(const SceneObject& shape, Vec3 trunk) {
  constexpr float kWay = 0.3f;  // metres
  auto* const body = shape.FindAbove<Rigidbody>();
  const bool isLoose = body && !body->isKinematic && !shape.FindAbove<NpcController>() &&
                       LayerMask::Of({Layer_NpcEquip, Layer_Display}).Has(body->Object().layer);
  if (!isLoose) return false;
  const Vec3 place = body->Object().Position();
  body->Object().SetPosition(place + Normalize(Flat(place - trunk)) * kWay);
  return true;
}

// A ragged piece rests on a corner of its box, and seems to float.
bool HangsInAir(const MeshRenderer& piece) {
  constexpr std::size_t kLowPart = 3;  // that share of it must be near the ground
  constexpr float kNear = 0.25f;       // metres
  std::vector<Vec3> corners = piece.mesh->positions;
  if (corners.empty()) return false;
  const Mat4& place = piece.Object().WorldMatrix();
  for (Vec3& corner : corners) corner = place.TransformPoint(corner);
  const auto low = corners.begin() + std::ssize(corners) / kLowPart;
  std::ranges::nth_element(corners, low, {}, &Vec3::y);
  return !Physics().RayNearest({*low + Vec3::Up * kNear, -Vec3::Up}, 2 * kNear, kGroundOfTheDead);
}

// One that the blast has thrown up, or that leans on a corner of its box, stands on its wheels by the last picture.
void SettleWrecks(const MissionCtrl& mission, Vec3 dead) {
  constexpr float kLevel = 0.96f;  // its axis upwards
  constexpr float kRoom = 3;       // metres, to whom it would come down on
  constexpr float kHighest = 6;
  for (const VehicleController* const wreck : mission.Object().FindAllBelow<VehicleController>()) {
    Rigidbody* const body = wreck->IsAlive() ? nullptr : wreck->Object().FindBelow<Rigidbody>();
    if (!body || body->isKinematic || std::abs(body->Object().Up().y) > kLevel) continue;
    const Vec3 place = body->Object().Position();
    const auto ground = Physics().RayNearest({place + Vec3::Up, -Vec3::Up}, kHighest, LayerMask::Of({Layer_Scene}));
    if (!ground || Distance(Flat(place), Flat(dead)) < kRoom) continue;
    body->Object().SetPose(ground->point, Quat::Euler(0, body->Object().Angles().y, 0));
    body->velocity = body->angularVelocity = Vec3::Zero;
  }
}

}  // namespace

// What he wears may go through him, and so may what he has come to sit on: without it he would sit on air.
bool ClearLimbs(const NpcController& person) {
  constexpr float kSoft = 0.04f;   // metres that he may sink into what he lies on
  constexpr float kToSeat = 0.3f;  // from his hips
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const auto below = Physics().RayNearest({at(HumanBone::Hips), -Vec3::Up}, kToSeat, kSolidToTheDead);
  const std::vector<MeshRenderer*> seat = below ? MovableThing(*below->object) : std::vector<MeshRenderer*>();
  return std::ranges::all_of(LaidBody::kParts, [&](const auto& part) {
    const Vec3 way = at(part.second) - at(part.first);
    std::vector<RayHit> hits;
    Physics().RayAll({at(part.first) + Vec3::Up * kSoft, Normalize(way)}, Length(way), kSolidToTheDead, hits);
    return std::ranges::all_of(hits, [&](const RayHit& hit) {
      if (hit.object->FindAbove<NpcController>() == &person) return true;
      const std::vector<MeshRenderer*> thing = MovableThing(*hit.object);
      if (thing != seat && !PushAside(*hit.object, LyingFigure::TrunkOf(person))) {
        for (MeshRenderer* const shown : thing) shown->SetEnabled(false);
      }
      return !thing.empty() || hit.object->tag == Tag_Glass;
    });
  });
}

void ClearPieces(const NpcController& person) {
  constexpr float kReachOfFall = 3.5f;  // metres
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const Rigidbody* const thing : mission->Object().FindAllBelow<Rigidbody>()) {
    SceneObject& piece = thing->Object();
    const bool isNear = Distance(piece.Position(), person.Object().Position()) < kReachOfFall;
    if (isNear && IsDebris(piece)) piece.SetActive(false);
  }
}

void ClearFalling(const NpcController& person, Vec3 place) {
  constexpr float kSlow = 0.3f;  // metres a second
  constexpr float kSmall = 0.6f;
  constexpr float kHat = 1;  // whose fall one sees to its end
  constexpr float kSecondsToLand = 0.4f;
  constexpr float kForeground = 0.7f;  // of the way to him; no large piece of a blast may lie on any of it
  constexpr float kReachOfPieces = 14;
  constexpr float kFlames = 0.6f;  // metres: half their width, which would cover him from beside him
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  SettleWrecks(*mission, LyingFigure::TrunkOf(person));
  for (auto* const thing : mission->Object().FindAllBelow<SceneDropPropController>()) thing->SettleDown();
  const Vec3 head = person.animator->Bone(HumanBone::Head)->Position();
  for (const Rigidbody* const thing : mission->Object().FindAllBelow<Rigidbody>()) {
    const SceneObject& object = thing->Object();
    const bool isPiece = IsDebris(object);
    const float reach = isPiece ? kReachOfPieces : kReachOfThings;
    const bool isThrownOff =
        object.layer == Layer_NpcEquip || object.layer == Layer_Display || object.Find<SceneTrapPropController>();
    if (!isThrownOff || thing->isKinematic || object.FindAbove<NpcController>() ||
        Distance(object.Position(), LyingFigure::TrunkOf(person)) > reach + Length(thing->velocity)) {
      continue;  // nor will be there in a second
    }
    const bool isFalling = Length(thing->velocity) >= kSlow;
    const bool burnsBeforeHim =
        isPiece && Distance(object.Position(), place) < Distance(LyingFigure::TrunkOf(person), place) + kFlames;
    for (EffectController* const flames : object.FindAllBelow<EffectController>()) {
      if (burnsBeforeHim) flames->Object().SetActive(false);
    }
    for (MeshRenderer* const part : object.FindAllBelow<MeshRenderer>()) {
      const Bounds box = part->WorldBounds();
      const float size = Length(box.Size());
      const Vec3 landing = box.Center() + Flat(thing->velocity) * kSecondsToLand;
      const bool isBeforeHim =
          Distance(landing, place) < (isPiece ? 1 : kForeground) * Distance(LyingFigure::TrunkOf(person), place);
      const bool hangs = isPiece && !isFalling && HangsInAir(*part);
      constexpr float kBesideHim = 4;  // metres: it would tumble on him
      constexpr float kInTheAir = 1;   // or before the lens
      const Vec3 fromHim = object.Position() - LyingFigure::TrunkOf(person);
      const bool fallsOnHim = isPiece && isFalling && (Length(fromHim) < kBesideHim || fromHim.y > kInTheAir);
      // Nobody could tell what it was, and a small one that rests on its edge seems to hang there.
      constexpr float kRightBesideHim = 2.5f;
      const bool liesByHim = isPiece && Length(fromHim) < kRightBesideHim;
      if (fallsOnHim || liesByHim ||
          (size > kSmall && (hangs || (isFalling && size > kHat) || isBeforeHim || GoesThroughTheDead(*part) ||
                             HidesHead(*part, head, place)))) {
        part->SetEnabled(false);
        if (isPiece) thing->Object().SetActive(false);  // its flames and what bars the view of cameras go with it
      }
    }
  }
}

void ShadeThings(const NpcController& person) {
  constexpr float kStill = 0.3f;     // metres a second
  constexpr float kGap = 0.08f;      // metres, between it and the ground
  constexpr float kSmallest = 0.2f;  // whose shadow one would miss
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const Rigidbody* const thing : mission->Object().FindAllBelow<Rigidbody>()) {
    SceneObject& object = thing->Object();
    const bool isThrownOff = LayerMask::Of({Layer_NpcEquip, Layer_Display}).Has(object.layer) && !IsDebris(object);
    if (!isThrownOff || object.FindAbove<NpcController>() || Length(thing->velocity) > kStill ||
        Distance(object.Position(), LyingFigure::TrunkOf(person)) > kReachOfThings) {
      continue;
    }
    const std::vector<MeshRenderer*> parts = object.FindAllBelow<MeshRenderer>();
    const Bounds box = ShownThing::TightBoundsOf(object);
    const Vec3 size = box.Size();
    if (std::ranges::none_of(parts, &Renderer::IsEnabled) || std::max(size.x, size.z) < kSmallest) continue;
    const auto ground = Physics().RayNearest({box.Center(), -Vec3::Up}, size.y / 2 + kGap, kGroundOfTheDead);
    if (!ground) continue;
    SceneObject& holder = object.Parent()->AddChild("Shade");  // on the thing, it would stand up as that rolls over
    holder.layer = Layer_Scene;
    holder.SetPosition(ground->point);
    holder.SetAngles(Vec3::Zero);
    ShownThing::AddSoftShadow(holder, Vec3::Zero, size);
  }
}

void ClearSmoke(const NpcController& person, Vec3 place) {
  constexpr float kRadius = 7.5f;
  constexpr float kBehindHim = 12;  // metres: it would thin out there at once, and whoever is in it would pop up
  constexpr float kSecondsToRise = 3;
  const Vec3 way = LyingFigure::TrunkOf(person) - place;
  const MissionCtrl* const mission = MissionCtrl::Current();
  for (ParticleSystem* const stream : EffectManager::Instance().CurStreams(mission ? &mission->Object() : nullptr)) {
    if (!IsPuff(*stream)) {
      if (stream->IsPlaying() && stream->ParticleCount() == 0) stream->Simulate(kSecondsToRise, WithChildren::No);
      continue;
    }
    const Vec3 toStream = stream->Object().Position() - place;
    const float share = Clamp(Dot(toStream, way) / Dot(way, way), 0, 1 + kBehindHim / Length(way));
    if (Distance(way * share, toStream) < kRadius) stream->Clear(WithChildren::No);
  }
}

bool ClearFurniture(const NpcController& person, Vec3 place) {
  constexpr float kPartsOfWay[] = {0.25f, 0.5f, 0.75f};
  std::vector<Vec3> taken = LaidBody::PlacesOfDeadAbout(person);
  for (const HumanBone bone : {HumanBone::Head, HumanBone::Hips, HumanBone::LeftFoot}) {
    for (const float part : kPartsOfWay) {
      taken.push_back(Lerp(person.animator->Bone(bone)->Position(), place, part));
    }
  }
  return KnockOverFurniture(taken, place);
}

}  // namespace SetDressing
