/*
 * Plays the festival and the candy shop through their singletons on a fresh GameTest. The festival
 * test moves the date with BeginNewDay and follows the reward day, the claims and the start of
 * another round. The shop test buys until a row is sold out and reads the display order back as a
 * string of ids.
 */
#include <gmock/gmock.h>

#include "game/data/ConfigManager.h"
#include "game/data/rows/SugarShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/progression/festivals/SugarShopMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/saved/SavedChanges.h"
#include "tests/support/GameTest.h"

namespace {

std::string CandyShopOrder() {
  std::string ids;
  for (const SugarShopEntity* const row : SugarShopMgr::Instance().SortedRows()) ids += row->id + " ";
  return ids;
}

TEST(FestivalManager, ADayEndsOnlyAfterItsTaskAndItsGiftWaits) {
  GameTest game;
  FestivalManager& festival = FestivalManager::Instance();
  BeginNewDay(3);
  festival.CheckRefresh();
  festival.SetTaskComplete();
  festival.SetTaskComplete();
  // The date has not changed since the task was done, so the reward day stays at 0 even after a
  // second completion.
  festival.CheckRefresh();
  EXPECT_EQ(festival.GetRewardTime(), 0);

  // A win after midnight counts for the new day, though nobody has asked for a refresh. The last day stays.
  for (int day = 1; day < 9; ++day) {
    BeginNewDay();
    festival.SetTaskComplete();
    EXPECT_EQ(festival.GetRewardTime(), std::min(day, 6));
  }
  for (int day = 0; day < 7; ++day) {
    EXPECT_FALSE(festival.AllTaskIsNotOver());
    EXPECT_TRUE(festival.CanClaim(day));
    festival.GetHallReward(day);
  }
  // Seven days, 0 to 6, can be claimed; a call for day 7 must leave the candy total at 300.
  festival.GetHallReward(7);
  EXPECT_TRUE(festival.AllTaskIsNotOver());
  EXPECT_FALSE(festival.HasGiftToClaim());
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Candy), 300);

  // The first pass looks on the same date and finds the round still over; the 150 days skipped at
  // its end bring a new round for the second pass.
  for (const bool isOver : {true, false}) {
    festival.CheckRefresh();
    EXPECT_EQ(festival.AllTaskIsNotOver(), isOver) << "a new round begins with the next autumn";
    BeginNewDay(150);
  }

  festival.SaveTodayJoinHall();
  for (const bool isToday : {true, false}) {
    festival.CheckJoinHallTime();
    EXPECT_EQ(festival.TodayJoinHall(), isToday);
    BeginNewDay();
  }
}

TEST(SugarShopMgr, PricesRiseToTheLastAndWhatIsGoneMovesBack) {
  GameTest game;
  SugarShopMgr& shop = SugarShopMgr::Instance();
  const auto& rows = ConfigManager::Instance().lstSugarShopEntity.GetList();
  const SugarShopEntity& boxes = rows.at(7);
  const SugarShopEntity& coins = rows.at(11);
  for (const int price : {150, 200, 260, 330, 400}) {
    EXPECT_TRUE(shop.CheckStoreDataHaveTime(boxes));
    EXPECT_EQ(shop.GetDataPrice(boxes), price);
    shop.AddEntity(boxes.id);
    shop.AddEntity(coins.id);
  }
  EXPECT_FALSE(shop.CheckStoreDataHaveTime(boxes));
  EXPECT_EQ(shop.GetDataPrice(boxes), 400);
  EXPECT_TRUE(shop.CheckStoreDataHaveTime(coins));

  shop.AddEntity("1");
  // Row 8 went to the back once its five purchases were used up, while a single purchase leaves
  // row 1 in place; ChangeGet is what sends row 1 behind it.
  EXPECT_EQ(CandyShopOrder(), "1 2 3 4 5 6 7 9 10 11 12 8 ");
  shop.ChangeGet("1");
  EXPECT_EQ(CandyShopOrder(), "2 3 4 5 6 7 9 10 11 12 8 1 ");
  WeaponManager::Instance().UnlockWeapon("208");
  EXPECT_EQ(CandyShopOrder(), "3 4 5 6 7 9 10 11 12 2 8 1 ") << "what he owns is not sold";
}

}  // namespace
