#pragma once

#include "game/menus/settings/SettingsWindow.h"

// The older form of `SetPanel`, which changes the language without asking.
class SetWindow : public SettingsWindow {
 protected:
  void ChooseLanguage(int index) override;
};
