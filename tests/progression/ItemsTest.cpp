/*
 * Checks the text form of reward codes, then the purse and the props together: codes are parsed,
 * granted, clamped, converted when already owned, and shown in a popup whose record the tests read
 * back. The Items fixture starts from a fresh game with diamonds, coins and tokens at zero, so
 * expected totals add up what the test itself granted. Other counts keep their starting values.
 */
#include <gmock/gmock.h>

#include "game/core/notifications/ItemChanged.h"
#include "game/core/notifications/RoleUnlock.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/ItemEntity.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/progression/GameItemManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/records/GetRewardWindowItem.h"
#include "game/ui/records/LackItemBase.h"
#include "tests/support/GameTest.h"

namespace {

using enum ItemType;

TEST(RewardCode, ReadsWellFormedCodesOnly) {
  // A prop code carries its level before its count, whereas GetRewardItem takes the count third
  // and the level last: Prop_Shield_2_10 is level 2, count 10. A negative count is well formed.
  const std::pair<const char*, GetRewardItem> good[] = {
      {"Item_Coin_500", {GetRewardType::Item, "Coin", 500}},
      {"Weapon_205_1_surplus", {GetRewardType::Weapon, "205", 1}},
      {"Prop_Shield_2_10", {GetRewardType::Prop, "Shield", 10, 2}},
      {"Prop_Gps_1_-1", {GetRewardType::Prop, "Gps", -1, 1}},
  };
  for (const auto& [code, reward] : good) {
    EXPECT_EQ(RewardCode::Parse(code), reward) << code;
    EXPECT_EQ(RewardCode::Parse(RewardCode::Write(reward)), reward) << code;
  }
  // The last code has the right shape, but its count does not fit in an int. Prop_Gps_5 fails
  // because a prop needs both a level and a count.
  for (const char* bad : {"", "item_Coin_5", "1_Coin_5", "Item_Coin", "Item__5", "Item_Coin_x", "Prop_Gps_5",
                          "Prop_Gps_x_5", "Item_Coin_99999999999"}) {
    EXPECT_FALSE(RewardCode::Parse(bad)) << bad;
  }
}

class Items : public testing::Test {
 protected:
  static ItemManager& Purse() { return ItemManager::Instance(); }
  static GameItemManager& Props() { return GameItemManager::Instance(); }
  static std::shared_ptr<GetRewardWindowItem> LastPopup() {
    return FairyUIManager::Instance().LastRecord<GetRewardWindowItem>(PanelName::GetRewardPanel);
  }
  static std::string Listed() {
    std::vector<std::string> codes;
    for (const GetRewardItem& line : LastPopup()->listGetRewardItems) codes.push_back(RewardCode::Write(line));
    return Join(codes, ",");
  }

  void SetUp() override {
    for (const ItemType type : {Diamond, Coin, Token}) Purse().SetItem(type, 0);
  }

