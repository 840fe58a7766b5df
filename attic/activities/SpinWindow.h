#pragma once

#include "game/activities/luck/WheelWindow.h"

struct ItemSnatch;

// The older wheels, with the prizes of `LootBoxes`: at every opening one free spin, and one for a video.
class SpinWindow : public WheelWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnDestroy() override;

 private:
  using Sequel = void (SpinWindow::*)();

  void SpinFree();
  void AskForVideo();
  void SpinSpecial();
  // Turns the wheel to that slot and grants its prize. `then` runs when the player has seen it.
  void SpinTo(std::string_view wheel, int slot, const ItemSnatch& prize, Sequel then);
  void Pay(const ItemSnatch& prize, Sequel then);
  void OfferVideo();
  void FadeOut();

  // Spins that are left in this opening.
  int NormalTime = 0;
  int SpecialTime = 0;
};
