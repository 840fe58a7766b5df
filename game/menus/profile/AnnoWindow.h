#pragma once

#include "game/ui/FairyUIBase.h"

// Announces a compensation, and grants it as it opens.
class AnnoWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
