/*
 * Gives offer windows their common course from button to closing. `Present` and `Stock` fill in
 * the skin and hand the deal to `Sell`, which wires the button to the virtual `Buy`. A paid deal
 * leads to `Close`, which plays the closing transition and only then calls `OnClosed` and hides or
 * destroys the window, as `habits` say.
 */
#include "game/shop/OfferWindow.h"

#include <stdexcept>

#include "engine/ui/Ui.h"
#include "game/data/rows/ShopEntity.h"
#include "game/ui/pieces/RewardTile.h"

void OfferWindow::OnInit() {
  GetChild(habits.closeButton).SetClick([this] {
    PlaySound(UISound::Cancel);
    Close(Outcome::Declined);
  });
}

void OfferWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

void OfferWindow::OnLanguageChange() {
  // A hidden window is left alone, as it has nothing on show to translate.
  if (mainUI->Visible()) Fill();
}

void OfferWindow::Buy(const Deal& deal) {
  if (habits.closesAtThePress) {
    Close(Outcome::Bought);
    return deal.Buy();
  }
  // Payment can outlast the window, so the callback holds a `Ref` and tests it before closing.
  deal.Buy([window = Ref(this)] {
    if (window) window->Close(Outcome::Bought);
  });
}

void OfferWindow::Present(const Deal& deal) {
  GetChild<ui::Loader>("gLoader_icon").SetUrl(deal.Picture());
  // For a bought deal the new goods may be an empty list, so the full goods are shown instead.
  RewardTile::ShowAll(GetChild<ui::List>("list_item"), deal.isBought ? deal.goods : deal.NewGoods());
  Sell(GetChild(habits.buyButton), deal);
}

Deal OfferWindow::Present(const ShopEntity& row) {
  Deal deal = Deal::Of(row);
  Write("text_title", TranslateText(row.name));
  Present(deal);
  return deal;
}

void OfferWindow::Stock(std::string_view slot, const Deal& deal, std::string_view button) {
  const ui::Panel& card = GetChild(slot);
  // The card shows the count and description of a single reward, so this suits deals with one
  // thing in them.
  const GetRewardItem reward = ItemManager::AnalysisCode(deal.goods);
  card.Child<ui::Loader>("gloader_icon").SetUrl(deal.Picture());
  card.Child<ui::Text>("text_number").SetText(RewardTile::CountOf(reward));
  card.Child<ui::Text>("text_costname").SetText(ItemManager::GetItemDesc(reward.id));
  Sell(card.Child(button), deal);
}

void OfferWindow::Write(std::string_view field, std::string_view text) const {
  GetChild<ui::Text>(field).SetText(text);
}

void OfferWindow::ShowFormerPrice(int price) const {
  ui::Label& former = GetChild<ui::Label>("com_was");
  former.SetTitle(NumConversion(price));
  former.SetVisible(true);
}

void OfferWindow::Close(Outcome outcome) {
  GetTransition("close").Play([this, outcome] {
    OnClosed(outcome);
    const HideMode mode = outcome == Outcome::Bought ? habits.whenBought : habits.whenDeclined;
    mode == HideMode::Destroy ? DestoryCurPanel() : HideCurPanel();
  });
}

const ShopEntity& OfferWindow::ShopRow(std::string_view id) {
  const ShopEntity* const row = ItemManager::GetShopEntityByID(id);
  if (!row) throw std::runtime_error(Format("The Shop table has no row {0}", id));
  return *row;
}

void OfferWindow::Sell(ui::Panel& button, const Deal& deal) {
  deal.ShowPrice(button);
  button.SetEnabled(!deal.isBought);
  // The deal is captured by value, because callers may pass a local one that is gone before the
  // click.
  button.SetClick([this, deal] {
    PlaySound(UISound::Click);
    Buy(deal);
  });
}
