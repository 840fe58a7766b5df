#pragma once

#include <optional>

#include "engine/base/Math.h"

class KillVictim;

// Where the kill camera stands from the impact on: it backs away to where one sees him fall, looks for a better place
// if he has come to lie behind something, and slowly goes round him.
class KillStand {
 public:
  // `metres` from him at the end, and so high over the ground.
  KillStand(const KillVictim& victim, Vec3 atImpact, float metres, float height);

  // From 0 at the impact to 1 where it has backed away.
  Vec3 At(float pulledBack) const { return Lerp(atImpact, atRest, pulledBack); }
  Vec3 AtRest() const { return atRest; }

  // Towards his face, as long as the bullet tears through him.
  void GoRoundWound(float seconds);
  // Whether something stands in the way from the close-up, which would soon fill the picture.
  bool IsHiddenOnTheWay(float pulledBack) const;
  // Who falls or rolls away takes the camera along, and at once whatever carries him. Returns by how much.
  Vec3 FallAlong();
  // Where one goes on after a cut if he has fallen far, and past an awning that hides him.
  std::optional<Vec3> PlaceAboveFall() const;
  // Backs off from who falls or jumps towards the lens.
  void GiveWay(float pulledBack, float seconds);
  // From now on, whatever takes him away takes the camera along, too: a boat, or a gondola.
  void StayWithHim();

  // He may have gone down behind a sill or a parapet, on his face, or have fallen off it a moment later. True if the
  // camera has cut to a better place, which after the first time must be worth it.
  bool LookForBody(bool isFirstLook);
  void CutTo(Vec3 place) { atImpact = atRest = place; }

  // Round him, on the side that leaves him in sight.
  void Drift(float seconds);
  void ChooseDrift();

 private:
  Vec3 SailAlong();
  Vec3 PlaceToWatchFall(float height) const;
  std::optional<Vec3> PlaceBesideFall(float height) const;
  int LikenessFrom(Vec3 place) const;
  Vec3 PlaceAround(float degrees) const;

  const KillVictim& victim;
  float metres;
  Vec3 atImpact;
  Vec3 atRest;
  const float heightAtHit;
  Vec3 hipsFollowed;
  Vec3 carriedTo;
  float leash = 2.5f;  // metres that he may fall or roll before the camera comes along
  float drift = 0;     // degrees a second
  float driftWanted = 0;
};
