#pragma once

#include "game/menus/settings/SettingsWindow.h"

// The settings that the status bar opens, over the menus or a paused mission. It asks before it changes the language.
class SetPanel : public SettingsWindow {
 protected:
  void ChooseLanguage(int index) override;
};
