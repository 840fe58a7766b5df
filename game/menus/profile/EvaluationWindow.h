#pragma once

#include "game/ui/FairyUIBase.h"

// Asks the player, once, to rate the game in its store.
class EvaluationWindow : public FairyUIBase {
 public:
  // Opens it if a victory has made it due and it has not been shown since, and says whether it was.
  static bool ShowIfDue();

  void OnInit() override;
};
