/*
 * Writes an icon and a text on a button, and keeps the currency and amount behind them in a
 * component on the same object. Each way to show a price or words ends in Write, which finds or
 * adds that component and marks it at once. Later changes of items or home items, and each
 * enabling, lead to MarkIfTooDear again. Videos, free goods and plain words pass an amount of 0,
 * which is never marked.
 */
#include "game/ui/pieces/PriceButton.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/notifications/HomeItemChanged.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/progression/ItemManager.h"
#include "game/progression/ShopTypes.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/FairyUIBase.h"

void PriceButton::Show(ui::Panel& button, ItemType currency, int amount) {
  Write(button, currency, amount, ItemManager::GetItemURL(NameOf(currency)), FairyUIBase::NumConversion(amount));
}

void PriceButton::Show(ui::Panel& button, HomeItemType currency, int amount) {
  Write(button, currency, amount, HomeManager::GetHomeItemUrl(NameOf(currency)), FairyUIBase::NumConversion(amount));
}

void PriceButton::ShowVideo(ui::Panel& button) {
  Write(button, ItemType::None, 0, "icons/video", TextOf(NameOf(ShopPriceType::Ads), 0));
}

void PriceButton::ShowFree(ui::Panel& button) { ShowWords(button, TextOf(NameOf(ShopPriceType::Free), 0)); }

void PriceButton::ShowWords(ui::Panel& button, std::string_view words) { Write(button, ItemType::None, 0, {}, words); }

std::string PriceButton::TextOf(std::string_view priceType, float price) {
  const std::optional<ShopPriceType> type = EnumFromName<ShopPriceType>(priceType);
  if (!type) return {};
  switch (*type) {
    case ShopPriceType::Ads: return FairyUIBase::TranslateText("shopAd_key");
    case ShopPriceType::Coin: return Format(FairyUIBase::TranslateText("signin_cash"), price);
    case ShopPriceType::Diamond: return Format(FairyUIBase::TranslateText("signin_diamonds1"), price);
    case ShopPriceType::Free: return FairyUIBase::TranslateText("free_title");
  }
  return {};
}

void PriceButton::OnCreate() {
  // Which item has changed doesn't matter: the check reads the current balance of the stored
  // currency anyway.
  EngineNotifications::ItemChanged.Add(this, [this](ItemType, int) { MarkIfTooDear(); });
  EngineNotifications::HomeItemChanged.Add(this, [this] { MarkIfTooDear(); });
}

void PriceButton::Write(ui::Panel& button, Currency currency, int amount, std::string_view icon,
                        std::string_view text) {
  if (!button) return;
  const ItemType* const item = std::get_if<ItemType>(&currency);
  // The pages follow the values of ItemType, so a price in a home item takes the page of None.
  button.GetController("currency").SetPage(static_cast<int>(item ? *item : ItemType::None));
  button.Child<ui::Loader>("gloader_icon").SetUrl(icon);
  button.Child<ui::Text>("text_number").SetText(text);

  // One component for each button: a second Show overwrites the first price and adds no further
  // listeners.
  PriceButton& price = button.Host().FindOrAdd<PriceButton>();
  price.button = &button;
  price.currency = currency;
  price.amount = amount;
  // Has to follow the assignments, since it reads all three fields.
  price.MarkIfTooDear();
}

bool PriceButton::CanPay() const {
  if (const auto* const item = std::get_if<ItemType>(&currency)) {
    return ItemManager::Instance().CanAfford(*item, amount);
  }
  // The variant holds one of two types, so once the first is ruled out this std::get finds the
  // second.
  return HomeManager::Instance().GetItem(std::get<HomeItemType>(currency)) >= amount;
}

void PriceButton::MarkIfTooDear() const {
  if (!button) return;
  // The amount is tested first, so CanPay isn't asked about a price of 0. A price of 300 in a home
  // item gives page 1 with 299 in hand and page 0 with 300.
  const bool isTooDear = amount > 0 && !CanPay();
  button->GetController("tooDear").SetPage(isTooDear ? 1 : 0);
}
