#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Panel;
}

// What a HUD shows of an agent run: how far it has come, the cards in force, who the boss is and how he fights, and the
// dark that closes in when the player is nearly dead. Outside a run it shows nothing.
class RunDisplay : public Component {
 public:
  // `display` has the skin "run_display".
  void Init(ui::Panel& display);
  // At each show of the HUD.
  void Show() const;

 private:
  void ShowStage() const;
  void PresentBoss() const;
  void ShowBuffs() const;
  void ShowDying(bool mayBeDying) const;

  Ref<ui::Panel> panel;
};
