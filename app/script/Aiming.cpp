#include "app/script/Aiming.h"

#include <stdexcept>

#include "app/script/Thumb.h"
#include "app/script/View.h"
#include "app/script/marksman/Spot.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr int kMostFrames = 900;
constexpr int kSettlingFrames = 12;
constexpr int kSteadyFrames = 3;
constexpr float kCloseEnoughMetres = 0.03f;
constexpr float kTrialStroke = 0.04f;  // of the screen's height
// Shares of the error that a frame corrects at once, and adds to its idea of the target's own movement.
constexpr float kCorrection = 0.3f;
constexpr float kLearning = 0.04f;
constexpr float kNearDegrees = 0.5f;

// Degrees for a pixel of each axis, at the least: through a scope the first pixels of a stroke count for less. The
// stroke leads towards the target, and so away from the limits of the view.
Vec2 TrySensitivity(Thumb& thumb, const Ref<Camera>& camera, Vec2 error) {
  constexpr float kLeastDegrees = 1e-3f;
  const Vec2 stroke = Vec2{Sign(error.x), Sign(error.y)} * (kTrialStroke * thumb.ScreenHeight());
  const Vec3 before = camera->Object().Forward();
  for (int i = 0; i < kSettlingFrames; ++i) thumb.Stroke(i < kSteadyFrames ? stroke / kSteadyFrames : Vec2());
  const Vec2 turn = TurnBetween(before, camera->Object().Forward());
  if (camera->IsRunning() && (std::abs(turn.x) < kLeastDegrees || std::abs(turn.y) < kLeastDegrees)) {
    throw std::runtime_error("dragging doesn't turn the view");
  }
  return turn / stroke;
}

void Follow(const Spot& spot, Thumb& thumb) {
  const Ref<Camera> camera = CameraThatSees(spot.anchor->layer);
  if (!camera) throw std::runtime_error("no camera sees it");
  const auto toTarget = [&] { return spot.Position() - camera->Object().Position(); };
  const auto error = [&] { return TurnBetween(LineOfFire(*camera), toTarget()); };
  const Vec2 sensitivity = TrySensitivity(thumb, camera, error());

  Vec2 drift;
  for (int frame = 0, steady = 0; steady < kSteadyFrames && camera->IsRunning(); ++frame) {
    if (frame == kMostFrames) throw std::runtime_error(Format("the view stays {0:f2} degrees off", Length(error())));
    drift = Length(error()) < kNearDegrees ? drift + error() * kLearning : Vec2();
    thumb.Stroke((error() * kCorrection + drift) / sensitivity);
    steady = Radians(Length(error())) * Length(toTarget()) < kCloseEnoughMetres ? steady + 1 : 0;
  }
}

}  // namespace

// The finger's lifting reaches the game with the next command, so that a shot follows without a frame's delay.
void AimByDragging(const Spot& spot, std::int64_t finger, const std::function<void()>& passFrame) {
  Thumb thumb(finger, passFrame);
  Follow(spot, thumb);
}
