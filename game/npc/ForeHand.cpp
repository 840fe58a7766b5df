/*
 * Finds where a gun's fore-end is from its row of weapon parts, and where the wrist must be for
 * the palm to lie on such a place.
 */
#include "game/npc/ForeHand.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WeaponPartsEntity.h"

std::optional<Vec3> ForeHand::PlaceAt(const std::string& gun) {
  const WeaponPartsEntity* const parts = ConfigManager::Instance().GetWeaponPartsEntity(gun);
  if (!parts || parts->foreEnd.empty()) return std::nullopt;
  return GameUtil::ToVector3(parts->foreEnd);
}

Vec3 ForeHand::WristFor(const Animator& figure, Vec3 place, Quat turned) {
  constexpr float kWristToPalm = 0.062f;
  constexpr float kHalfPalm = 0.014f;
  const SceneObject* const hand = figure.Bone(HumanBone::LeftHand);
  const SceneObject* const fist = figure.Bone("left_prop");  // its middle, so it lies before the palm
  if (!hand || !fist) return place;
  const Vec3 along = fist->Forward();
  const Vec3 toFist = fist->Position() - hand->Position();
  // Without its share along the fist's forward axis, the way from wrist to fist points straight
  // out of the palm.
  const Vec3 out = Normalize(toFist - along * Dot(toFist, along));
  // The offset is measured in the hand's present pose, so the inverse takes that rotation out
  // before the wanted one is applied.
  return place - turned * Inverse(hand->Rotation()) * (along * kWristToPalm + out * kHalfPalm);
}
