#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Enum.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

NAMED_ENUM(CameraShakeState, NONE, SHOOTING, EXPLODE);

// One shake, authored on whatever causes it. Degrees, metres and seconds; the curves run over 0 to 1.
struct CameraShakeArgs {
  CameraShakeState Type = CameraShakeState::NONE;

  // A shot lifts the view and pushes it back. Times are (there, back).
  float Uptrend = 0;
  float Recoil = 0;
  Vec2 UptrendTime;
  Curve UptrendStartCurve;
  Curve UptrendBackCurve;
  Vec2 RecoilTime;
  Curve RecoilCurve;

  // An explosion rocks it, weaker each time.
  Vec3 ExplodeAmplitude;
  float ExplodeShakePeriod = 0;
  int ExplodeShakeCounts = 0;

  DESCRIBE(CameraShakeArgs, (), Type, Uptrend, Recoil, UptrendTime, UptrendStartCurve, UptrendBackCurve, RecoilTime,
           RecoilCurve, ExplodeAmplitude, ExplodeShakePeriod, ExplodeShakeCounts)
};

// Shakes a camera with each shot of a machine gun, or with an explosion. An explosion replaces any other shake, and
// shots don't disturb it.
class CameraShaker : public Component {
 public:
  inline static Ref<CameraShaker> Instance;

  Ref<SceneObject> CameraNode;  // below this object

  void OnCreate() override { Instance = this; }
  void OnFrame() override;

  void OnShake(const CameraShakeArgs& args) { OnShake(args.Type, args); }
  void OnShake(CameraShakeState type, const CameraShakeArgs& args);

 private:
  void Kick();
  void Rock();

  CameraShakeArgs config;
  CameraShakeState state = CameraShakeState::NONE;
  float time = 0;
  float recoilHeadStart = 0;  // seconds of the push that an earlier shot has done already
  float recoil = 0;           // metres

  DESCRIBE(CameraShaker, (Component), CameraNode)
};
