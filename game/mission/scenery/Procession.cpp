/*
 * Moves an object's children along a path measured once in `OnStart`: each frame advances one
 * shared phase, and every child takes its place from that, an equal share of the path after the
 * child before.
 */
#include "game/mission/scenery/Procession.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

void Procession::OnStart() {
  path = Object().Find<Spline>();
  length = path ? path->PathLength() : 0;
}

void Procession::OnFrame() {
  constexpr float kDwindlingMetres = 8;
  if (!path || length <= 0) return;
  // Dividing by the length turns metres into a share of the path: at speed 2 on a path of 40
  // metres, the phase gains 0.05 a second.
  phase = Repeat(phase + speed * Time().Delta() / length, 1);

  float place = phase;
  for (SceneObject& member : Object().Children()) {
    member.SetPosition(path->PositionAt(place));
    member.SetRotation(path->OrientationAt(place));
    if (!path->closed) {
      // On a path of 40 metres, a child at 0.05 is 2 metres from the start and has a quarter of
      // its size.
      member.SetLocalScale(Vec3::One * Clamp01(std::min(place, 1 - place) * length / kDwindlingMetres));
    }
    place = Repeat(place + 1 / static_cast<float>(Object().ChildCount()), 1);
  }
}
