#include "game/effects/Soot.h"

#include <cmath>
#include <numbers>

#include "engine/base/Random.h"
#include "engine/effects/DecalRenderer.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"

namespace {

constexpr int kRays = 60;
constexpr float kHeight = 0.55f;      // of the fireball's middle above what blows up
constexpr float kHighestRay = 0.45f;  // the sine of its angle
constexpr float kStain = 0.5f;        // of the reach
constexpr float kSmallest = 0.3f;     // of that
constexpr float kLeastStain = 0.2f;   // metres
constexpr float kFlat = 0.12f;        // metres by which a surface may leave the plane of its stain
constexpr float kFaintest = 0.35f;    // at the end of the reach
constexpr float kRightBelow = 0.3f;
constexpr float kPatch = 1.7f;  // of the reach: one large stain where it has burst
constexpr LayerMask kSurfaces = LayerMask::Of({Layer_Scene});

DecalRenderer* Stains() {
  static Ref<DecalRenderer> stains;
  if (!stains) {
    // An agent's next room begins in the same scene.
    MissionCtrl* const mission = MissionCtrl::Current();
    SceneObject* const made = CloneTemplate("Effects/Soot", mission ? &mission->Object() : nullptr);
    stains = made ? made->Find<DecalRenderer>() : nullptr;
  }
  return stains.Get();
}

// A stain is flat. Over an edge it would hang in the air, so there it is smaller.
float RoomOn(const RayHit& surface, float size) {
  const Quat facing = Quat::LookRotation(-surface.normal);
  const auto isUnder = [&](Vec3 corner) {
    return Physics().RayNearest({surface.point + corner + surface.normal * kFlat, -surface.normal}, 2 * kFlat,
                                kSurfaces);
  };
  for (; size > kLeastStain; size /= 2) {
    const Vec3 aside = facing * Vec3::Right * (size * 0.35f);
    const Vec3 up = facing * Vec3::Up * (size * 0.35f);
    if (isUnder(aside + up) && isUnder(aside - up) && isUnder(up - aside) && isUnder(-up - aside)) return size;
  }
  return 0;
}

void Stain(const RayHit& surface, float size, float strength) {
  if (!surface.object || surface.object->tag == Tag_Glass || Water::Covers(surface.point)) return;
  DecalRenderer* const stains = Stains();
  const float room = stains ? RoomOn(surface, size) : 0;
  if (room == 0) return;
  stains->Paint(surface.point, surface.normal, room, surface.object.Get(), Color::White.WithAlpha(strength));
}

}  // namespace

void LeaveSoot(Vec3 burst, float reach) {
  static RandomGenerator chance;  // its own, as a stain decides nothing
  const Vec3 middle = burst + Vec3::Up * std::min(kHeight, reach / 2);
  if (const auto ground = Physics().RayNearest({middle, -Vec3::Up}, reach, kSurfaces)) {
    Stain(*ground, kPatch * reach, 1);
  }
  for (int i = 0; i < kRays; ++i) {
    // Evenly over the sphere's lower part.
    const float y = Lerp(-1, kHighestRay, (static_cast<float>(i) + 0.5f) / kRays);
    const float turn = static_cast<float>(i) * std::numbers::pi_v<float> * (3 - std::sqrt(5.0f));
    const float across = std::sqrt(1 - y * y);
    const auto hit =
        Physics().RayNearest({middle, {across * std::cos(turn), y, across * std::sin(turn)}}, reach, kSurfaces);
    if (!hit) continue;
    // Right below it the stains lie closest.
    const float strength = Lerp(1, kFaintest, hit->distance / reach) * Lerp(kRightBelow, 1, across);
    Stain(*hit, kStain * reach * chance.Range(kSmallest, 1.0f), strength);
  }
}
