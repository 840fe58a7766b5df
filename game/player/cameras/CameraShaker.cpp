/*
 * Plays one shake at a time, working out the whole offset afresh each frame from the time since it
 * began. `OnShake` stores the arguments and restarts that clock; `Kick` or `Rock` then poses the
 * camera and sets the state back to NONE at the end. A shot moves only `CameraNode`, while an
 * explosion turns this object for pitch and yaw and `CameraNode` for roll.
 */
#include "game/player/cameras/CameraShaker.h"

#include "engine/scene/SceneObject.h"

namespace {

// Over 0 to 1: down to -1, up to 1, and back to 0.
float Zigzag(float share) { return PingPong(4 * share + 3, 2) - 1; }

}  // namespace

void CameraShaker::OnShake(CameraShakeState type, const CameraShakeArgs& args) {
  if (type == CameraShakeState::SHOOTING && state == CameraShakeState::EXPLODE) return;

  const bool isPushedBack = state == CameraShakeState::SHOOTING;
  // The new push goes on from where the view already is, or each shot would jerk it forward first.
  // At 0.05 m of a new 0.2 m, with 0.1 s to get there, it starts 0.025 s in.
  recoilHeadStart = isPushedBack ? args.RecoilTime.x * InverseLerp(0, args.Recoil, recoil) : 0;
  config = args;
  state = type;
  time = 0;
}

void CameraShaker::OnFrame() {
  if (state == CameraShakeState::NONE || !CameraNode) return;
  time += Time().Delta();
  if (state == CameraShakeState::SHOOTING) {
    Kick();
  } else {
    Rock();
  }
}

void CameraShaker::Kick() {
  const auto [riseTime, sinkTime] = config.UptrendTime;
  const float lift = time < riseTime ? config.UptrendStartCurve.Evaluate(time / riseTime)
                                     : config.UptrendBackCurve.Evaluate(Clamp01((time - riseTime) / sinkTime));

  const auto [pushTime, returnTime] = config.RecoilTime;
  const float pushed = time + recoilHeadStart;
  const float push =
      pushed < pushTime ? pushed / pushTime : config.RecoilCurve.Evaluate(Clamp01((pushed - pushTime) / returnTime));
  recoil = config.Recoil * push;

  CameraNode->SetLocalPose({0, 0, -recoil}, Quat::Euler(-config.Uptrend * lift, 0, 0));
  if (time >= riseTime + sinkTime && pushed >= pushTime + returnTime) state = CameraShakeState::NONE;
}

void CameraShaker::Rock() {
  const float swings = config.ExplodeShakePeriod > 0 ? time / config.ExplodeShakePeriod : kInfinity;
  const auto allSwings = static_cast<float>(config.ExplodeShakeCounts);
  Vec3 angles;
  if (swings < allSwings) {
    // Of 4 swings the amplitudes are 1, 0.75, 0.5 and 0.25 of the full one.
    angles = config.ExplodeAmplitude * ((1 - std::floor(swings) / allSwings) * Zigzag(Repeat(swings, 1)));
  } else {
    state = CameraShakeState::NONE;
  }
  Object().SetLocalAngles({angles.x, angles.y, 0});
  CameraNode->SetLocalAngles({0, 0, angles.z});
}
