/*
 * Plays a script line by line by feeding touches and keys to the input and letting frames pass.
 * Play reads the file, handles `quit` and `restart` itself and gives the other commands to Run,
 * which finds them in a table and checks the number of their arguments. A command that fails
 * throws, and Play ends with Failure. Waiting goes through Frames, so a closed game also ends the
 * command that waits.
 */
#include "app/ScriptedPlayer.h"

#include <algorithm>
#include <cstdio>

#include "app/Aiming.h"
#include "app/ScriptWords.h"
#include "app/Session.h"
#include "engine/base/Log.h"
#include "engine/input/InputState.h"
#include "engine/render/RenderWorld.h"
#include "engine/storage/FileStore.h"

namespace {

constexpr std::int64_t kFinger = -1;  // no real one has this number
constexpr int kTapFrames = 3;

// Scripts count from the top left corner, as pictures do.
Vec2 Position(std::string_view x, std::string_view y) {
  // Turns y over: on a screen 720 high, a script's 100 becomes 620.
  return {Number(x), static_cast<float>(Rendering().ScreenHeight()) - Number(y)};
}

// A comment starts the line, or stands behind a command as " # ...": texts may hold a "#1".
std::string_view WithoutComment(std::string_view line) {
  // `tap 10 20 # the door` becomes `tap 10 20`. Where there is no " # ", find gives npos and
  // substr keeps the whole line.
  return Trim(line).starts_with('#') ? std::string_view() : Trim(line.substr(0, line.find(" # ")));
}

}  // namespace

ScriptedPlayer::Ending ScriptedPlayer::Play(const std::string& file, int firstLine) {
  const std::optional<std::string> script = ReadWholeFile(file);
  if (!script) {
    Log::Error("The script {0} can't be read", file);
    return Ending::Failure;
  }
  // These are views of the text in `script`, which must live as long as the loop.
  const std::vector<std::string_view> lines = Lines(*script);
  // The counter is a member, so that it still names the line of a `restart` after the return and
  // NextLine can give the one behind it. Less than 1 counts as 1, because the index below is one
  // lower.
  for (lineNumber = std::max(firstLine, 1); lineNumber <= std::ssize(lines); ++lineNumber) {
    const std::string_view line = WithoutComment(lines[lineNumber - 1]);
    if (line == "quit") return Ending::Quit;
    if (line == "restart") return Ending::Restart;
    const std::string what = Format("{0}:{1}: {2}", file, lineNumber, line);
    if (!line.empty() && !Guarded(what, [&] { Run(line); })) return Ending::Failure;
  }
  return Ending::LastLine;
}

void ScriptedPlayer::Run(std::string_view line) {
  struct Command {
    std::string_view name;
    std::size_t leastArguments;
    std::size_t mostArguments;
    void (ScriptedPlayer::*run)(Arguments);
  };
  constexpr std::size_t kAny = SIZE_MAX;
  // Name, fewest and most arguments, method. Run checks the counts before the call, so the methods
  // index their arguments without a check of their own: an entry that allows fewer must come with
  // a method that looks at the size.
  static constexpr Command kCommands[] = {
      {"wait", 1, 1, &ScriptedPlayer::Pass},        {"tap", 1, 2, &ScriptedPlayer::Tap},
      {"drag", 5, 5, &ScriptedPlayer::Drag},        {"aim", 1, 2, &ScriptedPlayer::Aim},
      {"key", 1, 1, &ScriptedPlayer::PressKey},     {"picture", 1, kAny, &ScriptedPlayer::SavePicture},
      {"log", 0, kAny, &ScriptedPlayer::Print},     {"until", 1, 2, &ScriptedPlayer::Until},
      {"gone", 1, 2, &ScriptedPlayer::Gone},        {"slide", 2, 2, &ScriptedPlayer::Slide},
      {"expect", 1, kAny, &ScriptedPlayer::Expect},
  };
  const std::vector<std::string_view> words = Words(line);
  // There is at least one word, since Play passes on no empty line.
  const Arguments arguments = std::span(words).subspan(1);
  const Command* const command = std::ranges::find(kCommands, words[0], &Command::name);
  if (command == std::end(kCommands)) Fail("there is no such command");
  if (arguments.size() < command->leastArguments) Fail("too few arguments");
  if (arguments.size() > command->mostArguments) Fail("too many arguments");
  (this->*command->run)(arguments);
}

