/*
 * Keeps a second figure of bones and organs inside a body and shows it through one X-ray material.
 * Init picks the area and makes that material for the renderers to share; FitInto writes into it
 * how far the trunk must stretch, and PlaceLook where the opening and the bullet's channel are in
 * the world. Pierce hangs the channel on the struck part, and from then on OnLateFrame counts the
 * seconds that drive cracks and organs. Follow takes over the outer body's pose and calls
 * PlaceLook again, because the points have moved with it.
 */
#include "game/npc/HumanSkeleton.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/core/AnimListener.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/npc/AnimId.h"
#include "game/npc/KillMgr.h"

namespace {

constexpr float kCrackingSeconds = 0.3f;
constexpr float kBlow = 0.055f;  // metres that the bullet drives organs out of its way
constexpr float kBlowInSkull = 0.008f;
// The push peaks at this moment and then dies away, by the curve in PlaceLook.
constexpr float kSecondsToBlow = 0.16f;
constexpr Vec3 kGone{0.001f, 0.001f, 0.001f};  // the scale of a limb that would be in the way

// How far a trunk at rest reaches at that height: to the side, ahead and behind.
Vec3 GirthOf(const Mesh& body, float height) {
  // Counted up and down from the height, so the slice is 10 cm thick.
  constexpr float kSlice = 0.05f;
  constexpr float kWidestTrunk = 0.26f;  // beyond it there are arms
  Vec3 girth;
  for (const Vec3& corner : body.positions) {
    const float aside = std::abs(corner.x);
    if (std::abs(corner.y - height) < kSlice && aside < kWidestTrunk) girth = Max(girth, {aside, corner.z, -corner.z});
  }
  return girth;
}

// With all that hangs on it, as fingers do.
void CopyPose(const SceneObject& from, SceneObject& to) {
  // Only rotations are copied, so the inner bones keep their own lengths. Parts are matched by
  // name; one without a namesake keeps its pose, and so does whatever hangs on it.
  to.SetLocalRotation(from.LocalRotation());
  for (SceneObject& part : to.Children()) {
    if (const SceneObject* const same = from.Child(part.name)) CopyPose(*same, part);
  }
}

}  // namespace

void HumanSkeleton::OnCreate() {
  GameObjectUtil::SetLayer(Object(), Layer_Npc);
  SceneObject* const bones = Object().Child("bones");
  if (auto* const stiff = bones ? bones->Find<SkinnedMeshRenderer>() : nullptr) stiff->isStiff = true;
  SetVisbale(false);
}

void HumanSkeleton::Init(HitArea area, const KillPace& newPace) {
  hitArea = area;
  pace = newPace;
  // This call makes no material for None, and as long as there is none PlaceLook does nothing.
  if (area == HitArea::None) return;

  look = std::make_shared<Material>("XRay");
  for (Renderer* const renderer : Object().FindAllBelow<Renderer>()) std::ranges::fill(renderer->sharedMaterials, look);
  SetVisbale(true);
}

// Compares clothes and flesh in a slice at the height of the wound, both in their rest pose, and
// hands the ratio to the material as a stretch. The trunk stays as it is for the head, or when the
// opening's point doesn't hang directly on a bone of the flesh.
void HumanSkeleton::FitInto(const Mesh& clothes) {
  constexpr float kThicknessOfClothes = 0.015f;
  constexpr float kStoutest = 2.2f;
  constexpr float kBroadest = 1.45f;      // or his hips would come out of his sides
  constexpr float kBroadestChest = 1.3f;  // where his arms begin, they count too
  const ThresholdArea* const area = CurThresholdArea();
  const SceneObject* const node = Object().Child("flesh");
  const auto* const flesh = node ? node->Find<SkinnedMeshRenderer>() : nullptr;
  if (!area || area->hitArea == HitArea::Head || !flesh) return;
  const auto bone = std::ranges::find(flesh->bones, area->point->Parent(), &Ref<SceneObject>::Get);
  if (bone == flesh->bones.end()) return;
  // A bind pose leads from the resting mesh into the bone, and the bone's matrix from there into
  // the world. The inverse therefore brings the point back to where it lies on the resting body,
  // however he is bent now.
  const Mat4 fromRest = (*bone)->WorldMatrix() * flesh->mesh->bindPoses[bone - flesh->bones.begin()];
  const float height = Inverse(fromRest).TransformPoint(area->point->Position()).y;

  const Vec3 outside = GirthOf(clothes, height) - Vec3::One * kThicknessOfClothes;
  const Vec3 inside = GirthOf(*flesh->mesh, height);
  // All three are divisors below.
  if (inside.x <= 0 || inside.y <= 0 || inside.z <= 0) return;
  // Ribs are stiff: as wide as he is, they would stand out of a waist that bends.
  constexpr float kRibsAboveWaist = 0.3f;
  const float ofBones = area->hitArea == HitArea::Chest ? 1 : kRibsAboveWaist;
  const float broadest = area->hitArea == HitArea::Chest ? kBroadestChest : kBroadest;
  // The lower limit of 1 means that it is widened, never narrowed. Clothes that reach 0.215 aside
  // leave 0.20 after their thickness; over flesh of 0.16 that gives 1.25. Ahead, 0.25 over 0.10
  // would be 2.5 and is held at 2.2.
  look->SetVector("_Fit", {Clamp(outside.x / inside.x, 1.0f, broadest), Clamp(outside.y / inside.y, 1.0f, kStoutest),
                           Clamp(outside.z / inside.z, 1.0f, kStoutest), ofBones});
}

