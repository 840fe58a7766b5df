#pragma once

#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Ease.h"
#include "game/modes/racing/car/RunningMode.h"
#include "game/player/cameras/CameraBase.h"

class Bend;
class RacingCarCtrl;
class RadialBlur;

// The view from behind the car. Its parent, the rig, keeps up with the car exactly along the road and softly across it.
// It follows late in each frame, where the car is drawn: in steps it would judder against it.
class CameraRacing : public CameraBase {
 public:
  NAMED_MEMBER_ENUM(ShakeLevel, NONE, LEVEL_1, LEVEL_2, LEVEL_3);
  enum class RadialBlurState { OFF, ON };

  struct ShakeParam {
    ShakeLevel shakeLevel = ShakeLevel::NONE;
    Vec3 CameraShakeRotation;  // degrees for each axis
    float ShakeRotationTime = 0.5f;

    DESCRIBE(ShakeParam, (), shakeLevel, CameraShakeRotation, ShakeRotationTime)
  };

  inline static Ref<CameraRacing> Instance;

  // Rates: the greater, the sooner it has caught up.
  float SmoothTimeX = 5;
  float SmoothTimeY = 5;
  float smoothTimeBlur = 0.5f;
  float maxBlurFactor = 0.015f;
  float minBlurFactor = 0;
  std::vector<ShakeParam> shakeParamList;  // the first of a level counts
  // Where it sits on the rig, and how it moves there.
  Ref<SceneObject> t_Default;
  Ref<SceneObject> t_Burst;
  Ref<SceneObject> t_Wreck;
  float t_Duration = 0.5f;
  Ease ease2Normal = kDefaultEase;
  Ease ease2Burst = kDefaultEase;
  Curve fieldOfViewBySpeed{{0, 60}};

  CameraRacing() : CameraBase(CameraType::Racing) {}

  void OnCreate() override;
  void Init(RacingCarCtrl* car);
  void OnStart() override;
  void OnLateFrame() override;

  // Dropped while another shake runs.
  void ShakeRotation(ShakeLevel level);
  // The car comes down: it drops with it.
  void Land();
  void ChangeRadialBlurState(RadialBlurState state);
  void UpdateCameraTrans(RunningMode mode);
  // Both of the above, as that mode has them.
  void ShowRunningMode(RunningMode mode);
  // Stands back, so that all of it is seen as it tumbles.
  void ShowWreck() { MoveTo(*t_Wreck, Ease::OutCubic); }

  // Where a point of the straight road is in its picture.
  Vec3 Shown(Vec3 point) const;

 private:
  void MoveTo(const SceneObject& anchor, Ease ease);
  Quat SwingIn(MissionState state);
  void FollowCar();
  void WatchCar();
  float FieldOfViewOfWinner() const;
  float Drop();
  void FadeBlur();
  void FollowRoad(Vec3 eye);
  Quat AlongRoad(Vec3 eye) const;

  Ref<RacingCarCtrl> targetCar;
  Ref<SceneObject> root;
  Ref<RadialBlur> radialBlur;
  Ref<Bend> bend;
  RadialBlurState blurState = RadialBlurState::OFF;
  float sinceLanding = 60;  // seconds
  float swing = 1;          // how far it still is from its place behind the car, to 0
  // The camera's pose is that of `seat`, turned by `jolt`. Each has its own tweens, so that a shake which ends in the
  // middle of a move leaves nothing askew.
  Ref<SceneObject> seat;
  Ref<SceneObject> jolt;

  DESCRIBE(CameraRacing, (Component), SmoothTimeX, SmoothTimeY, smoothTimeBlur, maxBlurFactor, minBlurFactor,
           shakeParamList, t_Default, t_Burst, t_Wreck, t_Duration, ease2Normal, ease2Burst, fieldOfViewBySpeed)
};
