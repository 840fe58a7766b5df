#pragma once

#include <string>

#include "game/ui/FairyUIBase.h"

// The start screen. It waits for the content, has the menus' stage loaded, and sends the player on: to the choice of a
// lead, into the opening mission that he is at, or to the home screen.
class StartPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  Routine Run();
  Routine AwaitPreDownload();
  void ShowProgress(int percent, const std::string& text);
  void OpenFirstScreen();

  double requestedAt = 0;  // real time of the last request for the downloads
  double waitingSince = 0;
};
