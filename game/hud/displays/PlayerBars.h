#pragma once

#include <string_view>

#include "engine/scene/Component.h"

class PlayerController;

namespace ui {
class Panel;
class ProgressBar;
}  // namespace ui

// The player's health, his shield, and the time for which he can't be hurt after a revival.
class PlayerBars : public Component {
 public:
  // Else they come with his first wound, unless the mode shows his hit points.
  bool showsFullHealth = false;

  // `bars` has the skin "player_bars".
  void Init(ui::Panel& bars);
  // At each show of the HUD.
  void Show();

 private:
  void RefreshHp();
  void Healed();
  void FitShield(const PlayerController& player);
  void RefreshShield();
  void ShowInvincibility(float share);
  void PlayEffect(std::string_view graphPath, std::string_view templatePath) const;

  Ref<ui::Panel> panel;
  Ref<ui::ProgressBar> hpBar;
  Ref<ui::ProgressBar> armorBar;
  Ref<ui::ProgressBar> invincibleBar;
  bool AmeBroke = false;  // the shield has been seen breaking since the last show
};
