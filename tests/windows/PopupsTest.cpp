/*
 * Plays through the popups for rewards, shortages and weapon purchases, and through the download
 * page and the gun's stage, checking in which order they appear and how often their callbacks run.
 * Press insists that the expected window is up before it taps, so a row of presses also proves the
 * order of the windows. The outcome is read from the same item and weapon managers that the popups
 * change.
 */
#include "engine/base/Clock.h"
#include "game/arsenal/WeaponPurchase.h"
#include "game/arsenal/stage/GunView.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/ShopManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/BuyTipPanel.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/panels/GetLeadPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/GetRewardWindow.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/records/GetRewardWindowItem.h"
#include "tests/ui/GameWindows.h"

namespace {

class Popups : public GameWindows {
 protected:
  // Once the window has settled.
  void Press(PanelName::Id panel, std::string_view path) {
    Advance(1);
    // A failed ASSERT ends only this call, and the lines of the test after it still run.
    ASSERT_TRUE(windows.PanelIsShow(panel)) << ToText(panel);
    Tap(panel, path);
    Advance(0.5);
  }
  // Looks into the shortage window as it stands, so ShowLackItem has to come first.
  bool Offers(std::string_view slot) const { return Child(PanelName::LackItemWindow, slot).IsShown(); }

  ItemManager& items = ItemManager::Instance();
  WeaponManager& weapons = WeaponManager::Instance();
};

TEST_F(Popups, WeaponsAndLeadsFollowTheTilesOneByOneAndTheActionRunsOnceAtTheEnd) {
  SetPace(0);
  int closed = 0;
  // The two weapons are shown in the order of this list, 102 and then 103, though coins stand
  // between them; the lead comes last.
  items.AddAllReward("Weapon_102_1,Item_Coin_5,Weapon_103_1,Role_2_1", Popup::Yes, [&] { ++closed; });
  Advance(0.4);
  // After 0.4 seconds the panel doesn't take a tap yet. The further second that Press waits is
  // enough to change that.
  EXPECT_FALSE(Child(PanelName::GetRewardPanel, "ggragh_touch").Touchable());
  Press(PanelName::GetRewardPanel, "ggragh_touch");
  EXPECT_EQ(TextOf(PanelName::GetGunPanel, "heading/text_gunname"), "Tarn");
  Press(PanelName::GetGunPanel, "btn_install");
  EXPECT_EQ(TextOf(PanelName::GetGunPanel, "heading/text_gunname"), "Fell");
  Press(PanelName::GetGunPanel, "btn_exit");
  // The lead's panel is still to come, so the action must not have run yet.
  EXPECT_EQ(closed, 0);
  Press(PanelName::GetLeadPanel, "btn_skip");
  EXPECT_EQ(closed, 1);
  // The first gun was installed and the second only dismissed, so the first one stays in hand.
  EXPECT_EQ(weapons.curWeaponID, "102");
}

TEST_F(Popups, WhoWinsWhatHeOwnsReadsWhyItIsMoneyForAsLongAsHeLikes) {
  weapons.UnlockWeapon("104");
  items.AddReward("Weapon_104_1", Popup::Yes);
  // Ten seconds without a tap: the panel that explains the duplicate must not close by itself.
  Advance(10);
  ASSERT_TRUE(windows.PanelIsShow(PanelName::GetRewardPanel));
  EXPECT_THAT(TextOf(PanelName::GetRewardPanel, "Text_desc"), testing::HasSubstr(WeaponManager::GetWeaponName("104")));
}

TEST_F(Popups, AnActionMayOpenTheSamePopupAgain) {
  for (const PanelName::Id panel : {PanelName::GetRewardPanel, PanelName::GetRewardWindow}) {
    const auto record = std::make_shared<GetRewardWindowItem>();
    record->listGetRewardItems = ItemManager::GetCodeRewardList("Item_Coin_5");
    // The copy is made before the action is assigned, so it has no action of its own. The first
    // tap closes the popup and opens it again with the copy; the second closes it for good.
    record->closeAction = [&, again = std::make_shared<GetRewardWindowItem>(*record)] {
      windows.ShowPanelNew(panel, again);
    };
    windows.ShowPanelNew(panel, record);
    Press(panel, "ggragh_touch");
    Press(panel, "ggragh_touch");
    EXPECT_FALSE(windows.PanelIsShow(panel));
  }
}

TEST_F(Popups, AShortageShowsItsOwnOffersOnlyAndEachOnce) {
  const auto offers = [&](ItemType type, int missing) {
    // What is held is added to what is missing, so the shortage is exactly as large as the case
    // says, whatever the player owns.
    items.ShowLackItem(items.GetItem(type) + missing, type);
    return std::vector{Offers("btn_lackpart_ads"), Offers("btn_lackpart_1"), Offers("btn_lackpartgold")};
  };
  // The cases pass through the same window, so an offer of the case before has to disappear again.
  // Coins bring all three offers when 3000 are missing, but only two for 500; stamina never brings
  // the gold one, and tokens bring none.
  EXPECT_EQ(offers(ItemType::Coin, 3000), (std::vector{true, true, true}));
  EXPECT_EQ(offers(ItemType::Power, 1), (std::vector{true, true, false}));
  EXPECT_EQ(offers(ItemType::Coin, 500), (std::vector{true, false, true}));
  EXPECT_EQ(offers(ItemType::Diamond, 100), (std::vector{true, false, false}));
  EXPECT_EQ(offers(ItemType::Token, 1), (std::vector{false, false, false}));
}

TEST_F(Popups, StaminaCostsSixtyDiamondsAndWhatFollowsMayRunIntoTheNextShortage) {
  items.SetItem(ItemType::Power, 0);
  items.SetItem(ItemType::Diamond, 59);
  // The follow-up asks for coins from inside the purchase of stamina, so the shortage window is
  // opened anew while it is still dealing with its own button.
  items.ShowLackItem(1, ItemType::Power, [&] { items.ShowLackItem(9000, ItemType::Coin); });
  const ui::Controller& tooDear = Child(PanelName::LackItemWindow, "btn_lackpart_1/btn_buy").GetController("tooDear");
  Press(PanelName::LackItemWindow, "btn_lackpart_1/btn_buy");
  EXPECT_EQ(items.GetItem(ItemType::Power), 0);
  EXPECT_EQ(tooDear.Page(), 1);

  items.SetItem(ItemType::Diamond, 60);
  // No time passes between the new amount and this check, so the button has to follow the diamonds
  // at once: page 1 at 59, page 0 at 60.
  EXPECT_EQ(tooDear.Page(), 0);
  Press(PanelName::LackItemWindow, "btn_lackpart_1/btn_buy");
  EXPECT_EQ(items.GetItem(ItemType::Power), 8);
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 0);
  // The gold offer doesn't belong to a shortage of stamina, so seeing it means that the window now
  // shows the shortage of coins.
  EXPECT_TRUE(Offers("btn_lackpartgold"));
}

