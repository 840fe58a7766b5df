#pragma once

#include "engine/scene/Component.h"

class CombatMarks;
class HitScreenEffect;
class PlayerBars;

namespace ui {
class Panel;
}

// What a HUD without a rifle shows of those who shoot at the player: his health, his wounds, and where they stand.
class UnderFire : public Component {
 public:
  // `window` has the objects "com_bars", "wounds" and "markers", and the transition "trans_injured".
  void Init(ui::Panel& window);
  // At each show of the HUD.
  void Show();
  // Whoever hits the player from now on is marked over the rifle, even if it isn't up yet.
  void Hide();

 private:
  Ref<PlayerBars> bars;
  Ref<HitScreenEffect> wounds;
  Ref<CombatMarks> marks;
};