void ScriptedPlayer::Pass(Arguments arguments) { Advance(Number(arguments[0])); }

void ScriptedPlayer::Tap(Arguments arguments) {
  if (arguments.size() == 1) return TapObject(arguments[0]);
  TapAt(Position(arguments[0], arguments[1]));
}

void ScriptedPlayer::Drag(Arguments arguments) {
  DragBetween(Position(arguments[0], arguments[1]), Position(arguments[2], arguments[3]), Number(arguments[4]));
}

void ScriptedPlayer::Aim(Arguments arguments) {
  SceneObject* target = Objects().FindObject(arguments[0]);
  if (target && arguments.size() > 1) target = target->Descendant(arguments[1]);
  // Catches both a missing object and a missing part of it.
  if (!target) Fail("there is no such object");
  AimByDragging(*target, kFinger, [this] { Frames(1); });
}

void ScriptedPlayer::PressKey(Arguments arguments) {
  const std::vector<Key> keys = EnumValues<Key>();
  const std::string wanted = ToLower(arguments[0]);
  const auto key = std::ranges::find_if(keys, [&](Key one) {
    const std::string name = ToLower(NameOf(one));
    // Capitals don't matter, and a digit may stand alone: "7" finds the key whose name is "digit7"
    // in small letters.
    return name == wanted || name == "digit" + wanted;
  });
  if (key == keys.end()) Fail("there is no such key");
  Input().KeyDown(*key);
  Frames(1);
}

void ScriptedPlayer::SavePicture(Arguments arguments) {
  bool saved = false;
  // DrawnFrame is needed because a hurried session skips the pictures of its usual frames. The
  // function runs before DrawnFrame returns; if the game was closed instead, `saved` stays false
  // and the command fails.
  session.DrawnFrame([&] { saved = Rendering().ReadScreen().SavePng(std::string(TextOf(arguments))); });
  if (!saved) Fail("the picture was not saved");
}

void ScriptedPlayer::Print(Arguments arguments) { Log::Info(TextOf(arguments)); }

void ScriptedPlayer::Frames(int count) {
  for (int i = 0; i < count; ++i) {
    if (!session.Frame()) Fail("the game was closed");
  }
}

void ScriptedPlayer::Advance(float seconds) {
  // The condition never comes true, so the time alone ends the wait.
  AdvanceUntil([] { return false; }, seconds);
}

bool ScriptedPlayer::AdvanceUntil(const std::function<bool()>& condition, float mostSeconds) {
  const Wait timeOut = Wait::RealSeconds(mostSeconds);
  // The condition is tested before the time: one that holds already costs no frame, and one that
  // comes true in the last frame still counts.
  while (!condition()) {
    if (timeOut.IsOver()) return false;
    Frames(1);
  }
  return true;
}

void ScriptedPlayer::TapAt(Vec2 position) {
  Input().FingerDown(kFinger, position);
  // The finger stays down for some frames, so that the game sees it resting before it lifts. The
  // frame after the lifting lets the game take that in before the next command.
  Frames(kTapFrames);
  Input().FingerUp(kFinger, position);
  Frames(1);
}

void ScriptedPlayer::DragBetween(Vec2 from, Vec2 to, float seconds) {
  Input().FingerDown(kFinger, from);
  Frames(1);
  for (float done = 0; done < 1;) {
    // Each frame covers its share of the time: at 60 frames a second, a drag of 0.3 seconds moves
    // by about 1/18 of the way. With no time at all, one move goes straight to the end, and
    // nothing is divided by zero.
    done = seconds > 0 ? done + Time().RealDelta() / seconds : 1;
    Input().FingerMove(kFinger, Lerp(from, to, done));
    Frames(1);
  }
  Input().FingerUp(kFinger, to);
  Frames(1);
}
