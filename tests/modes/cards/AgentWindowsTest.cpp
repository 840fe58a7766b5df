/*
 * Plays the agent mode's windows by touch and reads back what they show: the warning before a run,
 * the choice of cards and loaned weapons, the two HUDs, the bag and the results. A test mostly
 * enters a level at its briefing, fights with the yard's helpers, then compares the screen with
 * the run held by AgentMgr and the items held by ItemManager. Those managers are shared
 * singletons, so counts, odds and levels are set before the step that reads them. Payment is
 * checked by noting the purse first and adding what the run lists.
 */
#include <ranges>
#include <set>

#include "engine/base/Clock.h"
#include "game/core/GameController.h"
#include "game/data/rows/AgentEntity.h"
#include "game/hud/EnemyHurtItem.h"
#include "game/hud/GunHud.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/modes/ActivityManager.h"
#include "game/ui/panels/ActivityWarningWindow.h"
#include "game/ui/panels/AgentSuccessWindow.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/FightingPanel.h"
#include "game/ui/records/AvtivityWaringItem.h"
#include "game/ui/records/EndlessRaceItem.h"
#include "tests/modes/cards/AgentYard.h"

namespace {

class AgentWindows : public AgentYard {
 protected:
  using Purse = std::array<int, 3>;

  // The order is diamonds, tokens, coins. WithListed adds by the same places, so the two have to
  // change together.
  static Purse Balance() { return {Has(ItemType::Diamond), Has(ItemType::Token), Has(ItemType::Coin)}; }
  // What he had, and what the run lists.
  static Purse WithListed(Purse purse) {
    for (const AgentRewardEntity& reward : Agent().ReturnAllRewardList()) {
      // Whatever is neither diamond nor token is counted as coins.
      purse[reward.type == ItemType::Diamond ? 0 : reward.type == ItemType::Token ? 1 : 2] += reward.count;
    }
    return purse;
  }
  // Ids start at 1 and follow the order of the list, so id 4 is element 3. The id must lie between
  // 1 and the size of the list.
  static const std::shared_ptr<FightAddition>& TableCard(int id) { return CardMgr::Instance().agentFightList[id - 1]; }
  static int Count(const CardList& hand, auto matches) {
    return static_cast<int>(std::ranges::count_if(hand, matches));
  }

