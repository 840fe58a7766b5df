#include "game/npc/props/PropDecorate.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/render/MeshRenderer.h"
#include "game/effects/Debris.h"
#include "game/npc/NpcController.h"

namespace {

// What is larger would bury whoever lies beside it.
bool IsHandy(const SceneObject& thing) {
  constexpr float kLargest = 0.75f;  // metres
  return std::ranges::all_of(thing.FindAllBelow<MeshRenderer>(), [&](const MeshRenderer* part) {
    const Vec3 size = part->WorldBounds().Size();
    return std::max({size.x, size.y, size.z}) < kLargest;
  });
}

}  // namespace

const PropBase* PropDecorate::Danger() const {
  const auto lives = [](const Ref<SceneObject>& one) {
    const auto* const person = one ? one->Find<NpcController>() : nullptr;
    return person && person->IsAlive();
  };
  return !fells.empty() && std::ranges::all_of(fells, lives) ? this : nullptr;
}

void PropDecorate::Trigger() {
  // What it held would else lie on a shell that still seems whole.
  constexpr Bursting kShattered{
      .pieces = 34, .speed = 3.5f, .headStart = 0.06f, .thickness = 0.012f, .bend = 0, .burns = false};
  // Of what is left in its place. Large plates would fly at the lens, and hide it.
  constexpr Bursting kSplintered{
      .pieces = 180, .speed = 3, .thickness = 0.006f, .bend = 0, .burns = false, .share = 0.22f};
  const SceneObject* const whole = model && model->Descendant("broken") ? model->Descendant("whole") : nullptr;
  const bool isGlass = whole && ContentOfGlass(*whole);
  if (whole && !WasHacked()) {
    const Vec3 burst = GetCenterPoint()->Position();
    if (!isGlass && (shatters || IsHandy(*whole))) {
      ThrowPieces(*whole, burst, shatters ? kShattered : kSplintered);
    } else {
      ThrowShards(*whole, burst);  // of a large thing only its panes
    }
  }
  PropBase::Trigger();
  if (spin != 0) StartRoutine(Spin());
  if (!fliesApart) return;
  constexpr Bursting kBlownUp{
      .pieces = 130, .speed = 6.5f, .thickness = 0.03f, .bend = 0, .burns = false, .share = 0.25f};
  ThrowPieces(Object(), Object().Position(), kBlownUp);
  for (Renderer* const part : Object().FindAllBelow<Renderer>()) part->Object().SetActive(false);
}

// In slow motion, too: it would hardly move while one looks.
Routine PropDecorate::Spin() {
  constexpr float kSeconds = 0.9f;
  const Ref<SceneObject> left = model ? model->Descendant("broken") : nullptr;
  for (float waited = 0; left && waited < kSeconds; waited += Time().RealDelta()) {
    const float rest = 1 - waited / kSeconds;
    left->SetLocalAngles({0, spin * rest * rest, 0});
    co_await Wait::NextFrame();
  }
  if (left) left->SetLocalAngles({});
}
