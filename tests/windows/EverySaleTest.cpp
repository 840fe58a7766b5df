#include <algorithm>
#include <array>
#include <map>

#include "game/core/GameManager.h"
#include "game/data/ConfigManager.h"
#include "game/progression/GameItemManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/ShopManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/records/CombinPackWindowBase.h"
#include "game/ui/records/LibaoWindowItem.h"
#include "game/ui/records/ShopPanelItem.h"
#include "game/ui/records/WeaponWindowItem.h"
#include "tests/ui/GameWindows.h"

// Every price of the shop and of the offers is pressed here, and all that a purchase could change is compared.
namespace {

using Holdings = std::map<std::string, int>;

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

Holdings HoldingsGainedSince(const Holdings& before) {
  Holdings gained;
  for (const auto& [name, count] : PlayersHoldings()) {
    if (count != before.at(name)) gained[name] = count - before.at(name);
  }
  return gained;
}

constexpr int kForAVideo = -1;

struct Sale {
  PanelName window;
  std::string button;
  int diamonds;  // the price, or kForAVideo
  Holdings goods;
  std::string of = {};  // the row or weapon that the window is opened with; in the shop, the place in a list
};

void PrintTo(const Sale& sale, std::ostream* out) {
  *out << NameOf(sale.window) << '/' << sale.button << ' ' << sale.of;
}

std::vector<Sale> Sales() {
  using enum PanelName;
  return {
      {ShopPanel, "com_recom/btn_banner", 25, {{"Gps", 25}, {"crate", 1}}},
      {ShopPanel, "com_coin/btn_part_1", kForAVideo, {{"Coin", 1000}}},
      {ShopPanel, "com_coin/btn_part_2", 20, {{"Coin", 5000}}},
      {ShopPanel, "com_coin/btn_part_3", 60, {{"Coin", 16000}}},
      {ShopPanel, "com_coin/btn_part_4", 150, {{"Coin", 42000}}},
      {ShopPanel, "com_coin/btn_part_5", 400, {{"Coin", 120000}}},
      {ShopPanel, "com_diamond/btn_part_1", 0, {{"Diamond", 2}, {"free diamonds", 1}}},
      {ShopPanel, "com_gift/list_gift", 150, {{"Token", 1000}, {"Power", 10}, {"no interstitials", 1}}, "0"},
      {ShopPanel, "com_gift/list_gift", 200, {{"Coin", 3000}, {"weapon 104", 1}}, "1"},
      {ShopPanel, "com_gift/list_gift", 400, {{"Coin", 6000}, {"weapon 107", 1}}, "2"},
      {ShopPanel, "com_gift/list_gift", 540, {{"Coin", 12000}, {"weapon 111", 1}}, "3"},
      {ShopPanel, "com_gift/list_gift", 10, {{"Gps", 5}}, "4"},
      {ShopPanel, "com_prop/com_prop_3", 0, {{"Coin", -800}, {"Gps", 3}}},

      {AdsSugarWindow, "btn_ads", kForAVideo, {{"Candy", 80}, {"Coin", 1860}, {"candy videos", 1}}},
      {AdsWindow, "btn_ads", kForAVideo, {{"Diamond", 10}, {"Coin", 1860}}},
      {CombinGiftPackWindow, "btn_buy", 200, {{"Coin", 3000}, {"weapon 104", 1}}, "30"},
      {CombinGiftPackWindow, "btn_buy", 400, {{"Coin", 6000}, {"weapon 107", 1}}, "31"},
      {CombinGiftPackWindow, "btn_buy", 540, {{"Coin", 12000}, {"weapon 111", 1}}, "32"},
      {DayDiamondWindow, "btn_buy", kForAVideo, {{"Diamond", 10}, {"today 19", 1}}},
      {DayMoneyWindow, "btn_buy", 10, {{"Coin", 4500}, {"today 18", 1}}},
      {DiamondWindow, "lab_ads/btn_ad", kForAVideo, {{"Diamond", 2}}},
      {ExclusiveWindow,
       "btn_buy",
       60,
       {{"Power", 10}, {"Token", 2000}, {"Coin", 6000}, {"Diamond", 20}, {"once 71", 1}, {"ice breaker", 1}}},
      {FreeDiamondWindow, "btn_ads", kForAVideo, {{"Diamond", 5}}},
      {LibaoExWindow, "btn_buy", kForAVideo, {{"Diamond", 20}, {"Coin", 2500}, {"once 25", 1}}},
      {LibaoNewWindow, "btn_buy", 40, {{"weapon 103", 1}, {"Diamond", 10}, {"Coin", 3000}, {"once 22", 1}}, "22"},
      {LibaoWindow, "btn_buy", kForAVideo, {{"Diamond", 40}, {"Coin", 4000}, {"once 20", 1}}, "20"},
      {LibaoWindow, "btn_buy", kForAVideo, {{"Diamond", 30}, {"Coin", 6000}, {"once 21", 1}}, "21"},
      {LockGiftWindow, "btn_buy", 0, {{"edition", 1}}},
      {MoneyWindow, "lab_ads/btn_ad", kForAVideo, {{"Coin", 1000}}},
      {PowerAddWindow, "btn_ok", 30, {{"Power", 10}}},
      {PowerWindow, "lab_ads/btn_ad", kForAVideo, {{"Power", 1}}},
      {PowerWindow, "lab_mid/btn_buy", 60, {{"Power", 10}}},
      {RPGWindow, "btn_buy", 100, {{"weapon 202", 1}, {"Coin", 2000}, {"once 89", 1}, {"launcher pack", 1}}},
      {TicketWindow, "lab_item/btn_buy", 10, {{"Ticket", 1}}},
      {TicketWindow, "lab_ticket/btn_buy", 50, {{"Ticket", 6}}},
      {TokenWindow, "lab_item/btn_buy", 100, {{"Token", 10000}}},
      {TokenWindow, "lab_recom/btn_buy", 180, {{"Token", 21000}}},
      {TolvaneWindow, "btn_buy", 500, {{"ballroom pieces", 4}, {"Token", 10000}, {"once 93", 1}}},
      {WeaponWindow, "btn_buy", 98, {{"weapon 202", 1}}, "202"},
  };
}

template <class Record, class Field>
std::shared_ptr<ActionItemBase> RecordWith(Field Record::*field, std::type_identity_t<Field> value) {
  const auto record = std::make_shared<Record>();
  *record.*field = std::move(value);
  return record;
}

int ShopPageOf(std::string_view button) {
  constexpr std::array kPages{"com_recom", "com_coin", "com_diamond", "com_gift", "com_prop"};
  return static_cast<int>(std::ranges::find(kPages, button.substr(0, button.find('/'))) - kPages.begin());
}

std::shared_ptr<ActionItemBase> RecordFor(const Sale& sale) {
  if (sale.window == PanelName::ShopPanel) return RecordWith(&ShopPanelItem::selectIndex, ShopPageOf(sale.button));
  if (sale.of.empty()) return nullptr;
  switch (sale.window) {
    case PanelName::CombinGiftPackWindow: return RecordWith(&CombinPackWindowBase::giftId, sale.of);
    case PanelName::WeaponWindow: return RecordWith(&WeaponWindowItem::weaponID, sale.of);
    default: return RecordWith(&LibaoWindowItem::shopEntity, ItemManager::GetShopEntityByID(sale.of));
  }
}

class EverySale : public GameWindows, public testing::WithParamInterface<Sale> {
 protected:
  // Gives what the player holds then.
  Holdings OpenWith(int diamonds) {
    ItemManager::Instance().SetItem(ItemType::Diamond, diamonds);
    windows.ShowPanelNew(sale.window, RecordFor(sale));
    Advance(1);
    return PlayersHoldings();
  }

