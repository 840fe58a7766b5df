/*
 * Takes one effect through its plays. Init gathers the particle systems and leaves the object
 * inactive; Play resets the timer, wakes the object and restarts them, and OnFrame hides it again
 * when its time is up. An effect whose row has soot is also a blast: it is fitted to the ground or
 * water before it starts, then sends out a shock and, a frame later, sweeps old dust away.
 */
#include "game/effects/EffectController.h"

#include <algorithm>
#include <string_view>

#include "engine/base/Clock.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/data/rows/EffectEntity.h"
#include "game/effects/EffectManager.h"
#include "game/effects/Shock.h"

namespace {

constexpr std::string_view kOnGround[] = {"hearth",       "dust",          "leaves", "puddles",
                                          "puddles_high", "puddles_light", "column"};  // streams of blasts
constexpr float kGroundWithin = 0.8f;                                                  // metres
constexpr std::string_view kDyed[] = {"dust", "jet", "jet_top", "bits", "beads", "threads"};
constexpr char kColumn[] = "210";
constexpr float kColumnSeconds = 6;

}  // namespace

void EffectController::Init(const EffectEntity& row) {
  // Only the pointer is kept, so the row has to outlive the effect.
  entity = &row;
  SetLayer(row.layer);
  const std::vector<ParticleSystem*> found = Object().FindAllBelow<ParticleSystem>();
  particleSystems.assign(found.begin(), found.end());
  Object().SetActive(false);
}

void EffectController::Play() {
  timer = 0;
  // Reads the scale, so SetTransform must come before Play: soot of 3 at a scale of 2 reaches 6
  // metres.
  const float reach = entity ? entity->soot * Object().Scale().x : 0;
  if (reach > 0) PrepareBlast(reach);
  Object().SetActive(true);
  for (const Ref<ParticleSystem>& system : particleSystems) {
    // The list already holds the systems at every depth, so restarting children as well would do
    // it twice.
    if (system) system->Restart(WithChildren::No);
  }
  if (reach == 0) return;
  SendShock(Object().Position(), reach);
  // The bullet raises its dust after the blow.
  After(Wait::NextFrame(), [this, reach] { EffectManager::Instance().SweepDustAway(Object().Position(), reach); });
}

// In the air and over water it drives no dust before it, and leaves no fire. Water it throws up in a column.
void EffectController::PrepareBlast(float reach) {
  const Vec3 place = Object().Position();
  const auto ground = Physics().Between(place + Vec3::Up * kGroundWithin, place - Vec3::Up * kGroundWithin,
                                        LayerMask::Of({Layer_Scene}));
  const bool isOnGround = ground && !Water::IsSurface(ground->point);  // a level may have made the sea solid
  for (const Ref<ParticleSystem>& system : particleSystems) {
    if (!system) continue;
    // Set both ways, because a pooled effect that last played in the air may now play on the
    // ground.
    if (std::ranges::count(kOnGround, system->Object().name) > 0) system->Object().SetActive(isOnGround);
    if (isOnGround) system->RestOnGround(ground->point.y);
  }
  const Vec3 below = place - Vec3::Up * reach;
  // A column rises only if nothing solid lies within `reach` below and the point that far down is
  // under water.
  if (Physics().Between(place, below, LayerMask::Of({Layer_Scene})) || !Water::Covers(below)) return;
  EffectManager::Instance().PlayEffect(kColumn, nullptr, Water::SurfaceOver(below), Vec3::Zero, reach, kColumnSeconds);
}

void EffectController::Hide(bool destroy) {
  if (destroy) return Destroy(Object());
  Object().SetActive(false);  // which stops and empties its particle systems
}

void EffectController::SetTransform(SceneObject* parent, Vec3 pos, Vec3 eulerAngle, float scale) {
  if (parent) return GameObjectUtil::SetParent(Object(), parent, pos, Vec3::One * scale, eulerAngle);
  Object().SetPose(pos, Quat::Euler(eulerAngle));
  Object().SetLocalScale(Vec3::One * scale);
}

void EffectController::SetChildTrans(Vec3 pos, Vec3 euler, float scale) {
  SceneObject* const child = Object().Child(0);
  if (!child) return;
  child->SetLocalPose(pos, Quat::Euler(euler));
  child->SetLocalScale(Vec3::One * scale);
}

void EffectController::SetLayer(int layer) { GameObjectUtil::SetLayer(Object(), layer); }

void EffectController::Dye(Color color) {
  // From now on SweepDustAway may hide this effect when a blast goes off near it.
  isDust = true;
  for (const Ref<ParticleSystem>& system : particleSystems) {
    if (system && std::ranges::count(kDyed, system->Object().name) > 0) system->OwnMaterial().SetColor("_Color", color);
  }
}

void EffectController::OnFrame() {
  if (Loop()) return;
  timer += Time().Delta();
  if (timer >= liveTime) Hide();
}
