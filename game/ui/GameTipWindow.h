#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

struct GameTipEntity;

// A tip with a sign, a title and a text, which the player closes. Opened by `GuidManager::ShowGameTipWindow`.
class GameTipWindow : public FairyUIBase {
 public:
  inline static Ref<GameTipWindow> Instance;

  // Fills a panel that has the three children of a tip.
  static void Present(const GameTipEntity* tip, ui::Panel& panel);

  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Close();

  std::function<void()> closeAction;
};
