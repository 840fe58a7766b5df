/*
 * Drives the older arsenal windows (class list, library, older upgrade window and warnings) as a
 * player would, then checks the money, the equipped weapon and the window left open. The fixture
 * sets the progress before it opens the map, and the tests set wallet, counters or mission demands
 * before they open a window, because what it shows depends on them. The managers are shared
 * singletons, so a purchase made by a button is read back straight from them. Callbacks handed to
 * the warnings raise one counter, starts, so a start can be checked without loading a mission.
 */
#include "attic/arsenal/LevelEquipTipWindowItem.h"
#include "attic/arsenal/WeaponTipWindowItem.h"
#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/core/TimeMgr.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/panels/ArsenalPanel.h"
#include "game/ui/panels/BuyTipPanel.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/GuidPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/panels/LevelEquipTipWindow.h"
#include "game/ui/panels/LevelTipPanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PartsPanel.h"
#include "game/ui/panels/ShengjiPanel.h"
#include "game/ui/panels/WeaponTipPanel.h"
#include "game/ui/panels/WuqikuPanel.h"
#include "game/ui/records/TipItem.h"
#include "tests/menus/Menus.h"

namespace {

constexpr PanelName::Id kLibrary = PanelName::WuqikuPanel;
constexpr PanelName::Id kClassList = PanelName::ArsenalPanel;
constexpr PanelName::Id kOlderParts = PanelName::ShengjiPanel;
constexpr PanelName::Id kOlderWarning = PanelName::LevelTipPanel;

// On the map before mission 1-5, with Moor. Tarn, of 4,500 coins, is the weapon of the day.
class ClassicArsenal : public Menus {
 protected:
  ClassicArsenal() {
    PassUpTo(4);
    weapons.UnlockWeapon("101");
    weapons.SelectWeapon("101");
    weapons.pushWeaponID = "102";
    GoTo(PanelName::MapPanel);
  }

  // The second before the check lets the expected window arrive. ASSERT_TRUE leaves just this
  // method, so a missing panel is reported without a tap while the test itself goes on.
  void Press(PanelName::Id panel, std::string_view button) {
    Advance(1);
    ASSERT_TRUE(windows.PanelIsShow(panel)) << ToText(panel);
    Tap(panel, button);
    Advance(0.5f);
  }
  void ClickRow(PanelName::Id panel, std::string_view list, int row) { Child<ui::List>(panel, list).Row(row).Click(); }
  const std::string& GunInLibrary() const { return TextOf(kLibrary, "com_property/text_gunname"); }
  // The verdicts are worked out at the moment of the call, so a test must edit the mission's
  // demands first, and call again after another edit.
  void Warn(GunCheckType type) {
    const MissionsManager& missions = MissionsManager::Instance();
    windows.tipItem = std::make_shared<TipItem>(TipItem{.entity = Mission(5),
                                                        .yesAction = [this] { ++starts; },
                                                        .gunCheck = missions.ContrastWeaponAndChapterData(1, 5),
                                                        .maxgunCheck = missions.ContrastWeaponMaxAndChapterData(1, 5),
                                                        .gunCheckType = type});
    windows.ShowPanelNew(kOlderWarning);
  }

