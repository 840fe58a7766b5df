#pragma once

#include "game/results/cards/CardView.h"

// A card of the agent's hand.
class ActivityCardItem : public CardView {
 public:
  static ActivityCardItem& Of(ui::Panel& row);

  void Init(const CardEntity& card);
  // Face up, with the sound and the glow of its quality.
  void Turn();
  // Face down again.
  void ToRefresh();

 private:
  void Glow(bool on) const;

  CardQuality quality = CardQuality::蓝色;
};
