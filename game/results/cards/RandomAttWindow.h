#pragma once

#include "game/progression/CardEntity.h"
#include "game/ui/FairyUIBase.h"

// The briefing of target practice: three cards, of which the player takes one into the mission.
class RandomAttWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;

 private:
  Routine Deal();
  void LayCard(int index, ui::Panel& row);
  void Pick(int index);
  void Start();

  CardList getCards;
  int showAnimType = 0;
  int selectIndex = -1;
};
