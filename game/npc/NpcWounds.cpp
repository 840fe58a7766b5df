#include "game/npc/NpcWounds.h"

#include <algorithm>
#include <array>

#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Renderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweener.h"
#include "game/combat/HitInfo.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/data/rows/EffectEntity.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/Support.h"

namespace {

struct SizedEffect {
  const char* id;
  float scale;
};

constexpr SizedEffect kBloodSpray{"167", 0.5f};
constexpr SizedEffect kClothPuff{"107", 1};
constexpr SizedEffect kBulletHole{"182", 1};
constexpr SizedEffect kBloodPool{"162", 0.5f};
constexpr std::array kFires{SizedEffect{"155", 0.3f}, SizedEffect{"156", 0.3f}};
constexpr SizedEffect kSmoke{"108", 1};

constexpr float kSooty = 0.35f;  // of his colours
constexpr float kWoundSeconds = 2;
constexpr float kEndless = 0;
constexpr float kKindlingSeconds = 5;
constexpr float kBoneAboveGround = 0.1f;
constexpr float kPoolAboveGround = 0.015f;  // some floors are drawn a little higher than they are hit
constexpr float kRadiusOfPool = 0.62f;      // metres
constexpr float kFarthestDrip = 2;

EffectController* Play(SizedEffect effect, SceneObject* parent, Vec3 position, float seconds) {
  return EffectManager::Instance().PlayEffect(effect.id, parent, position, Vec3::Zero, effect.scale, seconds);
}

void Kindle(SizedEffect effect, SceneObject& bone) {
  const EffectController* const started = Play({effect.id, 0}, &bone, Vec3::Zero, kEndless);
  if (started) Tweens().Scale(started->Object(), Vec3::One * effect.scale, kKindlingSeconds);
}

// How much of a pool there is room for on a seat, or beside a wall.
float ShareOfPool(Vec3 middle) {
  constexpr float kStep = 0.155f;
  constexpr float kSlope = 0.12f;  // that it may lie above or in the ground
  constexpr int kTurns = 8;
  constexpr float kLeast = 0.3f;
  float free = kRadiusOfPool;
  for (int turn = 0; turn < kTurns; ++turn) {
    const Vec3 way = Quat::Euler(0, 360.0f * static_cast<float>(turn) / kTurns, 0) * Vec3::Forward;
    for (float metres = kStep; metres <= free; metres += kStep) {
      const Vec3 above = middle + way * metres + Vec3::Up * kSlope;
      const bool hasGround = Physics().RayNearest({above, -Vec3::Up}, 2 * kSlope, kGroundOfTheDead).has_value();
      if (!hasGround || Physics().Between(middle + Vec3::Up * kSlope, above, kGroundOfTheDead)) {
        free = metres - kStep / 2;
      }
    }
  }
  return std::max(free / kRadiusOfPool, kLeast);
}

// It lies on a slope as on a level floor. What is a step away is another floor.
Quat SlopeAt(Vec3 middle) {
  constexpr float kReach = 0.4f;  // metres
  constexpr float kStep = 0.16f;
  const auto groundAt = [&](Vec3 way) {
    const Vec3 point = middle + way * kReach;
    const auto ground = Physics().RayNearest({point + Vec3::Up * kStep, -Vec3::Up}, 2 * kStep, kGroundOfTheDead);
    return ground ? ground->point : point;
  };
  const Vec3 right = groundAt(Vec3::Right) - groundAt(-Vec3::Right);
  const Vec3 ahead = groundAt(Vec3::Forward) - groundAt(-Vec3::Forward);
  return Quat::FromTo(Vec3::Up, Normalize(Cross(ahead, right)));
}

// By how much a strip of paving or a drain under the pool stands out of the ground that it lies on.
float HighestUnder(Vec3 middle, Quat slope, float radius) {
  constexpr float kMost = 0.06f;  // metres: it runs around what is higher
  constexpr int kTurns = 12;
  constexpr int kRings = 4;
  const Vec3 up = slope * Vec3::Up;
  float highest = 0;
  for (int ray = 0; ray < kTurns * kRings; ++ray) {
    const float far = radius * static_cast<float>(ray / kTurns + 1) / kRings;
    const Vec3 way = slope * Quat::Euler(0, 360.0f * static_cast<float>(ray) / kTurns, 0) * Vec3::Forward;
    const Ray down{middle + way * far + up * kMost, -up};
    const auto ground = Physics().RayNearest(down, kMost, kGroundOfTheDead);
    if (ground) highest = std::max(highest, kMost - ground->distance);
    // A lawn is drawn in other triangles than it is hit, and would cut the pool off in a straight line.
    if (ray % 2 == 0) highest = std::max(highest, kMost - District::SightAlong(down, kMost));
  }
  return highest;
}

// Cars are hit up to their windows, and drawn hollow: a pool would hang in the air, through whoever sits there.
bool IsSunkBelow(Vec3 surface, const NpcController& person) {
  constexpr float kDepth = 0.1f;  // metres
  constexpr float kReach = 0.5f;  // farther off, he may lie on steps
  const SceneObject* const hips = person.BoneNode(HumanBone::Hips);
  return hips && surface.y - hips->Position().y > kDepth && Length(Flat(surface - hips->Position())) < kReach;
}

}  // namespace

