/*
 * Plays `show`, whose label "playListAnim" sets the list's count; each row then picks its page by
 * its index and plays its own entrance. Continuing closes this panel before PVPupPanel opens.
 */
#include "attic/modes/pvp/MvpPanel.h"

#include "engine/ui/Ui.h"
#include "game/ui/panels/PVPupPanel.h"

void MvpPanel::OnInit() {
  GetChild("btn_continue").SetClick([this] {
    PlaySound(UISound::Click);
    HideCurPanel();
    ShowPanel(PanelName::PVPupPanel);
  });
  GetChild<ui::List>("list_killachi").SetRenderer([](int index, ui::Panel& row) {
    constexpr float kSecondsFromRowToRow = 0.3f;
    row.GetController("feat").SetPage(index);
    // Row 0 starts at once, row 1 after 0.3 seconds, row 2 after 0.6.
    row.GetTransition("listPart_Show").Play({.delay = kSecondsFromRowToRow * static_cast<float>(index)});
  });
  GetTransition("show").SetHook("playListAnim", [this] { GetChild<ui::List>("list_killachi").SetCount(kFeats); });
}

void MvpPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}
