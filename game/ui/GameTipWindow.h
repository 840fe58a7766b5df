#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

// A tip with a sign, a title and a text, which the player closes. Opened by `GuidManager::ShowGameTipWindow`.
class GameTipWindow : public FairyUIBase {
 public:
  inline static Ref<GameTipWindow> Instance;

  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Close();

  std::function<void()> closeAction;
};
