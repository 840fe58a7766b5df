#include "game/npc/props/PropDrop2.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "engine/base/Clock.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/effects/Debris.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"
#include "game/npc/NpcController.h"
#include "game/npc/RestingHead.h"
#include "game/npc/props/ShowBroken.h"

namespace {

constexpr std::string_view kRingBelow = "181";
constexpr std::string_view kDust = "180";
constexpr float kDustSeconds = 3;
constexpr float kDustAhead = 0.16f;  // seconds
constexpr float kSlipSpeed = 0.08f;  // metres a second
constexpr float kCrushingSpeed = 22;
constexpr float kPersonHeight = 1.8f;
constexpr float kFlattest = 0.2f;  // of that height
constexpr float kLongestFall = 3;  // seconds of a death clip
constexpr float kLyingHeight = 0.2f;
constexpr float kWidestLoad = 4;
constexpr float kChestUnderEdge = 0.1f;
constexpr float kHipsUnderEdge = 0.26f;  // or his belly would stand out of the load's wall
constexpr float kAskew = 14;             // degrees
constexpr float kNearerToMiddle = 0.5f;  // of a film's picture

// Likewise, of three or more.
constexpr float kFanned = 36;        // degrees, of the outermost
constexpr float kRoomOfOne = 0.55f;  // metres
constexpr float kMostDeeper = 0.3f;  // under the edge

}  // namespace

// It presses its victims flat as it comes down. Nobody falls as fast as a load, so a head would stand out of its lid.
void PropDrop2::OnLateFrame() {
  PropLoad::OnLateFrame();
  if (!IsFalling()) return;
  if (Water::Covers(Object().Position())) {
    Sink();
  } else if (filmedFrom && !killedList.empty()) {
    // In slow motion a load narrower than he is would seem to sink through him.
    body->velocity.y = std::min(body->velocity.y, -kCrushingSpeed);
  }
  // By the next picture it is so much lower.
  const float next = Object().Position().y + std::min(body->velocity.y, 0.0f) * Time().Delta();
  for (const Ref<NpcController>& victim : killedList) {
    if (!victim) continue;
    SceneObject& figure = victim->Object();
    const float room = (next - figure.Position().y) / kPersonHeight;
    Vec3 scale = figure.LocalScale();
    scale.y = std::min(scale.y, std::max(room, kFlattest));
    figure.SetLocalScale(scale);
  }
}

// Slower than it fell: one is to see it go under. It takes all below it along, and never comes to rest, or its slings
// would stand out of the water.
void PropDrop2::Sink() {
  constexpr float kSpeed = 2.6f;  // metres a second
  constexpr float kDeep = 4;      // metres: it is out of sight
  const Vec3 place = Object().Position();
  if (Water::SurfaceOver(place).y - place.y > kDeep) {
    for (Collider* const shape : Object().FindAllBelow<Collider>()) shape->SetEnabled(false);
  }
  constexpr float kBraking = 7;  // how eagerly, per second
  body->velocity.y = Lerp(body->velocity.y, -kSpeed, CatchUpShare(kBraking, Time().Delta()));
  for (const Ref<NpcController>& victim : killedList) {
    if (!victim) continue;
    for (SkinnedMeshRenderer* const part : victim->Object().FindAllBelow<SkinnedMeshRenderer>()) {
      part->SetEnabled(false);
    }
    for (MeshRenderer* const thing : victim->Object().FindAllBelow<MeshRenderer>()) thing->SetEnabled(false);
  }
}

void PropDrop2::ShowRing() { PlayRing(kRingBelow, 1); }

void PropDrop2::Release() {
  body->useGravity = slipSeconds <= 0;
  if (body->useGravity) return;
  body->velocity = Vec3::Up * -kSlipSpeed;
  if (slipSound) AudioManager::Instance().PlaySound2D(slipSound);
  After(Wait::Seconds(slipSeconds), [this] { Fall(); });
}

