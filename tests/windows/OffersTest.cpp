/*
 * Buys through the shop's and the offers' windows and then asks the managers what was paid, what
 * was given and which window is up. The fixture's Open fixes the diamonds just before a window is
 * shown, so the balance is known when a button is tapped, and many tests pick an amount at the
 * edge of a price. Records handed to a window carry the goods and the callbacks, and some tests
 * wait for these callbacks to see in which order things happen.
 */
#include "attic/shop/ShopListItem.h"
#include "game/progression/CardMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/ShopManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/AdsSugarWindow.h"
#include "game/ui/panels/CombinGiftPackWindow.h"
#include "game/ui/panels/DayMoneyWindow.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/panels/MoneyWindow.h"
#include "game/ui/panels/PowerWindow.h"
#include "game/ui/panels/ShopPanel.h"
#include "game/ui/panels/TicketWindow.h"
#include "game/ui/panels/TolvaneWindow.h"
#include "game/ui/panels/WeaponWindow.h"
#include "game/ui/records/ActionItem.h"
#include "game/ui/records/BuyActionItem.h"
#include "game/ui/records/CombinPackWindowBase.h"
#include "game/ui/records/WeaponWindowItem.h"
#include "tests/ui/GameWindows.h"

namespace {

class Offers : public GameWindows {
 protected:
  // The diamonds are set, not added, and this comes before the window is shown, so the window is
  // filled with the balance that the test wants. Whatever earlier purchases left over is
  // overwritten.
  void Open(PanelName::Id panel, int diamonds, std::shared_ptr<ActionItemBase> record = nullptr) {
    items.SetItem(ItemType::Diamond, diamonds);
    windows.ShowPanelNew(panel, std::move(record));
    Advance(1);
  }

  ItemManager& items = ItemManager::Instance();
};

TEST_F(Offers, TicketsCostExactlyTheirPrice) {
  items.SetItem(ItemType::Ticket, 0);
  // The price is 50. With 49 the tap changes nothing; with exactly 50 it gives 6 tickets, leaves
  // no diamond and closes the window.
  Open(PanelName::TicketWindow, 49);
  Tap(PanelName::TicketWindow, "lab_ticket/btn_buy");
  EXPECT_EQ(items.GetItem(ItemType::Ticket), 0);
  Open(PanelName::TicketWindow, 50);
  Tap(PanelName::TicketWindow, "lab_ticket/btn_buy");
  Advance(1);
  EXPECT_EQ(items.GetItem(ItemType::Ticket), 6);
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 0);
  EXPECT_FALSE(windows.GetPanelObj(PanelName::TicketWindow));
}

TEST_F(Offers, ADailyPackIsSoldOnceADay) {
  Open(PanelName::DayMoneyWindow, 20);
  Tap(PanelName::DayMoneyWindow, "btn_buy");
  windows.HidePanelNew(PanelName::GetRewardPanel);
  // The second opening puts the diamonds back to 20, enough for the pack. If they are still there
  // after the tap, it was the daily limit that held the sale back and not the price.
  Open(PanelName::DayMoneyWindow, 20);
  EXPECT_EQ(TextOf(PanelName::DayMoneyWindow, "btn_buy/text_number"), "Bought");
  Tap(PanelName::DayMoneyWindow, "btn_buy");
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 20);
}

TEST_F(Offers, ASuitPaysNothingBackForOwnedPiecesAndIsOffSaleWhenAllAre) {
  EquipmentManager& armour = EquipmentManager::Instance();
  // Three of the suit's pieces are owned beforehand and "305" is not, so the suit is still for
  // sale. It costs the full 500, and the 0 diamonds at the end show that nothing comes back for
  // the three.
  for (const char* const piece : {"5", "105", "205"}) armour.UnlockEquipment(piece);
  Open(PanelName::TolvaneWindow, 500);
  Tap(PanelName::TolvaneWindow, "btn_buy");
  Advance(1);
  EXPECT_TRUE(armour.CheckEquipmentIsUnlock("305"));
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 0);

  // The shop starts again from empty data, so the refusal that follows comes from the pieces being
  // owned and not from a record of the purchase above.
  ShopManager::Instance().Load({});
  Open(PanelName::TolvaneWindow, 500);
  Tap(PanelName::TolvaneWindow, "btn_buy");
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 500);
}

