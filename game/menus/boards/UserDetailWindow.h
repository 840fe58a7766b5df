#pragma once

#include <string>

#include "game/ui/FairyUIBase.h"

struct Download;

// The file of a player on a leaderboard: his figure in his armour, and what he has achieved.
class UserDetailWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void ShowPieces();
  bool ArePiecesReady() const;
  void AwaitFigure();
  void Await(Download needed, bool& wasAsked);
  void ShowFigure();

  std::string curWeapon;
  std::string curEquips;
  // The window asks by itself once in its life; after that it takes the button.
  bool StartDownloadEquip = false;
  bool StartDownloadWeapon = false;
};
