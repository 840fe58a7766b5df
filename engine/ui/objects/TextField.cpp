/*
 * Edits a short text that is kept as the label's title, with a caret counted in characters, not
 * bytes. While the field has the focus, Advance blinks the caret and takes keys, and it gives the
 * focus up once the field is hidden. Typing and Backspace both go through Replace, which sets the
 * title before it moves the caret, because MoveCaret clamps to the text as it then stands.
 */
#include "engine/ui/objects/TextField.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/input/InputState.h"
#include "engine/ui/objects/Text.h"
#include "engine/ui/stage/Finger.h"

namespace ui {
namespace {

constexpr double kBlinkSeconds = 1;
constexpr double kSecondsToFirstRepeat = 0.4;
constexpr double kSecondsBetweenRepeats = 0.05;

}  // namespace

void TextField::SetText(std::string_view text) {
  SetTitle(FirstCharacters(text, maxLength));
  MoveCaret(maxLength);
}

void TextField::Focus() {
  focused = this;
  MoveCaret(caret);
  KeepAdvancing();
}

void TextField::OnFingerDown(Finger& finger) {
  const float x = Child<Text>("title").FromRoot(finger.position).x;
  // A touch goes to the nearer side of a character. With places at 0, 10 and 20, x = 12 passes the
  // middle at 5 but not the one at 15, so the caret lands at 1.
  int place = 0;
  while (place < CountCharacters(GetText()) && x > (WidthOf(place) + WidthOf(place + 1)) / 2) ++place;
  caret = place;
  Focus();
}

bool TextField::Advance() {
  if (HasFocus() && !IsShown()) focused = nullptr;
  // Counted from the last move, so the caret is lit for the half second after it and stays visible
  // while it travels.
  const bool isLit = std::fmod(Time().RealTime() - caretMoved, kBlinkSeconds) < kBlinkSeconds / 2;
  Child<Object>("caret").SetVisible(HasFocus() && isLit);
  if (HasFocus() && IsReachable()) TakeKeys();
  return HasFocus();
}

void TextField::TakeKeys() {
  if (Strikes(Key::Left)) MoveCaret(caret - 1);
  if (Strikes(Key::Right)) MoveCaret(caret + 1);
  if (Strikes(Key::Backspace) && caret > 0) Replace(caret - 1, "");
  const std::string_view typed = FirstCharacters(Input().TypedText(), maxLength - CountCharacters(GetText()));
  if (!typed.empty()) Replace(caret, typed);
  if (Input().WasPressed(Key::Enter)) submitted();
}

bool TextField::Strikes(Key key) {
  const double now = Time().RealTime();
  const bool isPressed = Input().WasPressed(key);
  if (!isPressed && !(Input().IsHeld(key) && now >= nextRepeat)) return false;
  // A key pressed at 10.0 s strikes again from 10.4 s and then every 0.05 s at most. The keys
  // share this one time, so pressing a second one also holds back the repeats of the first.
  nextRepeat = now + (isPressed ? kSecondsToFirstRepeat : kSecondsBetweenRepeats);
  return true;
}

void TextField::Replace(int first, std::string_view text) {
  std::string changed = GetText();
  const size_t start = FirstCharacters(changed, first).size();
  // Both ends are turned from characters into bytes here. When `first` equals the caret, nothing
  // is removed and the text is merely inserted.
  changed.replace(start, FirstCharacters(changed, caret).size() - start, text);
  SetTitle(changed);
  MoveCaret(first + CountCharacters(text));
  Raise(Trigger::Changed);
}

void TextField::MoveCaret(int place) {
  caret = std::clamp(place, 0, CountCharacters(GetText()));
  caretMoved = Time().RealTime();
  Child<Object>("caret").SetOffset({WidthOf(caret), 0});
  if (Object* const hint = Find("hint")) hint->SetVisible(GetText().empty());
}

// Measured with a mark behind them, since blanks at the end of a line take no room.
float TextField::WidthOf(int characters) const {
  TextLayout line;
  line.SetLook(Child<Text>("title").Look());
  const auto measure = [&line](std::string_view text) {
    line.SetText(std::string(text) + "|");
    return line.Measure(std::numeric_limits<float>::infinity()).x;
  };
  return measure(FirstCharacters(GetText(), characters)) - measure("");
}

}  // namespace ui
