// The scripted player's commands on windows.
#include "app/ScriptWords.h"
#include "app/ScriptedPlayer.h"
#include "engine/ui/objects/Slider.h"
#include "engine/ui/stage/Probe.h"
#include "engine/ui/stage/Stage.h"

namespace {

// In seconds, for `until` and `gone` when the script names no time of its own.
constexpr float kUsualPatience = 30;
// As a player does, a command waits a moment for a window that is still coming in, or a number that counts up.
constexpr float kMoment = 3;
constexpr float kSlideSeconds = 0.3f;

// Texts and whole windows have nothing to touch: they need only be on show.
bool IsReady(std::string_view path) {
  ui::Object* const object = ui::FindShown(path);
  if (!object) return false;
  // A button under another window is on show but has no touch point, so it isn't ready yet.
  return !(object->IsControl() || object->WantsClick()) || ui::TouchPointOf(*object);
}

// A control is gone as soon as no finger can reach it.
bool IsGone(std::string_view path) {
  ui::Object* const object = ui::FindShown(path);
  // What is no control has to leave the screen to count as gone; being covered is not enough.
  return !object || (object->IsControl() && !ui::TouchPointOf(*object));
}

// Looks at the object afresh once the wait has failed, and names the first obstacle it finds: not
// shown, not taking touches, or something else lying over its middle.
std::string WhyNotReady(std::string_view path) {
  ui::Object* const object = ui::FindShown(path);
  if (!object) return "it is not on show";
  if (!object->IsReachable()) return "it takes no touches";
  const ui::Object* const cover = Ui().ObjectAt(object->CenterIn(Ui().Root()));
  return cover ? Format("a finger on it touches \"{0}\"", cover->Path()) : "a finger on it touches nothing";
}

}  // namespace

void ScriptedPlayer::Until(Arguments arguments) {
  const float seconds = arguments.size() > 1 ? Number(arguments[1]) : kUsualPatience;
  if (!AdvanceUntil([&] { return IsReady(arguments[0]); }, seconds)) Fail(WhyNotReady(arguments[0]));
}

void ScriptedPlayer::Gone(Arguments arguments) {
  const float seconds = arguments.size() > 1 ? Number(arguments[1]) : kUsualPatience;
  if (!AdvanceUntil([&] { return IsGone(arguments[0]); }, seconds)) Fail("it is still on show");
}

ui::Object& ScriptedPlayer::Touchable(std::string_view path) {
  // Looks the path up anew in each frame, as the object may come, go or be replaced while frames
  // pass.
  const auto isTouchable = [path] { return ui::FindShown(path) && ui::TouchPointOf(*ui::FindShown(path)); };
  if (!AdvanceUntil(isTouchable, kMoment)) Fail(WhyNotReady(path));
  // No frame has passed since the condition held, so the object is still there. Callers should use
  // the reference before they let frames pass.
  return *ui::FindShown(path);
}

// The touch point needs no check: Touchable has just waited until there was one.
void ScriptedPlayer::TapObject(std::string_view path) { TapAt(Ui().RootToTouch(*ui::TouchPointOf(Touchable(path)))); }

void ScriptedPlayer::Slide(Arguments arguments) {
  // The script gives percent: 25 on a slider from 0 to 200 aims at the value 50. The drag starts
  // at the grip's present place, wherever the value stands.
  const float share = Number(arguments[1]) / 100;
  auto* const slider = dynamic_cast<ui::Slider*>(&Touchable(arguments[0]));
  if (!slider) Fail("it is no slider");
  const Vec2 from = slider->GripPoint(slider->Value());
  const Vec2 to = slider->GripPoint(Lerp(slider->Min(), slider->Max(), share));
  DragBetween(Ui().RootToTouch(from), Ui().RootToTouch(to), kSlideSeconds);
}

void ScriptedPlayer::Expect(Arguments arguments) {
  // Without further words this is empty, and only an empty text matches.
  const std::string_view wanted = TextOf(arguments.subspan(1));
  std::optional<std::string> text;
  const auto matches = [&] {
    const ui::Object* const object = ui::FindShown(arguments[0]);
    // Kept outside the function, so that the failure below can quote what was last seen.
    text = object ? ui::TextOf(*object) : std::nullopt;
    // A script's line can't hold a line break, so a text broken after "Mission" still matches
    // "Mission passed".
    return text && Replace(*text, "\n", " ") == wanted;
  };
  if (AdvanceUntil(matches, kMoment)) return;
  if (text) Fail("it says \"{0}\"", *text);
  Fail(ui::FindShown(arguments[0]) ? "it has no text" : "it is not on show");
}