void NpcWounds::PlayImpact(Vec3 point) {
  Play(KillMgr::ShowsBlood() ? kBloodSpray : kClothPuff, nullptr, point, kWoundSeconds);
}

void NpcWounds::PlayGraze(Vec3 point) {
  constexpr float kShare = 0.3f;
  const SizedEffect whole = KillMgr::ShowsBlood() ? kBloodSpray : kClothPuff;
  Play({whole.id, whole.scale * kShare}, nullptr, point, kWoundSeconds);
}

void NpcWounds::PlayBulletHole(const HitInfo& hit) {
  if (!KillMgr::ShowsBlood() || !hit.hitPoint) return;
  if (const EffectController* const hole = Play(kBulletHole, hit.hitPoint.Get(), Vec3::Zero, kEndless)) {
    hole->Object().SetRotation(Quat::LookRotation(-hit.normal));
  }
}

EffectController* NpcWounds::PlayPool(const NpcController& person, Vec3 wound) {
  const auto ground =
      Physics().RayNearest({wound + Vec3::Up * kBoneAboveGround, -Vec3::Up}, kFarthestDrip, kGroundOfTheDead);
  SceneObject* const carrier = person.Object().Parent();
  const bool isCarried = ground && carrier && ground->object->IsBelow(*carrier);
  if (!ground || (!isCarried && Water::IsSurface(ground->point)) || IsSunkBelow(ground->point, person)) return nullptr;
  const float share = ShareOfPool(ground->point);
  const Quat slope = SlopeAt(ground->point);
  const float height = kPoolAboveGround + HighestUnder(ground->point, slope, kRadiusOfPool * share);
  const SizedEffect blood{kBloodPool.id, kBloodPool.scale * share};
  EffectController* const pool = Play(blood, nullptr, ground->point + slope * Vec3::Up * height, kEndless);
  if (pool) pool->Object().SetRotation(slope);
  // It goes with its mission: an agent's next room begins in the same scene.
  SceneObject* const mission = MissionCtrl::Current() ? &MissionCtrl::Current()->Object() : nullptr;
  if (pool && mission) pool->Object().SetParent(isCarried ? carrier : mission);
  return pool;
}

float NpcWounds::HeightOfPool(const EffectController& pool, Vec3 place) {
  constexpr float kRadiusAtLast = 0.72f;  // metres
  const SceneObject& middle = pool.Object();
  const Vec3 way = place - middle.Position();
  const float share = LargestScale(middle.WorldMatrix()) / kBloodPool.scale;
  const Vec3 up = middle.Up();
  if (Length(Flat(way)) > kRadiusAtLast * share || up.y <= 0) return -kInfinity;
  return middle.Position().y - Dot(Flat(way), up) / up.y;
}

bool NpcWounds::BleedsFromHead(const NpcController& person) {
  const HitType type = person.CurHitType();
  return type == HitType::Collide || type == HitType::Drop || type == HitType::Vehicle || type == HitType::JZX;
}

void NpcWounds::Blacken(const NpcController& person) {
  for (const Ref<NpcEquip>& piece : person.npcEquipList) {
    const int place = piece ? piece->Entity().container : NpcEquip::kOnHead;
    if (place == NpcEquip::kOnChest || place == NpcEquip::kOnBack) piece->SetVisable(false);
  }
  for (Renderer* const part : person.Object().FindAllBelow<Renderer>()) {
    const bool isBody = dynamic_cast<SkinnedMeshRenderer*>(part) != nullptr;
    for (const std::shared_ptr<Material>& surface : part->Materials()) {
      if (!surface || surface->ShaderName() != "Lit") continue;
      surface->SetFloat("_Value", isBody ? 1 : kSooty);
      surface->SetFloat("_Sooty", isBody ? 1 : 0);
    }
  }
}

void NpcWounds::SetAlight(SceneObject& bone) {
  if (const NpcController* const person = bone.FindAbove<NpcController>()) Blacken(*person);
  Kindle(kFires[Random().Index(kFires.size())], bone);
  Play(kSmoke, &bone, Vec3::Zero, kEndless);
}

void NpcWounds::PutOut(const SceneObject& person) {
  for (EffectController* const effect : person.FindAllBelow<EffectController>()) {
    const auto isIt = [effect](const SizedEffect& fire) { return effect->entity && effect->entity->id == fire.id; };
    if (std::ranges::any_of(kFires, isIt)) effect->Hide();
  }
}
