#pragma once

#include <span>
#include <vector>

class IHitAble;
struct RayHit;

// Where a bullet leaves a mark: on a target, or on the surface that stops it.
struct BulletImpact {
  const RayHit* hit;
  IHitAble* target;  // null for a surface
};

enum class Penetration { No, Yes };

// Follows a bullet through the hits of its ray, nearest first, by their tags. Each target is met once, whatever the
// number of its colliders: where it is struck first, or in the head behind an arm. A shootable prop counts only when
// nothing stands before it.
std::vector<BulletImpact> FollowBullet(std::span<const RayHit> hits, Penetration penetration);

bool IsOnPerson(const RayHit& hit);
// It flies along the very line that he aims along.
bool IsPlayersRocket(const RayHit& hit);
