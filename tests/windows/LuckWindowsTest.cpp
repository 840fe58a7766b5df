/*
 * Drives the wheels, the boxes and the jackpot through their real windows while simulated time
 * passes, and checks that what the player sees agrees with what the managers hold. A test first
 * fixes the chances or the player's stock, then opens a window, presses buttons by their path and
 * reads the items and counters back. The managers are singletons that the windows read too, so a
 * change made to them reaches the window without being handed over.
 */
#include <gmock/gmock.h>

#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/activities/luck/PrizeWheel.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TestNeed.h"
#include "game/core/TimeMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/luck/LotteryManager.h"
#include "game/progression/luck/SpinManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CommonBoxPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/GuidPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/JackPotWindow.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/panels/NewSpinPanel.h"
#include "game/ui/panels/SpinWindow.h"
#include "game/ui/records/NewSpinPanelItem.h"
#include "tests/support/GameTest.h"

namespace {

class LuckWindows : public testing::Test, public GameTest {
 protected:
  // Loading goes on while time advances, so a test body starts only once the loader reports that
  // nothing is left to load.
  LuckWindows() {
    Frames();
    LoadingSceneManager::Instance().LoadUI(PanelName::HomePanel);
    AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); });
  }

  static bool IsUp(PanelName::Id panel) { return FairyUIManager::Instance().PanelIsShow(panel); }

  // The pointer from ShowPanelNew is dereferenced at once, so this is only for panels that do
  // open. The window gets a second to settle before the test looks at it.
  FairyUIBase& Open(PanelName::Id panel, std::shared_ptr<ActionItemBase> record = nullptr) {
    FairyUIBase& window = *FairyUIManager::Instance().ShowPanelNew(panel, std::move(record));
    Advance(1);
    return window;
  }

  // Being shown is not enough: a touch point must exist too, so the press waits up to 30 seconds
  // for both. A failed ASSERT leaves only this helper, and the calling test goes on.
  void PressWhenReachable(const std::string& path) {
    const auto isReachable = [&path] { return ui::FindShown(path) && ui::TouchPointOf(*ui::FindShown(path)); };
    ASSERT_TRUE(AdvanceUntil(isReachable, 30)) << path;
    ui::FindShown(path)->Click();
  }

  // Where the prize of a slot is drawn, from the top of the wheel's middle line.
  static float AsideOfPointer(ui::Panel& wheel, int slot) {
    // The y axis points down, so -y makes straight up the zero angle. A prize at (0, -100) gives 0
    // degrees and one at (100, 0) gives 90; abs makes left and right count alike.
    const Vec2 prize = PrizeWheel::Slot(wheel, slot).Child("icon").CenterIn(wheel) - wheel.Size() / 2.0f;
    return std::abs(Degrees(std::atan2(prize.x, -prize.y)));
  }

  ItemManager& items = ItemManager::Instance();
};

TEST_F(LuckWindows, TheWheelStopsWithTheChosenSlotUnderItsPointer) {
  const auto mission = std::make_shared<NewSpinPanelItem>();
  mission->chapter = mission->level = 1;
  ui::Panel& wheel = Open(PanelName::NewSpinPanel, mission).GetChild("com_lowspin");
  for (int slot = 0; slot < SpinManager::kSlots; ++slot) {
    bool hasStopped = false;
    // Even slots must stop dead under the pointer, odd ones may lie up to 13 degrees beside it, so
    // both kinds of stop are covered. The extra 0.1 below is for rounding.
    const float scatter = slot % 2 == 0 ? 0 : 13;
    PrizeWheel::Spin(wheel, {.slot = slot, .scatter = scatter}, SpinManager::Instance().SpinCurve,
                     [&hasStopped] { hasStopped = true; });
    ASSERT_TRUE(AdvanceUntil([&hasStopped] { return hasStopped; }));
    EXPECT_LE(AsideOfPointer(wheel, slot), scatter + 0.1f) << slot;
  }
}

TEST_F(LuckWindows, TheOlderWheelsPayBothSpinsAndCloseAlsoAfterANewPiece) {
  constexpr int kSlotOfThePiece = 4;
  // With a single entry in the list the test can name the result of the video spin in advance:
  // slot 4, and with it the piece "305".
  EquipmentManager::Instance().boxes.Specialyushelist = {kSlotOfThePiece};
  VariousTimesManager::Instance().SetGameTipTimes("tip031");
  FairyUIBase& window = Open(PanelName::SpinWindow);
  PressWhenReachable("SpinWindow/com_spine/btn_start");
  PressWhenReachable("GetRewardPanel/ggragh_touch");
  Advance(2);
  PressWhenReachable("SpinWindow/com_spine_ads/btn_ads");
  ASSERT_TRUE(AdvanceUntil([] { return IsUp(PanelName::GetRewardPanel); }, 30));
  // The angle is read while the reward is showing, when the wheel has come to rest. 13.1 is the
  // scatter of 13 degrees plus 0.1 for rounding.
  EXPECT_LE(AsideOfPointer(window.GetChild("com_spine_ads"), kSlotOfThePiece), 13.1f);
  EXPECT_TRUE(EquipmentManager::Instance().CheckEquipmentIsUnlock("305"));
  PressWhenReachable("GetRewardPanel/ggragh_touch");
  // Nobody presses a close button here: the window has to go by itself once the second reward is
  // dismissed.
  EXPECT_TRUE(AdvanceUntil([] { return !IsUp(PanelName::SpinWindow); }));
}