  GameTest game;
};

TEST_F(Items, AListenerThatFailsCostsThePlayerNothing) {
  Purse().SetItem(Coin, 100);
  Tracked brokenWindow;
  const auto fail = [] { throw std::runtime_error("broken"); };
  EngineNotifications::ItemChanged.Add(&brokenWindow, fail);
  EngineNotifications::RoleUnlock.Add(&brokenWindow, fail);

  bool delivered = false;
  EXPECT_TRUE(Purse().Cost(
      Coin, 60, [&] { delivered = true; }, {}, CostType::None));
  EXPECT_TRUE(delivered);
  EXPECT_EQ(Purse().GetItem(Coin), 40);

  Purse().AddAllReward("Role_2_1,Item_Diamond_5,Item_Token_7", Popup::No);
  EXPECT_EQ(Purse().GetItem(Diamond), 5);
  EXPECT_EQ(Purse().GetItem(Token), 7);
  // Four errors match one per change: the coin cost, the role, the diamonds and the tokens.
  EXPECT_THAT(game.TakeErrors(), testing::AllOf(testing::SizeIs(4), testing::Each(testing::HasSubstr("broken"))));
}

TEST_F(Items, CountsStayWithinTheirBounds) {
  // Clamping applies to the sum: 60 power less 5 gives 55, which is cut to 50, and 7 diamonds plus
  // INT_MAX must end at 999999 without wrapping. None holds nothing and reads as -1.
  const struct {
    ItemType type;
    int held, added, expected;
  } cases[] = {{Coin, 10, -25, 0},  {Ticket, 90, 20, 99}, {Power, 3, 100, 50},
               {Power, 60, -5, 50}, {None, 5, 5, -1},     {Diamond, 7, INT_MAX, 999999}};
  for (const auto& change : cases) {
    Purse().SetItem(change.type, change.held);
    Purse().AddItem(change.type, change.added, Popup::Yes);
    EXPECT_EQ(Purse().GetItem(change.type), change.expected) << NameOf(change.type);
    // The popup reports the amount asked for, not the change after clamping: 20 tickets are listed
    // though the count rose by 9.
    EXPECT_EQ(LastPopup()->listGetRewardItems.at(0).getCount, change.added);
  }
}

TEST_F(Items, ACostIsTakenWholeOrNotAtAll) {
  std::string story;
  // Reads the purse inside the callback, so the story shows that the coins are gone before the
  // callback runs.
  const auto paid = [&] { story += Format("paid {0};", Purse().GetItem(Coin)); };
  const auto refused = [&] { story += "refused;"; };
  Purse().SetItem(Coin, 100);
  Purse().SetItem(Token, 5);

  EXPECT_FALSE(Purse().Cost(Coin, 101, paid, refused, CostType::None));
  EXPECT_FALSE(Purse().Cost(None, 0, paid, refused, CostType::None));
  EXPECT_FALSE(Purse().CostTwo(Coin, Token, 10, 6, CostType::None, paid, refused));
  // Either price alone is covered by 100 coins, but both come from the same item and need 120, so
  // nothing may be taken.
  EXPECT_FALSE(Purse().CostTwo(Coin, Coin, 60, 60, CostType::None, paid, refused));
  EXPECT_TRUE(Purse().CostTwo(Coin, Token, 10, 5, CostType::None, paid, refused));
  EXPECT_TRUE(Purse().Cost(Coin, 90, paid, refused, CostType::None));
  EXPECT_EQ(story, "refused;refused;refused;refused;paid 90;paid 0;");
  EXPECT_EQ(Purse().GetItem(Token), 0);
}

TEST_F(Items, ComeBackAfterARestartAndTakeInNewKinds) {
  // The list names Coin twice and the first entry, 7, is the one kept. Relic must come through the
  // restart at index 1.
  Purse().Load(ItemDatas{{{"Coin", 7}, {"Relic", 3}, {"Coin", 8}}});
  Props().AddItem("Prop_Shield_2_4");
  // Uses up the five starting Gps, so a second gift after the restart would show as a count above
  // 0.
  Props().Cost(GameItemType::Gps, 1, 5, {}, {});
  Props().SetGameItemCurLevel(GameItemType::Shield, 2);
  game.Restart();

  EXPECT_EQ(Purse().GetItem(Coin), 7);
  EXPECT_EQ(Purse().GetItem(Token), ConfigManager::Instance().GetItemEntityById("Token")->initCount);
  EXPECT_EQ(Purse().Save().lstItemData.at(1).id, "Relic");
  EXPECT_EQ(Props().GetCountByLevel(GameItemType::Shield, 2), 4);
  EXPECT_EQ(Props().GetCountByLevel(GameItemType::Gps, 1), 0) << "the first run's gift is given once";
  EXPECT_EQ(Props().GameItemCurLevel(GameItemType::Shield), 2);
  EXPECT_EQ(Props().GameItemCurLevel(GameItemType::Gps), 0);
}

TEST_F(Items, EveryEntryGrantsWholeListsOfAnyKind) {
  int closed = 0;
  Purse().AddAllReward("Item_Coin_10,Prop_Gps_2_3", Popup::No, [&] { ++closed; });
  EXPECT_FALSE(FairyUIManager::Instance().PanelIsShow(PanelName::GetRewardPanel));
  EXPECT_EQ(closed, 0);

  Purse().AddReward("Prop_Gps_2_1,Item_Coin_1,LiBao_7_1,Item_Diamond_2", Popup::Yes, [&] { ++closed; });
  EXPECT_EQ(Listed(), "Prop_Gps_2_1,Item_Coin_1,LiBao_7_1,Item_Diamond_2");
  LastPopup()->closeAction();
  EXPECT_EQ(closed, 1);

  // Amounts of the same kind are merged at the place where the kind first appears, 10 + 5 coins
  // giving 15; props of different levels stay apart.
  Purse().AddCollectReward({"Item_Coin_10,Item_Diamond_5", "Prop_Gps_1_2", "Item_Coin_5", "Prop_Gps_2_1"});
  EXPECT_EQ(Listed(), "Item_Coin_15,Item_Diamond_5,Prop_Gps_1_2,Prop_Gps_2_1");
  Purse().AddCollectReward({});
  EXPECT_EQ(Listed(), "Item_Coin_15,Item_Diamond_5,Prop_Gps_1_2,Prop_Gps_2_1") << "no popup for nothing";

  EXPECT_EQ(Purse().GetItem(Coin), 26);
  EXPECT_EQ(Purse().GetItem(Diamond), 7);
  EXPECT_EQ(Props().GetCountByLevel(GameItemType::Gps, 2), 5);
}

TEST_F(Items, WhatIsOwnedAlreadyIsPaidInCurrency) {
  // The weapon has to be unlocked first, because ConversionIfOwned returns an optional and value
  // would throw on an empty one.
  const RewardConversion worth = [] {
    WeaponManager::Instance().UnlockWeapon("104");
    return WeaponManager::Instance().ConversionIfOwned("104").value();
  }();
  const std::string converted = RewardCode::Write(RewardCode::OfItem(worth.currency, worth.amount));
  ASSERT_GT(worth.amount, 0);

  Purse().AddAllReward("Item_Token_1,Weapon_104_1", Popup::Yes);
  EXPECT_EQ(Listed(), "Item_Token_1," + converted);
  EXPECT_EQ(LastPopup()->descString, "");

  Purse().AddReward("Weapon_104_1,Item_Token_1,Item_Token_2", Popup::Yes);
  EXPECT_EQ(Listed(), converted + ",Item_Token_1,Item_Token_2");
  EXPECT_TRUE(Contains(LastPopup()->descString, ToText(worth.amount))) << LastPopup()->descString;
  // Both calls convert the weapon, so the amount counts twice. The sum relies on the currency
  // having started at zero and on it not being Token, of which the lists grant 4.
  EXPECT_EQ(Purse().GetItem(worth.currency), 2 * worth.amount);

  // Two equal pieces are not merged into one line: the first is granted, which makes the second
  // already owned and paid as an item.
  Purse().AddCollectReward({"Equipment_3_1", "Equipment_3_1"});
  EXPECT_TRUE(Listed().starts_with("Equipment_3_1,Item_")) << Listed();
}

TEST_F(Items, OnlyWhatWasGrantedIsListed) {
  // A code that parses but names something unknown is skipped, and the list goes on. A malformed
  // code ends it: Item_Coin_4 stands behind Item_Coin and is not paid, so the total is 1 + 2 = 3.
  Purse().AddAllReward("Item_Coin_1,Weapon_999_1,Item_Gold_1,Item_Coin_2,Item_Coin,Item_Coin_4", Popup::Yes);
  EXPECT_EQ(Listed(), "Item_Coin_1,Item_Coin_2");
  EXPECT_EQ(Purse().GetItem(Coin), 3);
  EXPECT_EQ(game.log.Count("cannot be granted"), 2);
  EXPECT_EQ(game.log.Count("is no reward code"), 1);
  EXPECT_EQ(game.TakeErrors().size(), 3u);

  bool closed = false;
  // Nothing is granted, so no popup opens: the last record is still the one from the call above,
  // and the callback runs at once.
  Purse().AddReward("nonsense", Popup::Yes, [&] { closed = true; });
  EXPECT_EQ(Listed(), "Item_Coin_1,Item_Coin_2");
  EXPECT_TRUE(closed) << "nobody waits for a popup that never comes";
  EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr("nonsense")));
}

