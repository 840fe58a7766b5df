/*
 * Checks what QZSDKManager does between the game and the platform: showing videos and
 * interstitials, selling shop rows and granting mail rewards. Each test boots a game, makes a
 * request through Sdk() and then lets time pass, because a video answers only when it ends. The
 * callbacks pay and refuse count the outcomes, and the managers and the panels show the side
 * effects. Restarts in the middle of a test separate what is saved from what is only in memory.
 */
#include <gmock/gmock.h>

#include "engine/audio/AudioMixer.h"
#include "engine/base/WallClock.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/ShopManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BuyBgWindow.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/records/GetRewardWindowItem.h"
#include "game/ui/records/LackItemBase.h"
#include "tests/sdk/StandIn.h"

namespace {

// The two callbacks hold a pointer to the fixture and may run during any later frame, so the
// counters live here and not in a test's body.
class Bridge : public testing::Test {
 protected:
  static QZSDKManager& Sdk() { return QZSDKManager::Instance(); }
  static int VideosWatched() { return EquipmentManager::Instance().Save().adstime; }
  static int Diamonds() { return ItemManager::Instance().GetItem(ItemType::Diamond); }

  void BuyNew(const char* id) { Sdk().BuyShopEntity(*ConfigManager::Instance().GetNewShopEntityById(id), pay, refuse); }
  void Buy(const char* id) { Sdk().BuyShopEntity(*ConfigManager::Instance().GetShopEntityById(id), pay, refuse); }
  // The video tests expect no payment after 4.8 seconds and one after this time, so the end of a
  // video lies between the two.
  void WatchToTheEnd() { game.Advance(5.2); }

