/*
 * Decides which stuff a bullet has met and the colour of the dust it raises. The cheap signs come
 * first: the tag, then a prop above the object. Just for the district's own walls is the painted
 * scenery asked. Whatever stays unknown falls back to the defaults, pale stone.
 */
#include "game/player/weapons/Struck.h"

#include <algorithm>
#include <cmath>

#include "engine/district/District.h"
#include "engine/district/Glazing.h"
#include "engine/district/Made.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"
#include "game/effects/Debris.h"
#include "game/npc/props/PropBase.h"

namespace {

// The collider of a wall isn't quite where its picture is.
constexpr float kAboutSurface = 1;

constexpr Color kSoil{0.42f, 0.34f, 0.24f, 1};  // under all that is green
constexpr float kPaleness = 0.4f;               // of dust, beside what it comes from
constexpr float kPalest = 0.84f;                // or that of white paint would be a snowball

Color DustOf(Vec4 paint) {
  constexpr float kGamma = 2.2f;
  const auto pale = [](float linear) {
    // Gamma turns the linear paint into a shown colour, which then moves 0.4 of the way to the
    // palest tone. Black 0 becomes 0.336, while white 1 is capped at 0.84 and stays there.
    return Lerp(std::min(std::pow(linear, 1 / kGamma), kPalest), kPalest, kPaleness);
  };
  return {pale(paint.x), pale(paint.y), pale(paint.z), 1};
}

Struck OfPaint(Vec4 paint) {
  // The fourth component carries the material, not opacity.
  switch (made::Of(paint.w)) {
    case made::kPlanks: return {Struck::Stuff::Wood, DustOf(paint)};
    case made::kSheet: return {Struck::Stuff::Metal, DustOf(paint)};
    case made::kSand: return {Struck::Stuff::Earth, DustOf(paint)};
    case made::kGrass:
    case made::kLeaves:
    case made::kPalm: return {Struck::Stuff::Earth, kSoil};
  }
  return {Struck::Stuff::Stone, DustOf(paint)};
}

}  // namespace

Struck Struck::At(const RayHit& hit, const Ray& shot) {
  if (!hit.object) return {};
  if (hit.object->tag == Tag_Vehicle) return {Stuff::Metal};
  const PropBase* const prop = hit.object->FindAbove<PropBase>();
  if (const auto content = prop ? ContentOfGlass(prop->Object()) : std::nullopt) return {Stuff::Glass, *content};
  if (prop) return {Stuff::Metal};  // hooks, drums and hydrants
  const Glazing* const windows = District::Instance ? District::Instance->Windows() : nullptr;
  if (!windows || hit.object->Parent() != &windows->Object()) return {};
  // Starting 1 metre before the hit and reaching 2 metres, the ray finds a picture up to 1 metre
  // on either side of the collider.
  const Ray near{hit.point - shot.direction * kAboutSurface, shot.direction};
  const auto paint = windows->Object().Find<Scenery>()->PaintAt(near, 2 * kAboutSurface);
  return paint ? OfPaint(*paint) : Struck();
}
