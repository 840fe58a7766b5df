#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

// The player's settings, in the skin `settings`. Each takes effect and is saved as it is changed.
class SettingsWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void OnLanguageChange() override;

 protected:
  // The player wants another language than the present one: its place in the list.
  virtual void ChooseLanguage(int index) = 0;

 private:
  void BindSound();
  void BindPicture();
  void BindControls();
  void BindSwitch(std::string_view button, bool isOn, std::function<void(bool)> set);
  void BindSlider(std::string_view slider, float value, std::function<void(float)> set);
  void BindChoice(std::string_view controller, int page, std::function<void(int)> set);
  void RenderLanguage(int index, ui::Panel& row);
  void ShowLanguages(bool open);
};
