#include "game/npc/DiePosture.h"

#include "engine/base/Random.h"

namespace {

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
