/*
 * Moves objects along quadratic curves, a step each frame, and calls back when a curve's time is
 * up. DoCurve only appends to the list. OnFrame then advances each timer, places the object, drops
 * the curves that are done and runs their callbacks last. While no game time passes, nothing moves
 * and nothing arrives.
 */
#include "game/npc/CurvesController.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "game/npc/NpcController.h"

namespace {

bool CanBeCarried(const Ref<SceneObject>& object) {
  const NpcController* const person = object ? object->Find<NpcController>() : nullptr;
  return object && !(person && person->IsLimp());
}

}  // namespace

// A second curve for the same object doesn't replace the first: both run, and the one added later
// sets the position last.
void CurvesController::DoCurve(SceneObject& object, Vec3 start, Vec3 middle, Vec3 end, float seconds,
                               std::function<void()> arrived) {
  curveElements.push_back({&object, start, middle, end, seconds, 0, std::move(arrived)});
}

Vec3 CurvesController::GetCurvePoint(Vec3 start, Vec3 middle, Vec3 end, float t) {
  return Lerp(Lerp(start, middle, Clamp01(t)), Lerp(middle, end, Clamp01(t)), Clamp01(t));
}

void CurvesController::OnFrame() {
  const float delta = Time().Delta();
  if (delta <= 0) return;

  // Callbacks wait until the list is in order again: they may start curves, or clear them all.
  std::vector<std::function<void()>> arrivals;
  for (CurveElement& curve : curveElements) {
    curve.timer += delta;
    // A duration of zero is never divided by: the first frame puts the object at the end.
    const float t = curve.timer < curve.duration ? curve.timer / curve.duration : 1;
    if (CanBeCarried(curve.obj)) {
      curve.obj->SetPosition(GetCurvePoint(curve.startPos, curve.middlePos, curve.endPos, t));
    }
    if (curve.timer >= curve.duration && curve.callback) arrivals.push_back(std::move(curve.callback));
  }
  std::erase_if(curveElements, [](const CurveElement& curve) { return curve.timer >= curve.duration; });
  for (const std::function<void()>& arrived : arrivals) Guarded("the end of a curve", arrived);
}
