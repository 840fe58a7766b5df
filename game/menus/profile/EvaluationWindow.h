#pragma once

#include "game/ui/FairyUIBase.h"

// Asks the player, once, to rate the game in its store. Opened by `HomePopups::AskForRating`.
class EvaluationWindow : public FairyUIBase {
 public:
  void OnInit() override;
};
