#pragma once

#include <functional>
#include <string>

#include "engine/base/DateTime.h"
#include "engine/scene/Component.h"

namespace ui {
class Text;
}

// Keeps the time that is left in a text, and stops at zero. It rests while the text is hidden with its window, and
// catches up when that is shown again.
class Countdown : public Component {
 public:
  enum class Form {
    Hours,     // "27:05:09"
    Minutes,   // "05:09"
    Days,      // "2 d 5 h left"
    AllUnits,  // "2 d 5 h 7 min 9 s"
  };

  struct Plan {
    DateTime end;
    Form form = Form::Hours;
    std::string sentence = "{0}";  // in the player's language; the time takes the place of {0}
    bool blankAtEnd = false;
    bool onDeviceClock = false;  // else on the game's, TimeMgr
    // Once, in the first frame at or after the end; never from inside Show, so it may draw the window again.
    std::function<void()> ended;
  };

  // In place of what the text has counted before.
  static void Show(ui::Text& text, Plan plan);
  // Leaves the text as it stands: for a row of a list that now shows something else.
  static void Stop(ui::Text& text);

  static DateTime Midnight();
  // A second that has begun counts as whole, so that zero shows only at the end.
  static std::string TextOf(TimeSpan left, Form form = Form::Hours);

  void OnFrame() override;

 private:
  void Write();

  Ref<ui::Text> text;
  Plan plan;
  int secondsShown = -1;
};
