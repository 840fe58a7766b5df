/*
 * Offers the match modes, the ranks and a way back. A tapped card first stores its mode in PvpMgr
 * and only then opens PVPPanel. Panels opened from here get a WayIn that names this one.
 */
#include "attic/modes/pvp/TypePanel.h"

#include "engine/ui/Ui.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/panels/RankPanel.h"
#include "game/ui/panels/TypePanel.h"
#include "game/ui/records/WayIn.h"

void TypePanel::OnInit() {
  GetChild("btn_back").SetClick([] {
    PlaySound(UISound::Click);
    FairyUIManager::Instance().HideTypePanel();
  });
  GetChild("btn_rank").SetClick([] {
    PlaySound(UISound::Click);
    FairyUIManager::Instance().ShowPanelNew(PanelName::RankPanel, std::make_shared<WayIn>(PanelName::TypePanel));
  });
  for (const PvpMode mode : {PvpMode::Solo, PvpMode::Multi}) {
    // The enum's value is both the row in the list and the page of the card's controller, so the
    // order of PvpMode, the list's rows and the pages must agree.
    ui::Panel& card = GetChild<ui::List>("list_mode").Row(static_cast<int>(mode));
    card.GetController("mode").SetPage(static_cast<int>(mode));
    card.SetClick([this, mode] {
      PlaySound(UISound::Click);
      PvpMgr::Instance().curPvpMode = mode;
      HideCurPanel();
      FairyUIManager::Instance().ShowPanelNew(PanelName::PVPPanel, std::make_shared<WayIn>(PanelName::TypePanel));
    });
  }
}

void TypePanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}
