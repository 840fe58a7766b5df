/*
 * Follows a bullet along a ray through what it meets until something stops it. Fire fells people,
 * finds the impact for each hit's tag and breaks glass; Show leaves the mark, the effect and the
 * sound.
 */
#include "trials/StreetRifle.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Clone.h"
#include "game/core/Layers.h"
#include "game/effects/HoleInPane.h"
#include "trials/StreetPerson.h"

namespace {

constexpr float kImpactSeconds = 4;  // longer than any of their effects and sounds
constexpr float kImpactVolume = 0.6f;

}  // namespace

void StreetRifle::Fire(const Ray& ray) {
  if (report) report->Play();
  // The search below needs at least one entry, the last being its fallback.
  if (impacts.empty()) return;

  Physics().RayAll(ray, range, layers, hits);
  // Relies on the hits being ordered from near to far, as the first that stops the bullet ends the
  // loop.
  for (const RayHit& hit : hits) {
    Log::Info("The bullet meets '{0}' after {1:f1} m", hit.object->name, hit.distance);
    if (auto* person = hit.object->FindAbove<StreetPerson>()) person->Fall(hit, ray.direction * impulse);

    // Leaves out the last entry. When no tag matches, the search ends on exactly that one, which
    // serves the rest.
    const auto impact = std::ranges::find(impacts.begin(), impacts.end() - 1, hit.object->tag, &StreetImpact::tag);
    Show(*impact, hit);
    if (hit.object->tag == Tag_Glass) BreakHole(hit, ray.direction);
    if (impact->stopsBullet) break;
  }
}

void StreetRifle::Show(const StreetImpact& impact, const RayHit& hit) {
  if (impact.marks) impact.marks->Paint(hit.point, hit.normal, impact.markSize, hit.object.Get());
  if (!impact.effect) return;

  // Looks into the surface, against its normal.
  const Ref effect = &Clone(*impact.effect, nullptr, hit.point, Quat::LookRotation(-hit.normal));
  auto& sound = effect->Add<AudioSource>();
  sound.clip = impact.sound;
  sound.volume = kImpactVolume;
  sound.spatial = true;
  sound.Play();
  After(Wait::Seconds(kImpactSeconds), [effect] { Destroy(effect); });
}
