/*
 * Lets a test open the game's own windows through the manager, read their texts by path and tap
 * their parts.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/ui/FairyUIManager.h"
#include "tests/support/GameTest.h"

// The booted game with no window open, and a finger.
class GameWindows : public testing::Test, public GameTest {
 protected:
  // Boot runs its frames before the panels are hidden, and the log is emptied last so that a test
  // sees no entries from either step.
  GameWindows() {
    Frames();
    windows.HideAllGameOutPanel();
    log.Clear();
  }

  template <class T = ui::Panel>
  T& Child(PanelName::Id panel, std::string_view path) const {
    return windows.GetPanelObj(panel)->Child<T>(path);
  }
  const std::string& TextOf(PanelName::Id panel, std::string_view path) const {
    return Child<ui::Text>(panel, path).GetText();
  }
  // As a script would read it: "MailPanel/list_mail/2/title".
  static std::string Shown(std::string_view path) {
    const ui::Object* const object = ui::FindShown(path);
    return object ? ui::TextOf(*object).value_or("") : "(not on show)";
  }

  void Tap(PanelName::Id panel, std::string_view path) { Tap(Child(panel, path)); }
  // The centre is turned from root units into touch coordinates once, before the press, so the
  // finger lifts where it went down even if the target moves in between. Press and release get
  // frames of their own.
  void Tap(ui::Panel& target) {
    const Vec2 point = Ui().RootToTouch(target.CenterIn(Ui().Root()));
    Input().FingerDown(0, point);
    Frames();
    Input().FingerUp(0, point);
    Frames();
  }

  FairyUIManager& windows = FairyUIManager::Instance();
};
