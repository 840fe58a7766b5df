/*
 * Holds the sorted countries and a close action that hiding or destruction runs, whichever comes
 * first.
 */
#pragma once

#include <functional>
#include <vector>

#include "game/ui/FairyUIBase.h"

struct CountryEntity;

// Lets the player choose his flag.
class CountryWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnDestroy() override { RunCloseAction(); }

 private:
  void RenderCountry(int index, ui::Panel& row);
  void Choose(const CountryEntity& country);
  void RunCloseAction();

  std::vector<const CountryEntity*> countries;  // in the order shown
  // Empty once it has run, or if the opener gave none.
  std::function<void()> closeAction;
};
