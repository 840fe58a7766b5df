#include "game/player/cameras/LastTouch.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

namespace {

constexpr float kHalfWidth = 0.2f;  // metres: as much of a card counts as leans on him

}  // namespace

void LastTouch::OnStart() {
  Show(false);
  if (!perches) Measure();
}

// What has a base behind its foot, or a head before it, stands by itself.
void LastTouch::Measure() {
  constexpr float kThickness = 0.1f;
  constexpr float kLeast = 0.4f;
  constexpr float kMostBefore = 0.06f;
  const Mat4 toThing = Inverse(Object().WorldMatrix());
  const float size = Object().LocalScale().x;
  std::vector<Vec3> corners;
  for (const MeshRenderer* const part : Object().FindAllBelow<MeshRenderer>()) {
    if (!part->mesh) continue;
    const Mat4 toHere = toThing * part->Object().WorldMatrix();
    for (const Vec3 position : part->mesh->positions) {
      const Vec3 corner = toHere.TransformPoint(position) * size;
      if (std::abs(corner.x) < kHalfWidth) corners.push_back(corner);  // a string may hang down beside it
    }
  }
  if (corners.empty()) return;
  const Vec3 foot = *std::ranges::min_element(corners, {}, &Vec3::y);
  const float front = std::ranges::max(corners, {}, &Vec3::z).z;
  float least = kInfinity;
  for (const Vec3 corner : corners) {
    const float behind = foot.z - corner.z;
    if (behind > kThickness) least = std::min(least, (corner.y - foot.y) / behind);
    depth = std::max(depth, behind);
  }
  const bool leans = least < kInfinity && least > kLeast && front - foot.z < kMostBefore;
  steepness = leans ? least : 0;
}

void LastTouch::Begin(const NpcController& dead, Vec3 eye, bool isCut) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (LastTouch* const touch : mission->Object().FindAllBelow<LastTouch>()) {
    if (touch->perches && !isCut && !touch->dead) continue;
    touch->right = Cross(Vec3::Up, Normalize(Flat(dead.animator->Bone(HumanBone::Hips)->Position() - eye)));
    if (!touch->dead) touch->seconds = -touch->delay;
    touch->dead = &dead;
    touch->hasSettled = false;  // it turns to the lens
  }
}

void LastTouch::OnFrame() {
  constexpr float kSecondsOfFall = 0.5f;
  constexpr float kFall = 4;     // from above the picture
  constexpr float kHop = 0.07f;  // as it lands
  constexpr float kSecondsOfHop = 0.22f;
  if (!dead) return;
  seconds += Time().Delta();
  if (seconds < 0 && !perches) return;
  // To look for its place takes all corners of his clothes. Once it has come to rest on one who lies still, it stays.
  const Vec3 limb = dead->animator->Bone(bone)->Position();
  if (std::exchange(lastLimb, limb) == limb && hasSettled) return;
  const Quat rest = Quat::LookRotation(right) * Quat::Euler(0, turn, 0);
  const Vec3 perch = Perch(rest);
  if (!std::exchange(isShown, true)) Show(true);
  if (perches) {
    hasSettled = true;
    return Object().SetPose(perch, rest);
  }
  const float sinceLanding = seconds - kSecondsOfFall;
  const float falling = std::min(sinceLanding / kSecondsOfFall, 0.0f);
  const float hop = Clamp01(sinceLanding / kSecondsOfHop);
  hasSettled = hop == 1;
  Object().SetPose(perch + Vec3::Up * (kFall * (1 - (1 + falling) * (1 + falling)) + kHop * 4 * hop * (1 - hop)), rest);
}

// On the highest point of what he wears there, which gives way a little. A card leans on him with its whole back, its
// foot towards the lens.
Vec3 LastTouch::Perch(Quat rest) const {
  constexpr float kReach = 0.08f;
  constexpr float kFarthestAhead = 0.25f;
  constexpr float kStepAhead = 0.025f;
  constexpr float kSoft = 0.04f;
  constexpr float kHalfThickness = 0.12f;
  const SceneObject* const limb = dead->animator->Bone(bone);
  const Vec3 middle = limb->Position();
  const SkinnedMeshRenderer* const skin = dead->npcModelCtrl ? dead->npcModelCtrl->GetEnableSMR() : nullptr;
  if (!skin || !skin->mesh) return middle + Vec3::Up * kHalfThickness;
  std::vector<Mat4> toWorld;
  for (std::size_t index = 0; index < skin->bones.size(); ++index) {
    const Ref<SceneObject>& joint = skin->bones[index];
    toWorld.push_back(joint ? joint->WorldMatrix() * skin->mesh->bindPoses[index] : Mat4());
  }
  const Vec3 lensward = rest * Vec3::Forward;
  const Quat toCard = Inverse(rest);
  float top = middle.y;
  std::vector<Vec3> touched;  // as the card sees them, from the bone
  for (std::size_t corner = 0; corner < skin->mesh->skin.size(); ++corner) {
    const Vec3 at = toWorld[skin->mesh->skin[corner].bones[0]].TransformPoint(skin->mesh->positions[corner]);
    if (Length(Flat(at - middle)) < kReach) top = std::max(top, at.y);
    const Vec3 seen = toCard * (at - middle);
    if (steepness > 0 && std::abs(seen.x) < kHalfWidth) touched.push_back(seen);
  }
  if (touched.empty()) return {middle.x, top - kSoft, middle.z};
  // So far down his side that it doesn't seem to float, but not out of the picture.
  Vec3 foot = middle;
  for (float ahead = depth / 2; ahead < depth / 2 + kFarthestAhead; ahead += kStepAhead) {
    float height = 0;
    for (const Vec3 point : touched) {
      const float behind = ahead - point.z;
      if (behind > 0 && behind < depth) height = std::max(height, point.y - steepness * behind);
    }
    foot = middle + lensward * ahead + Vec3::Up * height;
    if (height <= 0) break;
  }
  return foot;
}

void LastTouch::Show(bool shown) const {
  for (Renderer* const part : Object().FindAllBelow<Renderer>()) part->SetEnabled(shown);
}