TEST_F(Items, AShortageOffersTheSmallestPackThatCoversItAndTheNext) {
  // With 100 coins held, a price of 1100 leaves 1000 missing, which pack 1 covers exactly; one
  // coin more moves the offer to packs 2 and 3. The last pack fills both places when there is no
  // next one. Power has no packs, so littleEntity is null.
  const struct {
    ItemType type;
    int price;
    const char* packs;
  } cases[] = {{Coin, 1100, "1 2"},   {Coin, 1101, "2 3"},     {Coin, 42101, "5 5"},
               {Coin, 900000, "5 5"}, {Diamond, 500, "15 15"}, {Power, 200, ""}};
  Purse().SetItem(Coin, 100);
  for (const auto& shortage : cases) {
    Purse().ShowLackItem(shortage.price, shortage.type);
    const auto lack = FairyUIManager::Instance().LastRecord<LackItemBase>(PanelName::LackItemWindow);
    EXPECT_EQ(lack->value, shortage.price - Purse().GetItem(shortage.type));
    EXPECT_EQ(lack->littleEntity ? lack->littleEntity->id + " " + lack->MoreEntity->id : "", shortage.packs);
  }
}

TEST_F(Items, AmountsAreWordedByKindAndForm) {
  const auto worded = [](const char* textId) { return Format(FairyUIManager::Instance().GetLanguageStr(textId), 30); };
  EXPECT_EQ(ItemManager::GetItemTypeString(30, "Power", AmountText::Price), "体力");
  EXPECT_EQ(ItemManager::GetItemTypeString(30, "Power", AmountText::Reward), worded("signin_power"));
  EXPECT_EQ(ItemManager::GetItemTypeString(30, "Diamond", AmountText::PriceOfSkippingTime),
            worded("popup_upgrade_desc02"));
  EXPECT_EQ(ItemManager::GetItemTypeString(30, "LuxuryBox", AmountText::Price), "");
}

