#pragma once

#include <memory>
#include <span>
#include <vector>

#include "game/mission/drone/GatlingHeat.h"
#include "game/player/cameras/CameraShaker.h"
#include "game/player/pad/UavMode.h"

class AudioClip;
class Camera;
class CameraUavGatling;
class DecalRenderer;
class GatlingMod;
class NpcController;
class UavBase;
struct HitInfo;
struct Ray;
struct RayHit;

// The drone's gun. It fires through the middle of its camera's picture for as long as the HUD's button is held. A shot
// passes through people, and also strikes everybody who stands near a point that it touches.
class UavGatling : public Component {
 public:
  enum class State { Idle, Fire };

  float fireInterval = 0.1f;
  float damage = 300;      // of a direct hit and of the splash
  float bulletRadius = 2;  // of the splash
  float hitForce = 5;      // the splash pushes half as hard
  float panicRadius = 12;  // around each impact
  GatlingHeat heat;
  CameraShakeArgs shakeArgs;     // of a shot
  CameraShakeArgs hitShakeArgs;  // of a hit on the drone
  std::shared_ptr<AudioClip> shootAudio;
  std::shared_ptr<AudioClip> spinUpAudio;
  std::shared_ptr<AudioClip> spinDownAudio;

  Ref<UavBase> curUav;
  Ref<CameraUavGatling> cameraUavGatling;
  Ref<CameraShaker> cameraShaker;  // may be absent
  Ref<SceneObject> modContainer;

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  bool CheckCtrlAble() const;
  // Whether the player has that person in his picture, with nothing of the town before him.
  bool Sees(const SceneObject& person) const;
  // The first shot leaves in the next frame.
  void ChangeState(State state);
  // `value` is that of the zoom bar, 0 to 1.
  void UpdateFov(float value);

 private:
  using HitInfos = std::vector<std::shared_ptr<HitInfo>>;

  void ModeChangedCallback(UavMode mode);
  void ShowView(bool show);
  void LogicFire();
  Vec3 SeenMuzzle(const Camera& eye) const;
  void TurnBarrels(bool turn);
  void TurnToMostTargets();
  bool HasFreeWayTo(const SceneObject& person) const;
  void OnFire();
  HitInfos RecordHits(const Ray& ray, std::span<const RayHit> hits) const;
  std::shared_ptr<HitInfo> RecordSplash(const NpcController& npc, Vec3 impact) const;

  Ref<GatlingMod> gatlingMod;
  Ref<DecalRenderer> bulletHoles;
  State m_State = State::Idle;
  float fireTimer = 0;
  bool barrelsTurn = false;
  float secondsAlone = 0;  // since he has seen a target

  DESCRIBE(UavGatling, (Component), fireInterval, damage, bulletRadius, hitForce, panicRadius, heat, shakeArgs,
           hitShakeArgs, shootAudio, spinUpAudio, spinDownAudio, curUav, cameraUavGatling, cameraShaker, modContainer)
};