TEST_F(Offers, EveryRifleThatTheRangeLendsIsOfferedAndNoWeaponForNothing) {
  // Whether the window is up after Open tells whether the weapon is on offer. It needs no
  // diamonds, since being offered doesn't depend on being able to pay.
  const auto isOffered = [this](int weapon) {
    const auto item = std::make_shared<WeaponWindowItem>();
    item->weaponID = ToText(weapon);
    Open(PanelName::WeaponWindow, 0, item);
    return FairyUIManager::Instance().PanelIsShow(PanelName::WeaponWindow);
  };
  // 106 is asked first, while no weapon window is up yet.
  EXPECT_FALSE(isOffered(106)) << "it has no price in diamonds";
  for (const auto& lent : CardMgr::Instance().weaponTrialList) EXPECT_TRUE(isOffered(lent->id)) << lent->id;
}

TEST_F(Offers, ATriedWeaponIsPaidOnceHoweverOftenItsWindowIsShown) {
  int settled = 0;
  const auto item = std::make_shared<WeaponWindowItem>();
  item->weaponID = "202";  // 140 diamonds
  item->settled = [&] { ++settled; };
  Open(PanelName::WeaponWindow, 300, item);
  // The same record is shown twice before the single tap. A handler added at each showing would
  // buy twice and call settled twice.
  Open(PanelName::WeaponWindow, 300, item);
  Tap(PanelName::WeaponWindow, "btn_buy");
  // The weapon of 140 goes for 98 here, seven tenths of its price, so 300 - 98 = 202 stay. Paying
  // twice would leave 104.
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 300 - 98);
  EXPECT_TRUE(WeaponManager::Instance().CheckWeaponUnlock("202"));
  EXPECT_EQ(settled, 1);
}

TEST_F(Offers, AVideoPaysAndCountsThoughItsWindowIsGone) {
  Open(PanelName::AdsSugarWindow, 0);
  Tap(PanelName::AdsSugarWindow, "btn_ads");
  // The window goes while the video is still running, so the reward and the count must not depend
  // on anything that the window owns. The ten seconds after it let the video end.
  windows.DestroyPanel(PanelName::AdsSugarWindow);
  Advance(10);
  EXPECT_EQ(items.GetItem(ItemType::Candy), 80);
  EXPECT_EQ(TowerDefenseMgr::Instance().ShowAdsTime(), 1);
}

TEST_F(Offers, StaminaGoesOnWithWhatWaitedForIt) {
  int staminaThen = 0;
  items.SetItem(ItemType::Power, 0);
  // The action notes the stamina at the moment it runs. Stamina starts at 0, so a noted 10 proves
  // that the purchase was credited before the action was called.
  windows.buyPowerAction =
      std::make_shared<ActionItem>(ActionItem{[&] { staminaThen = items.GetItem(ItemType::Power); }});
  Open(PanelName::PowerWindow, 60);
  Tap(PanelName::PowerWindow, "lab_mid/btn_buy");
  Advance(1);
  EXPECT_EQ(staminaThen, 10);
  // The action is dropped after its run, or the next purchase of stamina would set it off again.
  EXPECT_FALSE(windows.buyPowerAction);
}

TEST_F(Offers, QuickBuyPacksRunOnlyTheNewestActions) {
  std::string bought;
  const ShopEntity* const row = ItemManager::GetShopEntityByID("18");
  for (const std::string opener : {"old", "new"}) {
    // The opener is captured by value because the loop variable is gone by the time a button is
    // tapped, while the text being built is shared by reference.
    windows.buyActionItem = std::make_shared<BuyActionItem>(BuyActionItem{{},
                                                                          [&, opener] { bought += opener + " small,"; },
                                                                          10,
                                                                          50,
                                                                          [&, opener] { bought += opener + " large"; },
                                                                          row,
                                                                          row});
    Open(PanelName::MoneyWindow, 100);
  }
  const int coins = items.GetItem(ItemType::Coin);
  Tap(PanelName::MoneyWindow, "lab_item/btn_buy");
  Tap(PanelName::MoneyWindow, "lab_recom/btn_buy");
  EXPECT_EQ(bought, "new small,new large");
  // Diamonds and coins are both unchanged: with such a record the window only runs the actions,
  // and paying and giving are left to them.
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 100);
  EXPECT_EQ(items.GetItem(ItemType::Coin), coins);
}

