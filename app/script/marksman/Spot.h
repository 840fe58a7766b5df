#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "engine/scene/SceneObject.h"

class NpcController;

// A point to aim at, which moves with its target.
struct Spot {
  // Whether a bullet may go on into that person.
  using Expendable = std::function<bool(const NpcController&)>;

  Ref<SceneObject> target;
  Ref<SceneObject> anchor;  // the target, or a part of it
  Vec3 offset;              // in the anchor's space

  // The middle of the part of that name, or without one of a person's chest or a thing's first hit zone; in sight or
  // not. None when it has no such part.
  static std::optional<Spot> MiddleOf(SceneObject& target, std::string_view part = {});
  // The most exposed point of the target, or of the part of that name, as seen from the eye; of a person the chest,
  // as long as that is open. None while all of it is hidden. What has nothing to hit, like a mark on the road, is a
  // spot itself.
  static std::optional<Spot> MostExposed(SceneObject& target, std::string_view part, Vec3 eye);

  Vec3 Position() const { return anchor->ToWorld(offset); }
  // Whether a bullet for it meets the target before anything else. Glass hides nobody; a bystander does.
  bool IsInSight(Vec3 eye) const { return IsHitThrough(eye, Position()); }
  // Whether it would go on into somebody who must not be hit.
  bool Endangers(Vec3 eye, const Expendable& isExpendable) const;
  // In degrees, of what can be hit to its left and right, and no more than `most`.
  float VisibleWidth(Vec3 eye, float most) const;

 private:
  bool IsHitThrough(Vec3 eye, Vec3 point) const;
  int Exposure(Vec3 eye) const;
};
