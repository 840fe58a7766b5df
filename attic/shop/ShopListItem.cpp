/*
 * Dresses a shop card for one row and sells that row. Of has to come first to set the card, then
 * Init to set the row, since RefreshMyInfo and Buy use these pointers without a test. After a
 * purchase RefreshMyInfo runs again, so the card shows its new state.
 */
#include "attic/shop/ShopListItem.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/data/rows/ShopEntity.h"
#include "game/progression/ShopManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/shop/Deal.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/RewardTile.h"

ShopListItem& ShopListItem::Of(ui::Panel& card) {
  // The item lives on the card's host and is found again, so a card used for another row keeps one
  // item.
  ShopListItem& item = card.Host().FindOrAdd<ShopListItem>();
  item.card = &card;
  return item;
}

void ShopListItem::Init(const ShopEntity& newRow) {
  // Keeps only the address, so the row must outlive its use here.
  row = &newRow;
  card->Child("btn_buy").SetClick(this, &ShopListItem::Buy);
  RefreshMyInfo();
}

void ShopListItem::RefreshMyInfo() {
  const auto translate = &FairyUIBase::TranslateText;
  const Deal deal = Deal::Of(*row);
  const std::vector<GetRewardItem> goods = ItemManager::GetCodeRewardList(row->code);
  // A single item shows its own picture and its count in place of the name: 50 of one item reads
  // "50".
  const bool isOneItem = goods.size() == 1 && goods[0].getRewardType == GetRewardType::Item;
  const bool isGift = row->category == NameOf(ShopCategory::Gift);
  // The deal must also name a weapon, as its level and icon are looked up below.
  const bool isWeaponOfTheDay = row->category == NameOf(ShopCategory::DayDiscount) &&
                                row->dayDiscountType == NameOf(DayDiscountType::Weapon) && !deal.WeaponId().empty();

  std::string picture = row->icon;
  std::string description;
  if (isGift && !row->desc.empty()) {
    // Coins and tokens share one number: 300 coins and 20 tokens fill in 320.
    description = Format(translate(row->desc), deal.CountOf(ItemType::Diamond),
                         deal.CountOf(ItemType::Coin) + deal.CountOf(ItemType::Token));
  } else if (isWeaponOfTheDay) {
    description = Format(translate("shop_gunlevel"), WeaponManager::GetWeaponLevel(deal.WeaponId()));
    picture = WeaponManager::GetWeaponIcon(deal.WeaponId());
  }
  card->Child<ui::Loader>("gLoader_di").SetUrl(row->bgUrl);
  card->Child<ui::Loader>("gLoader_icon").SetUrl(picture);
  card->Child<ui::Loader>("gLoader_item").SetUrl(isOneItem ? RewardTile::PictureOf(goods[0]) : "");
  card->Child<ui::Text>("text_name").SetText(isOneItem ? ToText(goods[0].getCount) : translate(row->name));
  card->Child<ui::Text>("text_desc").SetText(description);

  ui::Label& discount = card->Child<ui::Label>("lable_dis");
  discount.SetVisible(!row->dayDiscountValue.empty());
  discount.SetTitle(row->dayDiscountValue + " " + translate("shop_off"));

  ui::Panel& button = card->Child("btn_buy");
  // The order decides what is read last: the price, then the words for a free item, then those for
  // a sold one.
  deal.ShowPrice(button);
  if (ShopManager::Instance().IsFreeToday(row->id)) PriceButton::ShowWords(button, translate("icon_freediamonds"));
  if (deal.isBought) PriceButton::ShowWords(button, translate("sellOut_key"));
  button.SetEnabled(!deal.isBought);
}

void ShopListItem::Buy() {
  AudioManager::Instance().PlaySound(UISound::Click);
  const std::optional<ShopCategory> category = EnumFromName<ShopCategory>(row->category);
  // A category name that matches no ShopCategory gives an empty optional. It ends here after the
  // click sound, like the two named categories.
  if (!category || category == ShopCategory::SpecialDiscount || category == ShopCategory::OutPanel) return;
  // The deal is built afresh at the press. The Ref covers a card that is gone before the purchase
  // completes.
  Deal::Of(*row).Buy([item = Ref(this)] {
    if (item) item->RefreshMyInfo();
  });
}
