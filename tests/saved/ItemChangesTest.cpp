/*
 * Adds the rows for coins and diamonds, props, armour with its treasure boxes, and the shop. Rows
 * that spend something or need an earlier day get it through `given`; the others rely on what a
 * first run holds.
 */
#include "game/progression/GameItemManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/ShopManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "tests/saved/SavedChanges.h"

namespace {

// Used as a change and as preparation: with 100 of each granted, the costs of 7 are covered
// whatever the first run starts with.
void GiveMoney(ItemManager& items) { items.AddAllReward("Item_Coin_100,Item_Diamond_100", Popup::No); }

const ChangesOf<ItemManager> kItemChanges{
    {"SetItem", [](auto& items) { items.SetItem(ItemType::Coin, 77); }},
    {"AddItem", [](auto& items) { items.AddItem(ItemType::Diamond, 7); }},
    {"AddAllReward", GiveMoney},
    {"Cost", [](auto& items) { items.Cost(ItemType::Coin, 7, CostType::商店购买); }, /*given=*/GiveMoney},
    {"CostTwo", [](auto& items) { items.CostTwo(ItemType::Coin, ItemType::Diamond, 7, 7, CostType::商店购买); },
     /*given=*/GiveMoney},
};

// AddItem has two overloads, one by type and numbers and one by reward code, and each has its own
// row. Cost has no preparation, so the first run must already hold the prop it takes.
const ChangesOf<GameItemManager> kPropChanges{
    {"AddItem", [](auto& props) { props.AddItem(GameItemType::Shield, 2, 3); }},
    {"AddItemByCode", [](auto& props) { props.AddItem("Prop_Gps_1_5"); }},
    {"Cost", [](auto& props) { props.Cost(GameItemType::Gps, 1, 1, {}, {}); }},
    {"SetGameItemCurLevel", [](auto& props) { props.SetGameItemCurLevel(GameItemType::Bullet, 2); }},
};

// The rows from SaveAdsTime on act on `boxes`, but the comparison is made on the record of
// EquipmentManager, so the state of the boxes has to be part of it.
const ChangesOf<EquipmentManager> kEquipmentChanges{
    {"UnlockEquipment", [](auto& armour) { armour.UnlockEquipment("2"); }},
    {"Grant", [](auto& armour) { armour.Grant({.getRewardType = GetRewardType::Equipment, .id = "2"}); }},
    {"SetChange", [](auto& armour) { armour.SetChange("102"); }},
    {"ChangeXiugaiqi", [](auto& armour) { armour.ChangeXiugaiqi("401", BeWearingType::修改器2); }},
    {"UpgradeEquipment", [](auto& armour) { armour.UpgradeEquipment("1"); }},
    {"SetNew", [](auto& armour) { armour.SetNew(EquimentType::头部); }},
    {"SaveAdsTime", [](auto& armour) { armour.boxes.SaveAdsTime(); }},
    {"GetRewardList", [](auto& armour) { armour.boxes.GetRewardList(GetTreasureType::特殊夺宝, true); }},
    {"GetPresupposeItem", [](auto& armour) { armour.boxes.GetPresupposeItem(GetTreasureType::普通夺宝); }},
    {"SetWatchAd", [](auto& armour) { armour.boxes.SetWatchAd(); }},
    {"SaveSpecialTime", [](auto& armour) { armour.boxes.SaveSpecialTime(); }},
    {"GetSpinSpecial", [](auto& armour) { armour.boxes.GetSpinSpecial(); },
     /*given=*/
     [](auto& armour) {
       // The special spin is prepared by 30 watched videos.
       for (int video = 0; video < 30; ++video) armour.boxes.SaveAdsTime();
     }},
};

// Passes the saved record back through Load once the date has moved on, so the row tests what Load
// makes of a record from an earlier day.
void LoadOnNewDay(ShopManager& shop) {
  BeginNewDay();
  shop.Load(shop.Save());
}

// NewDay saves a diamond count first, so that the record holds something from the old day.
const ChangesOf<ShopManager> kShopChanges{
    {"SetAdsUnlock", [](auto& shop) { shop.SetAdsUnlock(true); }},
    {"SetPobingIsUnlock", [](auto& shop) { shop.SetPobingIsUnlock(true); }},
    {"SetRpgIsUnlock", [](auto& shop) { shop.SetRpgIsUnlock(true); }},
    {"SetGpsUnlock", [](auto& shop) { shop.SetGpsUnlock(true); }},
    {"SaveGPTime", [](auto& shop) { shop.SaveGPTime(); }},
    {"SaveDayDisItemAndWeaponID", [](auto& shop) { shop.SaveDayDisItemAndWeaponID({"1"}); }},
    {"SaveDiamondCount", [](auto& shop) { shop.SaveDiamondCount(); }},
    {"SaveDayBuyShopId", [](auto& shop) { shop.SaveDayBuyShopId("1"); }},
    {"SaveOnceBuyShopId", [](auto& shop) { shop.SaveOnceBuyShopId("1"); }},
    {"NewDay", LoadOnNewDay, /*given=*/[](auto& shop) { shop.SaveDiamondCount(); }},
};

}  // namespace
