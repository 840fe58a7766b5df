/*
 * Turns the mouse into the callbacks of a touch.
 */
#include "attic/player/MouseTouchController.h"

#include "engine/input/InputState.h"
#include "engine/ui/stage/Stage.h"

void MouseTouchController::OnFrame() {
  const Mouse& mouse = Input().MouseState();
  // Over the UI both presses and the wheel are ignored, but a drag already begun goes on there
  // until its release.
  if (!mousePressStatus && Ui().ObjectAt(Ui().TouchToRoot(mouse.position))) return;

  if (mouse.pressed) {
    mousePressStatus = true;
    if (callbacks.begin) callbacks.begin();
  }
  if (mouse.released) {
    mousePressStatus = false;
    if (callbacks.end) callbacks.end();
  }
  // A drag of 30 pixels is reported as 3.
  if (mousePressStatus && callbacks.move) callbacks.move(mouse.delta * kUnitsPerPixel);
  if (callbacks.scale) callbacks.scale(mouse.wheel * kUnitsPerNotch);
}
