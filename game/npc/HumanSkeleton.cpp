#include "game/npc/HumanSkeleton.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "game/core/AnimListener.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/npc/AnimId.h"
#include "game/npc/KillMgr.h"

namespace {

constexpr float kCrackingSeconds = 0.3f;

}  // namespace

void HumanSkeleton::OnCreate() {
  GameObjectUtil::SetLayer(Object(), Layer_Npc);
  SetVisbale(false);
}

void HumanSkeleton::Init(HitArea area) {
  hitArea = area;
  if (area == HitArea::None) return;

  look = std::make_shared<Material>("XRay");
  for (Renderer* const renderer : Object().FindAllBelow<Renderer>()) std::ranges::fill(renderer->sharedMaterials, look);
  SetVisbale(true);
}

void HumanSkeleton::SetVisbale(bool visible) {
  for (Renderer* const renderer : Object().FindAllBelow<Renderer>(Inactive::Include)) renderer->SetEnabled(visible);
}

const HumanSkeleton::ThresholdArea* HumanSkeleton::GetThresholdAreaElement(HitArea area) const {
  const auto found = std::ranges::find(thresholdAreas, area, &ThresholdArea::hitArea);
  return found == thresholdAreas.end() ? nullptr : &*found;
}

void HumanSkeleton::Pierce(Vec3 shot) {
  const ThresholdArea* const area = CurThresholdArea();
  if (!area || !area->point_Hit) return;
  channel = &area->point_Hit->AddChild("channel");
  channel->SetRotation(Quat::LookRotation(shot));
}

void HumanSkeleton::OnLateFrame() {
  if (!channel) return;
  cracked = std::min(cracked + Time().RealDelta() / kCrackingSeconds, 1.0f);
  const auto set = [this](std::string_view property, Vec3 v) { look->SetVector(property, {v.x, v.y, v.z, 0}); };
  set("_ShotPoint", channel->Position());
  set("_ShotRight", channel->Right());
  set("_ShotUp", channel->Up());
  look->SetFloat("_Cracked", cracked);
}

void HumanSkeleton::PlayHitAreaAnim(std::function<void()> done) {
  areaHitedAnimCompleteCallback = std::move(done);
  const ThresholdArea* const area = CurThresholdArea();
  if (!area || area->organs.empty()) return;

  AnimListener::ListenTo(*area->organs.front(), *this);
  for (const Ref<Animator>& organ : area->organs) {
    organ->SetEnabled(true);
    organ->speed = KillMgr::Instance().animSpeed_Head * KillMgr::RealTimePace();
    organ->SetInteger("state", 1);
  }
}

void HumanSkeleton::ChangeAnim(std::string_view animId) {
  if (animator) AnimId(animId).PlayOn(*animator);
}

void HumanSkeleton::OnAnimUpdate(int /*stateId*/, float progress) {
  if (!areaAnimUpdate || progress < KillMgr::Instance().animProgress_Head) return;
  areaAnimUpdate = false;
  if (const auto done = std::exchange(areaHitedAnimCompleteCallback, {})) done();
}