TEST_F(LuckWindows, HeldBoxesAreUsedBeforeDiamondsAndTenAtOnce) {
  struct Case {
    int held, boxesLeft, diamondsLeft, opened;
  };
  FairyUIBase& window = Open(PanelName::CommonBoxPanel);
  // Ten held boxes are opened together and none stays. Nine are too few for that, so one is opened
  // and 8 stay. With none held, one box costs 60 diamonds and 100 - 60 = 40 stay.
  for (const Case& press : {Case{10, 0, 100, 10}, {9, 8, 100, 1}, {0, 0, 40, 1}}) {
    items.SetItem(ItemType::LuxuryBox, press.held);
    items.SetItem(ItemType::Diamond, 100);
    // Coins are the only possible prize, so no won box or diamond can disturb the amounts compared
    // below.
    EquipmentManager::Instance().boxes.SpecialList.ItemList = {{.item = ItemType::Coin, .count = 1, .probilty = 1}};
    const int before = EquipmentManager::Instance().Save().SpecialyusheCount;
    window.GetChild("btn_one").Click();
    EXPECT_EQ(items.GetItem(ItemType::LuxuryBox), press.boxesLeft);
    EXPECT_EQ(items.GetItem(ItemType::Diamond), press.diamondsLeft);
    EXPECT_EQ(EquipmentManager::Instance().Save().SpecialyusheCount, before + press.opened);
  }
  // The last case left no box and 40 diamonds, less than the 60 needed, so this press must take
  // nothing and report the shortage.
  window.GetChild("btn_one").Click();
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 40);
  EXPECT_TRUE(IsUp(PanelName::LackItemWindow));
}

TEST_F(LuckWindows, TheGuideLeadsToTheFirstSpecialBoxOnly) {
  TestNeed::Instance().openGuidEquip = true;
  VariousTimesManager::Instance().SetGameTipTimes("tip029");
  // One box is left after the guided press, so when the guide stays away at the second opening, it
  // isn't for want of a box.
  items.SetItem(ItemType::LuxuryBox, 2);
  ui::Panel& button = FairyUIManager::Instance().ShowPanelNew(PanelName::CommonBoxPanel)->GetChild("btn_return");
  Advance(1);
  ASSERT_TRUE(IsUp(PanelName::GuidPanel));
  EXPECT_TRUE(button.GetTransition("Image_Effect").IsPlaying());
  PressWhenReachable("GuidPanel/btn_one");
  EXPECT_EQ(items.GetItem(ItemType::LuxuryBox), 1);
  Open(PanelName::CommonBoxPanel);
  EXPECT_FALSE(IsUp(PanelName::GuidPanel));
}

TEST_F(LuckWindows, TheLightStopsOnThePrizeThatIsPaid) {
  constexpr int kDiamondsCell = 5;
  std::vector<ItemSnatch>& prizes = LotteryManager::Instance().HorseLempList;
  // The comparison is by address and turns into 1 for cell 5 and 0 for the others, which leaves
  // the draw a single outcome.
  for (ItemSnatch& prize : prizes) prize.probilty = &prize == &prizes[kDiamondsCell];
  const int diamonds = items.GetItem(ItemType::Diamond);
  FairyUIBase& window = Open(PanelName::JackPotWindow);
  PressWhenReachable("JackPotWindow/btn_draw");
  ASSERT_TRUE(AdvanceUntil([] { return IsUp(PanelName::GetRewardPanel); }, 30));
  EXPECT_EQ(items.GetItem(ItemType::Diamond), diamonds + prizes[kDiamondsCell].count);
  for (int cell = 0; cell < std::ssize(prizes); ++cell) {
    EXPECT_EQ(window.GetChild(Format("btn_prize{0}/lamp", cell)).Alpha(), cell == kDiamondsCell ? 1 : 0) << cell;
  }
}

TEST_F(LuckWindows, AJackpotThatIsOpenAtMidnightBeginsTheNewDay) {
  LotteryManager& lottery = LotteryManager::Instance();
  TimeMgr& clock = TimeMgr::Instance();
  // Six draws and a claimed milestone, begun at the present time, so they still count when the
  // window opens.
  lottery.Load(LotteryDatas{.threeget = true, .GetTimes = 6, .startTime = clock.NowTime()});
  const ui::Text& draws = Open(PanelName::JackPotWindow).GetChild<ui::Text>("text_times");
  ASSERT_EQ(draws.GetText(), "6");

  // The clock goes to one second before midnight, and the two seconds that follow carry it across.
  // At 10:00 there are 14 hours left, so it is set to 23:59:59. The window stays open meanwhile,
  // and its text must change without a new opening.
  clock.SetNowTime(clock.NowTime() + clock.UntilMidnight() - TimeSpan::FromSeconds(1));
  Advance(2);
  EXPECT_EQ(draws.GetText(), "0");
  PressWhenReachable("JackPotWindow/btn_draw");
  ASSERT_TRUE(AdvanceUntil([] { return IsUp(PanelName::GetRewardPanel); }, 30));
  // Had the old day gone on, this draw would be the seventh and the milestone of three would still
  // be claimed.
  EXPECT_EQ(lottery.GetTimes(), 1);
  EXPECT_FALSE(lottery.IsClaimed(LotteryManager::Milestone::Three));
}

}  // namespace
