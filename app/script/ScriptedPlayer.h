#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "app/script/Bookmark.h"
#include "app/script/Hand.h"
#include "app/script/Script.h"

class Marksman;
class Session;

// Plays a script, step by step. What the steps do is in the files of commands beside this one; all that they do to the
// game goes the way of a real finger, key or device.
class ScriptedPlayer {
 public:
  enum class Ending { LastLine, Quit, Restart, Failure };

  // Seconds that a command waits for something, unless told otherwise.
  static constexpr float kUsualPatience = 30;

  ScriptedPlayer(Session& session, std::vector<ScriptStep> steps, Bookmark bookmark);
  ~ScriptedPlayer();

  // From the bookmark on. A failure is printed with its line and reason.
  Ending Play();

  // ---- For commands

  Session& session;
  Bookmark bookmark;  // a loop moves it
  Hand hand{[this] { Frames(1); }};
  std::function<void()> afterFrame;
  std::function<bool()> drawFrame;  // if set, instead of `Session::Frame`
  double stopwatchStart = 0;

  // The one that is being played.
  const ScriptStep& Step() const { return steps[stepNumber]; }
  // No further step is played.
  void End(Ending how) { ending = how; }
  bool HasEnded() const { return ending.has_value(); }
  // He has seen what happened in a mission since he was first asked for.
  Marksman& AsMarksman();

  void Frames(int count);
  void Advance(float seconds);
  // Says whether the condition came true in time, and before the script was ended.
  bool AdvanceUntil(const std::function<bool()>& condition, float mostSeconds);

 private:
  void PlayStep();

  const std::vector<ScriptStep> steps;
  int stepNumber = 0;
  std::optional<Ending> ending;
  std::unique_ptr<Marksman> marksman;
};
