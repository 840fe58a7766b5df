/*
 * Moves darkPercent between 0 and 1 in routines, while Apply tints the picture by it. Play starts
 * the way to black; End, reached through the interval or the notification, starts the way back.
 * Both stop the running routines first, so two fades never write darkPercent at once.
 */
#include "attic/player/BlackScreen.h"

#include "game/core/notifications/BlackScreenEnd.h"

#include <utility>

void BlackScreen::OnCreate() { EngineNotifications::BlackScreenEnd.Add(this, &BlackScreen::End); }

void BlackScreen::Play(std::function<void()> onBlack, std::function<void()> onEnd, Hold hold) {
  endCallback = std::move(onEnd);
  StopAllRoutines();
  StartRoutine(FadeToBlack(std::move(onBlack), hold));
}

Routine BlackScreen::FadeToBlack(std::function<void()> onBlack, Hold hold) {
  // At the default speed of 0.5 the fade takes two seconds.
  for (float t = 0; t < 1; t += Time().Delta() * speed2Black) {
    darkPercent = Clamp01(curve2Black.Evaluate(t));
    co_await Wait::NextFrame();
  }
  // The loop ends without drawing t = 1, so full black is set here before onBlack runs.
  darkPercent = 1;
  if (onBlack) onBlack();

  if (hold == Hold::ForTheInterval) {
    co_await Wait::Seconds(waitInterval);
    End();
  }
}

void BlackScreen::End() {
  StopAllRoutines();
  StartRoutine(FadeBack());
  // Emptied before the call, so a second End doesn't repeat it and the callback may itself call
  // Play.
  if (endCallback) std::exchange(endCallback, {})();
}

// From as dark as it is: a picture that was never faded out doesn't flash black.
Routine BlackScreen::FadeBack() {
  const float from = darkPercent;
  for (float t = 0; t < 1; t += Time().Delta() * speed2White) {
    darkPercent = from * Clamp01(1 - curve2White.Evaluate(t));
    co_await Wait::NextFrame();
  }
  darkPercent = 0;
}

void BlackScreen::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  material.SetColor("_Color", Lerp(Color::White, Color::Black, darkPercent));
  canvas.Draw(picture, output, material);
}
