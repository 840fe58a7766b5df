#pragma once

#include "game/progression/CardEntity.h"
#include "game/ui/FairyUIBase.h"

class ActivityCardItem;
class PlayerBars;

namespace ui {
class List;
}

// The agent's cards before a fight. The first that he takes is free, each other costs a video, and so does a new deal
// while he has taken none. His fight begins when it closes.
class ActivityRandomWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  ActivityCardItem& Card(int index) const;
  // While cards turn or fly, nothing can be chosen.
  void SetBusy(bool isBusy);
  // Does that after a video, unless the window has moved on meanwhile.
  void ForVideo(int position, std::function<void()> action);

  Routine Deal();
  Routine Redeal();
  Routine TurnCardsUp();

  void SelectCard(int index);
  Routine GetCard(int index);
  Routine CardFlyBag(int index);
  void OnClose();

  Ref<ui::List> cards;
  Ref<PlayerBars> bars;
  CardList Getlist;
  int GetCardtime = 0;  // the cards taken
  bool busy = false;
};
