#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Service.h"
#include "engine/base/Vector.h"
#include "engine/input/Key.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

// Positions are pixels from the screen's bottom left corner.
struct Touch {
  int id = 0;  // the lowest that was free when the finger came down
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;
  Vec2 delta;  // since the last frame

  bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Canceled; }
};

struct Mouse {
  Vec2 position;
  Vec2 delta;             // pixels since the last frame, y up
  float wheel = 0;        // notches since the last frame, away from the player
  bool held = false;      // the primary button
  bool pressed = false;   // in this frame
  bool released = false;  // in this frame
};

// What fingers, mouse and keys do in this frame. While its primary button is held the mouse is a finger too, so nothing
// else needs to tell the two apart. No touch is lost, however short: it begins in one frame and ends in the next.
class InputState : public Service<InputState> {
 public:
  static constexpr int kMostTouches = 5;

  InputState();

  // In the order in which they began.
  std::span<const Touch> Touches() const { return touches; }
  // Whether a finger has come down anywhere.
  bool IsTapped() const { return std::ranges::count(touches, TouchPhase::Began, &Touch::phase) > 0; }
  // Null when there is none.
  const Touch* FindTouch(int id) const;
  const Mouse& MouseState() const { return mouse; }
  bool WasPressed(Key key) const { return (keys & Bit(key)) != 0; }
  bool IsHeld(Key key) const { return (heldKeys & Bit(key)) != 0; }
  // The characters that were typed, in UTF-8, as the keyboard's layout makes them.
  const std::string& TypedText() const { return text; }

  // ---- From the platform or a scripted player, between frames. `finger` is any number that tells fingers apart.

  void FingerDown(std::int64_t finger, Vec2 position) { reports.push_back({finger, TouchPhase::Began, position}); }
  void FingerMove(std::int64_t finger, Vec2 position) { reports.push_back({finger, TouchPhase::Moved, position}); }
  void FingerUp(std::int64_t finger, Vec2 position) { reports.push_back({finger, TouchPhase::Ended, position}); }
  void MouseMove(Vec2 position);
  void MouseButton(bool down);
  void MouseWheel(float notches) { nextMouse.wheel += notches; }
  void KeyDown(Key key) { nextKeys |= Bit(key); }
  void HoldKey(Key key, bool down) { heldKeys = down ? heldKeys | Bit(key) : heldKeys & ~Bit(key); }
  void TypeText(std::string_view characters) { nextText += characters; }
  // When the application loses the screen.
  void CancelTouches();

  void BeginFrame();

 private:
  struct Report {
    std::int64_t finger;
    TouchPhase phase;
    Vec2 position;
  };

  static std::uint64_t Bit(Key key) { return std::uint64_t{1} << static_cast<int>(key); }
  // False when it must wait for the next frame.
  bool Apply(const Report& report);
  void Begin(const Report& report);

  std::vector<Touch> touches;
  std::array<std::int64_t, kMostTouches> fingerOfId{};
  std::vector<Report> reports;
  Mouse mouse;
  Mouse nextMouse;
  std::uint64_t keys = 0;
  std::uint64_t nextKeys = 0;
  std::uint64_t heldKeys = 0;
  std::string text;
  std::string nextText;
};

inline InputState& Input() { return InputState::Current(); }
