#include "app/script/Aiming.h"

#include <stdexcept>

#include "engine/input/InputState.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/SightCtrl.h"

namespace {

constexpr int kMostFrames = 900;
constexpr int kSettlingFrames = 12;
constexpr int kSteadyFrames = 3;
constexpr float kCloseEnoughMetres = 0.03f;
// Shares of the screen: where the finger comes down, clear of a HUD's buttons; how far it strays; its trial stroke.
constexpr Vec2 kHome{0.42f, 0.55f};
constexpr float kReach = 0.25f;
constexpr float kTrialStroke = 0.04f;
// Shares of the error that a frame corrects at once, and adds to its idea of the target's own movement.
constexpr float kCorrection = 0.45f;
constexpr float kLearning = 0.06f;
constexpr float kNearDegrees = 0.5f;

// The first that shows the target's layer on the screen.
Ref<Camera> CameraThatSees(const SceneObject& target) {
  Camera* first = nullptr;
  for (Camera* const camera : Rendering().Cameras()) {
    const bool sees = !camera->targetTexture && !camera->orthographic && camera->cullingMask.Has(target.layer);
    if (sees && (!first || camera->depth < first->depth)) first = camera;
  }
  if (!first) throw std::runtime_error("no camera sees it");
  return first;
}

// Where a shot would go: through the screen's centre, or through the reticle's mark for distance and wind.
Vec3 LineOfFire(const Camera& camera) {
  const Ref<PlayerController> player = PlayerController::Instance;
  const bool hasSight = player && player->sightCtrl && player->playerCamera.Get() == &camera;
  const Vec2 offset = hasSight ? player->sightCtrl->GetShootOffset() : Vec2();
  return camera.ScreenPointToRay(camera.ScreenCenter() + offset).direction;
}

// Degrees to the right and up.
Vec2 Bearing(Vec3 direction) {
  return {Degrees(std::atan2(direction.x, direction.z)), Degrees(std::atan2(direction.y, Length(Flat(direction))))};
}

Vec2 TurnBetween(Vec3 from, Vec3 to) {
  return {DeltaAngle(Bearing(from).x, Bearing(to).x), Bearing(to).y - Bearing(from).y};
}

// A finger that is lifted and put down anew whenever it has run out of room.
class Thumb {
 public:
  Thumb(std::int64_t finger, const std::function<void()>& passFrame) : finger(finger), passFrame(passFrame) { Press(); }
  ~Thumb() { Input().FingerUp(finger, position); }

  float ScreenHeight() const { return screen.y; }

  void Stroke(Vec2 pixels) {
    const float reach = kReach * screen.y;
    if (Distance(position, screen * kHome) >= reach) {
      Input().FingerUp(finger, position);
      passFrame();
      Press();
    }
    position += Length(pixels) > reach / 2 ? Normalize(pixels) * (reach / 2) : pixels;
    Input().FingerMove(finger, position);
    passFrame();
  }

 private:
  void Press() {
    position = screen * kHome;
    Input().FingerDown(finger, position);
    passFrame();
  }

  const std::int64_t finger;
  const std::function<void()>& passFrame;
  const Vec2 screen{static_cast<float>(Rendering().ScreenWidth()), static_cast<float>(Rendering().ScreenHeight())};
  Vec2 position;
};

// Degrees for a pixel of each axis. The stroke leads towards the target, and so away from the limits of the view.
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

void Follow(const Ref<SceneObject>& target, Thumb& thumb) {
  const Ref<Camera> camera = CameraThatSees(*target);
  const auto toTarget = [&] { return target->Position() - camera->Object().Position(); };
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
void AimByDragging(SceneObject& target, std::int64_t finger, const std::function<void()>& passFrame) {
  const Ref followed = &target;
  Thumb thumb(finger, passFrame);
  Follow(followed, thumb);
}
