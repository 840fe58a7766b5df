#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "game/core/AudioManager.h"
#include "game/ui/FairyUIBase.h"

// What the windows of the home base have in common. Each shows what `HomeManager` holds, and draws itself anew at every
// show, in a new language, and at the notifications that it has tied to `RefreshIfShown`.
class HomeWindow : public FairyUIBase {
 public:
  void DoShowAnimation() override;
  void OnLanguageChange() final { RefreshIfShown(); }

 protected:
  virtual void Refresh() {}
  void RefreshIfShown();

  static void OnTap(ui::Object& button, UISound sound, std::function<void()> action);
  // The button hides this window, and opens no other.
  void ClosesOn(ui::Object& button);
  void GoTo(PanelName::Id other) const;

  // "lv.3"
  static std::string LevelText(int level);
  // A `level_row`: reached, next or later.
  static void ShowLevelRow(ui::Panel& row, int level, std::string_view desc, int reached);
  // A `cost_row`: what is held of one price of an upgrade, and what is needed.
  static void ShowCostRow(ui::Panel& row, std::string_view code);
  // A `black_coins`.
  static void ShowBlackCoins(ui::Panel& purse);
};
