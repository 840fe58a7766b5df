#pragma once

#include "game/ui/FairyUIBase.h"

// The player's profile: who he is, where he is from and how far he has come. Name and flag lead to their changes.
class DataPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void OnLanguageChange() override { ShowPlayer(); }

 private:
  void ShowPlayer();
  void ShowLevel();
};
