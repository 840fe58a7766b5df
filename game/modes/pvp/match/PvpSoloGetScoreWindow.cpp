/*
 * Shows both kill counts, with the killer's words if there are any, and closes itself when its
 * transition ends.
 */
#include "game/modes/pvp/match/PvpSoloGetScoreWindow.h"

#include "engine/ui/Ui.h"
#include "game/modes/pvp/PvpRecords.h"

void PvpSoloGetScoreWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  if (const auto score = Argument<PvpScoreItem>()) RefreshInfo(*score);
}

void PvpSoloGetScoreWindow::RefreshInfo(const PvpScoreItem& score) {
  // At least two digits: 1 is shown as 01.
  GetChild<ui::Text>("text_player").SetText(Format("{0:D2}", score.my));
  GetChild<ui::Text>("text_npc").SetText(Format("{0:D2}", score.other));
  auto& killer = GetChild<ui::Text>("text_killer");
  killer.SetVisible(!score.killer.empty());
  killer.SetText(score.killer);
  GetTransition("show").Play([this] { HideCurPanel(); });
}