  WeaponManager& weapons = WeaponManager::Instance();
  ItemManager& items = ItemManager::Instance();
  VariousTimesManager& counters = VariousTimesManager::Instance();
  int starts = 0;
};

TEST_F(ClassicArsenal, TheLibrarySellsTheWeaponOfTheDayForLessAndEquipsIt) {
  // One coin short of the price of 19,200: the question is still asked, but Yes leads to the
  // window about lacking coins and 102 stays locked.
  items.SetItem(ItemType::Coin, 19199);
  windows.ShowAresPanel(AresPanelTiaozhuan::Home);
  Press(kClassList, "com_discount/btn_detail");
  EXPECT_EQ(GunInLibrary(), "Tarn");
  Press(kLibrary, "com_buttons/btn_coinCost");
  Press(PanelName::BuyTipPanel, "btn_yes");
  Press(PanelName::LackItemWindow, "btn_close");
  EXPECT_FALSE(weapons.CheckWeaponUnlock("102"));

  // The exact price leaves 0. In the library btn_exit is enough to have the new weapon equipped,
  // unlike after a purchase from the class list.
  items.SetItem(ItemType::Coin, 19200);
  Press(kLibrary, "com_buttons/btn_coinCost");
  Press(PanelName::BuyTipPanel, "btn_yes");
  Press(PanelName::GetGunPanel, "btn_exit");
  EXPECT_EQ(items.GetItem(ItemType::Coin), 0);
  EXPECT_EQ(weapons.curWeaponID, "102");
  EXPECT_TRUE(Child(kLibrary, "com_buttons/btn_equiped").IsShown());

  ClickRow(kLibrary, "list_weapon", 0);
  Press(kLibrary, "com_buttons/btn_equip");
  EXPECT_EQ(weapons.curWeaponID, "101");
  Press(kLibrary, "btn_return");
  EXPECT_TRUE(Child(kClassList, "com_discount/btn_bouth").IsShown());
}

TEST_F(ClassicArsenal, AWeaponOfALaterChapterIsMarkedButSoldInEitherCurrency) {
  items.SetItem(ItemType::Diamond, 200);
  windows.ShowPanelNew(kLibrary);
  // Checked on the weapon the library opens with, so that the note found below must come from
  // choosing row 5.
  EXPECT_FALSE(Child(kLibrary, "com_notes/text_lock").IsShown());
  ClickRow(kLibrary, "list_weapon", 5);
  EXPECT_EQ(TextOf(kLibrary, "com_notes/text_lock/title"), "Opens in Chapter 2");
  EXPECT_TRUE(Child(kLibrary, "com_buttons/btn_coinCost").IsShown());
  Press(kLibrary, "com_buttons/btn_diamCost");
  Press(PanelName::BuyTipPanel, "btn_yes");
  EXPECT_TRUE(weapons.CheckWeaponUnlock("108"));
  EXPECT_EQ(items.GetItem(ItemType::Diamond), 0);
}

// Expects no GuidPanel object at all once Yes is pressed. btn_install then equips the weapon,
// whereas btn_exit after the same purchase leaves 101 in use.
TEST_F(ClassicArsenal, NoFingerAnswersTheQuestionBeforeAPurchase) {
  PassUpTo(5);
  items.SetItem(ItemType::Coin, 19200);
  windows.ShowPanelNew(kClassList);
  Press(kClassList, "com_discount/btn_buy");
  Press(PanelName::BuyTipPanel, "btn_yes");
  EXPECT_FALSE(windows.GetPanelObj(PanelName::GuidPanel));
  Press(PanelName::GetGunPanel, "btn_install");
  EXPECT_EQ(weapons.curWeaponID, "102");
}

TEST_F(ClassicArsenal, TheLibraryReturnsByItsRoute) {
  // Destroys the expected panel before the click, so that finding it open proves that the return
  // button opened it and not an earlier step. The route must be None again afterwards, so that it
  // does not linger.
  const auto returnsTo = [&](TiaoZhuanType route, PanelName::Id expected) {
    windows.ShowWeaponLibrary(route, WeaponType::Sniper);
    windows.DestroyPanel(expected);
    Child(kLibrary, "btn_return").Click();
    EXPECT_TRUE(windows.PanelIsShow(expected)) << ToText(route);
    EXPECT_EQ(windows.tiaoZhuanType, TiaoZhuanType::None);
  };
  returnsTo(TiaoZhuanType::ChooseToShowGun, PanelName::MapPanel);
  returnsTo(TiaoZhuanType::WuqiToSugar, kClassList);
  returnsTo(TiaoZhuanType::JackpotToWeapon, PanelName::HomePanel);
  // Without a route the way back depends on progress: the class list at first, home once a success
  // of Main_01_04 is counted. The two calls must stay on either side of that counter.
  returnsTo(TiaoZhuanType::None, kClassList);
  counters.SetMissionSuccessTimes("Main_01_04");
  returnsTo(TiaoZhuanType::None, PanelName::HomePanel);

  windows.ShowWeaponLibrary(TiaoZhuanType::HomeToWeapon, WeaponType::Sniper);
  Child(kLibrary, "com_buttons/btn_upgrade").Click();
  EXPECT_EQ(TextOf(PanelName::PartsPanel, "com_attribute/text_gunname"), "Moor");
  EXPECT_FALSE(windows.PanelIsShow(kLibrary));
}

TEST_F(ClassicArsenal, WhileWinterRunsItsUnownedLauncherPointsToTheCandyShop) {
  PassUpTo(9);
  // Opens the library afresh and walks down the rows until the gun's name appears. If it never
  // does, the loop ends with the last row and the check after it reports the gun shown instead.
  // That check is EXPECT because ASSERT cannot be used in a lambda that returns a value.
  const auto beckonsFor = [this](std::string_view gun) {
    windows.ShowWeaponLibrary(TiaoZhuanType::HomeToWeapon, WeaponType::Special);
    const int rows = Child<ui::List>(kLibrary, "list_weapon").Count();
    for (int row = 0; row < rows && GunInLibrary() != gun; ++row) ClickRow(kLibrary, "list_weapon", row);
    EXPECT_EQ(GunInLibrary(), gun);
    Advance(1);
    return Child(kLibrary, "btn_sugarshop/beckon").IsShown();
  };
  // The season ends between these two dates. The helper reopens the library on each call, so the
  // changed date is taken up.
  TimeMgr::Instance().SetNowTime(DateTime(2022, 1, 10));
  EXPECT_FALSE(beckonsFor("Sleigh"));
  TimeMgr::Instance().SetNowTime(DateTime(2022, 1, 9));
  EXPECT_TRUE(beckonsFor("Sleigh"));
  EXPECT_FALSE(beckonsFor("Magma"));
  weapons.UnlockWeapon("208");
  EXPECT_FALSE(beckonsFor("Sleigh"));
}

TEST_F(Menus, TheLibraryGivesANewPlayerTheMoneyForHisFirstRifleOnce) {
  // The bare Menus fixture has no Press. This one waits before the tap but not after it, hence the
  // separate Advance that ends the first visit.
  const auto press = [this](PanelName::Id panel, std::string_view button) {
    Advance(1.5f);
    ASSERT_TRUE(windows.PanelIsShow(panel)) << ToText(panel);
    Tap(panel, button);
  };
  ItemManager::Instance().SetItem(ItemType::Coin, 0);
  WeaponManager::Instance().pushWeaponID = "102";
  windows.ShowPanelNew(kLibrary);
  press(PanelName::GameTipWindow, "label_gametip/btn_continue");
  press(PanelName::GetRewardPanel, "ggragh_touch");
  press(PanelName::GameTipWindow, "label_gametip/btn_continue");
  Advance(1);

  // The second visit leads to the purchase and gives no more money: 15,000 less 900 for the rifle
  // is 14,100, while a second gift would leave 29,100.
  windows.ShowPanelNew(kLibrary);
  press(PanelName::GameTipWindow, "label_gametip/btn_continue");
  // The button is looked up under GuidPanel and not under the library, because the guide holds it
  // in com_lifted at this step.
  press(PanelName::GuidPanel, "com_lifted/btn_coinCost");
  press(PanelName::BuyTipPanel, "btn_yes");
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), 15000 - 900);
  EXPECT_EQ(WeaponManager::Instance().curWeaponID, "101");
  EXPECT_TRUE(Child(kLibrary, "btn_return/Image_Effect").IsShown());
}

