#pragma once

#include "game/results/cards/CardView.h"

// A card of the offer before a mission.
class BtnCardItem : public CardView {
 public:
  void Init(ui::Button& cardButton, const CardEntity& card);
  // Face up, once. Unless a `click` has turned it, it then nods to the player.
  void Turn(bool click);

  static std::string GetDesc(const CardEntity& card);
  static std::string GetCardValue(const CardEntity& card);
};
