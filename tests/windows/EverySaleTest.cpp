/*
 * Makes each purchase of the Sales table and compares the player's holdings before and after.
 * OpenWith sets the diamonds, opens the window with the record that RecordFor makes, and takes a
 * snapshot; Button finds what to tap; HoldingsGainedSince gives the difference, which must equal
 * the goods less the price. A sale with a price in diamonds is first tried one short, then with
 * plenty and a double tap. A new sale is a new row in Sales, and a case in RecordFor if its window
 * needs another kind of record.
 */
#include <algorithm>
#include <array>
#include <map>

#include "game/core/GameManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/ItemEntity.h"
#include "game/data/rows/ShopEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/GameItemManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/ShopManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/AdsSugarWindow.h"
#include "game/ui/panels/AdsWindow.h"
#include "game/ui/panels/BuyBgWindow.h"
#include "game/ui/panels/CombinGiftPackWindow.h"
#include "game/ui/panels/DayDiamondWindow.h"
#include "game/ui/panels/DayMoneyWindow.h"
#include "game/ui/panels/DiamondWindow.h"
#include "game/ui/panels/ExclusiveWindow.h"
#include "game/ui/panels/FreeDiamondWindow.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/panels/LibaoExWindow.h"
#include "game/ui/panels/LibaoNewWindow.h"
#include "game/ui/panels/LibaoWindow.h"
#include "game/ui/panels/LockGiftWindow.h"
#include "game/ui/panels/MoneyWindow.h"
#include "game/ui/panels/PowerAddWindow.h"
#include "game/ui/panels/PowerWindow.h"
#include "game/ui/panels/RPGWindow.h"
#include "game/ui/panels/ShopPanel.h"
#include "game/ui/panels/TicketWindow.h"
#include "game/ui/panels/TokenWindow.h"
#include "game/ui/panels/TolvaneWindow.h"
#include "game/ui/panels/WeaponWindow.h"
#include "game/ui/records/CombinPackWindowBase.h"
#include "game/ui/records/LibaoWindowItem.h"
#include "game/ui/records/ShopPanelItem.h"
#include "game/ui/records/WeaponWindowItem.h"
#include "tests/ui/GameWindows.h"