TEST_F(ClassicArsenal, TheClassListSellsWithoutEquippingAndOpensSpecialWeaponsLater) {
  items.SetItem(ItemType::Coin, 20000);
  windows.ShowAresPanel(AresPanelTiaozhuan::Home);
  // The label shows 24,000 while the sale takes 19,200, a fifth less, so 20,000 coins leave 800.
  EXPECT_EQ(TextOf(kClassList, "com_discount/lab_dis/title"), "24,000");
  Press(kClassList, "com_discount/btn_buy");
  Press(PanelName::BuyTipPanel, "btn_yes");
  Press(PanelName::GetGunPanel, "btn_exit");
  EXPECT_EQ(items.GetItem(ItemType::Coin), 800);
  EXPECT_EQ(weapons.curWeaponID, "101");
  EXPECT_FALSE(Child(kClassList, "com_discount/btn_buy").IsShown());

  // Row 1 leaves the library closed until a success of Main_01_06 is counted; the same click then
  // opens it on Geyser.
  ClickRow(kClassList, "list_type", 1);
  EXPECT_FALSE(windows.PanelIsShow(kLibrary));
  counters.SetMissionSuccessTimes("Main_01_06");
  ClickRow(kClassList, "list_type", 1);
  EXPECT_EQ(GunInLibrary(), "Geyser");
  Press(kLibrary, "btn_return");
  Press(kClassList, "btn_return");
  EXPECT_TRUE(windows.PanelIsShow(PanelName::HomePanel));
}

TEST_F(ClassicArsenal, TheOlderWarningListsWhatIsMissingAndLeadsToTheCheapestPart) {
  // The const_cast edits the mission's own row, the one that Warn hands to the window, so each
  // later edit here counts from the next Warn on.
  MissionEntity& demands = const_cast<MissionEntity&>(*Mission(5));
  demands.damage = 500;
  demands.range = 0;
  demands.maxZoom = 6;
  Warn(GunCheckType::NeedsUpgrades);
  const ui::List& lacks = Child<ui::List>(kOlderWarning, "list_infoAtt");
  // 500 damage is beyond the weapon even with upgrades, page 0. A range of 0 asks for nothing, so
  // its row is hidden. A zoom of 6 can be reached by upgrades, page 1.
  EXPECT_EQ(lacks.Row(0).GetController("inReach").Page(), 0);
  EXPECT_FALSE(lacks.Row(1).Visible());
  EXPECT_EQ(lacks.Row(2).GetController("inReach").Page(), 1);
  EXPECT_FALSE(Child(kOlderWarning, "btn_kaishi").IsShown());

  // Counting this tip is the one change between the two calls, and it is what brings the start
  // button.
  counters.SetGameTipTimes(UpgradeLesson::kOlderWindowTip);
  Warn(GunCheckType::NeedsUpgrades);
  Press(kOlderWarning, "btn_kaishi");
  EXPECT_EQ(starts, 1);
  EXPECT_FALSE(windows.PanelIsShow(kOlderWarning));

  // Of the three demands edited here zoom alone is left, so the upgrade button must arrive with
  // the scope selected.
  demands.damage = 0;
  Warn(GunCheckType::NeedsUpgrades);
  Press(kOlderWarning, "btn_shenji");
  const ui::List& parts = Child<ui::List>(kOlderParts, "list_com");
  EXPECT_TRUE(parts.Row(static_cast<int>(ComponentCategory::scope)).As<ui::Button>().Selected());
  EXPECT_FALSE(windows.PanelIsShow(PanelName::MapPanel));
}

