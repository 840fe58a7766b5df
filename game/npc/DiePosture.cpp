#include "game/npc/DiePosture.h"

#include <algorithm>
#include <array>

#include "engine/base/Random.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"

namespace {

// The room that a fall takes: balls in a row, clear of the kerb.
constexpr std::array kFallMetres{0.6f, 1.1f, 1.6f};
constexpr float kFallHeight = 0.78f;
constexpr float kFallRadius = 0.55f;
constexpr std::array<std::pair<DieDir, Vec3>, 4> kFalls{
    {{DieDir::Forward, {0, 0, 1}}, {DieDir::Back, {0, 0, -1}}, {DieDir::Left, {-1, 0, 0}}, {DieDir::Right, {1, 0, 0}}}};

std::string IdOfAnim(DieAnim anim) { return std::to_string(static_cast<int>(anim)); }

std::string Draw(const std::vector<DieAnim>& list, DieAnim whenEmpty) {
  return IdOfAnim(list.empty() ? whenEmpty : list[Random().Index(list.size())]);
}

}  // namespace

std::string DiePostureElement::Choose(HitType type, bool onHips) const {
  if (type == HitType::Electric || type == HitType::Gas) return {};
  if (type == HitType::JZX) return IdOfAnim(DieAnim::死亡触电);
  if (bone.apply && onHips) return Draw(bone.hipAnimList, DieAnim::死亡捂档);
  if (!anim.apply) return {};
  if (type == HitType::Collide) return Draw(anim.hitAnimList, DieAnim::死亡被砸2);
  return Draw(anim.bulletAnimList, DieAnim::死亡向后倒);
}

DieDir DieDirOf(Quat victim, Vec3 shot) {
  const Vec3 own = Inverse(victim) * Flat(shot);
  if (std::abs(own.z) > std::abs(own.x)) return own.z > 0 ? DieDir::Forward : DieDir::Back;
  return own.x < 0 ? DieDir::Left : DieDir::Right;
}

std::optional<DieDir> DieDirWithRoom(const SceneObject& victim, Vec3 shot) {
  auto falls = kFalls;
  std::ranges::sort(falls, std::greater(),
                    [&](const auto& fall) { return Dot(victim.Rotation() * fall.second, shot); });
  for (const auto& [dir, own] : falls) {
    const Vec3 way = victim.Rotation() * own;
    const auto isBlocked = [&](float metres) {
      return Physics().SphereTouchesAny(victim.Position() + way * metres + Vec3::Up * kFallHeight, kFallRadius,
                                        LayerMask::Of({Layer_Scene, Layer_Collider, Layer_Vehicle}));
    };
    if (std::ranges::none_of(kFallMetres, isBlocked)) return dir;
  }
  return {};
}
