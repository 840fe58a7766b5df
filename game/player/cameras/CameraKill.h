#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/tween/Shake.h"
#include "game/core/MissionState.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/CameraTrack.h"
#include "game/player/cameras/Framing.h"
#include "game/player/cameras/KillFilm.h"
#include "game/player/cameras/LastShot.h"

class EffectController;
class Light;
class NpcController;
class ParticleSystem;
class PostEffect_BSC;
class PostEffect_Bokeh;
class PostEffect_RadialBlur;
class XRayEnding;
struct HitInfo;

// The last bullet of a mission, in slow motion. When the mission goes from Sniping to KillCam it all but stops the
// world, rides with the bullet into the victim, passes the mission, and rises to look down on the body. It runs on
// real time, and only once. Which film it shows depends on the shot. The farther the wound is from the head, the
// farther off the camera ends.
class CameraKill : public CameraBase, public KillFilm {
 public:
  inline static Ref<CameraKill> Instance;

  enum class ShakeType { Shoot, Hit };

  float pace = 1;  // of the whole film; 0 for none

  CameraKill() : CameraBase(CameraType::Kill) {}

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  // Films that hit, for a shot that was aimed from `eye`. Without a hit on a person it passes the mission at once.
  void Show(std::shared_ptr<HitInfo> hit, Vec3 eye, Vec3 muzzle);
  // Plays `shakeShoot` or `shakeHit` on a camera that stands still; the ride has jolts of its own.
  using CameraBase::DoShake;
  void DoShake(ShakeType kind, std::function<void()> complete = {}) {
    DoShake(kind == ShakeType::Hit ? shakeHit : shakeShoot, std::move(complete));
  }

  // The victim has hit the ground.
  void FeelLanding();

  const SceneObject* Bullet() const { return bulletTrans.Get(); }

 private:
  enum class Stage { Idle, Flight, Aftermath };

  struct Belonging {
    Ref<SceneObject> thing;
    int usualLayer = 0;
  };

  // The progress in which the picture turns from the bullet to the victim.
  static constexpr float kFramingFrom = 0.6f;
  static constexpr float kFramedFrom = 0.78f;

  // CameraKill.cpp
  void ChooseFilm(const HitInfo& hit, Vec3 eye);
  void BeginFilm();
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  void ShowCamera();
  void ShrinkFlash();
  void StartCam();
  void FindWayThroughLimb();
  void Fly(float seconds);
  float FlightPace(float seconds);
  float PassingPace(float seconds) const;
  void Strike();
  void ChanagePass();
  void BackAway(float seconds);
  bool HasComeToRest();
  bool IsDriving() const;
  bool LeaveToWreck();
  void GoRoundWound(float seconds);
  void LookForBody();
  bool IsGoingDown() const;
  bool BeginLastShot(Tableau::Seen seen);
  void EndLastShot();
  int LikenessFrom(Vec3 place, Framing::Subject body) const;
  void CutTo(Vec3 place);
  bool IsHiddenOnTheWay(float pulledBack) const;
  void FallAlong();
  void ChooseDrift();
  Vec3 PlaceAround(float degrees) const;
  void FlyOn(float seconds);
  bool IsFrozen() const;
  void ReturnToPace(float seconds);
  void SetVictimSpeed(float speed) const;

  // CameraKillFraming.cpp
  std::vector<Framing::Ball> CloseUp() const;
  void Dive(float seconds);
  void LookInto(std::vector<Framing::Ball>& subject) const;
  std::vector<Framing::Ball> WholeBody() const;
  std::vector<Framing::Ball> BodyAsItWillLie() const;
  Vec3 PlaceToWatchFall() const;
  float CloseUpScale(float authoredMetres) const;
  void FilmFlight(float seconds);
  void FilmFall(Vec3 place, float pulledBack, float seconds);
  float LensForCompany() const;
  void Film(Vec3 place, float roll, float seconds);
  void SetLens(float degrees);

