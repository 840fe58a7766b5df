#include "app/script/marksman/Follower.h"

#include "app/script/ScriptedPlayer.h"
#include "app/script/View.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/core/GameManager.h"
#include "game/player/cameras/CameraTurning.h"

namespace {

constexpr float kThumbSpeed = 1000;  // pixels a second
constexpr int kRegripFrames = 6;
constexpr float kNoticeSeconds = 0.15f;
// Shares of the error that a frame corrects, and adds to the habit once the error is below so many pixels.
constexpr float kCorrected = 0.5f;
constexpr float kLearnt = 0.02f;
constexpr float kLearningPixels = 60;
// He is content with an error of these pixels, or of these metres where somebody fills his scope, and of what the point
// travels in these seconds.
constexpr float kContentPixels = 3;
constexpr float kContentMetres = 0.018f;
constexpr float kContentSeconds = 0.02f;
constexpr int kContentFrames = 6;
constexpr int kFocusFrames = 15;  // that his eye needs after the zoom has changed

const CameraTurning& TurningOf(const Camera& camera) {
  const CameraTurning* const turning = camera.Object().Find<CameraTurning>();
  if (!turning) Fail("this view can't be turned");
  return *turning;
}

float DegreesPerDraggedPixel(const Camera& camera) {
  return TurningOf(camera).Sensitivity() / FingerTouchController::kRate;
}

}  // namespace

Follower::Follower(ScriptedPlayer& player)
    : thumb(
          Hand::NumberOf(Hand::Finger::First), [&player] { player.Frames(1); }, kRegripFrames) {}

void Follower::Follow(const Camera& camera, Vec3 point, Vec2 miss) {
  const float frame = Time().RealDelta();
  const float degreesPerPixel = camera.fieldOfView / static_cast<float>(camera.PixelHeight());
  const Glance now{Time().Now(TimeBase::Real), camera.Object().Forward(), point - camera.Object().Position()};
  error = TurnBetween(LineOfFire(camera), now.sight) + miss * degreesPerPixel;

  Vec2 viewPace;
  if (last && now.time > last->time) {
    const auto seconds = static_cast<float>(now.time - last->time);
    viewPace = TurnBetween(last->view, now.view) / seconds;
    pace = Lerp(pace, TurnBetween(last->sight, now.sight) / seconds, 1 - std::exp(-seconds / kNoticeSeconds));
  }
  last = now;

  const float close = std::max(kContentPixels * degreesPerPixel, Degrees(kContentMetres / Length(now.sight)));
  const bool isContent = Error() < close + kContentSeconds * Length(pace);
  steadyFrames = isContent ? steadyFrames + 1 : std::min(steadyFrames + 1, 0);
  if (std::exchange(fieldOfView, camera.fieldOfView) != camera.fieldOfView) steadyFrames = -kFocusFrames;

  // The view trails the thumb, and he allows for what it has yet to turn.
  const Vec2 lacking = error + (pace - viewPace) / TurningOf(camera).damper;
  habit = Error() < kLearningPixels * degreesPerPixel ? habit + lacking * kLearnt : Vec2();
  Vec2 stroke = (lacking * kCorrected + pace * frame + habit) / DegreesPerDraggedPixel(camera);
  if (GameManager::Instance().YAxis()) stroke.y = -stroke.y;
  const std::int64_t before = Time().FrameCount();
  thumb.Stroke(Normalize(stroke) * std::min(Length(stroke), kThumbSpeed * frame));
  // While the thumb took a new hold, the point has gone on.
  if (Time().FrameCount() > before + 1) steadyFrames = std::min(steadyFrames, 0);
}

void Follower::LetGo() {
  thumb.Lift();
  Forget();
}

void Follower::Forget() {
  last.reset();
  habit = {};
  steadyFrames = std::min(steadyFrames, 0);
}

bool Follower::IsSteady(const Camera& camera) const {
  return camera.fieldOfView == fieldOfView && steadyFrames >= kContentFrames;
}

float Follower::SecondsToTurn(const Camera& camera, float degrees) {
  return degrees / DegreesPerDraggedPixel(camera) / kThumbSpeed;
}