// Every price of the shop and of the offers is pressed here, and all that a purchase could change is compared.
namespace {

using Holdings = std::map<std::string, int>;

// Flags are kept as 0 or 1 beside the counts, so an unlock shows up as a gain of 1 like any item.
Holdings PlayersHoldings() {
  const ShopManager& shop = ShopManager::Instance();
  Holdings held{{"Gps", GameItemManager::Instance().GetCountByLevel(GameItemType::Gps, 1)},
                {"ice breaker", shop.PobingIsUnlock()},
                {"launcher pack", shop.RpgIsUnlock()},
                {"crate", shop.GpsUnlock()},
                {"no interstitials", shop.AdsUnlock()},
                {"free diamonds", shop.FreeAdsDiamond()},
                {"candy videos", TowerDefenseMgr::Instance().ShowAdsTime()},
                {"edition", GameManager::Instance().IosUnlock()}};
  const ConfigManager& tables = ConfigManager::Instance();
  for (const ItemEntity& row : tables.lstItemEntity) {
    held[row.id] = ItemManager::Instance().GetItem(ItemManager::GetItemType(row.id));
  }
  for (const WeaponEntity& row : tables.lstWeaponEntity) {
    // The prefixes keep apart the ids of different tables, and the two entries of one shop row,
    // such as "today 22" and "once 22".
    held["weapon " + row.id] = WeaponManager::Instance().CheckWeaponUnlock(row.id);
  }
  for (const ShopEntity& row : tables.lstShopEntity) {
    held["today " + row.id] = shop.GetDayBuyShopId(row.id);
    held["once " + row.id] = shop.GetOnceBuyShopId(row.id);
  }
  for (const std::string piece : {"5", "105", "205", "305"}) {
    held["ballroom pieces"] += EquipmentManager::Instance().CheckEquipmentIsUnlock(piece);
  }
  return held;
}

// Unchanged holdings are left out, so comparing the result with the expected goods also proves
// that nothing else in the snapshot moved. at() throws for a name that `before` lacks; both
// snapshots draw their names from the same tables.
Holdings HoldingsGainedSince(const Holdings& before) {
  Holdings gained;
  for (const auto& [name, count] : PlayersHoldings()) {
    if (count != before.at(name)) gained[name] = count - before.at(name);
  }
  return gained;
}

// Below zero, so that it can't be taken for a price. A sale with 0 takes no diamonds, though it
// may cost something else.
constexpr int kForAVideo = -1;

struct Sale {
  PanelName::Id window;
  std::string button;
  int diamonds;  // the price, or kForAVideo
  // All that changes besides the price in diamonds. A price in another currency stands here as a
  // loss, like the 800 coins of com_prop_3.
  Holdings goods;
  std::string of = {};  // the row or weapon that the window is opened with; in the shop, the place in a list
};

void PrintTo(const Sale& sale, std::ostream* out) {
  *out << NameOf(sale.window) << '/' << sale.button << ' ' << sale.of;
}

std::vector<Sale> Sales() {
  // A window may give diamonds back: ExclusiveWindow costs 60 and returns 20, so the test expects
  // a change of -40.
  return {
      {PanelName::ShopPanel, "com_recom/btn_banner", 25, {{"Gps", 25}, {"crate", 1}}},
      {PanelName::ShopPanel, "com_coin/btn_part_1", kForAVideo, {{"Coin", 1000}}},
      {PanelName::ShopPanel, "com_coin/btn_part_2", 20, {{"Coin", 5000}}},
      {PanelName::ShopPanel, "com_coin/btn_part_3", 60, {{"Coin", 16000}}},
      {PanelName::ShopPanel, "com_coin/btn_part_4", 150, {{"Coin", 42000}}},
      {PanelName::ShopPanel, "com_coin/btn_part_5", 400, {{"Coin", 120000}}},
      {PanelName::ShopPanel, "com_diamond/btn_part_1", 0, {{"Diamond", 2}, {"free diamonds", 1}}},
      {PanelName::ShopPanel, "com_gift/list_gift", 150, {{"Token", 1000}, {"Power", 10}, {"no interstitials", 1}}, "0"},
      {PanelName::ShopPanel, "com_gift/list_gift", 200, {{"Coin", 3000}, {"weapon 104", 1}}, "1"},
      {PanelName::ShopPanel, "com_gift/list_gift", 400, {{"Coin", 6000}, {"weapon 107", 1}}, "2"},
      {PanelName::ShopPanel, "com_gift/list_gift", 540, {{"Coin", 12000}, {"weapon 111", 1}}, "3"},
      {PanelName::ShopPanel, "com_gift/list_gift", 10, {{"Gps", 5}}, "4"},
      {PanelName::ShopPanel, "com_prop/com_prop_3", 0, {{"Coin", -800}, {"Gps", 3}}},

      {PanelName::AdsSugarWindow, "btn_ads", kForAVideo, {{"Candy", 80}, {"Coin", 1860}, {"candy videos", 1}}},
      {PanelName::AdsWindow, "btn_ads", kForAVideo, {{"Diamond", 10}, {"Coin", 1860}}},
      {PanelName::CombinGiftPackWindow, "btn_buy", 200, {{"Coin", 3000}, {"weapon 104", 1}}, "30"},
      {PanelName::CombinGiftPackWindow, "btn_buy", 400, {{"Coin", 6000}, {"weapon 107", 1}}, "31"},
      {PanelName::CombinGiftPackWindow, "btn_buy", 540, {{"Coin", 12000}, {"weapon 111", 1}}, "32"},
      {PanelName::DayDiamondWindow, "btn_buy", kForAVideo, {{"Diamond", 10}, {"today 19", 1}}},
      {PanelName::DayMoneyWindow, "btn_buy", 10, {{"Coin", 4500}, {"today 18", 1}}},
      {PanelName::DiamondWindow, "lab_ads/btn_ad", kForAVideo, {{"Diamond", 2}}},
      {PanelName::ExclusiveWindow,
       "btn_buy",
       60,
       {{"Power", 10}, {"Token", 2000}, {"Coin", 6000}, {"Diamond", 20}, {"once 71", 1}, {"ice breaker", 1}}},
      {PanelName::FreeDiamondWindow, "btn_ads", kForAVideo, {{"Diamond", 5}}},
      {PanelName::LibaoExWindow, "btn_buy", kForAVideo, {{"Diamond", 20}, {"Coin", 2500}, {"once 25", 1}}},
      {PanelName::LibaoNewWindow,
       "btn_buy",
       40,
       {{"weapon 103", 1}, {"Diamond", 10}, {"Coin", 3000}, {"once 22", 1}},
       "22"},
      {PanelName::LibaoWindow, "btn_buy", kForAVideo, {{"Diamond", 40}, {"Coin", 4000}, {"once 20", 1}}, "20"},
      {PanelName::LibaoWindow, "btn_buy", kForAVideo, {{"Diamond", 30}, {"Coin", 6000}, {"once 21", 1}}, "21"},
      {PanelName::LockGiftWindow, "btn_buy", 0, {{"edition", 1}}},
      {PanelName::MoneyWindow, "lab_ads/btn_ad", kForAVideo, {{"Coin", 1000}}},
      {PanelName::PowerAddWindow, "btn_ok", 30, {{"Power", 10}}},
      {PanelName::PowerWindow, "lab_ads/btn_ad", kForAVideo, {{"Power", 1}}},
      {PanelName::PowerWindow, "lab_mid/btn_buy", 60, {{"Power", 10}}},
      {PanelName::RPGWindow, "btn_buy", 100, {{"weapon 202", 1}, {"Coin", 2000}, {"once 89", 1}, {"launcher pack", 1}}},
      {PanelName::TicketWindow, "lab_item/btn_buy", 10, {{"Ticket", 1}}},
      {PanelName::TicketWindow, "lab_ticket/btn_buy", 50, {{"Ticket", 6}}},
      {PanelName::TokenWindow, "lab_item/btn_buy", 100, {{"Token", 10000}}},
      {PanelName::TokenWindow, "lab_recom/btn_buy", 180, {{"Token", 21000}}},
      {PanelName::TolvaneWindow, "btn_buy", 500, {{"ballroom pieces", 4}, {"Token", 10000}, {"once 93", 1}}},
      {PanelName::WeaponWindow, "btn_buy", 98, {{"weapon 202", 1}}, "202"},
  };
}

// The field alone decides the type: type_identity_t keeps `value` out of the deduction, so an
// argument of another type is converted to the field's.
template <class Record, class Field>
std::shared_ptr<ActionItemBase> RecordWith(Field Record::*field, std::type_identity_t<Field> value) {
  const auto record = std::make_shared<Record>();
  *record.*field = std::move(value);
  return record;
}

int ShopPageOf(std::string_view button) {
  if (button.starts_with("com_coin")) return 1;
  return button.starts_with("com_gift") ? ShopPanelItem::kGifts : ShopPanelItem::kRecommended;
}

std::shared_ptr<ActionItemBase> RecordFor(const Sale& sale) {
  if (sale.window == PanelName::ShopPanel) return RecordWith(&ShopPanelItem::selectIndex, ShopPageOf(sale.button));
  // Has to come after the shop, where most sales have an empty `of` and still need their page.
  if (sale.of.empty()) return nullptr;
  if (sale.window == PanelName::CombinGiftPackWindow) return RecordWith(&CombinPackWindowBase::giftId, sale.of);
  if (sale.window == PanelName::WeaponWindow) return RecordWith(&WeaponWindowItem::weaponID, sale.of);
  return RecordWith(&LibaoWindowItem::shopEntity, ItemManager::GetShopEntityByID(sale.of));
}

class EverySale : public GameWindows, public testing::WithParamInterface<Sale> {
 protected:
  // Gives what the player holds then.
  Holdings OpenWith(int diamonds) {
    // Set before the window opens, so that it's built with this sum in hand. The snapshot comes
    // last, so whatever the opening itself changes isn't counted as a gain.
    ItemManager::Instance().SetItem(ItemType::Diamond, diamonds);
    windows.ShowPanelNew(sale.window, RecordFor(sale));
    Advance(1);
    return PlayersHoldings();
  }

