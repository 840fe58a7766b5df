// Commands that steer the script itself. `include` is gone by the time it is played.
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Targets.h"
#include "app/script/Windows.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"

namespace {

// A `while` that needs more is getting nowhere.
constexpr int kMostRounds = 200;

void Pass(ScriptedPlayer& player, Arguments arguments) { player.Advance(Number(arguments[0])); }

// Starts it, or says how long it has run, and fails if that is too long.
void Stopwatch(ScriptedPlayer& player, Arguments arguments) {
  const double seconds = Time().RealTime() - player.stopwatchStart;
  if (arguments.empty()) {
    player.stopwatchStart = Time().RealTime();
    return;
  }
  if (seconds > Number(arguments[0])) Fail("it took {0:f2} seconds", seconds);
  Log::Info("{0}: {1:f2} seconds", player.Step().place, seconds);
}

void Print(ScriptedPlayer& /*player*/, Arguments arguments) { Log::Info(TextOf(arguments)); }

void Quit(ScriptedPlayer& player, Arguments /*arguments*/) { player.End(ScriptedPlayer::Ending::Quit); }

int RoundsBegun(const ScriptedPlayer& player) { return player.bookmark.rounds.ValueOr(player.Step().place, 0); }

// Begins another round of the loop that this step opens, or goes on behind its end.
void LoopIf(bool again, ScriptedPlayer& player) {
  if (again) {
    ++player.bookmark.rounds[player.Step().place];
  } else {
    player.bookmark.rounds.Remove(player.Step().place);
    player.bookmark.nextStep = player.Step().partner + 1;
  }
}

void RepeatLoop(ScriptedPlayer& player, Arguments arguments) {
  const std::optional<int> times = TryParse<int>(arguments[0]);
  if (!times || *times < 0) Fail("'{0}' is no count", arguments[0]);
  LoopIf(RoundsBegun(player) < *times, player);
}

void WhileLoop(ScriptedPlayer& player, Arguments arguments) {
  const bool holds = !LivingMatches(arguments[0]).empty() || IsReady(arguments[0]);
  if (holds && RoundsBegun(player) == kMostRounds) Fail("it still holds after {0} rounds", kMostRounds);
  LoopIf(holds, player);
}

void EndLoop(ScriptedPlayer& player, Arguments /*arguments*/) { player.bookmark.nextStep = player.Step().partner; }

}  // namespace

std::span<const Command> FlowCommands() {
  static constexpr Command kCommands[] = {
      {"wait", 1, 1, Pass},           {"log", 0, Command::kAny, Print}, {"quit", 0, 0, Quit},
      {"stopwatch", 0, 1, Stopwatch}, {"repeat", 1, 1, RepeatLoop},     {"while", 1, 1, WhileLoop},
      {"end", 0, 0, EndLoop},
  };
  return kCommands;
}
