/*
 * Takes events from SDL's queue until it is empty or the game quits, and looks at each one twice:
 * ReportInput passes it on as input, with positions in pixels from the bottom left, and StateAfter
 * decides whether it changes the platform's state. SetState alone changes that state, and it tells
 * the engine only when running starts or stops.
 */
#include "engine/platform/PlatformEvents.h"

#include <SDL.h>

#include <cstdlib>
#include <ctime>

#include "engine/Engine.h"
#include "engine/input/InputState.h"
#include "engine/platform/Display.h"

namespace {

Key After(Key first, int steps) { return static_cast<Key>(static_cast<int>(first) + steps); }

// By their place on the keyboard, whatever its layout.
std::optional<Key> KeyAt(SDL_Scancode code) {
  // SDL numbers the letters in a row, and the digits 1 to 9 as well, but puts 0 after 9, so 0
  // needs a case of its own. `Key` must keep the same runs: D is three codes after A and gives the
  // third key after Key::A.
  if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) return After(Key::A, code - SDL_SCANCODE_A);
  if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9) return After(Key::Digit1, code - SDL_SCANCODE_1);
  switch (code) {
    case SDL_SCANCODE_0: return Key::Digit0;
    case SDL_SCANCODE_SPACE: return Key::Space;
    case SDL_SCANCODE_ESCAPE:
    case SDL_SCANCODE_AC_BACK: return Key::Escape;
    case SDL_SCANCODE_RETURN: return Key::Enter;
    case SDL_SCANCODE_BACKSPACE: return Key::Backspace;
    case SDL_SCANCODE_TAB: return Key::Tab;
    case SDL_SCANCODE_LEFT: return Key::Left;
    case SDL_SCANCODE_RIGHT: return Key::Right;
    case SDL_SCANCODE_UP: return Key::Up;
    case SDL_SCANCODE_DOWN: return Key::Down;
    default: return std::nullopt;
  }
}

Vec2 PixelOf(const SDL_TouchFingerEvent& finger, const Display& display) {
  // SDL gives fingers as shares of the window, from the top: in 1000 pixels of height, a y of 0.25
  // becomes 750.
  return {finger.x * static_cast<float>(display.Width()), (1 - finger.y) * static_cast<float>(display.Height())};
}

Vec2 PixelOf(int x, int y, const Display& display) {
  // The mouse comes in window units: with two pixels to a unit and a height of 1440, a y of 100
  // becomes 1440 - 200 = 1240.
  const Vec2 fromTop = Vec2{static_cast<float>(x), static_cast<float>(y)} * display.PixelsPerPoint();
  return {fromTop.x, static_cast<float>(display.Height()) - fromTop.y};
}

void ReportInput(const SDL_Event& event, Display& display) {
  switch (event.type) {
    case SDL_FINGERDOWN: return Input().FingerDown(event.tfinger.fingerId, PixelOf(event.tfinger, display));
    case SDL_FINGERMOTION: return Input().FingerMove(event.tfinger.fingerId, PixelOf(event.tfinger, display));
    case SDL_FINGERUP: return Input().FingerUp(event.tfinger.fingerId, PixelOf(event.tfinger, display));
    case SDL_MOUSEMOTION: return Input().MouseMove(PixelOf(event.motion.x, event.motion.y, display));
    case SDL_MOUSEWHEEL: return Input().MouseWheel(event.wheel.preciseY);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      // The position goes first, so that the press or release happens where this event says, even
      // if no motion came before it.
      Input().MouseMove(PixelOf(event.button.x, event.button.y, display));
      return Input().MouseButton(event.type == SDL_MOUSEBUTTONDOWN);
    case SDL_TEXTINPUT: return Input().TypeText(event.text.text);
    case SDL_KEYDOWN:
      // The system repeats a key that is held down. Here it counts as one press, held until its
      // release.
      if (event.key.repeat) return;
      if (event.key.keysym.scancode == SDL_SCANCODE_F11) display.SetFullscreen(!display.IsFullscreen());
      if (const std::optional<Key> key = KeyAt(event.key.keysym.scancode)) {
        Input().KeyDown(*key);
        Input().HoldKey(*key, true);
      }
      return;
    case SDL_KEYUP:
      if (const std::optional<Key> key = KeyAt(event.key.keysym.scancode)) Input().HoldKey(*key, false);
      return;
    default: return;
  }
}

// None means that the event leaves the state alone. Losing the focus does, while gaining it counts
// as being shown again.
std::optional<PlatformState> StateAfter(const SDL_Event& event) {
  const bool ofWindow = event.type == SDL_WINDOWEVENT;
  if (event.type == SDL_QUIT || event.type == SDL_APP_TERMINATING) return PlatformState::Quitting;
  if (event.type == SDL_APP_WILLENTERBACKGROUND || (ofWindow && event.window.event == SDL_WINDOWEVENT_MINIMIZED)) {
    return PlatformState::InBackground;
  }
  const bool shownAgain =
      ofWindow && (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_MAXIMIZED ||
                   event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
  if (event.type == SDL_APP_DIDENTERFOREGROUND || shownAgain) return PlatformState::Running;
  return std::nullopt;
}

}  // namespace

PlatformEvents::PlatformEvents(Display& display, Engine& engine) : display(display), engine(engine) {
  // The input makes a finger of the mouse itself; SDL must not do the reverse.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
}

PlatformState PlatformEvents::Poll() {
  // Once the game is quitting no more events are taken, so a window event still in the queue can't
  // set it running again.
  for (SDL_Event event; state != PlatformState::Quitting && SDL_PollEvent(&event) != 0;) {
    ReportInput(event, display);
    SetState(StateAfter(event).value_or(state));
  }
  return state;
}

// Quitting is a pause that never ends: whatever saves on a pause saves then too.
void PlatformEvents::SetState(PlatformState next) {
  const bool wasRunning = std::exchange(state, next) == PlatformState::Running;
  // Only a step into or out of Running counts: from InBackground to Quitting the engine hears
  // nothing, as it was already told to pause.
  if (wasRunning != (next == PlatformState::Running)) engine.SetPaused(wasRunning);
}

bool HasDesktop() {
  // A variable that is set but empty counts as not set.
  const auto isSet = [](const char* name) { return std::getenv(name) && *std::getenv(name) != '\0'; };
  return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

void ShowFatalMessage(const char* title, const char* message) {
  // It names no parent window, so it doesn't depend on one having been opened.
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title, message, nullptr);
}

double SecondsSinceBoot() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}
