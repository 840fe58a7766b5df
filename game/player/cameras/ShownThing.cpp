/*
 * Measures a thing, lays a soft shadow under it, and starts or examines the tweens of its parts.
 * The functions keep no state and work on whatever hangs below the object at the time of the call.
 */
#include "game/player/cameras/ShownThing.h"

#include <algorithm>

#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/TweenAnimation.h"
#include "game/core/GameObjectUtil.h"
#include "game/npc/NpcContent.h"

Bounds ShownThing::BoundsOf(const SceneObject& thing) {
  Bounds bounds;
  for (const MeshRenderer* const part : thing.FindAllBelow<MeshRenderer>()) bounds.Include(part->WorldBounds());
  return bounds;
}

Bounds ShownThing::TightBoundsOf(const SceneObject& thing) {
  Bounds bounds;
  for (const MeshRenderer* const part : thing.FindAllBelow<MeshRenderer>()) {
    if (!part->mesh || !part->IsEnabled()) continue;
    const Mat4 matrix = part->Object().WorldMatrix();
    for (const Vec3 corner : part->mesh->positions) bounds.Include(matrix.TransformPoint(corner));
  }
  return bounds;
}

void ShownThing::AddSoftShadow(SceneObject& holder, Vec3 middle, Vec3 size) {
  constexpr Vec3 kBlob{0.84f, 1, 0.68f};
  constexpr float kMostBeyond = 0.3f;  // metres, in which it fades
  const SceneObject* const original = NpcContent::Load("NpcShadow");
  if (!original) return;
  // A low thing gets a narrow fringe: 0.1 m of height adds 0.1 m to the blob's width, 2 m of
  // height only 0.3 m. Dividing by kBlob turns metres into a scale, so 1 m of width with 0.3 m
  // beyond becomes 1.3 / 0.84, about 1.55.
  const float beyond = std::min(size.y, kMostBeyond);
  SceneObject& blob =
      GameObjectUtil::Clone(*original, &holder, middle, {(size.x + beyond) / kBlob.x, 1, (size.z + beyond) / kBlob.z});
  GameObjectUtil::SetLayer(blob, holder.layer);
}

void ShownThing::SetGoing(const SceneObject& thing) {
  for (TweenAnimation* const movement : thing.FindAllBelow<TweenAnimation>()) movement->Play();
}

bool ShownThing::Travels(const SceneObject& thing) {
  constexpr float kFar = 0.5f;  // metres
  return std::ranges::any_of(thing.FindAllBelow<TweenAnimation>(), [](const TweenAnimation* movement) {
    // Measured from where the part is now, so a tween already at its end counts as no travel. A
    // part that comes in 3 m from above but only 0.2 m aside lands on its shadow, and doesn't
    // count either.
    const Vec3 way = movement->endValue - movement->Object().LocalPosition();
    const bool fallsOnItsShadow = movement->comesIn && Length(Flat(way)) < kFar;
    return movement->target == TweenTarget::LocalPosition && Length(way) > kFar && !fallsOnItsShadow;
  });
}
