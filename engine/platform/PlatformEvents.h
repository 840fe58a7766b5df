#pragma once

class Display;
class Engine;

enum class PlatformState { Running, InBackground, Quitting };

// Hands what the operating system reports to the engine: fingers, mouse, keys, and the loss of the screen.
class PlatformEvents {
 public:
  PlatformEvents(Display& display, Engine& engine);

  PlatformState Poll();
  // What a report of the system leads to; a scripted player calls it in the system's place.
  void SetState(PlatformState next);

 private:
  Display& display;
  Engine& engine;
  PlatformState state = PlatformState::Running;
};

// Whether the user has a desktop on which a window could open.
bool HasDesktop();
// Tells the player in a box of the system's own, for when the game can't.
void ShowFatalMessage(const char* title, const char* message);
// Seconds on a clock that never jumps, and that goes on while the device sleeps.
double SecondsSinceBoot();
