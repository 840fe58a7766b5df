/*
 * Exercises weighted draws and what is built on them: loot boxes, two kinds of special wheel and
 * the nine-draw lottery. Tests replace the prize pools, draw, and read back items, counters and
 * saved records. Promises are made visible by pools in which coins outweigh the rest so far that
 * an epic piece is all but certain to come from the promise. Waits and daily resets are driven by
 * moving the clock or the date.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/base/WallClock.h"
#include "game/core/TestNeed.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/luck/LotteryManager.h"
#include "game/progression/luck/SpinManager.h"
#include "game/progression/luck/WeightedPick.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/saved/SavedChanges.h"
#include "tests/support/GameTest.h"

namespace {

// Bases are built before members, so the game already exists when the references below call
// Instance; armour must stay above boxes, which is taken from it.
class Luck : public testing::Test, public GameTest {
 protected:
  static constexpr GetTreasureType kNormal = GetTreasureType::普通夺宝;
  static constexpr GetTreasureType kSpecial = GetTreasureType::特殊夺宝;

  static ItemSnatch Coins(int weight, EquipmentQuality quality = EquipmentQuality::稀有) {
    return {.item = ItemType::Coin, .count = 1, .probilty = weight, .quality = quality};
  }
  static ItemSnatch Piece(const std::string& id, int weight = 1) {
    return {.id = id, .count = 1, .probilty = weight, .quality = EquipmentManager::GetEquimentQuality(id)};
  }
  static int Owned(ItemType type) { return ItemManager::Instance().GetItem(type); }
  static void SetTimeOfDay(double hours) {
    DeviceClock().Skip(TimeSpan::FromHours(hours) - DateTime::Now().TimeOfDay());
  }

  // A weight beside which nothing else is ever drawn, unless it is promised.
  static constexpr int kOverwhelming = 1'000'000'000;

  EquipmentManager& armour = EquipmentManager::Instance();
  LootBoxes& boxes = armour.boxes;
  SpinManager& wheels = SpinManager::Instance();
  LotteryManager& lottery = LotteryManager::Instance();
};

TEST_F(Luck, APickFollowsTheWeights) {
  // The weights add up to 4, so 4000 draws give about 1000 and 3000. The margin of 150 is more
  // than five standard deviations of about 27, which keeps chance failures very rare.
  const std::vector<int> weights{0, 1, 0, 3, 0};
  std::vector<int> picks(weights.size());
  for (int draw = 0; draw < 4000; ++draw) ++picks.at(*WeightedPick(weights, std::identity()));
  const auto near = [](int count) { return testing::AllOf(testing::Gt(count - 150), testing::Lt(count + 150)); };
  EXPECT_THAT(picks, testing::ElementsAre(0, near(1000), 0, near(3000), 0));
  EXPECT_FALSE(WeightedPick(std::vector{0, 0}, std::identity()));
}

TEST_F(Luck, NormalBoxesBeginWithTheirPresetsAndNeverComeInTens) {
  boxes.NormalPresupposeList.ItemList = {Piece("2"), Piece("102")};
  boxes.NormalList.ItemList = {Piece("202")};
  // A normal box asked for in tens returns nothing and uses up no preset: piece 2 still comes
  // first below.
  EXPECT_THAT(boxes.GetRewardList(kNormal, true), testing::IsEmpty());
  for (const char* const id : {"2", "102", "202"}) {
    EXPECT_EQ(boxes.GetRewardList(kNormal, false).at(0).id, id);
    EXPECT_TRUE(armour.TheEquipmentISNew(id));
  }
}

TEST_F(Luck, TheTenthSpecialBoxIsEpicAndTheThirtiethALegendToWear) {
  boxes.SpecialPresupposeList = {};
  // Piece 414 outweighs piece 6 by 100 to 1, yet the thirtieth box must give 6, so the draw for
  // that promise has to leave 414 out. The pieces are so light beside the coins that the other
  // nine results of a ten are coins.
  boxes.SpecialList.ItemList = {Coins(kOverwhelming), Piece("3", 100'000), Piece("6"), Piece("414", 100)};
  for (const char* const promised : {"3", "3", "6", "3"}) {
    const std::vector<ItemSnatch> ten = boxes.GetRewardList(kSpecial, true);
    EXPECT_EQ(std::ranges::count_if(ten, &ItemSnatch::IsItem), 9);
    EXPECT_EQ(ten.at(9).id, promised);
    EXPECT_EQ(boxes.BoxesUntilEpic(), 10);
  }
}

TEST_F(Luck, AnEpicResultWithinTenBeginsTheCountAnew) {
  boxes.SpecialPresupposeList = {};
  boxes.SpecialList.ItemList = {Coins(kOverwhelming), Piece("3")};
  // Six single boxes put the promise on the fourth of the next ten, index 3. Six more follow it,
  // so 10 - 6 = 4 remain.
  for (int box = 0; box < 6; ++box) boxes.GetRewardList(kSpecial, false);
  const std::vector<ItemSnatch> ten = boxes.GetRewardList(kSpecial, true);
  EXPECT_EQ(ten.at(3).id, "3");
  EXPECT_EQ(std::ranges::count_if(ten, &ItemSnatch::IsItem), 9);
  EXPECT_EQ(boxes.BoxesUntilEpic(), 4);
}

TEST_F(Luck, APromiseThatThePoolCannotKeepStillPaysAndAnEmptyPoolNothing) {
  boxes.SpecialPresupposeList = {};
  boxes.SpecialList.ItemList = {Coins(1)};
  // No epic piece is in the pool, so the tenth box falls back to what there is and ten results
  // still come out.
  EXPECT_THAT(boxes.GetRewardList(kSpecial, true), testing::SizeIs(10));
  boxes.SpecialList = {};
  EXPECT_THAT(boxes.GetRewardList(kSpecial, false), testing::IsEmpty());
}

TEST_F(Luck, ASecondPiecePaysItsWorth) {
  const int tokens = Owned(ItemType::Token);
  // The first piece makes the second one owned within the same call, so just the second is turned
  // into 2000 tokens.
  const std::vector<ItemSnatch> won = boxes.CollectReward({Piece("3"), Piece("3")}, Popup::No);
  EXPECT_FALSE(won.at(0).isHave);
  EXPECT_TRUE(won.at(1).isHave);
  EXPECT_EQ(Owned(ItemType::Token), tokens + 2000);
}

TEST_F(Luck, AmountsGrowOnceTheCampaignIsFarEnoughButNeverInABox) {
  const auto reward = static_cast<float>(MissionsManager::Instance().GetNowChapter1Reward());
  // Solves for the factor that, multiplied by the reward, gives the amount. The extra 0.5 keeps
  // float rounding from landing just under the whole number.
  const auto growingTo = [reward](float amount) {
    return ItemSnatch{
        .item = ItemType::Coin, .count = 7, .uncertain = true, .uncertainTimes = (amount + 0.5f) / reward};
  };
  const Spin slot{.rewardType = ItemType::Coin, .Count = 100, .incremental = true, .everChapter = 0.5f};
  EXPECT_EQ(LootBoxes::GetUncertainReward(growingTo(1234)), 7);
  EXPECT_EQ(SpinManager::GetNormalReward(slot, 3), "×100");

  TestNeed::Instance().testLevel = true;
  ASSERT_EQ(MissionsManager::Instance().GetNowChapter1Reward(), reward);
  // Payouts are whole hundreds: 1234 is paid as 1300, while 1250 and 1267 are paid as 1200.
  for (const auto& [exact, paid] : {std::pair(1234, 1300), {1250, 1200}, {1267, 1200}, {1200, 1200}}) {
    EXPECT_EQ(LootBoxes::GetUncertainReward(growingTo(exact)), paid);
  }
  EXPECT_EQ(SpinManager::GetNormalReward(slot, 3), "×200");
  const int coins = Owned(ItemType::Coin);
  boxes.CollectReward({growingTo(1234)}, Popup::No);
  EXPECT_EQ(Owned(ItemType::Coin), coins + 7);
}

TEST_F(Luck, TheChancesOfTheSpecialBoxIncludeItsPromise) {
  // The weights add up to 100 and one box in ten is the promised epic. Coins(10) gets 10% of the
  // other nine tenths, 9%. Piece 6 gets 4.5% there plus a tenth of its 5 in 20 share among the
  // epic pieces, 2.5%, together 7%.
  boxes.SpecialList.ItemList = {Coins(10), Coins(70), Piece("3", 15), Piece("6", 5)};
  EXPECT_EQ(boxes.GetItemProbab(Coins(10), true), "9.00%");
  EXPECT_EQ(boxes.GetItemProbab(Piece("6", 5), true), "7.00%");
}

TEST_F(Luck, TheFreeBoxWaitsLongerEachTimeAndOnlyThreeAreAnnounced) {
  // Starting at eight in the morning keeps the waits, 75 minutes together, clear of midnight.
  SetTimeOfDay(8);
  const int held = Owned(ItemType::AirdropBox) + Owned(ItemType::LuxuryBox);
  // The free box adds one to the boxes held the first three times; the fourth wait still ends in a
  // box that can be opened, but it is not counted.
  for (const auto& [announced, seconds] : {std::pair(1, 300), {1, 600}, {1, 1800}, {0, 1800}}) {
    EXPECT_EQ(boxes.NowBoxNum(), held + announced);
    boxes.SetWatchAd();
    DeviceClock().Skip(TimeSpan::FromSeconds(seconds - 1));
    EXPECT_FALSE(boxes.CanOpen());
    DeviceClock().Skip(TimeSpan::FromSeconds(2));
    EXPECT_TRUE(boxes.CanOpen());
  }
}

TEST_F(Luck, AWaitThatEndsAfterMidnightBelongsToTheEvening) {
  // 23.95 hours is 23:57, so the five-minute wait ends at 00:02 the next day.
  SetTimeOfDay(23.95);
  boxes.SetWatchAd();
  boxes.InitTime();
  EXPECT_FALSE(boxes.CanOpen());
  DeviceClock().Skip(TimeSpan::FromHours(9));
  boxes.InitTime();
  EXPECT_EQ(armour.Save().WatchAdTime, 0);

  EquipMentDatas foreign = armour.Save();
  foreign.lastWatchAdTime = "le quatorze mai";
  armour.Load(foreign);
  EXPECT_TRUE(boxes.CanOpen());
}

TEST_F(Luck, TheOlderSpecialWheelGivesItsTopPrizeOnceAfterThirtyVideos) {
  EXPECT_EQ(boxes.GetSpinSpecial(), boxes.Specialyushelist.at(0));
  boxes.SaveSpecialTime();
  for (int video = 0; video < 30; ++video) boxes.SaveAdsTime();
  // Slot 0 is returned once and does not use up a preset, since the entry at index 1 follows.
  EXPECT_EQ(boxes.GetSpinSpecial(), 0);
  EXPECT_EQ(boxes.GetSpinSpecial(), boxes.Specialyushelist.at(1));
}

TEST_F(Luck, EachSpecialWheelPaysEverySlotOnceAndTheLastOneRepeats) {
  // The wheel moves on after its eight slots are paid; from index 2 it stays where it is and its
  // slots can be won again.
  for (const int wheel : {0, 1, 2, 2}) {
    ASSERT_EQ(wheels.Save().SpecialTime, wheel);
    std::set<int> slots;
    for (int spin = 0; spin < SpinManager::kSlots; ++spin) {
      const int slot = wheels.GetSpecialReward();
      slots.insert(slot);
      EXPECT_NE(wheels.GetSpinUrl(slot), "");
      EXPECT_TRUE(wheels.GetRewardText(slot, 1).starts_with("×"));
      wheels.GetSpinSpecialReward(slot, 1, {});
    }
    EXPECT_THAT(slots, testing::ElementsAre(0, 1, 2, 3, 4, 5, 6, 7));
  }
  EXPECT_TRUE(WeaponManager::Instance().CheckWeaponUnlock("206"));
}

TEST_F(Luck, ADamagedRecordStillDrawsAndMarks) {
  EquipMentDatas drawn = armour.Save();
  drawn.NormalGetTreasureTime = drawn.SpecialGetTreasureTime = drawn.specialSpinTime = -1;
  armour.Load(drawn);
  EXPECT_EQ(boxes.GetPresupposeItem(kNormal).id, boxes.NormalPresupposeList.ItemList.at(0).id);
  EXPECT_EQ(boxes.GetPresupposeItem(kSpecial).id, boxes.SpecialPresupposeList.ItemList.at(0).id);
  EXPECT_EQ(boxes.GetSpinSpecial(), boxes.Specialyushelist.at(0));

  wheels.Load(PlayerSpins{.SpecialTime = -1});
  const int slot = wheels.GetSpecialReward();
  wheels.GetSpinSpecialReward(slot, 1, {});
  EXPECT_TRUE(wheels.IsWon(slot));
}

TEST_F(Luck, AMilestonePaysTwoDifferentPrizes) {
  lottery.threeRewardlist = {Coins(1), {.item = ItemType::Token, .count = 1}};
  const int coins = Owned(ItemType::Coin);
  const int tokens = Owned(ItemType::Token);
  // Two independent draws from two equal prizes would differ half the time, so ten claims in a row
  // would pass by luck about once in 1024.
  for (int claim = 0; claim < 10; ++claim) lottery.GetThreeReward();
  EXPECT_EQ(Owned(ItemType::Coin), coins + 10);
  EXPECT_EQ(Owned(ItemType::Token), tokens + 10);
}

TEST_F(Luck, NineDrawsBringTheWeaponThenThePieceThenBoxesAndEachDayBeginsAnew) {
  // With coins alone in the draw pool, the luxury boxes counted at the end come from the nine-draw
  // prize: two days at two boxes each.
  lottery.HorseLempList = {Coins(1)};
  const int luxuryBoxes = Owned(ItemType::LuxuryBox);
  for (const char* const prize : {"Comet", "Rooftop helmet", "Two luxury boxes", "Two luxury boxes"}) {
    EXPECT_EQ(lottery.GetRewardName(), prize);
    EXPECT_FALSE(lottery.IsNowDay());
    for (int draw = 0; draw < 9; ++draw) {
      // The mark turns on once three draws have been made that day.
      EXPECT_EQ(lottery.RedPointShow(), draw >= 3);
      lottery.GetReward(0);
    }
    lottery.GetNineReward();
    lottery.GotServerTimeCallback();
    EXPECT_TRUE(lottery.IsClaimed(LotteryManager::Milestone::Nine));
    EXPECT_TRUE(lottery.IsNowDay());
    EXPECT_EQ(lottery.IsBirdGet(), prize == std::string_view("Comet"));
    EXPECT_EQ(lottery.GetRewardName(), prize);
    BeginNewDay();
  }
  EXPECT_TRUE(WeaponManager::Instance().CheckWeaponUnlock("205"));
  EXPECT_TRUE(armour.CheckEquipmentIsUnlock("3"));
  EXPECT_EQ(Owned(ItemType::LuxuryBox), luxuryBoxes + 4);
  EXPECT_TRUE(lottery.GetNineItemSnatch().IsBlank());
}

}  // namespace
