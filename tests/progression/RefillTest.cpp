/*
 * Checks how stamina and tickets refill with time, including time spent closed, wrong clocks and
 * the calls to the status bar. PassMinutes sets the game's time and then runs frames so that the
 * refill can catch up. Stamina gains one unit in ten minutes up to a cap of 10.
 */
#include <gtest/gtest.h>

#include "engine/base/WallClock.h"
#include "engine/storage/Preferences.h"
#include "game/core/TimeMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PowerManager.h"
#include "game/progression/TicketManager.h"
#include "game/ui/FairyUIManager.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/GameTest.h"

namespace {

class Refill : public testing::Test {
 protected:
  static PowerManager& Power() { return PowerManager::Instance(); }
  static int Stamina() { return ItemManager::Instance().GetItem(ItemType::Power); }
  static void SetStamina(int count) { ItemManager::Instance().SetItem(ItemType::Power, count); }

  void SetUp() override { game.Frames(3); }

  void PassMinutes(double minutes) {
    TimeMgr::Instance().SetNowTime(TimeMgr::Instance().NowTime().AddMinutes(minutes));
    game.Frames(20);
  }

  GameTest game;
};

TEST_F(Refill, GoesOnWhileTheGameIsClosed) {
  SetStamina(4);
  ItemManager::Instance().SetItem(ItemType::Ticket, 5);
  // 35 minutes give three units, 4 to 7, and five minutes of the next wait remain, shown as 04:59
  // after the frames below.
  game.Restart([] { DeviceClock().Skip(TimeSpan::FromMinutes(35)); });
  game.Frames(10);

  EXPECT_EQ(Stamina(), 7);
  EXPECT_EQ(Power().StatusText(), "04:59");
  EXPECT_EQ(TicketManager::Instance().GetTicketNum(), "6");
  EXPECT_EQ(TicketManager::Instance().StatusText(), FairyUIManager::Instance().GetLanguageStr("Energy_max"));
}

TEST_F(Refill, WaitsAnewOnlyWhenTheCountLandsOnTheCap) {
  SetStamina(8);
  PassMinutes(6);
  SetStamina(15);
  PassMinutes(20);
  EXPECT_EQ(Stamina(), 15);

  SetStamina(5);
  game.Frames(5);
  EXPECT_EQ(Stamina(), 7) << "two units fell due while it was full";

  // Landing on exactly 10 restarts the wait. The earlier one had about four minutes left after 26
  // had passed, so without the restart the unit would come before 9.9 minutes.
  SetStamina(10);
  SetStamina(9);
  PassMinutes(9.9);
  EXPECT_EQ(Stamina(), 9);
  PassMinutes(0.2);
  EXPECT_EQ(Stamina(), 10);
}

TEST_F(Refill, RecoversFromAWrongClockAndFromADamagedTime) {
  PassMinutes(1'000'000);
  // Falling from the cap begins a wait by a clock that is far ahead; once the clock goes back,
  // that due time must not hold the refill up beyond ten minutes.
  SetStamina(10);
  SetStamina(0);
  PassMinutes(-1'000'000);
  PassMinutes(10);
  EXPECT_EQ(Stamina(), 1);

  Prefs().SetString("NextGetPowerTime", "soon");
  game.Restart();
  game.Frames(20);
  EXPECT_EQ(Stamina(), 1);
  PassMinutes(10);
  EXPECT_EQ(Stamina(), 2);
}

TEST_F(Refill, TellsTheStatusBarOnceASecondAndAllocatesNothing) {
  SetStamina(0);
  game.Frames();
  const Tracked statusBar;
  int told = 0;
  Power().statusChanged.Add(&statusBar, [&] { ++told; });

  const AllocationCounter allocations;
  game.Advance(3);
  EXPECT_EQ(allocations.Count(), 0);
  EXPECT_EQ(told, 3);

  // A full count has nothing to count down, so three more seconds add a single call.
  SetStamina(30);
  game.Advance(3);
  EXPECT_EQ(told, 4);
}

}  // namespace
