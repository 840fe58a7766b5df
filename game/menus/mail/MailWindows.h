#pragma once

#include <vector>

#include "game/progression/daily/Mail.h"
#include "game/ui/FairyUIBase.h"

// The mail as a dialog over any menu, opened from the status bar.
class MailWindows : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Refresh();

  std::vector<Mail> mails;
};
