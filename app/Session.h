#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "app/Options.h"
#include "app/Recording.h"
#include "engine/platform/Display.h"
#include "engine/platform/PlatformEvents.h"
#include "game/flow/Game.h"

// One run of the game on its display, frame by frame.
class Session : public Tracked {
 public:
  static constexpr const char* kTitle = "Marchbank and Daughter";

  // Throws when there is no way to draw, or the game doesn't boot.
  explicit Session(const Options& options);

  // False once the player has closed the game. A script that plays off-screen gets its frames as fast as they can be
  // made, and no pictures.
  bool Frame();
  // The next frame, drawn in any case; `inspect` runs when its picture is complete.
  bool DrawnFrame(const std::function<void()>& inspect);
  // As when the player turns to another application and comes back so much later; nobody has to wait for it.
  void SpendInBackground(double seconds);

  // Whether the preferences are this run's own, and no player's.
  bool IsFresh() const { return fresh; }

 private:
  bool Frame(Picture picture);
  void WaitForTurn();

  const bool offscreen;
  const double offscreenFrameSeconds;
  const bool hurried;
  const bool repeatable;
  const bool fresh;
  std::unique_ptr<Display> display;
  Game game;
  PlatformEvents events;
  std::function<void()> inspectPicture;
  std::optional<Recording> recording;
  double lastFrameAt = SecondsSinceBoot();
  double skippedSeconds = 0;  // the next frame lasts longer by these
};
