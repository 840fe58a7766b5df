#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Vector.h"

class Session;
namespace ui {
class Object;
}

// Plays the commands of a script, which tests/scripts/README.md lists. All that it does to the game goes the way of a
// real finger or key.
class ScriptedPlayer {
 public:
  enum class Ending { LastLine, Quit, Restart, Failure };

  explicit ScriptedPlayer(Session& session) : session(session) {}

  // Lines count from 1. A failure is printed with its line and reason.
  Ending Play(const std::string& file, int firstLine);
  // After a restart.
  int NextLine() const { return lineNumber + 1; }

 private:
  using Arguments = std::span<const std::string_view>;

  // These throw the reason when they fail.
  void Run(std::string_view line);
  void Pass(Arguments arguments);
  void Tap(Arguments arguments);
  void Drag(Arguments arguments);
  void Aim(Arguments arguments);
  void PressKey(Arguments arguments);
  void SavePicture(Arguments arguments);
  void Print(Arguments arguments);

  // In WindowCommands.cpp.
  void Until(Arguments arguments);
  void Gone(Arguments arguments);
  void Slide(Arguments arguments);
  void Expect(Arguments arguments);
  void TapObject(std::string_view path);
  ui::Object& Touchable(std::string_view path);

  void Frames(int count);
  void Advance(float seconds);
  // Says whether the condition came true in time.
  bool AdvanceUntil(const std::function<bool()>& condition, float mostSeconds);
  // In the input's pixels.
  void TapAt(Vec2 position);
  void DragBetween(Vec2 from, Vec2 to, float seconds);

  Session& session;
  int lineNumber = 0;
};
