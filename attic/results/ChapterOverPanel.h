#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

struct WantedManEntity;

struct ChapterOverPanelItem : ActionItemBase {
  std::function<void()> closeAction;  // may be empty
  const WantedManEntity* manEntity = nullptr;
};

// The poster of the wanted man who has just been caught, struck out. It stays until it is tapped.
class ChapterOverPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Close();
};
