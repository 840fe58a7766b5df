#pragma once

#include "game/homebase/HomeWindow.h"

struct EntrustTask;

enum class RefreshType { BlackShop, EntrustTask };

struct RefreshWindowItem : ActionItemBase {
  RefreshType type = RefreshType::BlackShop;
  const EntrustTask* task = nullptr;  // the errand to be exchanged
};

// Asks before black coins are paid for a restocked market, or for another errand.
class RefreshWindow : public HomeWindow {
 public:
  static void AskForMarket();
  static void AskForErrand(const EntrustTask& task);

  void OnInit() override;
  void DoShowAnimation() override;

 private:
  int Price() const;
  void Confirm();
  bool IsStillOnOffer() const;

  RefreshWindowItem item;
};
