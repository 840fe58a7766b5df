/*
 * Checks the rules for paying for a part below the windows, by calling PartPurchase directly on
 * Moor's muzzle. Prepare sets the level and the wallet, Pay and Install act on them, and the
 * results are read back from the weapon and ItemManager. An offer depends on the time it is made
 * for, so waits are examined by asking for offers at other moments and not by letting the game
 * run.
 */
#include "game/arsenal/parts/PartPurchase.h"

#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/core/TestNeed.h"
#include "game/core/TimeMgr.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/WeaponUpgradeEntity.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/LackItemWindow.h"
#include "tests/menus/Menus.h"

namespace {

// Moor's muzzle costs 130, 190, 280, 400 and 570 coins, or 1 to 6 diamonds; its last level takes 3 minutes.
class Parts : public Menus {
 protected:
  static constexpr ComponentCategory kMuzzle = ComponentCategory::muzzle;

  static WeaponData& Moor() { return *WeaponManager::Instance().GetWeaponData("101"); }
  static int Level() { return Moor().GetComponentCategoryLevel(kMuzzle); }
  static int Held(ItemType type) { return ItemManager::Instance().GetItem(type); }
  static bool Pay(PartPayment payment) { return PartPurchase::Pay(Moor(), kMuzzle, payment); }
  // Negative seconds are allowed and give the offer as of an earlier moment.
  static PartOffer OfferIn(double seconds) {
    return PartOffer::Of(Moor(), kMuzzle, TimeMgr::Instance().NowTime().AddSeconds(seconds));
  }

  // Raises the level without payment and never lowers it, while both balances are overwritten.
  static void Prepare(int level, int coins, int diamonds) {
    while (Level() < level) Moor().Upgrade(kMuzzle);
    ItemManager::Instance().SetItem(ItemType::Coin, coins);
    ItemManager::Instance().SetItem(ItemType::Diamond, diamonds);
  }
};

TEST_F(Parts, OnlyWhatIsOnOfferAndAffordableIsPaid) {
  // The first level takes 390 of the 560 coins. The 170 left do not reach the second, which the 2
  // diamonds then buy.
  Prepare(0, 560, 2);
  EXPECT_FALSE(Pay(PartPayment::SpeedUp));
  EXPECT_FALSE(PartPurchase::Install(Moor(), kMuzzle));
  EXPECT_TRUE(Pay(PartPayment::Money));
  EXPECT_FALSE(Pay(PartPayment::Money));
  EXPECT_TRUE(windows.PanelIsShow(PanelName::LackItemWindow));
  EXPECT_TRUE(Pay(PartPayment::Diamonds));
  EXPECT_EQ(std::tuple(Level(), Held(ItemType::Coin), Held(ItemType::Diamond)), std::tuple(2, 170, 0));

  Prepare(WeaponData::kMaxLevel, 1000, 10);
  EXPECT_EQ(OfferIn(0).page, PricePage::LastLevel);
  EXPECT_FALSE(Pay(PartPayment::Money) || Pay(PartPayment::Diamonds));
  EXPECT_EQ(std::tuple(Held(ItemType::Coin), Held(ItemType::Diamond)), std::tuple(1000, 10));
}

TEST_F(Parts, AWaitGetsCheaperToEndAndIsNeverPaidTwice) {
  Prepare(4, 2000, 10);
  EXPECT_EQ(OfferIn(0).waitMinutes, 3);
  ASSERT_TRUE(Pay(PartPayment::Money));
  // An operand runs only if those before it returned false, so all three are really tried when the
  // check passes.
  EXPECT_FALSE(Pay(PartPayment::Money) || Pay(PartPayment::Diamonds) || PartPurchase::Install(Moor(), kMuzzle));
  EXPECT_EQ(std::tuple(Level(), Held(ItemType::Coin)), std::tuple(4, 290));

  const double wait = OfferIn(0).timeLeft.TotalSeconds();
  EXPECT_NEAR(wait, 180.5, 0.5);
  // Each moment is chosen so that exactly this much time is left. 90,900.5 seconds are 25 hours
  // and 15 minutes, and the timer drops the hours: 15:00.
  for (const auto& [left, timer, price] : {std::tuple(170.5, "02:50", 2), std::tuple(119.5, "01:59", 1),
                                           std::tuple(0.5, "00:00", 1), std::tuple(90'900.5, "15:00", 2)}) {
    EXPECT_EQ(OfferIn(wait - left).TimerText(), timer);
    EXPECT_EQ(OfferIn(wait - left).speedUpDiamonds, price) << left;
  }
  EXPECT_EQ(OfferIn(wait + 1).page, PricePage::Arrived);

  // Ending the wait early takes 2 of the 10 diamonds and installs the part at once, with no call
  // to Install.
  EXPECT_TRUE(Pay(PartPayment::SpeedUp));
  EXPECT_EQ(std::tuple(Level(), Held(ItemType::Diamond)), std::tuple(5, 8));
}

TEST_F(Parts, TheLessonGivesOneUpgradeForNothing) {
  Prepare(0, 0, 0);
  PassUpTo(5);
  EXPECT_FALSE(Pay(PartPayment::Diamonds));
  // With an empty wallet, this count alone turns the refusal into a free level, and the next
  // attempt is refused again.
  VariousTimesManager::Instance().SetGameTipTimes(UpgradeLesson::kFallsShortTip);
  EXPECT_TRUE(Pay(PartPayment::Diamonds));
  EXPECT_FALSE(Pay(PartPayment::Diamonds));
  EXPECT_EQ(Level(), 1);
}

TEST_F(Parts, ATokenPriceStandsAloneAndIsPaidInTokens) {
  for (const WeaponUpgradeEntity* const row : ConfigManager::Instance().GetWeaponUpgradeEntitiesByGunId("101")) {
    auto& prices = const_cast<WeaponUpgradeEntity&>(*row);
    // Moves the coin prices to the token column in the shared rows, so the first level now costs
    // 390 tokens.
    std::swap(prices.coinCost, prices.tokenCost);
  }
  // Built after the swap so that it takes the new prices. It works on Moor's own upgrade data,
  // which is why Level sees the payment.
  WeaponData moor(*Moor().weaponEntity, Moor().upgradeData);
  EXPECT_EQ(PartPurchase::Offer(moor, kMuzzle).page, PricePage::Money);
  ItemManager::Instance().SetItem(ItemType::Token, 390);
  EXPECT_TRUE(PartPurchase::Pay(moor, kMuzzle, PartPayment::Money));
  EXPECT_EQ(Held(ItemType::Token), 0);
  EXPECT_FALSE(PartPurchase::Pay(moor, kMuzzle, PartPayment::Money));
  EXPECT_TRUE(windows.PanelIsShow(PanelName::LackItemWindow));
  EXPECT_EQ(Level(), 1);
}

}  // namespace
