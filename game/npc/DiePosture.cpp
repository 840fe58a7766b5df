/*
 * Settles how a victim goes down: which death animation plays, if any, and towards which of his
 * four sides he falls. Choose goes by the kind of hit and the lists of his posture. The directions
 * are worked out in his own axes, and kFalls ties each DieDir to its local vector for both
 * DieDirWithRoom and WayOfFall, which turn it into the world by his rotation.
 */
#include "game/npc/DiePosture.h"

#include <algorithm>
#include <array>
#include <functional>

#include "engine/base/Random.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/core/ConstsHelper.h"
#include "game/core/Layers.h"
#include "game/npc/NpcController.h"

namespace {

// The room that a fall takes: balls in a row, clear of the kerb.
constexpr std::array kFallMetres{0.6f, 1.1f, 1.6f};
// Height of the balls' lowest point over his feet, whatever their radius: with a half width of
// 0.55 their centres are at 0.78.
constexpr float kAboveKerb = 0.23f;
constexpr std::array<std::pair<DieDir, Vec3>, 4> kFalls{
    {{DieDir::Forward, {0, 0, 1}}, {DieDir::Back, {0, 0, -1}}, {DieDir::Left, {-1, 0, 0}}, {DieDir::Right, {1, 0, 0}}}};

std::string Draw(const std::vector<DieAnim>& list, const char* whenEmpty) {
  return list.empty() ? whenEmpty : std::to_string(static_cast<int>(list[Random().Index(list.size())]));
}

// A hedge holds nobody up, but would hide him.
bool IsClearOfPlants(Vec3 feet, Vec3 way) {
  constexpr float kHeight = 0.35f;  // metres
  constexpr float kLength = 2;
  constexpr float kAside = 0.3f;
  // Two parallel lines of sight, 0.6 m apart; either one that ends short of 2 m spoils the way.
  return std::ranges::none_of(std::array{-kAside, kAside}, [&](float aside) {
    const Vec3 from = feet + Vec3::Up * kHeight + Cross(Vec3::Up, way) * aside;
    return District::SightAlong({from, way}, kLength) < kLength;
  });
}

// He would sink into who lies there, or fall through who stands there.
bool IsClearOfOthers(const SceneObject& victim, Vec3 way) {
  constexpr float kRadius = 0.3f;
  std::vector<Ref<Collider>> touched;
  return std::ranges::none_of(kFallMetres, [&](float metres) {
    Physics().SphereAll(victim.Position() + way * metres + Vec3::Up * kRadius, kRadius,
                        LayerMask::Of({Layer_Npc, Layer_Dead}), touched);
    // His own colliders lie on these layers too, so he is left out, as is anyone with
    // invincible2All.
    return std::ranges::any_of(touched, [&](const Ref<Collider>& part) {
      const auto* const other = part->Object().FindAbove<NpcController>();
      return other && &other->Object() != &victim && !other->invincible2All;
    });
  });
}

}  // namespace

// The order of the tests decides. Electric and Gas give a ragdoll even if lists apply, and a hit
// on the hips falls through to the other lists if the bone's don't apply.
std::string DiePostureElement::Choose(HitType type, bool onHips) const {
  if (type == HitType::Electric || type == HitType::Gas) return {};
  if (type == HitType::JZX) return ConstsHelper::ElectricDieAnim;
  if (bone.apply && onHips) return Draw(bone.hipAnimList, ConstsHelper::HipDieAnim);
  if (!anim.apply) return {};
  if (type == HitType::Collide) return Draw(anim.hitAnimList, ConstsHelper::HitDieAnim);
  return Draw(anim.bulletAnimList, ConstsHelper::NormalDieAnim);
}

DieDir DieDirOf(Quat victim, Vec3 shot) {
  const Vec3 own = Inverse(victim) * Flat(shot);
  // An even diagonal counts as sideways: own = (0.7, 0, 0.7) gives Right.
  if (std::abs(own.z) > std::abs(own.x)) return own.z > 0 ? DieDir::Forward : DieDir::Back;
  return own.x < 0 ? DieDir::Left : DieDir::Right;
}

std::optional<DieDir> DieDirWithRoom(const SceneObject& victim, Vec3 shot, float halfWidth) {
  auto falls = kFalls;
  // Best aligned first. For an unturned victim and a shot along (0.6, 0, 0.8) that is Forward,
  // Right, Left, Back, so a wall ahead makes him fall to his right.
  std::ranges::sort(falls, std::greater(),
                    [&](const auto& fall) { return Dot(victim.Rotation() * fall.second, shot); });
  std::optional<DieDir> inTheWay;
  for (const auto& [dir, own] : falls) {
    const Vec3 way = victim.Rotation() * own;
    const auto isBlocked = [&](float metres) {
      return Physics().SphereTouchesAny(victim.Position() + way * metres + Vec3::Up * (halfWidth + kAboveKerb),
                                        halfWidth, LayerMask::Of({Layer_Scene, Layer_Collider, Layer_Vehicle}));
    };
    if (std::ranges::any_of(kFallMetres, isBlocked)) continue;
    if (IsClearOfPlants(victim.Position(), way) && IsClearOfOthers(victim, way)) return dir;
    // Only plants or people spoil this way, so the best aligned of such ways serves if no other is
    // clear. Empty is left for one with something solid on all four sides.
    if (!inTheWay) inTheWay = dir;
  }
  return inTheWay;
}

Vec3 WayOfFall(const SceneObject& victim, DieDir dir) {
  // The result of the search is used unchecked, so each DieDir needs its entry in kFalls.
  return victim.Rotation() * std::ranges::find(kFalls, dir, &std::pair<DieDir, Vec3>::first)->second;
}
