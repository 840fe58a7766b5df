#pragma once

#include "game/ui/FairyUIBase.h"

// Counts down to the map's next diamonds, and shortens the wait for a video.
class SkipTimeWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void OnLanguageChange() override;
  void OnFrame() override;

 private:
  void Skip();
};
