#pragma once

#include "game/ui/FairyUIBase.h"

// The pause as a dossier with the wanted man's photo. It names the price of a restart, and has no status bar.
class PauseWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;

 private:
  void Continue();
  void RestartGame();
  void Quit();
};
