#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/Describe.h"
#include "engine/base/Enum.h"
#include "engine/base/Ref.h"
#include "game/npc/KillPace.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/CameraTrack.h"
#include "game/player/cameras/KillOpening.h"

class NpcController;
class SceneObject;

// Whom a film shows best: anyone, or who runs, sits, or turns his back on the shot.
NAMED_ENUM(StarOfFilm, Anyone, Runner, Sitter, Unaware);

// One way to film the last bullet of a mission, and the shots for which it was made. Each template in
// Prefabs/CameraKill is one.
//
// Progress runs from -0.1 to 0 in the barrel, to 1 in flight (see `BulletRoute`), and to 1.1 while the camera backs
// away. Offsets are metres in the axes of the flight; the track may swap left and right, and swing round the victim.
struct KillFilm : KillPace {
  // ---- The shots that it suits
  std::string order;  // of its pictures: two films of the same never follow one another
  StarOfFilm star = StarOfFilm::Anyone;
  float nearest = 0;  // metres
  float farthest = kInfinity;

  // ---- The shot
  std::vector<KillOpening> openings;  // the first for which there is room

  // ---- The ride
  Curve timeScaleCurve;                                        // progress by seconds
  Vec3 offsetBullet;                                           // where it waits in the barrel, from the muzzle
  Curve offsetXCamCurve, offsetYCamCurve, offsetZCamCurve;     // the camera, from the bullet, by progress
  Curve offsetXViewCurve, offsetYViewCurve, offsetZViewCurve;  // and what it looks at
  Curve rotCamCurve;                                           // its roll
  float cutAt = 1;      // the progress at which it leaves the bullet, to await it beside the victim; 1 for never
  float cutTurn = 70;   // degrees round him, from the side of the shot
  float cutOrbit = 0;   // how many of them it still goes round him until the impact
  float cutLift = 0;    // how steeply it looks down on him, or up to him
  float cutMetres = 0;  // from him, through a longer lens; 0 for the usual
  // Awaits it a few steps from him, as a bystander would, and stays there: one sees all of him, and the place.
  bool isWitness = false;
  // The progress in which it waits half way for the bullet to pass.
  float waysideFrom = CameraTrack::kFromStart;
  float waysideUntil = CameraTrack::kFromStart;
  float hoverDis = 0;         // with the bullet so near its goal, the camera stops and only turns
  float bulletRotSpeed = 10;  // degrees in a sixtieth of a second, at one progress a second
  CameraBase::Shake shakeShoot;
  Curve blurCurve;  // by progress; without keys, that of `KillMgr`
  float blurRadius = 3;
  Curve defocusCurve;  // of the world behind the bullet, by progress

  // ---- After the impact
  bool xRay = true;  // it may see through him, where the bullet strikes an organ
  CameraBase::Shake shakeHit;
  Curve bulletSpeedAfterHit;  // by seconds
  float bulletDurationAfterHit = 5;
  float pullDis = 5;             // from the body, at the end
  float pullHeight = 0.5f;       // over the ground, where nothing stands in the way
  float screenBackDuration = 2;  // seconds from the end of the slow motion until the picture is as usual
  bool hasLastShot = true;       // a picture of its own, of how he lies; else this one stays
  float shareAtRest = 0;         // of that one, which he fills in the end; 0 for the usual

  // The one of these templates that does most for such a shot, and preferably shows its pictures in another order than
  // those of `recent`, the last of which comes first. Of several as good, missions that follow one another have
  // different ones. `victim` is null for a thing. Null if there is none.
  static const KillFilm* For(const NpcController* victim, Vec3 shot, std::span<const Ref<SceneObject>> templates,
                             std::span<const std::string> recent, int mission);

  // To see through somebody stays a treat: it comes in two missions of five, and never in two that follow one another.
  static bool IsXRayDue(int mission) { return mission % 5 == 2 || mission % 5 == 4; }

  Vec3 OffsetOfCamera(float progress) const {
    return {offsetXCamCurve.Evaluate(progress), offsetYCamCurve.Evaluate(progress), offsetZCamCurve.Evaluate(progress)};
  }
  Vec3 OffsetOfView(float progress) const {
    return {offsetXViewCurve.Evaluate(progress), offsetYViewCurve.Evaluate(progress),
            offsetZViewCurve.Evaluate(progress)};
  }

  DESCRIBE(KillFilm, (KillPace), order, star, nearest, farthest, openings, waysideFrom, waysideUntil, timeScaleCurve,
           offsetBullet, offsetXCamCurve, offsetYCamCurve, offsetZCamCurve, offsetXViewCurve, offsetYViewCurve,
           offsetZViewCurve, rotCamCurve, cutAt, cutTurn, cutOrbit, cutLift, cutMetres, isWitness, hoverDis,
           bulletRotSpeed, shakeShoot, blurCurve, blurRadius, defocusCurve, xRay, shakeHit, bulletSpeedAfterHit,
           bulletDurationAfterHit, pullDis, pullHeight, screenBackDuration, hasLastShot, shareAtRest)
};
