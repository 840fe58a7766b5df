/*
 * Flies an object to its goal in a fixed time, then hides it and calls back.
 */
#include "attic/player/PlayerBullet.h"

#include <utility>

#include "engine/base/Clock.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/scene/SceneObject.h"

void PlayerBullet::Init(Vec3 start, Vec3 end, std::function<void()> arrived) {
  arriveCallback = std::move(arrived);
  // A way of 30 units in 0.3 seconds gives 100 a second. The lower bound keeps a moveTime of 0
  // from dividing by zero.
  velocity = (end - start) / std::max(moveTime, Clock::kStepLength);
  timer = 0;
  isMove = true;
  Object().SetPosition(start);
  Object().SetActive(true);
  if (!trail) return;
  trail->time = trailTimeMin;
  trail->Clear();
}

void PlayerBullet::OnStep() {
  if (!isMove) return;
  if (trail) trail->time = std::min(trail->time + Time().Delta() * trailTimeSpeed, trailTimeMax);
  Object().Move(velocity * Time().Delta(), Space::World);
  if (!CheckArrived()) return;
  isMove = false;
  Object().SetActive(false);
  // Emptied before the call, so the callback may call Init again.
  if (const auto arrived = std::exchange(arriveCallback, {})) arrived();
}

bool PlayerBullet::CheckArrived() {
  timer += Clock::kStepLength;
  return timer >= moveTime + offsetTime;
}
