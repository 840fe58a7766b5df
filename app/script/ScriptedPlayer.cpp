/*
 * Runs the steps in order: `Play` moves the bookmark, `PlayStep` finds and runs the command, and
 * commands let the game go on through `Frames`.
 */
#include "app/script/ScriptedPlayer.h"

#include "app/Session.h"
#include "app/script/Command.h"
#include "app/script/marksman/Marksman.h"
#include "engine/base/Log.h"
#include "engine/base/Wait.h"

ScriptedPlayer::ScriptedPlayer(Session& session, std::vector<ScriptStep> steps, Bookmark bookmark)
    : session(session), bookmark(std::move(bookmark)), steps(std::move(steps)) {}

// Defined here because destroying the `unique_ptr` needs the whole `Marksman`, which the header
// only declares.
ScriptedPlayer::~ScriptedPlayer() = default;

Marksman& ScriptedPlayer::AsMarksman() {
  if (!marksman) marksman = std::make_unique<Marksman>(*this);
  return *marksman;
}

ScriptedPlayer::Ending ScriptedPlayer::Play() {
  while (!ending && bookmark.nextStep < std::ssize(steps)) {
    // Moved on before the step runs, so that a loop's command can set it anew, and a restart goes
    // on behind its own step.
    stepNumber = bookmark.nextStep++;
    if (!Guarded(Format("{0}: {1}", Step().place, Step().text), [this] { PlayStep(); })) return Ending::Failure;
  }
  return ending.value_or(Ending::LastLine);
}

void ScriptedPlayer::PlayStep() {
  const std::vector<std::string_view> words = Words(Step().text);
  const Arguments arguments = std::span(words).subspan(1);
  FindCommand(words[0], arguments.size()).run(*this, arguments);
}

void ScriptedPlayer::Frames(int count) {
  for (int i = 0; i < count; ++i) {
    if (!(drawFrame ? drawFrame() : session.Frame())) Fail("the game was closed");
    if (afterFrame) afterFrame();
  }
}

void ScriptedPlayer::Advance(float seconds) {
  AdvanceUntil([] { return false; }, seconds);
}

bool ScriptedPlayer::AdvanceUntil(const std::function<bool()>& condition, float mostSeconds) {
  const Wait timeOut = Wait::RealSeconds(mostSeconds);
  // The condition is asked before the time, so one that holds already succeeds without a frame,
  // even with 0 seconds.
  while (!condition()) {
    if (timeOut.IsOver() || HasEnded()) return false;
    Frames(1);
  }
  return true;
}
