#pragma once

#include "attic/activities/DaySevenPanel.h"

// The board at Christmas: a day whose row has a second code shows that as its candy.
class ChrisDaySevenPanel : public DaySevenPanel {
 public:
  void OnLanguageChange() override;

 private:
  void Enter() override;
};
