/*
 * Fills the shop's pages from table rows and sells from their cards. `Fill` rewrites all pages at
 * once, whichever is showing, and runs again after a purchase, a change of language or a change of
 * offers. Each page method builds a `Deal`, adjusts it where the row has rules of its own, and
 * passes it to `Sell`, which draws the card and wires the click. `TurnTo` only switches the
 * visible page and plays its entrance.
 */
#include "game/shop/ShopPanel.h"

#include <algorithm>
#include <array>

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/progression/GameItemManager.h"
#include "game/progression/ShopManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/records/ShopPanelItem.h"

namespace {

// `TurnTo` looks these up by page number, so they must stand in the order of the tabs.
constexpr std::array kPageEntrances{"recomshow", "coinshow", "giftshow"};

constexpr std::string_view kLocatorCrateRow = "28";
constexpr std::string_view kNoInterstitialsRow = "29";
constexpr int kLocatorLevel = 1;  // the only prop that missions use

void WriteAmount(const ui::Panel& card, const NewShopEntity& row) {
  card.Child<ui::Text>("text_number").SetText(FairyUIBase::NumConversion(ItemManager::AnalysisCode(row.code).getCount));
}

// The row that removes interstitials is judged by a saved flag instead of by its goods. The mark
// sets the same flag, so the refill after the purchase finds it bought.
Deal GiftDeal(const NewShopEntity& row) {
  Deal deal = Deal::Of(row);
  if (row.id == kNoInterstitialsRow) {
    deal.isBought = ShopManager::Instance().AdsUnlock();
    deal.mark = [] { ShopManager::Instance().SetAdsUnlock(true); };
  }
  return deal;
}

}  // namespace

void ShopPanel::CtrlCloseAction() { FairyUIManager::Instance().LeaveShop(); }

void ShopPanel::OnInit() {
  GetChild("btn_back").SetClick([this] {
    PlaySound(UISound::Cancel);
    CtrlCloseAction();
  });
  const ui::Panel& tabs = GetChild("list_btn");
  for (int page = 0; page < tabs.ChildCount(); ++page) {
    tabs.ChildAt(page).SetClick([this, page] {
      PlaySound(UISound::Click);
      TurnTo(page);
    });
  }
}

// The shortage window, too, gives out the day's free diamonds.
void ShopPanel::OnAddEvent() { ShopManager::Instance().offersChanged.Add(this, &ShopPanel::Fill); }

void ShopPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<ShopPanelItem>();
  GetTransition("show").Play();
  // An index out of range goes to the nearest tab: with three entrances, 7 becomes 2 and -1
  // becomes 0. Without an argument the first tab opens.
  TurnTo(item ? std::clamp<int>(item->selectIndex, 0, kPageEntrances.size() - 1) : 0);
}

void ShopPanel::TurnTo(int page) {
  GetController("change").SetPage(page);
  GetTransition(kPageEntrances[page]).Play();
}

void ShopPanel::Fill() {
  FillRecommendation();
  FillPacks("com_coin", ShopType::Coin);
  FillPacks("com_diamond", ShopType::Diamond);
  FillGifts();
  FillProps();
  GetChild("list_btn/btn_recom/dot").SetVisible(ShopManager::Instance().IsFreeToday(ShopManager::kDailyDiamondsRow));
}

void ShopPanel::FillRecommendation() {
  const NewShopEntity* const row = ConfigManager::Instance().GetNewShopEntityById(kLocatorCrateRow);
  if (!row) return;
  Deal deal = Deal::Of(*row);
  // Replaces what the goods would say: this row counts as bought once the unlock flag is set,
  // which the mark below does.
  deal.isBought = ShopManager::Instance().GpsUnlock();
  deal.mark = [] { ShopManager::Instance().SetGpsUnlock(true); };
  ui::Panel& banner = GetChild("com_recom/btn_banner");
  WriteAmount(banner, *row);
  Sell(banner, *row, deal);
}

void ShopPanel::FillPacks(std::string_view page, ShopType currency) {
  int slot = 0;
  for (const NewShopEntity* const row : ShopManager::GetShopEntityByType(currency)) {
    // Cards are numbered from 1, so the first row goes to `btn_part_1`. The skin must have a card
    // for each row of the currency.
    ui::Panel& card = GetChild(Format("{0}/btn_part_{1}", page, ++slot));
    WriteAmount(card, *row);
    Sell(card, *row, Deal::Of(*row));
  }
}

void ShopPanel::FillGifts() {
  std::vector<const NewShopEntity*> rows = ShopManager::GetShopEntityByType(ShopType::Gift);
  // Bought gifts are dropped before the list is sized, so a gift disappears at the refill that
  // follows its purchase.
  std::erase_if(rows, [](const NewShopEntity* row) { return GiftDeal(*row).isBought; });
  ui::List& list = GetChild<ui::List>("com_gift/list_gift");
  list.SetCount(std::ssize(rows));
  for (int index = 0; index < list.Count(); ++index) {
    // This refers to the table's row, not to the local vector, so the deal made from it can
    // outlive this call.
    const NewShopEntity& row = *rows[index];
    RewardTile::ShowAll(list.Row(index).Child<ui::List>("list_item"), row.code);
    Sell(list.Row(index), row, GiftDeal(row));
  }
}

// Props are paid in any currency, and a price that is too dear does nothing.
void ShopPanel::FillProps() {
  const NewShopEntity* const row = ShopManager::GetShopEntityByPropLevel(GameItemType::Gps, kLocatorLevel);
  if (!row) return;
  ui::Panel& card = GetChild("com_prop/com_prop_3");
  Deal deal = Deal::Of(*row);
  deal.popup = Popup::No;
  // Replaces the charge that came with the row: the price is taken straight from the row's
  // currency, and the empty callback is what makes a refusal silent.
  deal.charge = [row](const Deal::Callback& paid) {
    ItemManager::Instance().Cost(ItemManager::GetItemType(row->priceType), ToInt(row->price), paid, {}, CostType::None);
  };
  // Runs before the refill, as `Buy` marks before it calls `done`.
  deal.mark = [card = Ref(&card)] { card->GetTransition("bought").Play(); };
  WriteAmount(card, *row);
  const int held = GameItemManager::Instance().GetCountByLevel(GameItemType::Gps, kLocatorLevel);
  card.Child<ui::Text>("text_held").SetText(Format(TranslateText("shop_held"), held));
  Sell(card, *row, deal);
}

void ShopPanel::Sell(ui::Panel& card, const NewShopEntity& row, const Deal& deal) {
  card.GetController("frameType").SetPage(ParseInt(ToText(row.quality)));
  card.Child<ui::Loader>("gloader_picture").SetUrl(deal.picture);
  card.Child<ui::Text>("text_name").SetTextId(row.name);
  // A row without a description leaves the text alone, so the card need not have such a field.
  if (!row.desc.empty()) card.Child<ui::Text>("text_desc").SetTextId(row.desc);
  deal.ShowPrice(card.Child("btn_price"));
  card.SetTouchable(!deal.isBought);
  // The window is held by a `Ref` because payment may finish after it is gone; the goods are
  // granted all the same, and only the refill is skipped.
  card.SetClick([window = Ref(this), deal] {
    PlaySound(UISound::Click);
    deal.Buy([window] {
      if (window) window->Fill();
    });
  });
}