// Belongs after Init, whose SetVisbale(true) would switch the flesh on again.
void HumanSkeleton::LeaveOutFlesh() {
  SceneObject* const flesh = Object().Child("flesh");
  if (auto* const seen = flesh ? flesh->Find<SkinnedMeshRenderer>() : nullptr) seen->SetEnabled(false);
}

void HumanSkeleton::SetVisbale(bool visible) {
  for (Renderer* const renderer : Object().FindAllBelow<Renderer>(Inactive::Include)) renderer->SetEnabled(visible);
}

const HumanSkeleton::ThresholdArea* HumanSkeleton::GetThresholdAreaElement(HitArea area) const {
  const auto found = std::ranges::find(thresholdAreas, area, &ThresholdArea::hitArea);
  return found == thresholdAreas.end() ? nullptr : &*found;
}

Vec3 HumanSkeleton::WayIn(Vec3 shot, Vec3 sight) {
  constexpr float kShareOfShot = 0.8f;
  constexpr float kStraightens = 2;  // where the bullet flies to the eye, which sees it come out
  // The weight of the sight is 1 while shot and sight agree, 0.5 at a dot product of -0.25, and 0
  // from -0.5 down, where the shot's own direction remains. At full weight, a sight straight
  // against the shot would outweigh its 0.8 and turn the channel back to front.
  const float bend = std::max(1 + kStraightens * std::min(Dot(shot, sight), 0.0f), 0.0f);
  return Normalize(shot * kShareOfShot + sight * bend);
}

void HumanSkeleton::Pierce(Vec3 shot, Vec3 sight) {
  const ThresholdArea* const area = CurThresholdArea();
  if (!area || !area->point_Hit) return;
  channel = &area->point_Hit->AddChild("channel");
  channel->SetRotation(Quat::LookRotation(WayIn(shot, sight)));
  // Kept in the channel's own space, so that PlaceLook can turn it back into the world after the
  // bone has moved.
  shotInChannel = Inverse(channel->Rotation()) * shot;
}

void HumanSkeleton::OnLateFrame() {
  // Real time, because game time nearly stands still under the kill camera.
  if (channel) secondsPierced += Time().RealDelta();
  PlaceLook();
}

void HumanSkeleton::Follow(const Animator& flesh) {
  const SceneObject* const hips = flesh.Bone(HumanBone::Hips);
  SceneObject* const inside = animator ? animator->Bone(HumanBone::Hips) : nullptr;
  if (!hips || !inside) return;
  CopyPose(*hips, *inside);
  // The local turn just copied holds only under the same parent, so the hips are set once more in
  // world space; the rest of the figure goes along.
  inside->SetPose(hips->Position(), hips->Rotation());
  // Both clearings come after the copy: this one judges by where the hands are now.
  if (hitArea == HitArea::Head) ClearSkull();
  if (!hasLegs) ClearTrunk();
  PlaceLook();
}

