#pragma once

#include "game/ui/FairyUIBase.h"

// Lets the player type a new name.
class RenameWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void ShowDraft(bool isRefused);
  void Save();
};
