/*
 * Asks the player to confirm a purchase, and runs the argument's yesAction if he agrees.
 */
#include "game/modes/pvp/lobby/PvpShopBuyTipWindow.h"

#include "engine/ui/Ui.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/records/PvpShopBuyTipWindowItem.h"

void PvpShopBuyTipWindow::OnInit() {
  GetChild("box/btn_no").SetClick([this] { Dismiss(); });
  GetChild("box/btn_yes").SetClick([this] {
    // Taken before Dismiss, so that the record outlives the closing of the window.
    const auto item = Argument<PvpShopBuyTipWindowItem>();
    Dismiss(UISound::Click);
    // The exchange empties yesAction before it runs, so a second click finds nothing to run.
    if (item && item->yesAction) std::exchange(item->yesAction, {})();
  });
}

void PvpShopBuyTipWindow::DoShowAnimation() {
  const auto item = Argument<PvpShopBuyTipWindowItem>();
  if (!item) return DestoryCurPanel();
  FairyUIBase::DoShowAnimation();
  RewardTile::Show(GetChild("box/label_goods"), item->code);
  GetChild<ui::Text>("box/text_name").SetText(item->itemStr);
  GetChild<ui::Text>("box/text_info").SetText(item->infoStr);
  GetTransition("show").Play();
}
