/*
 * Shows the icon it was given, with a sound, and closes on a tap.
 */
#include "attic/modes/pvp/PvpLevelUpPanel.h"

#include "engine/ui/Ui.h"

void PvpLevelUpPanel::OnInit() {
  GetChild("GGraph_close").SetClick([this] {
    // Fetched before the panel hides, so closeAction can still run afterwards.
    const auto item = Argument<PvpLevelUpPanelItem>();
    HideCurPanel();
    if (item && item->closeAction) item->closeAction();
  });
}

void PvpLevelUpPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<PvpLevelUpPanelItem>();
  GetChild<ui::Loader>("Gloader_icon").SetUrl(item ? item->iconUrl : "");
  PlaySound(UISound::RankUp);
  GetTransition("show").Play();
}
