#include "game/effects/FireLine.h"

#include <utility>

#include "engine/base/Clock.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/scene/SceneObject.h"

namespace {

// The head is seen neither right before the eye nor inside what it hits.
constexpr float kHeadStart = 7;
constexpr float kEndsShortBy = 2;

}  // namespace

void FireLine::Init(Vec3 start, Vec3 end, std::function<void()> arrived) {
  arrivedCallback = std::move(arrived);
  dir = Normalize(end - start);
  endPos = end - dir * kEndsShortBy;
  flownSeconds = 0;
  canStart = true;
  Object().SetPose(start + dir * tailStart, Quat::LookRotation(dir));
  Object().SetActive(true);
  if (auto* const trail = Object().Find<TrailRenderer>()) trail->Clear();
  Object().Move(dir * (kHeadStart - tailStart), Space::World);
}

void FireLine::OnFrame() {
  if (!canStart) return;
  flownSeconds += Time().Delta();
  Object().Move(dir * (flySpeed * Time().Delta()), Space::World);
  if (flownSeconds > lifeTime || Dot(endPos - Object().Position(), dir) <= 0) OnEnd();
}

// The callback comes last, because it may take this very tracer from the pool again.
void FireLine::OnEnd() {
  canStart = false;
  Object().SetActive(false);
  if (const auto arrived = std::exchange(arrivedCallback, {})) arrived();
}
