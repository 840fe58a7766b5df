#pragma once

#include "game/ui/FairyUIBase.h"

// Asks before the language is changed. Opened by the settings with a `confirmBase`.
class ConfirmWindow : public FairyUIBase {
 public:
  // By the place in the list that the settings offer; English for any other.
  static void ChangeLanguageByIndex(int index);

  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Accept();

  int languageIndex = 0;
};