TEST_F(ClassicArsenal, TheOtherWarningsStartOrLeadOn) {
  counters.SetGameTipTimes(UpgradeLesson::kOlderWindowTip);
  Warn(GunCheckType::LaterChapter);
  EXPECT_FALSE(Child(kOlderWarning, "btn_kaishi").IsShown());
  Press(kOlderWarning, "btn_shenji");
  Press(kLibrary, "btn_return");

  // One record serves both openings. The start button raises starts to 1 and the arsenal button
  // leaves it there; the armour window then makes it 2.
  const auto special = std::make_shared<WeaponTipWindowItem>();
  special->yesAction = [this] { ++starts; };
  windows.ShowPanelNew(PanelName::WeaponTipPanel, special);
  Press(PanelName::WeaponTipPanel, "btn_strat");
  windows.ShowPanelNew(PanelName::WeaponTipPanel, special);
  Press(PanelName::WeaponTipPanel, "btn_arsenal");
  EXPECT_EQ(GunInLibrary(), "Geyser");
  Press(kLibrary, "btn_return");

  const auto armour = std::make_shared<LevelEquipTipWindowItem>();
  armour->StartGame = [this] { ++starts; };
  windows.ShowPanelNew(PanelName::LevelEquipTipWindow, armour);
  Press(PanelName::LevelEquipTipWindow, "btn_kaishi");
  EXPECT_EQ(starts, 2);
  windows.ShowPanelNew(PanelName::LevelEquipTipWindow, armour);
  Press(PanelName::LevelEquipTipWindow, "btn_shenji");
  EXPECT_EQ(windows.to, ToEquimentPanel::Choose);
  EXPECT_FALSE(windows.PanelIsShow(PanelName::MapPanel));
}

TEST_F(ClassicArsenal, TheOlderUpgradeWindowShowsAWaitButPaysNothing) {
  counters.SetGameTipTimes(UpgradeLesson::kOlderWindowTip);
  WeaponData& moor = *weapons.curWeaponData;
  // Brings the muzzle to level 4 without paying, because the wait belongs to the fifth and last
  // level.
  for (int level = 0; level < 4; ++level) moor.Upgrade(ComponentCategory::muzzle);
  windows.ShowPanelNew(kOlderParts);
  const auto shows = [&](const char* button) {
    return Child(kOlderParts, Format("com_buttons/{0}", button)).IsShown();
  };
  ClickRow(kOlderParts, "list_com", static_cast<int>(ComponentCategory::muffler));
  EXPECT_FALSE(shows("btn_upgrade_diam"));

  ClickRow(kOlderParts, "list_com", static_cast<int>(ComponentCategory::muzzle));
  // Far more than the level costs, so an unchanged balance is the window's doing and not a lack of
  // coins.
  items.SetItem(ItemType::Coin, 9000);
  Press(kOlderParts, "com_buttons/btn_upgrade_coin");
  EXPECT_EQ(items.GetItem(ItemType::Coin), 9000);
  // The order is placed on the weapon itself. The open window follows without being shown again:
  // first it offers to cut the wait short, and after 182 seconds, just past the 3 minutes, to
  // install the part.
  moor.UpgradeWithCoin(ComponentCategory::muzzle);
  EXPECT_TRUE(shows("btn_quickUpgrade"));
  Advance(182);
  EXPECT_TRUE(shows("btn_equip"));

  // The route has to be set before the window opens, since it decides that the guide holds up
  // btn_free.
  windows.tiaoZhuanType = TiaoZhuanType::FailFreeToUpgradeClip;
  windows.ShowPanelNew(kOlderParts);
  EXPECT_TRUE(Child(PanelName::GuidPanel, "com_lifted/btn_free").IsShown());
}

}  // namespace
