#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "game/core/MissionState.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/Consequence.h"
#include "game/player/cameras/KillEffects.h"
#include "game/player/cameras/KillFall.h"
#include "game/player/cameras/KillFilm.h"
#include "game/player/cameras/KillFlight.h"
#include "game/player/cameras/KillLens.h"
#include "game/player/cameras/KillPicture.h"
#include "game/player/cameras/KillVictim.h"

struct HitInfo;

// The last bullet of a mission, in slow motion. When the mission goes from Sniping to KillCam it all but stops the
// world, rides with the bullet into the victim (`KillFlight`), passes the mission, and follows his fall (`KillFall`).
// It runs on real time, and only once. Which film it shows depends on the shot.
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
  // In the midst of play, for a shot that may win the mission by what comes of it (see `Consequence`): films its
  // flight, calls `strike` with the place where one sees it strike, and shows the rest. False if it is no such shot.
  bool ShowConsequence(const HitInfo& hit, std::function<void(Vec3)> strike);
  // Such a shot, if it shows one just now, has won the mission by that deed: `then` follows once one has seen how.
  // False if there is nothing more to see.
  bool ShowDeed(const WatchedDeed& deed, std::function<void()> then);
  // If what it shows just now is such a shot, it ends, and tells from where the next camera should go on.
  std::optional<Vec3> HandOver();
  // Plays `shakeShoot` or `shakeHit` on a camera that stands still; the ride has jolts of its own.
  using CameraBase::DoShake;
  void DoShake(ShakeType kind, std::function<void()> complete = {}) {
    DoShake(kind == ShakeType::Hit ? shakeHit : shakeShoot, std::move(complete));
  }

  // The victim has hit the ground.
  void FeelLanding();

  const SceneObject* Bullet() const { return bullet.Get(); }

 private:
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  void ShowLastShot();
  void ChooseFilm(const HitInfo& hit, Vec3 eye);
  void Begin(const KillFlight::Aim& aim);
  void ShowNothing();
  void Fly(float seconds);
  void OpenFlesh();
  void WoundWhomItHasPassed();
  void Strike();
  void PassMission();
  void FollowFall(float seconds);
  bool LeaveToWreck();
  void FollowConsequence(float seconds);
  void End();

  Ref<SceneObject> bullet;
  std::optional<KillLens> lens;
  std::optional<KillPicture> picture;
  // From the shot on.
  std::optional<KillVictim> victim;
  std::vector<Ref<NpcController>> beforeVictim;  // whom it goes through on its way to him
  std::optional<KillFlight> flight;
  std::optional<KillEffects> effects;
  std::optional<KillFall> fall;            // from the hit on
  std::optional<Consequence> consequence;  // in the midst of play
  std::function<void()> afterDeed;

  DESCRIBE(CameraKill, (Component, KillFilm))
};