// The bones of a hand that is held up to it would hide the hole. Those of an arm that hangs from above don't.
void HumanSkeleton::ClearSkull() {
  constexpr float kReach = 0.45f;  // metres
  constexpr float kCrown = 0.24f;
  constexpr std::pair<HumanBone, HumanBone> kArms[] = {{HumanBone::LeftLowerArm, HumanBone::LeftHand},
                                                       {HumanBone::RightLowerArm, HumanBone::RightHand}};
  const SceneObject* const head = animator->Bone(HumanBone::Head);
  for (const auto& [lowerArm, end] : kArms) {
    SceneObject* const arm = animator->Bone(lowerArm);
    const SceneObject* const hand = animator->Bone(end);
    if (!head || !arm || !hand) continue;
    const Vec3 way = hand->Position() - head->Position();
    // A hand 0.3 above the head's bone, with its forearm starting above the head too, stays
    // visible although it is within reach.
    const bool isOverhead = way.y > kCrown && arm->Position().y > head->Position().y;
    // The hand shrinks along with its forearm. CopyPose doesn't touch scales, so later calls leave
    // it shrunk.
    if (Length(way) < kReach && !isOverhead) arm->SetLocalScale(kGone);
  }
}

void HumanSkeleton::ClearTrunk() {
  for (const HumanBone leg : {HumanBone::LeftUpperLeg, HumanBone::RightUpperLeg}) {
    if (SceneObject* const bone = animator->Bone(leg)) bone->SetLocalScale(kGone);
  }
}

void HumanSkeleton::PlaceLook() {
  const ThresholdArea* const area = CurThresholdArea();
  if (!look || !area) return;
  const auto set = [this](std::string_view property, Vec3 v) { look->SetVector(property, {v.x, v.y, v.z, 0}); };
  set("_StartPoint", area->point->Position());  // whoever bends as he aims has moved since the flesh opened about it
  set("_Right", area->point->Right());
  set("_Ahead", area->point->Forward());
  // A second point on the trunk besides the opening: the belly for a chest wound, otherwise the
  // chest.
  if (const auto* const far =
          GetThresholdAreaElement(area->hitArea == HitArea::Chest ? HitArea::Belly : HitArea::Chest)) {
    set("_FarPoint", far->point->Position());
    set("_FarRight", far->point->Right());
    set("_FarAhead", far->point->Forward());
  }
  if (const auto* const head = GetThresholdAreaElement(HitArea::Head)) set("_Head", head->point->Position());
  if (!channel) return;
  set("_ShotPoint", channel->Position());
  set("_ShotRight", channel->Right());
  set("_ShotUp", channel->Up());
  set("_ShotWay", channel->Rotation() * shotInChannel);
  look->SetFloat("_Pierced", secondsPierced);
  look->SetFloat("_Cracked", std::min(secondsPierced / kCrackingSeconds, 1.0f));
  // The product below rises from 0 to its full value at blow = 1, which is after 0.16 s, and then
  // sinks slowly: about 0.82 of it at 0.08 s and 0.74 at 0.32 s.
  const float blow = secondsPierced / kSecondsToBlow;
  look->SetFloat("_Blow", (hitArea == HitArea::Head ? kBlowInSkull : kBlow) * blow * std::exp(1 - blow));
}

void HumanSkeleton::PlayHitAreaAnim(std::function<void()> done) {
  areaHitedAnimCompleteCallback = std::move(done);
  const ThresholdArea* const area = CurThresholdArea();
  if (!area || area->organs.empty()) return;

  // Only the first organ reports its progress, so `done` doesn't depend on the others.
  AnimListener::ListenTo(*area->organs.front(), *this);
  for (const Ref<Animator>& organ : area->organs) {
    organ->SetEnabled(true);
    // Makes up for the slowed world: at a time scale of 0.01 the clip runs 100 times as fast. The
    // factor is taken once, at the start.
    organ->speed = pace.animSpeed_Head * KillMgr::RealTimePace();
    organ->SetInteger("state", 1);
  }
}

void HumanSkeleton::ChangeAnim(std::string_view animId) {
  if (animator) AnimId(animId).PlayOn(*animator);
}

void HumanSkeleton::OnAnimUpdate(int /*stateId*/, float progress) {
  if (!areaAnimUpdate || progress < pace.animProgress_Head) return;
  areaAnimUpdate = false;
  // The callback is taken out of its member before it runs, so it may safely be replaced from
  // within.
  if (const auto done = std::exchange(areaHitedAnimCompleteCallback, {})) done();
}
