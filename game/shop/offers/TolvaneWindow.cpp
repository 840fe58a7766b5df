/*
 * Sells a suit from a fixed shop row and shows it on a figure, which waits for the armour download
 * while the offer itself doesn't.
 */
#include "game/shop/offers/TolvaneWindow.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/data/rows/ShopEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/ui/pieces/DownloadPage.h"

namespace {

constexpr char kPieceOfTheSuit[] = "5";

}  // namespace

void TolvaneWindow::DoShowAnimation() {
  OfferWindow::DoShowAnimation();
  DownloadPage::Of(GetChild("com_download")).Await(Download::OfArmour(), [this] {
    const EquipmentList suit = EquipmentManager::Instance().GetSuitList(kPieceOfTheSuit);
    FigureView::Of(GetChild<ui::Image>("Ggrap_mode")).Show(suit).ChangeState(EqimentPlayerCtrl::State::SPECAIL);
  });
}

void TolvaneWindow::Fill() {
  Deal deal = Deal::Of(ShopRow(kRow));
  // The manager's code replaces the row's goods, while the price stays the row's. It must be set
  // before `Present`.
  deal.goods = EquipmentManager::Instance().TolvaneCode;
  Present(deal);
}
