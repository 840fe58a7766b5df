#pragma once

#include <functional>
#include <string>

#include "game/ui/FairyUIBase.h"

// Offers locators in a mission, which stays paused meanwhile: two for a video, or the shop's pack.
class LackGpsWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  // What follows a payment. The mission goes on only when the reward's popup has left it in sight again.
  std::function<void()> Delivery(std::string code);
  void Close();

  std::function<void()> closeAction;
};
