/*
 * Turns strokes of any direction into the drags of one finger, which is lifted and set down afresh
 * at its home when it has strayed too far.
 */
#include "app/script/Thumb.h"

#include <utility>

#include "engine/input/InputState.h"
#include "engine/render/RenderWorld.h"

namespace {

// Shares of the screen: where it comes down, clear of a HUD's buttons, and how far it strays.
constexpr Vec2 kThumbHome{0.42f, 0.55f};
constexpr float kThumbReach = 0.25f;

}  // namespace

Thumb::Thumb(std::int64_t finger, std::function<void()> passFrame, int framesInAir)
    : finger(finger),
      passFrame(std::move(passFrame)),
      framesInAir(framesInAir),
      screen(static_cast<float>(Rendering().ScreenWidth()), static_cast<float>(Rendering().ScreenHeight())) {}

void Thumb::Stroke(Vec2 pixels) {
  const float reach = kThumbReach * screen.y;
  // Checked before the stroke is added. At a height of 1000 the reach is 250 and a stroke is cut
  // to 125, so the thumb stays within 375 of its home.
  if (isDown && Distance(position, screen * kThumbHome) >= reach) {
    Lift();
    for (int frame = 0; frame < framesInAir; ++frame) passFrame();
  }
  if (!std::exchange(isDown, true)) {
    position = screen * kThumbHome;
    Input().FingerDown(finger, position);
    passFrame();
  }
  position += Length(pixels) > reach / 2 ? Normalize(pixels) * (reach / 2) : pixels;
  Input().FingerMove(finger, position);
  passFrame();
}

void Thumb::Lift() {
  // Does nothing when the thumb is up already, and lets no frame pass itself.
  if (std::exchange(isDown, false)) Input().FingerUp(finger, position);
}
