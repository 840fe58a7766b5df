#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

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
  // What the next of the `levels` costs, as reward codes. Its button shines only when all of it is there.
  static void ShowCosts(ui::Panel& levels, const std::vector<std::string>& codes);
  // A `black_coins`.
  static void ShowBlackCoins(ui::Panel& purse);
};
