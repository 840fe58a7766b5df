#include "game/modes/pvp/match/PvpSoloGetScoreWindow.h"

#include "engine/ui/Ui.h"
#include "game/modes/pvp/PvpRecords.h"

void PvpSoloGetScoreWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  if (const auto score = Argument<PvpScoreItem>()) RefreshInfo(score->my, score->other);
}

void PvpSoloGetScoreWindow::RefreshInfo(int my, int other) {
  GetChild<ui::Text>("text_player").SetText(Format("{0:D2}", my));
  GetChild<ui::Text>("text_npc").SetText(Format("{0:D2}", other));
  GetTransition("show").Play([this] { HideCurPanel(); });
}