  GameTest game;
  int paid = 0;
  int refused = 0;
  const std::function<void()> pay = [this] { ++paid; };
  const std::function<void()> refuse = [this] { ++refused; };
};

TEST_F(Bridge, AVideoPaysOnceAtItsEndEvenWhileTheGameStandsStill) {
  game.Frames(3);
  // With the game's pace at zero, the video must still run to its end and pay.
  SetPace(0);
  int watchedWhenPaid = 0;
  // This callback alone sets watchedWhenPaid, so a 1 there proves two things: this request was the
  // one that paid, and the video was counted before the callback ran.
  Sdk().ShowAdAndVideo(AdPosition::kCoins, [&] {
    ++paid;
    watchedWhenPaid = VideosWatched();
  });
  const PreferenceValues before = Prefs().All();
  // A second request while a video is running is dropped; its callback must never add to paid.
  Sdk().ShowAdAndVideo(AdPosition::kCoins, pay);
  game.Advance(4.8);
  EXPECT_EQ(paid, 0);
  EXPECT_TRUE(Audio().muted);
  EXPECT_TRUE(FairyUIManager::Instance().PanelIsShow(PanelName::BuyBgWindow));
  EXPECT_EQ(Prefs().All(), before) << "the player's sound switches are not touched";

  // That makes 10.8 seconds in all, enough for a second video to end as well if the second request
  // had been queued.
  game.Advance(6);
  EXPECT_EQ(paid, 1);
  EXPECT_EQ(watchedWhenPaid, 1);
  EXPECT_FALSE(Audio().muted);
  EXPECT_FALSE(FairyUIManager::Instance().PanelIsShow(PanelName::BuyBgWindow));
}

TEST_F(Bridge, TheCoverCountsDownAboveEverythingUntilThePlayerClosesIt) {
  Sdk().ShowAdAndVideo(AdPosition::kCoins, pay);
  // About 3.5 of some 5 seconds are left at this point, and the label reads 4, so the countdown
  // rounds up.
  game.Advance(1.5);
  // The tip opens after the cover, yet the cover must remain the last child of the root, which is
  // what keeps it on top.
  FairyUIManager::Instance().ShowTipWindow("Energy_max");
  const Ref<ui::Panel> cover = &Ui().Root().Child("VideoCover");
  EXPECT_EQ(Ui().Root().Children().back(), cover.Get());
  EXPECT_EQ(cover->Child<ui::Label>("countdown").Title(), "4");
  // A touch near the edge must land on the cover or something inside it, not on the game below.
  EXPECT_TRUE(Ui().ObjectAt({5, 700})->Path().starts_with(cover->Path()));

  cover->Child<ui::Button>("btn_close").Click();
  game.Frames(3);
  // The Ref turns false once its panel is destroyed, so this checks that the cover is gone and not
  // merely hidden.
  EXPECT_FALSE(cover);
  EXPECT_FALSE(Audio().muted);
  // Waits past the regular end, since a video closed early must not pay later either.
  game.Advance(6);
  EXPECT_EQ(paid, 0);
}

TEST_F(Bridge, AVideoThatEndsOtherwisePaysNothingAndBlocksNothing) {
  for (const char* setting : {R"("videoResult":"closed")", R"("videoResult":"failed")", R"("online":false)"}) {
    SetParameterFile(game, std::string(R"({"standIn":{)") + setting + "}}");
    Sdk().ShowAdAndVideo(AdPosition::kCoins, pay);
    game.Frames(3);
    EXPECT_FALSE(Audio().muted) << setting;
    EXPECT_FALSE(FairyUIManager::Instance().PanelIsShow(PanelName::BuyBgWindow)) << setting;
  }
  EXPECT_EQ(paid, 0);
  EXPECT_EQ(VideosWatched(), 0);

  // An empty list brings back a video that can be watched to its end.
  SetParameterFile(game, "{}");
  // The end of a video restores the earlier state of the mixer; simply unmuting would fail here.
  Audio().muted = true;
  Sdk().ShowAdAndVideo(AdPosition::kCoins, pay);
  WatchToTheEnd();
  EXPECT_EQ(paid, 1);
  EXPECT_TRUE(Audio().muted) << "as it was before";
}

TEST_F(Bridge, InterstitialsFollowMainMissionsUntilTheyAreBoughtAway) {
  // The interstitials are recognised by their log lines, so debug logging is switched on first.
  SetParameterFile(game, R"({"param":{"logDebug":1}})");
  const auto shownAfter = [&](const char* mission) {
    game.log.Clear();
    Sdk().ShowAdLevel(ConfigManager::Instance().GetMissionEntity(mission));
    return Join(game.log.lines, "");
  };
  EXPECT_EQ(shownAfter("Main_01_20"), "interstitial 8");
  EXPECT_EQ(shownAfter("Main_01_21"), "interstitial 5");
  EXPECT_EQ(shownAfter("Main_02_02"), "interstitial 6");
  EXPECT_EQ(shownAfter("Special_01_01"), "");
  EXPECT_EQ(shownAfter("none"), "");
  ShopManager::Instance().SetAdsUnlock(true);
  EXPECT_EQ(shownAfter("Main_01_20"), "");
}

TEST_F(Bridge, TheDailyDiamondsAreFreeOnceADayAndThenCostAVideo) {
  // The callback adds the free count itself, so a 1 means the count had already gone up when the
  // callback ran; counting afterwards would give 0.
  Sdk().BuyShopEntity(*ConfigManager::Instance().GetNewShopEntityById("15"),
                      [&] { paid += ShopManager::Instance().FreeAdsDiamond(); });
  EXPECT_EQ(paid, 1) << "counted before it is granted";

  // The free one must stay used after a restart, so this purchase pays only once the video has
  // ended.
  game.Restart();
  BuyNew("15");
  EXPECT_EQ(paid, 1);
  WatchToTheEnd();
  EXPECT_EQ(paid, 2);

  // With the clock a day ahead the row is free again and pays at once, with no waiting.
  game.Restart([] { DeviceClock().Skip(TimeSpan::FromDays(1)); });
  BuyNew("15");
  EXPECT_EQ(paid, 3);
}

TEST_F(Bridge, SellsByThePriceType) {
  ItemManager::Instance().SetItem(ItemType::Diamond, 30);
  BuyNew("2");  // 20 diamonds
  BuyNew("7");  // free
  EXPECT_EQ(paid, 2);
  EXPECT_EQ(Diamonds(), 10);

  // Neither callback runs for this row or for the negative price below: paid stays 2 and refused
  // stays 0.
  BuyNew("41");  // priced in coins
  // A copy, so the negative price does not reach the loaded configuration that the later purchase
  // reads.
  NewShopEntity gift = *ConfigManager::Instance().GetNewShopEntityById("2");
  gift.price = -5;
  Sdk().BuyShopEntity(gift, pay, refuse);
  EXPECT_EQ(refused, 0);

  // Only 10 diamonds are left of 30 against a price of 20, so the purchase is refused, nothing is
  // taken and the window for lacking items opens.
  BuyNew("2");
  EXPECT_EQ(paid, 2);
  EXPECT_EQ(refused, 1);
  EXPECT_EQ(Diamonds(), 10);
  EXPECT_EQ(FairyUIManager::Instance().LastRecord<LackItemBase>(PanelName::LackItemWindow)->value, 10);
  EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr("negative price")));
}