TEST_F(Offers, TheChaptersPackLeadsToTheShopsGiftsAndTheShopBackHome) {
  const auto item = std::make_shared<CombinPackWindowBase>();
  item->giftId = "30";
  // The home panel is opened first so that the test can see it hidden while the shop is up and
  // visible again after the way back.
  Open(PanelName::HomePanel, 0);
  Open(PanelName::CombinGiftPackWindow, 0, item);
  Tap(PanelName::CombinGiftPackWindow, "btn_store");
  Advance(1);
  EXPECT_FALSE(windows.GetPanelObj(PanelName::CombinGiftPackWindow));
  EXPECT_FALSE(windows.GetPanelVisible(PanelName::HomePanel));
  EXPECT_TRUE(Child(PanelName::ShopPanel, "com_gift").IsShown());
  Tap(PanelName::ShopPanel, "btn_back");
  EXPECT_TRUE(windows.GetPanelVisible(PanelName::HomePanel));
}

TEST_F(Offers, TheShopKnowsOfFreeDiamondsTakenInTheShortageWindow) {
  constexpr char kPrice[] = "com_diamond/btn_part_1/btn_price/text_number";
  Open(PanelName::ShopPanel, 24);
  EXPECT_EQ(TextOf(PanelName::ShopPanel, kPrice), "Free");
  // 24 diamonds don't pay for the banner's offer, so this tap opens the shortage window above the
  // shop.
  Tap(PanelName::ShopPanel, "com_recom/btn_banner");
  Advance(1);
  EXPECT_FALSE(Child(PanelName::LackItemWindow, "btn_lackpart_1").IsShown()) << "a video that pays less";
  Tap(PanelName::LackItemWindow, "btn_lackpart_ads/btn_buy");
  // The free offer gives 2, so 24 becomes 26. The shop beneath was not opened again, yet its
  // button must now ask for a video and its dot must be gone.
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 26);
  EXPECT_EQ(TextOf(PanelName::ShopPanel, kPrice), "Video");
  EXPECT_FALSE(Child(PanelName::ShopPanel, "list_btn/btn_recom/dot").Visible());
}

TEST_F(Offers, ACardOfAnyShopRowFillsAndSellsOut) {
  windows.LoadPackage(UIPackageName::Shop);
  ui::Panel& card = Ui().Packages().Create("Shop", "ShopListItem");
  Ui().Root().AddChild(card);
  const auto priceOf = [&](std::string_view id) {
    // One card is filled again and again with different rows, so Init has to replace everything
    // that the row before left on it.
    ShopListItem::Of(card).Init(*ItemManager::GetShopEntityByID(id));
    return card.Child<ui::Text>("btn_buy/text_number").GetText();
  };
  EXPECT_EQ(priceOf("15"), "Free today");
  EXPECT_EQ(priceOf("22"), "40");
  WeaponManager::Instance().UnlockWeapon("103");
  EXPECT_EQ(priceOf("22"), "Sold out");
  EXPECT_EQ(priceOf("25"), "Video");
  EXPECT_EQ(card.Child<ui::Text>("text_desc").GetText(), "20 diamonds and 2500 coins for one video");

  items.SetItem(ItemType::Diamond, 20);
  const int coins = items.GetItem(ItemType::Coin);
  EXPECT_EQ(priceOf("18"), "10");
  // Both presses could be paid from 20 diamonds at 10 each. The row sells only once, so the second
  // takes nothing: 10 diamonds stay and the 4500 coins come a single time.
  for (int press = 0; press < 2; ++press) {
    Tap(card.Child("btn_buy"));
    windows.HidePanelNew(PanelName::GetRewardPanel);
    Advance(1);
  }
  EXPECT_EQ(card.Child<ui::Text>("btn_buy/text_number").GetText(), "Sold out");
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 10);
  EXPECT_EQ(items.GetItem(ItemType::Coin), coins + 4500);
}

}  // namespace