TEST_F(Popups, AWeaponIsPaidForOnceAndOnlyAfterAYes) {
  WeaponPurchase purchase{.id = "102", .currency = ItemType::Coin, .price = 4500, .asksFirst = true, .equips = true};
  purchase.Start();
  // The yes comes while the coins don't cover 4500, so it leads to the shortage window and not to
  // a sale.
  Press(PanelName::BuyTipPanel, "btn_yes");
  Press(PanelName::LackItemWindow, "btn_close");

  items.SetItem(ItemType::Coin, 10000);
  purchase.Start();
  Press(PanelName::BuyTipPanel, "btn_no");
  EXPECT_FALSE(weapons.CheckWeaponUnlock("102"));

  purchase.asksFirst = false;
  purchase.Start();
  // The second start finds the weapon owned and must not charge again: 10000 - 4500 = 5500, where
  // a double charge would leave 1000.
  purchase.Start();
  EXPECT_EQ(items.GetItem(ItemType::Coin), 5500);
  EXPECT_EQ(weapons.curWeaponID, "102");
  EXPECT_TRUE(windows.PanelIsShow(PanelName::GetGunPanel));
}

TEST_F(Popups, TheDownloadPageStaysUntilTheModelIsThere) {
  items.ShowRewardWindow("Weapon_102_1");
  ui::Panel& page = Child(PanelName::GetGunPanel, "com_download");
  bool isReady = false;
  int requests = 0;
  int shown = 0;
  const auto state = [] { return BundleDownloadState{.availableSize = 25, .totalSize = 100}; };
  DownloadPage::Of(page).Await({[&] { return isReady; }, [&] { ++requests; }, state}, [&] { ++shown; });
  Press(PanelName::GetGunPanel, "btn_redownload");
  // One request comes from Await itself and one from the button.
  EXPECT_EQ(requests, 2);
  EXPECT_EQ(page.Child<ui::ProgressBar>("bar").Value(), 25);
  EXPECT_EQ(shown, 0);
  isReady = true;
  // Three frames pass after the model is ready, yet the callback may run only once.
  Frames(3);
  EXPECT_EQ(shown, 1);
  EXPECT_FALSE(page.IsShown());
}