void PropDrop2::Fall() {
  constexpr float kReach = 1;  // metres on the ground
  body->useGravity = true;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!isForetold || !mission) return;
  for (const Ref<SceneObject>& target : mission->LastTargets()) {
    if (target->Find<NpcController>() && Length(Flat(target->Position() - Object().Position())) < kReach) {
      return LoomsOver(*target);
    }
  }
}

// Under cover of the dust he is laid on his back, with his hips or his chest at the load's edge. In a film that is the
// edge which one sees, below the name of what is in it.
void PropDrop2::Bury(NpcController& victim) const {
  if (!victim.animator || !victim.animator->IsEnabled()) return;
  SceneObject& figure = victim.Object();
  const float scale = figure.LocalScale().x;
  figure.SetLocalScale({scale, scale * thickness, scale});
  const Vec3 out = filmedFrom ? SideTowards(*filmedFrom) : figure.Forward();
  // No two lie alike, and several don't lie in a row.
  const auto number =
      static_cast<float>(std::ranges::find(killedList, &victim, &Ref<NpcController>::Get) - killedList.begin());
  const auto last = static_cast<float>(killedList.size() - 1);
  const bool isCrowd = last > 1;
  const float side = isCrowd ? 2 * number / last - 1 : number > 0 ? -1.0f : 1.0f;
  const float askew = (isCrowd ? kFanned : kAskew) * side;
  figure.SetRotation(Quat::LookRotation(leavesHeads ? -out : out) * Quat::Euler(0, askew, 0));
  victim.animator->Update(kLongestFall);

  const Vec3 along = Cross(Vec3::Up, out);
  const float nearMiddle = kNearerToMiddle * Dot(figure.Position() - Object().Position(), along);
  const Vec3 aside = isCrowd ? along * (side * last * kRoomOfOne / 2) : filmedFrom ? along * nearMiddle : Vec3::Zero;
  const Vec3 middle = Object().Position() + aside + Vec3::Up * kLyingHeight;
  const auto edge = Physics().Between(middle + out * kWidestLoad, middle, LayerMask::Of({Layer_Prop}));
  const float deeper = isCrowd && !leavesHeads ? kMostDeeper * std::abs(std::sin(number * 1.9f)) : 0;
  const Vec3 place = (edge ? edge->point : middle) - out * ((leavesHeads ? kChestUnderEdge : kHipsUnderEdge) + deeper);
  const SceneObject* const part = victim.animator->Bone(leavesHeads ? HumanBone::Chest : HumanBone::Hips);
  figure.SetPosition(figure.Position() + Flat(place - part->Position()));
  // On his back before the lens he would show nothing but his crown.
  if (leavesHeads && filmedFrom) RestingHead::Turn(victim, *filmedFrom);
  victim.BleedHere();  // and not on the load's lid
}

Vec3 PropDrop2::SideTowards(Vec3 place) const {
  const Vec3 sides[] = {Object().Forward(), Object().Right(), -Object().Forward(), -Object().Right()};
  return *std::ranges::max_element(sides, {},
                                   [way = place - Object().Position()](Vec3 side) { return Dot(side, way); });
}

void PropDrop2::OnLanded() {
  for (const Ref<NpcController>& victim : killedList) {
    if (victim) Bury(*victim);
  }
  if (splinters && Object().Descendant("landed")) {
    Bursting pieces = kBroken;
    pieces.share = 0.12f;  // its walls lie there already
    ThrowPieces(Object(), Object().Position(), pieces);
  }
  if (!ShowBroken(Object(), "landed")) ShowBroken(Object(), "settled");
  const EffectController* const dust =
      EffectManager::Instance().PlayEffect(kDust, nullptr, Object().Position(), Vec3::Zero, 1, kDustSeconds);
  if (filmedFrom && dust) {
    // Slow motion would show the load and its victims change before the cloud has grown over them.
    for (ParticleSystem* const stream : dust->Object().FindAllBelow<ParticleSystem>()) {
      stream->Simulate(kDustAhead, WithChildren::No);
    }
  }
  AudioManager::Instance().PlaySound3D(GameSound::PropJZX, Object().Position());
}
