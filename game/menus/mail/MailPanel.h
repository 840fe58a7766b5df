#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/progression/daily/Mail.h"
#include "game/ui/FairyUIBase.h"

// The mail as a screen: the letters on the left, and the chosen one with its gift on the right.
class MailPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override { Refresh(); }

 private:
  void Receive(const std::vector<Mail>& list);
  void Choose(const std::string& id);
  const Mail* Chosen() const;

  void Refresh();
  void ShowRow(int index, ui::Panel& row);
  void ShowLetter();

  std::vector<Mail> mails;
  std::optional<std::string> chosenId;
};