TEST_F(Popups, TheStageFliesToAPartAndTurnsOnlyAGunThatIsFree) {
  ui::Image& image = ui::Make<ui::Image>();
  Ui().Root().AddChild(image);
  WeaponShowManager& stage = GunView::Of(image).Show("102", true, GunPanelType::Gunpanel, true);
  // Measures how far one swipe moves the angle that the gun is turning to; 0 means that the swipe
  // was ignored.
  const auto turnOfASwipe = [&] {
    const float before = stage.targetEulerAngles.y;
    stage.OnSwipeMoveY({0, 100, 0});
    return stage.targetEulerAngles.y - before;
  };
  EXPECT_EQ(turnOfASwipe(), 0);  // it is still arriving
  Advance(1);
  // Once the gun has arrived, a swipe of 100 turns it by 10 degrees.
  EXPECT_NEAR(turnOfASwipe(), 10, 0.01);

  // The same part of the next gun is a new flight.
  for (const char* id : {"102", "110"}) {
    stage.Init(id, true, GunPanelType::PartsPanel, false);
    stage.UpdateCommpentWithParts(ComponentCategory::clip);
    Advance(2);
    // The middle of the viewport is (0.5, 0.5), so the camera must have brought the clip to the
    // centre of the picture. While it looks at a part, swipes don't turn the gun.
    const Vec3 seenAt = stage.gunCamera->WorldToViewportPoint(stage.setting->clipPoint->Position());
    EXPECT_NEAR(seenAt.x, 0.5, 0.01) << id;
    EXPECT_NEAR(seenAt.y, 0.5, 0.01) << id;
    EXPECT_EQ(turnOfASwipe(), 0);
  }

  // The same 100 works in opposite directions: the pinch narrows the view down to minView, the
  // wheel widens it up to maxView, and both stop at the limit.
  stage.PinchTouchWheels(100);
  EXPECT_EQ(stage.targetFov, stage.minView);
  stage.ChangeWheel(100);
  EXPECT_EQ(stage.targetFov, stage.maxView);
}

TEST_F(Popups, TheShopFindsRowsAndPictures) {
  EXPECT_EQ(ShopManager::GetShopEntityByPropLevel(GameItemType::Shield, 2)->id, "45");
  EXPECT_EQ(ShopManager::GetItemUrlByCount("Coin", 3000), "NewShopImage/coins_1");  // halfway to the second
  EXPECT_EQ(ShopManager::GetItemUrlByCount("Coin", 3001), "NewShopImage/coins_2");
  EXPECT_EQ(ShopManager::GetShopIconByShopId("7"), "NewShopImage/map_1");
  // An unknown id gives an empty path and no failure.
  EXPECT_EQ(ShopManager::GetShopIconByShopId("none"), "");
  EXPECT_EQ(PriceButton::TextOf("Coin", 500), "500 coins");
}

}  // namespace