  ui::Panel& Button() {
    // In the table only the shop's gifts are a list, and there `of` is the row to tap. Other
    // buttons are found by their path.
    ui::List* const list = windows.GetPanelObj(sale.window)->Find<ui::List>(sale.button);
    if (!list) return Child(sale.window, sale.button);
    list->ScrollToRow(ParseInt(sale.of));
    Frames();
    return list->Row(ParseInt(sale.of));
  }

  const Sale& sale = GetParam();
};

TEST_P(EverySale, TakesItsPriceAndGivesItsGoodsOnce) {
  // With a price of 25 the player has 24 here, and the tap must change nothing. Videos and sales
  // without a price in diamonds have no such case.
  if (sale.diamonds > 0) {
    const Holdings tooLittle = OpenWith(sale.diamonds - 1);
    Tap(Button());
    Advance(1);
    EXPECT_EQ(HoldingsGainedSince(tooLittle), Holdings());
    // Left open, it could lie over the button in the second try.
    windows.HidePanelNew(PanelName::LackItemWindow);
  }

  // Far above the dearest price, 540, so a second purchase by the double tap could be paid for and
  // would show in the comparison.
  const Holdings before = OpenWith(5000);
  // Held as a Ref because the first tap may close the window and destroy the button.
  const Ref<ui::Panel> button = &Button();
  Tap(*button);
  const auto isVideoUp = [&] { return windows.GetPanelVisible(PanelName::BuyBgWindow); };
  EXPECT_EQ(isVideoUp(), sale.diamonds == kForAVideo);
  // May land while the video is up or the window is closing, and mustn't buy again.
  if (button) Tap(*button);  // a double tap
  ASSERT_TRUE(AdvanceUntil([&] { return !isVideoUp(); }));

  Holdings expected = sale.goods;
  // A missing entry starts at 0, so 5000 coins for 20 diamonds give -20. Goods that return the
  // whole price would leave a 0 here, which HoldingsGainedSince never reports.
  if (sale.diamonds > 0) expected["Diamond"] -= sale.diamonds;
  EXPECT_EQ(HoldingsGainedSince(before), expected);
  Advance(1);
  // The shop stays open after a purchase; the other windows have to be gone within the second.
  EXPECT_EQ(windows.GetPanelVisible(sale.window), sale.window == PanelName::ShopPanel);
  // `before` holds plain numbers and outlives the restart, so the same comparison shows whether
  // the purchase was kept.
  Restart();
  EXPECT_EQ(HoldingsGainedSince(before), expected) << "after a kill at the popup";
}

INSTANTIATE_TEST_SUITE_P(, EverySale, testing::ValuesIn(Sales()), [](const testing::TestParamInfo<Sale>& info) {
  // The index keeps the names apart where a window has several sales.
  return Format("{0}_{1}", NameOf(info.param.window), static_cast<int>(info.index));
});

}  // namespace
