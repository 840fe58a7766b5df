#pragma once

#include "game/menus/settings/SettingsWindow.h"

// The older form of `SetPanel`, which changes the language without asking. Nothing in the game opens it.
class SetWindow : public SettingsWindow {
 protected:
  void ChooseLanguage(int index) override;
};