  ui::Panel& Button() {
    ui::List* const list = windows.GetPanelObj(sale.window)->Find<ui::List>(sale.button);
    if (!list) return Child(sale.window, sale.button);
    list->ScrollToRow(ParseInt(sale.of));
    Frames();
    return list->Row(ParseInt(sale.of));
  }

  const Sale& sale = GetParam();
};

TEST_P(EverySale, TakesItsPriceAndGivesItsGoodsOnce) {
  if (sale.diamonds > 0) {
    const Holdings tooLittle = OpenWith(sale.diamonds - 1);
    Tap(Button());
    Advance(1);
    EXPECT_EQ(HoldingsGainedSince(tooLittle), Holdings());
    windows.HidePanelNew(PanelName::LackItemWindow);
  }

  const Holdings before = OpenWith(5000);
  const Ref<ui::Panel> button = &Button();
  Tap(*button);
  const auto isVideoUp = [&] { return windows.GetPanelVisible(PanelName::BuyBgWindow); };
  EXPECT_EQ(isVideoUp(), sale.diamonds == kForAVideo);
  if (button) Tap(*button);  // a double tap
  ASSERT_TRUE(AdvanceUntil([&] { return !isVideoUp(); }));

  Holdings expected = sale.goods;
  if (sale.diamonds > 0) expected["Diamond"] -= sale.diamonds;
  EXPECT_EQ(HoldingsGainedSince(before), expected);
  Advance(1);
  EXPECT_EQ(windows.GetPanelVisible(sale.window), sale.window == PanelName::ShopPanel);
  Restart();
  EXPECT_EQ(HoldingsGainedSince(before), expected) << "after a kill at the popup";
}

INSTANTIATE_TEST_SUITE_P(, EverySale, testing::ValuesIn(Sales()), [](const testing::TestParamInfo<Sale>& info) {
  return Format("{0}_{1}", NameOf(info.param.window), static_cast<int>(info.index));
});

}  // namespace
