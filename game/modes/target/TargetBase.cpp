/*
 * Moves one board through its life: it rises, stands, then lies down or flies off, and ends.
 * OnFrame turns it a little each frame and passes on the states that last a fixed time, while
 * Reveal lasts until the owner hides the board or a shot hits it. Every step goes through
 * ChangeState, which also starts and stops the slide. The owner learns of hits and of the end
 * through the course's callbacks.
 */
#include "game/modes/target/TargetBase.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/tween/TweenAnimation.h"
#include "game/core/AudioManager.h"
#include "game/effects/EffectManager.h"

namespace {

constexpr float kRiseSeconds = 0.5f;
constexpr float kFallSeconds = 1;
// The share of what is left of the turn that a second takes.
constexpr float kRiseRate = 2.5f;
constexpr float kHideRate = 5.5f;
constexpr float kKnockedRate = 8;

// The size, as a share, of a board that lies; its colliders want some.
constexpr float kFlat = 0.001f;

// The sign in the middle, to the outer edge of its dark ring.
constexpr Vec3 kBullsEye{0, 1, 0};
constexpr float kBullsEyeRadius = 0.115f;

constexpr float kKnockDelay = 0.15f;
constexpr float kWholeBoardBursts = 1.7f;  // times the usual splinters
constexpr float kSplinterSeconds = 2;

std::string_view SplintersOf(BoardColor color) {
  switch (color) {
    case BoardColor::Gray: return "190";
    case BoardColor::Green: return "191";
    case BoardColor::Red: return "192";
  }
  return {};
}

}  // namespace

void TargetBase::Init(Course newCourse) {
  course = std::move(newCourse);
  // At a rate of 0 this turns nothing; it only gives the board the size that fits the tilt it
  // already has, before the first frame.
  TipTowards(kLyingDegrees, 0);
  ChangeState(State::Enter);
}

void TargetBase::OnFrame() {
  switch (curState) {
    case State::Enter: TipTowards(0, kRiseRate); return GoOnAfter(kRiseSeconds, State::Reveal);
    case State::Reveal: return TipTowards(0, kRiseRate);
    case State::Hide: TipTowards(kLyingDegrees, kHideRate); return GoOnAfter(kFallSeconds, State::End);
    case State::Hited: FlyOff(); return GoOnAfter(kFallSeconds, State::End);
    case State::None:
    case State::End: return;
  }
}

void TargetBase::ChangeState(State state) {
  // End is final, so endCallback runs once, and a board that was hit goes on flying when its wave
  // is hidden.
  if (curState == State::End || curState == state || (curState == State::Hited && state == State::Hide)) return;
  curState = state;
  timer = 0;
  if (state == State::Reveal) Slide();
  // The slide must not go on moving a board that lies down or that FlyOff moves itself.
  if ((state == State::Hide || state == State::Hited) && tweenAnim) tweenAnim->Pause();
  // This comes last because the callback may destroy the board.
  if (state == State::End && course.endCallback) course.endCallback();
}

void TargetBase::OnHit(const Blow& blow) {
  if (curState != State::Reveal) return;
  const bool bullsEye = IsBullsEye(blow.point);
  After(Wait::Seconds(kKnockDelay), [] { AudioManager::Instance().PlaySound(GameSound::HitTarget); });
  EffectManager::Instance().PlayEffect(SplintersOf(type), nullptr, blow.point,
                                       Quat::LookRotation(blow.direction).EulerAngles(),
                                       bullsEye ? kWholeBoardBursts : 1, kSplinterSeconds);
  // The state changes before the owner is told, so IsUp is already false for this board when the
  // owner looks for those that still stand.
  ChangeState(State::Hited);
  if (course.hitedCallback) course.hitedCallback(*this, bullsEye);
}

bool TargetBase::IsBullsEye(Vec3 point) const {
  // Depth along x doesn't count. A hit 0.1 above the middle and 0.05 aside is 0.112 away and
  // counts; 0.06 aside makes 0.117 and doesn't.
  const Vec3 off = Object().ToLocal(point) - kBullsEye;
  return std::hypot(off.y, off.z) <= kBullsEyeRadius;
}

Collider* TargetBase::CurCollider() const { return Object().Find<Collider>(); }

void TargetBase::TipTowards(float degrees, float rate) const {
  // Takes a share of what is left, so the turn slows towards its end: a frame of 0.02 s at a rate
  // of 2.5 takes 5 percent. The limit of 1 keeps a long frame from overshooting.
  const float share = std::min(Time().Delta() * rate, 1.f);
  const Quat tilt = Slerp(Object().LocalRotation(), Quat::Euler({0, 0, degrees}), share);
  Object().SetLocalRotation(tilt);
  // It shrinks as it lies down: so it keeps behind its ledge, and is gone once it is flat.
  const float upright = (tilt * Vec3::Up).y;
  const float size = std::max(upright * upright, kFlat);
  Object().SetLocalScale({size, size, 1});
}

void TargetBase::FlyOff() const {
  constexpr Vec3 kThrow{2.5f, 5, 0};  // metres a second
  constexpr float kGravity = 9.8f;
  constexpr float kSpin = -540;  // degrees a second
  constexpr Vec3 kMiddle{0, 1, 0};
  constexpr float kVanishing = 0.75f;  // the share of its flight after which it shrinks

  const float seconds = Time().Delta();
  TipTowards(-kLyingDegrees, kKnockedRate);
  // Replaces the size that TipTowards has just set, so it must come after it. The board is full
  // size until 0.75 s; at 0.9 s, 0.1 / 0.25 leaves 0.4.
  Object().SetLocalScale(Vec3::One * std::clamp((1 - timer / kFallSeconds) / (1 - kVanishing), kFlat, 1.f));
  Object().SetLocalPosition(Object().LocalPosition() + (kThrow - Vec3::Up * (kGravity * timer)) * seconds);
  if (!model) return;
  const Quat turn = Quat::Euler({0, 0, kSpin * seconds});
  model->SetLocalPosition(kMiddle + turn * (model->LocalPosition() - kMiddle));
  model->SetLocalRotation(turn * model->LocalRotation());
}

void TargetBase::GoOnAfter(float seconds, State next) {
  timer += Time().Delta();
  if (timer >= seconds) ChangeState(next);
}

void TargetBase::Slide() const {
  if (course.slideSeconds <= 0 || !tweenAnim) return;
  tweenAnim->duration = course.slideSeconds;
  tweenAnim->endValue = {0, 0, -Object().LocalPosition().z};
  tweenAnim->Build();
  tweenAnim->Play();
}