TEST_F(Items, PropsAreHeldByLevel) {
  using enum GameItemType;
  EXPECT_EQ(Props().GetCountByLevel(Gps, 1), 5);
  EXPECT_FALSE(Props().HaveGameItem(Bullet));

  std::string story;
  Props().AddItem(Shield, 2, 1);
  Props().AddItem(Shield, 1, 3);
  for (int i = 0; i < 2; ++i) {
    // The second try is refused although three level 1 shields remain, since a cost is taken from
    // the level asked for.
    Props().Cost(
        Shield, 2, 1, [&] { story += "used;"; }, [&] { story += "none left;"; });
  }
  EXPECT_EQ(story, "used;none left;");
  EXPECT_EQ(Props().getTypeMaxLevel(Shield), 2) << "a used-up level counts";
  // Counts at the highest level known, 2, which is now empty; the three at level 1 are left out.
  EXPECT_EQ(Props().GetHaveItemMaxLevelCount(Shield), 0);

  const std::string before = ToJson(Props().Save());
  for (const char* bad : {"Prop_Laser_1_1", "Prop_Gps_1_x", "Item_Gps_1"}) Props().AddItem(bad);
  EXPECT_EQ(ToJson(Props().Save()), before);
  EXPECT_EQ(game.log.Count("is no prop code"), 3);
  EXPECT_EQ(game.TakeErrors().size(), 3u);
}

}  // namespace
