#pragma once

#include <functional>
#include <memory>

#include "game/ui/FairyUIBase.h"

class WeaponData;

// The screen of the diamond rifle that would serve the player best, which it sells at a discount, with ways on to both
// lists of the arsenal.
class RecommendPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Refresh();
  void Buy();
  // The button fades the window out, and then opens another.
  void BindExit(std::string_view button, std::function<void()> open);

  std::shared_ptr<WeaponData> weapon;  // on offer at this show
};
