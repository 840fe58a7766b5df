// Commands that look at the screen.
#include <algorithm>

#include "app/Session.h"
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Windows.h"
#include "engine/render/RenderWorld.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/combat/MissionCtrl.h"
#include "game/player/cameras/CameraBase.h"

namespace {

// A control is gone as soon as no finger can reach it.
bool IsGone(std::string_view name) {
  ui::Object* const object = ui::FindShown(name);
  // An object that is no control counts as gone when it is hidden, not when something merely
  // covers it.
  return !object || (object->IsControl() && !ui::TouchPointOf(*object));
}

float PatienceOf(Arguments arguments) {
  return arguments.size() > 1 ? Number(arguments[1]) : ScriptedPlayer::kUsualPatience;
}

void Until(ScriptedPlayer& player, Arguments arguments) {
  const std::string_view name = arguments[0];
  // The reason is looked up after the wait has failed, so it tells what stands in the way at the
  // end and not at the start.
  if (!player.AdvanceUntil([name] { return IsReady(name); }, PatienceOf(arguments))) Fail(WhyNotReady(name));
}

void Gone(ScriptedPlayer& player, Arguments arguments) {
  const std::string_view name = arguments[0];
  if (!player.AdvanceUntil([name] { return IsGone(name); }, PatienceOf(arguments))) Fail("it is still on show");
}

// Waits a moment for the object to show a text that fits, and gives it, on one line.
std::string AwaitText(ScriptedPlayer& player, std::string_view name,
                      const std::function<bool(const std::string&)>& fits) {
  // Kept outside the lambda, so that the last text read is still there for the message when the
  // wait fails.
  std::optional<std::string> text;
  const auto showsIt = [&] {
    const ui::Object* const object = ui::FindShown(name);
    text = object ? ui::TextOf(*object) : std::nullopt;
    if (text) text = Replace(*text, "\n", " ");
    return text && fits(*text);
  };
  // A true result means that showsIt has just filled the text, so it can be dereferenced.
  if (player.AdvanceUntil(showsIt, kMoment)) return *text;
  if (text) Fail("it says \"{0}\"", *text);
  Fail(ui::FindShown(name) ? "it has no text" : "it is not on show");
}

void Expect(ScriptedPlayer& player, Arguments arguments) {
  // The rest of the line is one pattern, blanks included: "Score *" fits "Score 12". A label of
  // two lines is compared with a blank for the line break.
  const std::string_view pattern = TextOf(arguments.subspan(1));
  AwaitText(player, arguments[0], [pattern](const std::string& text) { return Matches(text, pattern); });
}

void Remember(ScriptedPlayer& player, Arguments arguments) {
  const std::string name(arguments[0]);
  // The right side is evaluated first, so a failed wait leaves an earlier entry as it was and adds
  // no empty one.
  player.bookmark.remembered[name] = AwaitText(player, name, [](const std::string& text) { return !text.empty(); });
}

// Gives a reference into the bookmark, which Same and Changed hold while frames pass; the entry
// must stay in place until they are done.
const std::string& Remembered(const ScriptedPlayer& player, std::string_view name) {
  const std::string* const text = player.bookmark.remembered.Find(name);
  if (!text) Fail("its text has not been remembered");
  return *text;
}

void Same(ScriptedPlayer& player, Arguments arguments) {
  const std::string& before = Remembered(player, arguments[0]);
  AwaitText(player, arguments[0], [&](const std::string& text) { return text == before; });
}

void Changed(ScriptedPlayer& player, Arguments arguments) {
  const std::string& before = Remembered(player, arguments[0]);
  // An empty text is no change yet, so a label that is blank for a moment is waited out.
  AwaitText(player, arguments[0], [&](const std::string& text) { return !text.empty() && text != before; });
}

void SavePicture(ScriptedPlayer& player, const std::string& file) {
  bool saved = false;
  // The screen is read inside the callback, while the drawn frame is there. If the callback does
  // not run, the flag stays false and the command fails.
  player.session.DrawnFrame([&] { saved = Rendering().ReadScreen().SavePng(file); });
  if (!saved) Fail("the picture was not saved");
}

void SavePicture(ScriptedPlayer& player, Arguments arguments) { SavePicture(player, std::string(TextOf(arguments))); }

void Film(ScriptedPlayer& player, Arguments arguments) {
  if (arguments.size() > 1 && arguments[1] != "bullet") Fail("one can only wait for the last bullet");
  player.afterFrame = [&player, isOn = arguments.size() == 1, interval = Number(arguments[0]), next = Time().RealTime(),
                       count = 0]() mutable {
    const MissionState state = MissionCtrl::CurrentState();
    // Once the kill camera or the victory has been seen, it stays on for good. A bullet in flight,
    // tested below, turns filming on just while it lasts.
    isOn = isOn || state == MissionState::KillCam || state == MissionState::Pass;
    // In the midst of play it films a shot that may win by what comes of it.
    const CameraBase* const standIn = CameraBase::LiveStandIn();
    const bool isInFlight = standIn && standIn->type == CameraType::Kill;
    if (!(isOn || isInFlight) || Time().RealTime() < next) return;
    // The marksman, who plays by himself, may have had all frames since then.
    if (Time().RealTime() - next > interval) next = Time().RealTime();
    // With an interval of 0.5 and a picture due at 10, the next is due at 10.5. If the hook runs
    // again only at 12, the due time is first moved to 12 and then to 12.5, so no burst of late
    // pictures follows.
    next += interval;
    SavePicture(player, Format("film_{0:D4}.png", count++));
  };
}

void SaveScenePicture(ScriptedPlayer& player, Arguments arguments) {
  // SavePicture lets its frame be drawn before it returns, so the windows are invisible in that
  // picture and back afterwards.
  Ui().Root().SetAlpha(0);
  SavePicture(player, arguments);
  Ui().Root().SetAlpha(1);
}

}  // namespace

std::span<const Command> WindowCommands() {
  // Static, because the returned span points into it. The handlers read arguments[0] without a
  // check and so rely on the least number of words given here.
  static constexpr Command kCommands[] = {
      {"until", 1, 2, Until},
      {"gone", 1, 2, Gone},
      {"expect", 1, Command::kAny, Expect},
      {"remember", 1, 1, Remember},
      {"same", 1, 1, Same},
      {"changed", 1, 1, Changed},
      {"picture", 1, Command::kAny, SavePicture},
      {"view", 1, Command::kAny, SaveScenePicture},
      {"film", 1, 2, Film},
  };
  return kCommands;
}
