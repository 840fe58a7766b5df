#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "game/npc/HitArea.h"
#include "game/player/cameras/Framing.h"
#include "game/player/cameras/SoakClothes.h"
#include "game/player/cameras/Vantage.h"

class NpcController;
class XRayEnding;
struct HitInfo;
struct KillFilm;

// Whom or what the last bullet strikes, and what a picture must hold to show him: first head and wound, then what the
// X-ray opens, and at last all of him.
class KillVictim {
 public:
  using Body = std::vector<Framing::Ball>;

  static constexpr float kHeadRadius = 0.18f;  // with a hat
  static constexpr float kHeadAboveItsBone = 0.13f;

  // For a shot that is filmed for what comes of it: there is only a place to look at.
  explicit KillVictim(const HitInfo& hit);
  // It struck a person. `camera` gets the X-ray, if there is one.
  KillVictim(std::shared_ptr<HitInfo> hit, Vec3 eye, SceneObject& camera, const KillFilm& film);

  Ref<NpcController> person;  // he may leave the stage while he is filmed
  std::shared_ptr<HitInfo> hit;
  HitArea area = HitArea::None;
  Vec3 shot;                     // its direction
  Vec3 wayOfFall;                // on the ground
  Ref<SceneObject> fleshWound;   // under the X-ray, `hit->hitPoint` is on the skeleton instead
  Vec3 goal;                     // of the bullet
  Ref<SceneObject> behindPane;   // his head, of who is struck there and isn't `person`
  Ref<NpcController> inTheOpen;  // likewise he himself
  HolesInClothes clothes;        // where it goes through them, unless there is an X-ray
  Ref<XRayEnding> xRay;          // absent for a plain ending
  bool isFalling = false;        // the world moves again
  std::optional<Vec3> sunkAt;    // where he has gone under

  Vec3 Hips() const;
  // He stays in his seat.
  bool IsDriving() const;
  // Half way to the ground. Who already sat or lay there isn't.
  bool IsGoingDown() const;
  // His chest is as low as that of one who sits there, or who lies.
  bool IsNearGround() const { return IsChestBelow(0.8f); }
  bool IsOnGround() const { return IsChestBelow(0.42f); }
  // His hips have come down to the ground on which he stood, and not on a table.
  bool HasSunk() const;
  // For so many game seconds. Rolling over, he hardly moves his head.
  float SecondsStill(float seconds);
  // As the clips of his body and his bones play.
  void SetSpeed(float speed) const;
  // If it comes from where he looks.
  void SeeComing(SceneObject& bullet) const;
  // In his face. A shot in the head knocks off what he wears there.
  void ShowBlow() const;

  // From 0 to 1 as the X-ray opens him, and one looks into him from near, without his head.
  float Dive() const { return dive; }
  void FollowXRay(float seconds);

  // Of the picture. It leaves room for the jolt.
  float ShareOfCloseUp() const { return Lerp(0.74f, 0.8f, dive); }
  // Head and wound.
  Body CloseUp() const;
  // From head to feet.
  Body Whole() const;
  // As far as there is room between the obstacles.
  Body AsHeWillLie(LayerMask obstacles = Vantage::kObstacles) const;
  // The subject, which begins with his head and wound, as one looks into him so many seconds after the hit.
  Body Opened(Body subject, float secondsSinceHit) const;

 private:
  bool IsChestBelow(float metres) const;

  float dive = 0;
  float secondsStill = 0;
  Vec3 lastHead;
  Vec3 lastShoulder;
  Vec3 lastHips;
};
