#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

// The screen of one chosen weapon, which it sells at a discount, with ways on to both lists of the arsenal.
class RecommendPanel : public FairyUIBase {
 public:
  static constexpr char kDailyWeapon[] = "104";

  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Refresh();
  void Buy();
  // The button fades the window out, and then opens another.
  void BindExit(std::string_view button, std::function<void()> open);
};
