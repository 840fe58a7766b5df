/*
 * Moves a tracer straight from start to end by a timer, without testing for hits, then hides it
 * and reports its arrival once.
 */
#include "game/npc/NpcBullet.h"

#include <utility>

#include "engine/effects/TrailRenderer.h"
#include "game/core/GameMode.h"

void NpcBullet::Init(Vec3 start, Vec3 end, std::function<void()> onArrival) {
  if (trail) trail->time = CurrentMode().rules.peopleTracerSeconds.value_or(trail->time);
  arriveCallback = std::move(onArrival);
  timer = 0;
  // Flight time is fixed, so twice the distance means twice the speed.
  velocity = (end - start) / moveTime;
  isMove = true;
  Object().SetPosition(start);
  Object().SetActive(true);
}

void NpcBullet::OnFrame() {
  if (!isMove) return;
  Object().Move(velocity * Time().Delta(), Space::World);
  timer += Time().Delta();
  if (timer < moveTime + offsetTime) return;

  isMove = false;
  Object().SetActive(false);
  // Emptied before the call, so that a callback which calls `Init` again keeps its new one.
  if (const auto arrived = std::exchange(arriveCallback, nullptr)) arrived();
}
