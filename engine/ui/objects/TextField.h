#pragma once

#include "engine/input/Key.h"
#include "engine/ui/objects/Label.h"

namespace ui {

// A line of text that the player types. Its child "title" shows the text, "caret" where the next character goes, and
// "hint", if it has one, stands in while there is none. Keys go to the one field that has the focus, which a touch
// gives it. It raises `Changed` for the player's changes, never for those of code.
class TextField : public Label {
 public:
  int maxLength = 32;  // in characters
  Event<> submitted;   // by the Enter key

  // Puts the caret at its end.
  void SetText(std::string_view text);
  const std::string& GetText() const { return Title(); }

  // It ends when the field is hidden, or another one gets it.
  void Focus();
  bool HasFocus() const { return focused == this; }

  void OnBuilt() override { SetText(std::string(GetText())); }
  bool IsControl() const override { return true; }
  void OnFingerDown(Finger& finger) override;
  bool Advance() override;

 protected:
  bool IsOpaqueByNature() const override { return true; }

 private:
  void TakeKeys();
  // Whether the key was pressed, or has been held until it repeats.
  bool Strikes(Key key);
  // Puts `text` in the place of the characters from `first` to the caret.
  void Replace(int first, std::string_view text);
  void MoveCaret(int place);
  float WidthOf(int characters) const;

  static inline Ref<TextField> focused;

  int caret = 0;          // the characters before it
  double caretMoved = 0;  // real time; it blinks from then on
  double nextRepeat = 0;  // real time
};

}  // namespace ui
