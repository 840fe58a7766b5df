#pragma once

namespace ui {
class Panel;
}

// What a night of tower defence has paid. There is no video for it.
struct TowerPay {
  int giftsLeft = 0;
  int coins = 0;  // for the gifts
  int bonus = 0;  // and for a night that was held, if it earns one: as much as two missions where the player is
  int candy = 0;

  // Pays the mission that has just been passed.
  static TowerPay Grant();
  // On a panel of the skin `tower_pay`. The coins are left to the window's own counter.
  void Present(ui::Panel& panel) const;
};