  // CameraKillPicture.cpp
  void InitPicture();
  void Jolt(const Shake& shake);
  static void DrawOn(int layer, const NpcController& person);
  void ChooseBelongings();
  bool HidesCloseUp(const SceneObject& thing) const;
  void ChooseForeground();
  void SetCloseUp(bool on);
  void PutAsideBelongings();
  void ClearTheWay() const;
  void ClearTheSet() const;
  void FindOthers();
  void GrowBullet() const;
  void DoBlur();
  void DoBSC();
  void FocusOnVictim();
  void RippleAir();
  Routine SoakClothes() const;
  void ResetCameraCullMask();
  EffectController* PlayEffect(std::string_view id, SceneObject* parent, Vec3 position, Vec3 angles, float scale,
                               float liveTime);
  void PlayTrail();
  void ShowBulletThroughBody() const;
  void PlayImpact();
  void PlayExit();
  void PlayAtBullet(std::string_view id, Vec3 place);
  void KeepEffectsAtPace() const;

  Stage stage = Stage::Idle;
  bool isSlowMotion = false;
  float timerTotal = 0;
  float secondsFlown = 0;
  bool isHurried = false;
  float timerAfterHit = 0;
  float timerFalling = -1;         // since the world began to move again
  float timerAfterSlowMotion = 0;  // in game time
  float process = 0;
  float cameraProcess = 0;  // stays behind once the camera hovers

  std::shared_ptr<HitInfo> hitInfo;
  Ref<NpcController> npcHited;
  bool isCloseUp = false;                   // he is drawn over the blurred world
  std::vector<Belonging> belongings;        // and these with him
  std::vector<Ref<NpcController>> heap;     // the dead on whom he will lie
  std::vector<Ref<NpcController>> company;  // the living about him
  Ref<SceneObject> fleshWound;              // under the X-ray, the hit point is on the skeleton instead
  Ref<XRayEnding> xRay;                     // absent for a plain ending
  std::optional<BulletRoute> route;
  std::optional<CameraTrack> track;
  std::optional<LastShot> lastShot;  // from the moment in which he lands
  bool hasGoneDown = false;
  float usualFieldOfView = 0;
  float dive = 0;  // 1 while the open body fills the picture, without his head
  Vec3 hipsFollowed;
  Vec3 lastHead;
  Vec3 lastShoulder;
  float secondsStill = 0;
  float leash = 2.5f;          // metres that he may fall or roll before the camera comes along
  float nextLook = 0;          // seconds after the slow motion
  bool isSwimmer = false;      // already as the bullet strikes
  std::optional<Vec3> sunkAt;  // where he has gone under
  Vec3 viewPoint;
  Vec3 killPoint;   // the camera's place at the impact
  Vec3 restPoint;   // and when it has backed away
  float drift = 0;  // degrees a second round him, at the end
  float driftWanted = 0;
  float flownOn = 0;     // metres since the impact
  float bulletRoom = 0;  // and from there to the wall behind the victim

  Ref<SceneObject> bulletTrans;
  Ref<Camera> cameraFocus;   // draws him sharply into the blurred world, and his shadow
  Ref<Camera> cameraAssist;  // draws the bullet, and in the close-up him too, over all
  Ref<Light> keyLight;       // and lifts them out of the dark
  Ref<PostEffect_RadialBlur> radialBlur;
  Ref<PostEffect_BSC> bsc;
  Ref<PostEffect_Bokeh> lens;
  Ref<EffectController> bulletTrailEffect;
  std::vector<Ref<ParticleSystem>> particles;
  std::vector<Ref<ParticleSystem>> earlierEffects;  // a blast that stood still would fill the background
  std::optional<::Shake> jolt;
  float joltSeconds = 0;
  float joltAge = 0;

  DESCRIBE(CameraKill, (Component, KillFilm))
};