TEST_F(Bridge, RecordsPurchasesAndSellsAOneTimeRowOnce) {
  ItemManager::Instance().SetItem(ItemType::Diamond, 100);
  Buy("22");  // once, 40 diamonds
  // The second purchase of a one-time row neither pays nor costs: 100 - 40 leaves 60, and paid
  // reaches 2 only through the video row.
  Buy("22");
  Buy("19");  // daily, for a video
  // A video row is recorded when it pays and not when it is asked for, so a video that is broken
  // off does not use up the day.
  EXPECT_FALSE(ShopManager::Instance().GetDayBuyShopId("19"));
  WatchToTheEnd();
  EXPECT_EQ(paid, 2);
  EXPECT_EQ(Diamonds(), 60);
  EXPECT_TRUE(ShopManager::Instance().GetDayBuyShopId("19"));

  game.Restart([] { DeviceClock().Skip(TimeSpan::FromDays(1)); });
  EXPECT_FALSE(ShopManager::Instance().GetDayBuyShopId("19"));
  EXPECT_TRUE(ShopManager::Instance().GetOnceBuyShopId("22"));
}

TEST_F(Bridge, GrantsTheGoodRewardsOfAMailAndSkipsTheBad) {
  // Each entry breaks the form or the range in its own way and must log exactly one error, as the
  // sizes are compared below.
  const std::vector<std::string> bad = {"", "x_101", "x_101_5_5", "x_999_5", "x_101_0", "x_101_-5", "x_101_1.5"};
  const int before = Diamonds();
  Sdk().GiveReward(bad);
  EXPECT_EQ(game.TakeErrors().size(), bad.size());
  EXPECT_FALSE(FairyUIManager::Instance().GetPanelObj(PanelName::GetRewardPanel));

  // The bad second entry must not stop those after it. The amount 3 of the weapon entry is granted
  // as 1, while the 50 diamonds are granted in full.
  Sdk().GiveReward({"x_101_50", "x_999_5", "y_219_3", "z_303_1"});
  EXPECT_EQ(Diamonds(), before + 50);
  EXPECT_TRUE(WeaponManager::Instance().CheckWeaponUnlock("205"));
  EXPECT_TRUE(EquipmentManager::Instance().CheckEquipmentIsUnlock("3"));
  EXPECT_EQ(FairyUIManager::Instance().LastRecord<GetRewardWindowItem>(PanelName::GetRewardPanel)->listGetRewardItems,
            ItemManager::GetCodeRewardList("Item_Diamond_50,Weapon_205_1,Equipment_3_1"));
  EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr("is skipped")));
}

}  // namespace