  // A failed ASSERT returns from this helper alone, and the calling test goes on with its next
  // line.
  void AwaitShown(std::string_view path) {
    ASSERT_TRUE(AdvanceUntil([&] { return Shows(path); }, 15)) << path;
  }
  // These three are the pass targets of the yard's room, so the level is won once they are down.
  void ClearRoom() {
    for (const char* name : {"Mark", "Beside", "Far"}) Fell(name);
  }
  void FallDown() {
    // After getting up he can't be hurt for 10 seconds, and a blow within that time would be lost.
    // The 500 is well beyond his 100 hit points.
    Advance(10.5);
    Wound(500);
    AwaitShown("AgentFailedWindow");
  }
};

TEST_F(AgentWindows, TheWarningStepsThroughOpenRegionsAndStartsWhatTheDayAllows) {
  // Passing region 1 opens region 2, which leaves the third entry of the list closed.
  AgentMgr::RegisterRegionPass(1);
  ActivityManager::Instance().AgentHardList = {{.level = 1}, {.level = 2, .AttackNeed = 9000}, {.level = 3}};
  const auto warning = std::make_shared<AvtivityWaringItem>();
  warning->StartGameIndex = 2;
  FairyUIManager::Instance().ShowPanelNew(PanelName::ActivityWarningWindow, warning);
  EXPECT_THAT(Says("ActivityWarningWindow/attack/text_power"), testing::EndsWith("/9000"));
  EXPECT_TRUE(Shows("ActivityWarningWindow/com_yellow"));
  Tap("ActivityWarningWindow/btn_you");
  EXPECT_EQ(Says("ActivityWarningWindow/text_level"), "Region 2") << "the third is closed";
  Tap("ActivityWarningWindow/btn_zuo");
  EXPECT_EQ(Says("ActivityWarningWindow/text_info"), "You look the part.");

  // The counts go up with use: at 3 free runs and 2 for a video nothing is left, so the button
  // starts no run even after 7 seconds.
  Agent().today.agentFreeCount = 3;
  Agent().today.agentADCount = 2;
  Tap("ActivityWarningWindow/btn_continue");
  Advance(7);
  EXPECT_FALSE(Agent().CurAgentMission);

  // With one video start left, the run begins when the video is over. That is why there is no
  // mission right after the tap, and why the briefing has to be awaited.
  Agent().today.agentADCount = 1;
  Tap("ActivityWarningWindow/btn_you");
  EXPECT_EQ(Says("ActivityWarningWindow/btn_continue"), "Start for a video");
  Tap("ActivityWarningWindow/btn_continue");
  EXPECT_FALSE(Agent().CurAgentMission);
  Await(MissionState::Briefing);
  EXPECT_EQ(Agent().curRegion, 2);
}

// ---- Cards

TEST_F(AgentWindows, AHandHasNoTwinsAndIsBetterForAVideoAndAtEveryThirdLevel) {
  CardMgr& cards = CardMgr::Instance();
  // The odds stand in order of quality. With the first alone above zero, a purple card can't come
  // from chance, just from the interval or a video.
  cards.agentQualityList = {{.oddsList = {{.odds = 1}}}};
  cards.agentPurpleInterval = 3;
  const auto isPurple = [](const auto& card) { return card->quality == CardQuality::紫色; };
  const auto& sparePlates = TableCard(5);
  const auto dealsPlates = [&] {
    int times = 0;
    // A hand holds three different cards, so a card counts at most once a deal, and 60 means that
    // it was in each of the 60 hands.
    for (int deal = 0; deal < 60; ++deal) {
      const CardList hand = cards.GetAgentCardsFight(false);
      EXPECT_EQ(std::set(hand.begin(), hand.end()).size(), 3u);
      times += Count(hand, [&](const auto& card) { return card == sparePlates; });
    }
    return times;
  };

  Agent().InitAgentMission(AgentMgr::Mode::NORMAL, 1);
  EXPECT_EQ(dealsPlates(), 0) << "he has no vest to mend";
  Agent().SetPlayerMaxShield(45);
  // With 200 vests collected the odds for the plates outweigh the rest so far that they turn up in
  // every deal. A handful of vests would leave the result to luck.
  for (int vest = 0; vest < 200; ++vest) Agent().CollectCard(TableCard(4));
  EXPECT_EQ(dealsPlates(), 60) << "each vest adds to their odds";

  // Marking the level complete moves CurLevel on by one. An interval of 3 gives the third level a
  // purple card, hence 0, 0, 1, 0, while the hand for a video has two at each of the four levels.
  for (const int purple : {0, 0, 1, 0}) {
    EXPECT_EQ(Count(cards.GetAgentCardsFight(false), isPurple), purple);
    EXPECT_EQ(Count(cards.GetAgentCardsFight(true), isPurple), 2);
    Agent().CurLevel()->complete = true;
  }
}

TEST_F(AgentWindows, NoCardIsOfferedThatWouldDoNothingNow) {
  // Deals are random, so a "no" takes 100 hands without the card, while a "yes" ends at the first
  // hand that has it.
  const auto isOffered = [](int id) {
    for (int deal = 0; deal < 100; ++deal) {
      const CardList hand = CardMgr::Instance().GetAgentCardsFight(false);
      if (std::ranges::count(hand, TableCard(id)) > 0) return true;
    }
    return false;
  };
  constexpr int kPlaster = 3;
  constexpr int kSparePlates = 5;
  constexpr int kBottomlessPockets = 39;

  Agent().InitAgentMission(AgentMgr::Mode::NORMAL, 1);
  EXPECT_FALSE(isOffered(kPlaster));
  // At full hit points there is nothing to heal. Half of them gone is enough to bring the plaster
  // back.
  Agent().playerCurHp /= 2;
  EXPECT_TRUE(isOffered(kPlaster));

  // The vest comes first, because without one the plates wouldn't be dealt whatever the shield.
  // After that the shield alone decides: 45 of 45 needs no mending, 20 of 45 does.
  Agent().CollectCard(TableCard(4));
  Agent().SetPlayerMaxShield(45);
  Agent().SetPlayerCurShield(45);
  EXPECT_FALSE(isOffered(kSparePlates));
  Agent().SetPlayerCurShield(20);
  EXPECT_TRUE(isOffered(kSparePlates));

  // Moves the odds to the third quality, so that this card can be dealt at all.
  CardMgr::Instance().agentQualityList = {{.oddsList = {{.odds = 0}, {.odds = 0}, {.odds = 1}}}};
  EXPECT_TRUE(isOffered(kBottomlessPockets));
  Agent().CollectCard(TableCard(kBottomlessPockets));
  EXPECT_FALSE(isOffered(kBottomlessPockets)) << "he has it";
}

TEST_F(AgentWindows, TheFirstCardIsFreeTheOthersCostAVideoAndTheLastBeginsTheFight) {
  Enter();
  Tap("ActivityRandomWindow/btn_refresh");
  EXPECT_FALSE(Shows("ActivityRandomWindow/btn_close"));
  // Eight seconds outlast the video, during which the window's buttons are hidden.
  Advance(8);
  EXPECT_TRUE(Shows("ActivityRandomWindow/btn_refresh")) << "as often as he likes";

  // The text is read before the tap, so that it can be compared with the card that really lands in
  // the run.
  const std::string text = Says("ActivityRandomWindow/list_ranAtt/1/lable_info");
  Tap("ActivityRandomWindow/list_ranAtt/1");
  ASSERT_EQ(Agent().AgentCardList.size(), 1u);
  EXPECT_EQ(CardMgr::AgentCardDesc(Agent().AgentCardList[0].get()), text);

  Tap("ActivityRandomWindow/list_ranAtt/0/btn_ads");
  EXPECT_FALSE(Shows("ActivityRandomWindow/btn_refresh"));
  EXPECT_EQ(Agent().AgentCardList.size(), 1u) << "not before the video's end";
  Advance(8);
  EXPECT_EQ(Agent().AgentCardList.size(), 2u);
  // The third card needs no Advance of its own: Await runs through the video and on into the
  // fight.
  Tap("ActivityRandomWindow/list_ranAtt/2");
  Await(MissionState::Sniping);
  EXPECT_EQ(Agent().AgentCardList.size(), 3u);
  EXPECT_TRUE(Shows("FightPanel/btn_fire") && !Shows("ActivityRandomWindow"));
}

TEST_F(AgentWindows, ALoanIsRenewedForAVideoOrGivenBackForACard) {
  Enter(1);
  AwaitShown("ActivityWeaponWindow/btn_quit");
  Tap("ActivityWeaponWindow/btn_ads");
  Await(MissionState::Sniping);
  EXPECT_EQ(Hero().GetWeaponType(), WeaponType::Special);

  for (const std::string_view answer : {"btn_ads", "btn_quit"}) {
    // Three uses exhaust the loan, so the next briefing asks about it instead of going straight to
    // the cards.
    Agent().GetWeaponTrial()->SetUsedTimes(3);
    ClearRoom();
    Await(MissionState::Briefing);
    EXPECT_EQ(Says("ActivityWeaponWindow/text_weapon"), "Borrow it once more?");
    Tap(Format("ActivityWeaponWindow/{0}", answer));
    // Giving the weapon back opens the choice of cards. Fight closes that window with nothing
    // picked, so the list ends up empty, whereas a renewed loan stays in it as its one entry.
    if (answer == "btn_quit") {
      AwaitShown("ActivityRandomWindow/list_ranAtt/0");
      Fight();
    }
    Await(MissionState::Sniping);
    EXPECT_EQ(Hero().GetWeaponType() == WeaponType::Special, answer == "btn_ads");
    EXPECT_EQ(Agent().AgentCardList.size(), answer == "btn_ads" ? 1u : 0u);
  }
}

// ---- The HUD and the bag

TEST_F(AgentWindows, BothHudsShowTheStageTheBuffsTheBossAndTheDarkOfNearDeath) {
  Enter(4);
  for (const int id : {2, 1, 15, 3, 6}) Take(TableCard(id));
  // Mark has to be a boss before the fight begins, for the HUD to have one to show.
  Npc("Mark").npcType = NpcType::Boss;
  Fight();
  for (const PanelName::Id hud : {PanelName::FightPanel, PanelName::FightingPanel}) {
    SCOPED_TRACE(NameOf(hud));
    const auto part = [hud](std::string_view name) { return Format("{0}/com_run/{1}", hud, name); };
    // GunHud::Open is whichever HUD is up, so the old one is hidden before the next takes its
    // place.
    GunHud::Open->HideCurPanel();
    FairyUIManager::Instance().ShowPanelNew(hud);
    Advance(1);
    EXPECT_EQ(Says(part("lab_position")), "Room 5");
    EXPECT_EQ(ui::FindShown(part("com_boss"))->Alpha(), 1);
    EXPECT_EQ(Says(part("com_boss/text_name")), FairyUIManager::GetLanguageStr(Agent().CurLevel()->agentEntity->title));
    // Five cards make two icons: those that add to damage share one, reloading has its own, and
    // the rest get none.
    EXPECT_EQ(ui::FindShown(part("list_buff"))->As<ui::List>().Count(), 2) << "damage once, and reloading";
    // Of 100 hit points 89 leaves 11, still clear, and 2 more leave 9, which is dark. The bound
    // lies between the two.
    Wound(89);
    EXPECT_FALSE(Shows(part("com_died")));
    Wound(2);
    EXPECT_TRUE(Shows(part("com_died")));
    Hero().AddHpAll();
    EXPECT_FALSE(Shows(part("com_died")));

    // The reference turns false once its bar is gone. Going back to the briefing has to remove it,
    // and Fight then restores the sniping state for the second HUD.
    const Ref<EnemyHurtItem> bar = CombatMarks::Open->AgentShowEnemyHurtItem(10, Objects().Create("Head"), true);
    MissionCtrl::Current()->SetCurMissionState(MissionState::Briefing);
    EXPECT_FALSE(bar) << "of the level before";
    Fight();
  }
}

TEST_F(AgentWindows, TheBagListsWhatStillCountsAndHoldsTheClockUnlessThePauseDoes) {
  Enter();
  for (const int id : {2, 6, 34, 11}) Take(TableCard(id));
  Fight();
  Tap("FightPanel/btn_bag");
  EXPECT_EQ(Time().Scale(), 0);
  EXPECT_EQ(Says("BagWindow/list_buff/0/title"), Format("+{0}%", TableCard(34)->value)) << "gold first";
  EXPECT_FALSE(Shows("BagWindow/list_buff/3")) << "the card for one room is used up";
  // One description is open at a time: tapping row 1 closes row 0, and tapping row 1 again closes
  // it too.
  Tap("BagWindow/list_buff/0");
  Tap("BagWindow/list_buff/1");
  EXPECT_FALSE(Shows("BagWindow/list_buff/0/text_desc"));
  EXPECT_EQ(Says("BagWindow/list_buff/1/text_desc"), "Faster reloading");
  Tap("BagWindow/list_buff/1");
  EXPECT_FALSE(Shows("BagWindow/list_buff/1/text_desc"));
  Tap("BagWindow/btn_reward");
  EXPECT_EQ(Says("BagWindow/list_reward/0/title"), Format("×{0}", TableCard(11)->value));
  Tap("BagWindow/btn_close");

  // Here the pause stopped the clock before the bag was opened, so closing the bag must not start
  // it. It still stands in the ActivityWindow, and runs again once the fight is resumed from
  // there.
  Tap("FightPanel/btn_back");
  Tap("AgentPauseWindow/btn_bag");
  Tap("BagWindow/btn_close");
  Tap("AgentPauseWindow/btn_quit");
  EXPECT_EQ(Time().Scale(), 0);
  Tap("ActivityWindow/btn_next");
  Await(MissionState::Sniping);
  EXPECT_EQ(Time().Scale(), 1);
  Tap("FightPanel/btn_back");
  Tap("AgentPauseWindow/btn_continue");
  Await(MissionState::Sniping);
}

// ---- Results

TEST_F(AgentWindows, HeGetsUpThreeTimesAtARisingPrice) {
  Enter();
  Fight();
  // The prices are 10, 20 and 40. From 49 the first leaves 39, which is one less than the third.
  ItemManager::Instance().SetItem(ItemType::Diamond, 49);
  FallDown();
  Tap("AgentFailedWindow/btn_rediamond");
  EXPECT_TRUE(MissionCtrl::IsSniping());
  EXPECT_EQ(Has(ItemType::Diamond), 39);

  FallDown();
  EXPECT_EQ(Says("AgentFailedWindow/btn_rediamond/text_number"), "20");
  Tap("AgentFailedWindow/btn_quit");
  EXPECT_FALSE(Shows("ActivityWindow/btn_next"));
  // This way of getting up costs no diamonds, yet it counts: the price goes on from 20 to 40.
  Tap("ActivityWindow/btn_re");
  Await(MissionState::Sniping);

  FallDown();
  Tap("AgentFailedWindow/btn_rediamond");
  EXPECT_EQ(Has(ItemType::Diamond), 39) << "one short";
  Tap("AgentFailedWindow/btn_re");
  Await(MissionState::Sniping);

  FallDown();
  EXPECT_FALSE(Shows("AgentFailedWindow/btn_re") || Shows("AgentFailedWindow/btn_rediamond"));
  EXPECT_EQ(Says("AgentFailedWindow/lab_re/text_num"), "3");
  Tap("AgentFailedWindow/btn_quit");
  AwaitShown("ActivityPanel");
  EXPECT_EQ(Time().Scale(), 1);
}

TEST_F(AgentWindows, ARegionEndsWithItsCrateAndNothingIsPaidAgainOnTheWayHome) {
  const Purse before = Balance();
  Enter(4);
  Fight();
  ClearRoom();
  Tap("AgentSuccessWindow/btn_quit");
  Tap("ActivityWindow/btn_next");
  Await(MissionState::Briefing);
  EXPECT_EQ(Agent().CurLevel()->id, 5);

  // Leaves the first level of the last turn as the one still to win, so that clearing this room
  // ends the region.
  for (AgentLevel& level : Agent().CurAgentMission->turnList.back().levelList | std::views::drop(1)) {
    level.complete = true;
  }
  Fight();
  ClearRoom();
  Tap("AirDropWindow/btn_open");
  EXPECT_FALSE(Shows("AirDropWindow/btn_open"));
  Tap("GetRewardPanel/ggragh_touch");
  AwaitShown("AgentSuccessWindow");
  EXPECT_FALSE(Shows("AgentSuccessWindow/btn_quit") || Shows("AirDropWindow"));
  EXPECT_EQ(Says("AgentSuccessWindow/text_score"), "189") << "three kills in each turn";
  // The list is read while the result is still up, before the way home. The 3 seconds after it
  // give a second payment time to show up in the balance.
  const Purse shown = WithListed(before);
  Tap("AgentSuccessWindow/btn_next");
  AwaitShown("ActivityPanel");
  Advance(3);
  EXPECT_EQ(Balance(), shown);
}

TEST_F(AgentWindows, KilledInMidRunHeKeepsLootAndTheGoldenBox) {
  const Purse before = Balance();
  Enter();
  Take(TableCard(37));
  Fight();
  Fell("Mark");
  // The loot has to be on show before the list is read. The list then has two entries, the box and
  // Mark's loot.
  ASSERT_TRUE(AdvanceUntil([] { return Shows("FightPanel/loot"); }));
  const Purse shown = WithListed(before);
  ASSERT_EQ(Agent().AgentRewardList.size(), 2u);
  // The run never reaches a result here, so the purse can match only if rewards were paid and
  // saved as they came.
  Restart();
  EXPECT_EQ(Balance(), shown);
  EXPECT_EQ(Agent().today.agentFreeCount, 1);
}

TEST_F(AgentWindows, KilledAsTheCrateOpensHeKeepsItsTreasureAndTheRegion) {
  Enter(9);
  Fight();
  ClearRoom();
  AwaitShown("AirDropWindow");
  // Taken after the room is cleared, so that the difference is the crate's alone: 12 diamonds, 300
  // tokens and 500 coins.
  const Purse before = Balance();
  Tap("AirDropWindow/btn_open");
  // The restart follows the tap at once, with the reward panel still untouched, so neither
  // treasure nor region may wait for it.
  Restart();
  EXPECT_EQ(Balance(), (Purse{before[0] + 12, before[1] + 300, before[2] + 500}));
  EXPECT_EQ(Agent().GetMaxUnlockRegion(), 2);
}

TEST_F(AgentWindows, TheEndlessRoadsResultTellsOfTheRun) {
  // The window picks its layout by the record it is given. Distances go in as metres and are shown
  // as kilometres, so 12340 reads 12.34, and kills and the bag are left out.
  const auto race = std::make_shared<EndlessRaceItem>();
  race->score = 900;
  race->maxDis = 12340;
  race->bestDis = 15670;
  race->tokens = 75;
  FairyUIManager::Instance().ShowPanelNew(PanelName::AgentSuccessWindow, race);
  EXPECT_EQ(Says("AgentSuccessWindow/text_miles"), "12.34 KM");
  EXPECT_EQ(Says("AgentSuccessWindow/lab_best_score/title"), "Your best yet");
  EXPECT_EQ(Says("AgentSuccessWindow/lab_best_miles/title"), "Best here 15.67 KM");
  EXPECT_EQ(Says("AgentSuccessWindow/list_reward/0/title"), "×75");
  EXPECT_FALSE(Shows("AgentSuccessWindow/lab_kill") || Shows("AgentSuccessWindow/btn_bag"));
}

}  // namespace
