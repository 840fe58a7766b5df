/*
 * Follows a player from the map through the shortage warning, the gun list and the parts window
 * into a mission, and checks what is bought, equipped, staged and paid on the way. The fixture
 * leaves the upgrade lesson open, so tests about ordinary prices and stamina finish it first.
 * Demands are written into the mission's row before the start button is pressed, because that
 * press compares them with the weapon. Stamina is noted before a route and compared after it,
 * which shows that preparing costs nothing and that a start is paid once. The later tests cover
 * the stage, the download of a gun, the order of the list and the two discount offers.
 */
#include <algorithm>

#include "engine/storage/JsonRecord.h"
#include "game/arsenal/guns/GunList.h"
#include "game/arsenal/guns/GunModePanel.h"
#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/arsenal/stage/WeaponShowManager.h"
#include "game/data/BundlesManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/local/LocalPacks.h"
#include "game/ui/panels/BlueWeaponRecomWindow.h"
#include "game/ui/panels/BuyTipPanel.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/panels/GuidPanel.h"
#include "game/ui/panels/GunModePanel.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PartsPanel.h"
#include "game/ui/panels/RecommendPanel.h"
#include "game/ui/panels/ShortageWindow.h"
#include "game/ui/records/recomWeaponbase.h"
#include "tests/menus/Menus.h"

namespace {

constexpr PanelName::Id kWarning = PanelName::ShortageWindow;
constexpr PanelName::Id kGuns = PanelName::GunPanel;
constexpr PanelName::Id kPartsWindow = PanelName::PartsPanel;

// On the map before mission 1-4, with Moor: 85 damage, and 190 with all its parts.
class Arsenal : public Menus {
 protected:
  Arsenal() {
    PassUpTo(3);
    WeaponManager::Instance().UnlockWeapon("101");
    WeaponManager::Instance().SelectWeapon("101");
    // Counting this tip opens the upgrade lesson, which gives an upgrade for nothing and a start
    // without stamina until UpgradeLesson::Finish.
    VariousTimesManager::Instance().SetGameTipTimes(UpgradeLesson::kFallsShortTip);
    GoTo(PanelName::MapPanel);
  }

  // Gives write access to the row that the game itself reads, so an edit must come before the step
  // that judges the weapon by it.
  static MissionEntity& Demands() { return const_cast<MissionEntity&>(*Mission(4)); }
  // Waits until the window that follows takes touches.
  void Press(PanelName::Id panel, std::string_view button) {
    Tap(panel, button);
    Advance(0.8f);
  }
  void PressStart() { Press(PanelName::MapPanel, "com_level/btn_start"); }
  const ui::List& Lacks() const { return Child<ui::List>(kWarning, "shortagelabel/list_require"); }
  const std::string& GunOnShow() const { return TextOf(kGuns, "com_attribute/text_gunname"); }
};

TEST_F(Arsenal, AWeaponThatCannotReachTheMissionIsWarnedOfAndNothingIsPaid) {
  // The damage is more than all upgrades can give and the zoom is not, which yields one row of
  // each verdict.
  Demands().damage = 500;
  Demands().maxZoom = 6;
  const int stamina = Stamina();
  PressStart();
  ASSERT_EQ(Lacks().Count(), 2);
  EXPECT_EQ(Lacks().Row(0).Child<ui::Text>("text_verdict").GetText(), "Out of its reach");
  EXPECT_EQ(Lacks().Row(1).Child<ui::Text>("text_verdict").GetText(), "Upgrades will do");

  Press(kWarning, "shortagelabel/btn_change");
  EXPECT_FALSE(windows.PanelIsShow(PanelName::MapPanel));
  Press(kGuns, "btn_back");
  EXPECT_FALSE(windows.PanelIsShow(PanelName::GunModePanel));
  EXPECT_EQ(Stamina(), stamina);

  PressStart();
  // Tap and not Press, since Press would run on for 0.8 seconds and could pass the moment at which
  // loading begins.
  Tap(kWarning, "shortagelabel/btn_continue");
  EXPECT_TRUE(AdvanceUntil(&LoadingSceneManager::IsLoading));
  EXPECT_EQ(Stamina(), stamina - 1);
}

TEST_F(Arsenal, RecommendedClassesLeadToTheirTab) {
  // The bar separates two classes, and each gets a row. The word between them belongs to the first
  // row alone, and the change button opens the tab of the class named first, which begins with
  // Geyser.
  Demands().recomWeapon = "Rpg|Rifle";
  PressStart();
  ASSERT_EQ(Lacks().Count(), 2);
  EXPECT_TRUE(Lacks().Row(0).Child<ui::Text>("text_or").Visible());
  EXPECT_FALSE(Lacks().Row(1).Child<ui::Text>("text_or").Visible());
  Press(kWarning, "shortagelabel/btn_change");
  EXPECT_EQ(GunOnShow(), "Geyser");
}

TEST_F(Arsenal, OneTapBuysAllThatAMissionNeedsAndStartsIt) {
  // With the lesson over the parts have their full price. The scope at 120 and the ammunition at
  // 420 take 540 of the 600 coins, and since nothing is lacking after that, the same tap goes on
  // into the mission.
  UpgradeLesson::Finish();
  Demands().maxZoom = 6;
  Demands().damage = 93;
  ItemManager::Instance().SetItem(ItemType::Coin, 600);
  const int stamina = Stamina();
  PressStart();
  ASSERT_TRUE(AdvanceUntil(&LoadingSceneManager::IsLoading));
  AwaitArrival();
  EXPECT_EQ(Playing(), Mission(4));
  EXPECT_EQ(Stamina(), stamina - 1);
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), 600 - 120 - 420) << "scope and ammunition";
}

TEST_F(Arsenal, OneTapOrdersWhatTakesTimeAndStaysWithIt) {
  UpgradeLesson::Finish();
  WeaponData& moor = *WeaponManager::Instance().curWeaponData;
  // Four levels leave the one that takes time. The stability asked for makes that level necessary,
  // so the tap orders it for 1,230 coins and has to stay in the parts window until it arrives.
  for (int level = 0; level < 4; ++level) moor.Upgrade(ComponentCategory::grip);
  Demands().stability = 38.5f;
  ItemManager::Instance().SetItem(ItemType::Coin, 2000);
  PressStart();
  // Long enough for a load to begin, so that its absence means something.
  Advance(3);
  EXPECT_FALSE(LoadingSceneManager::IsLoading());
  EXPECT_TRUE(Child(kPartsWindow, "com_btnup/btn_upgradenow").IsReachable());
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), 2000 - 1230);
}

TEST_F(Arsenal, UpgradesLeadIntoTheMissionWhichIsPaidAndLoadedOnce) {
  UpgradeLesson::Finish();
  Demands().maxZoom = 6;
  Press(PanelName::MapPanel, "com_level/btn_weapon");
  // While a mission is being prepared the list keeps its tabs hidden, and the parts window has no
  // start button until the missing zoom is bought.
  EXPECT_FALSE(Child(kGuns, "com_tabs").IsShown());
  Press(kGuns, "com_buttons/btn_upgrade");
  Advance(0.5f);
  const std::string_view start = "com_start/btn_continue";
  EXPECT_FALSE(Child(kPartsWindow, start).IsShown());
  Press(kPartsWindow, "com_btnup/btn_moneyup");

  const int stamina = Stamina();
  // The second tap lands before loading has begun. It must neither take stamina again nor cause
  // another load, which the last check waits a further second to see.
  Tap(kPartsWindow, start);
  Tap(kPartsWindow, start);
  ASSERT_TRUE(AdvanceUntil(&LoadingSceneManager::IsLoading));
  AwaitArrival();
  EXPECT_EQ(Playing(), Mission(4));
  EXPECT_EQ(Stamina(), stamina - 1);
  EXPECT_FALSE(AdvanceUntil(&LoadingSceneManager::IsLoading, 1)) << "a second load";
}

TEST_F(Arsenal, TheLessonsMissionStartsWithoutStamina) {
  // With no stamina at all the start can succeed only through the open lesson, and starting ends
  // that lesson.
  ItemManager::Instance().SetItem(ItemType::Power, 0);
  windows.ShowPartsForMission(*Mission(4));
  Child(kPartsWindow, "com_start/btn_continue").Click();
  EXPECT_TRUE(AdvanceUntil(&LoadingSceneManager::IsLoading));
  EXPECT_FALSE(UpgradeLesson::IsUnfinished());
}

TEST_F(Arsenal, ThePartsWindowStagesItsOwnWeaponAndSeesAWaitEnd) {
  WeaponData& tarn = *WeaponManager::Instance().GetWeaponData("102");
  for (int level = 0; level < 4; ++level) tarn.Upgrade(ComponentCategory::muzzle);
  tarn.UpgradeWithCoin(ComponentCategory::muzzle);
  // Puts another gun on the stage first, so that finding 102 there proves that the parts window
  // staged its own weapon.
  windows.ShowWuQiKuPanel("103");
  windows.ShowShengJiPanel(TiaoZhuanType::WeaponToUpgrade, "102");
  EXPECT_EQ(GunModePanel::instance->GetManager()->curWeaponID, "102");

  Child<ui::List>(kPartsWindow, "list_gunpart").Row(static_cast<int>(ComponentCategory::muzzle)).Click();
  // 170 of the 180 seconds leave about 10. Both texts are allowed because the wait may have a
  // fraction of a second more to run.
  Advance(170);
  EXPECT_THAT(TextOf(kPartsWindow, "com_btnup/btn_wait/title"), testing::AnyOf("00:10", "00:11"));
  Advance(12);
  // The end of the wait does not raise the level: the part has arrived but counts only after
  // btn_equip.
  EXPECT_EQ(tarn.GetComponentCategoryLevel(ComponentCategory::muzzle), 4);
  Press(kPartsWindow, "com_btnup/btn_equip");
  EXPECT_EQ(tarn.GetComponentCategoryLevel(ComponentCategory::muzzle), 5);
}

TEST_F(Arsenal, AWarningThatUpgradesWillDoLeadsToTheParts) {
  const auto tip =
      std::make_shared<TipItem>(TipItem{.entity = Mission(4), .gunCheckType = GunCheckType::NeedsUpgrades});
  windows.ShowLevelTipPanel(tip);
  Advance(1);
  Press(kWarning, "shortagelabel/btn_upgrade");
  EXPECT_EQ(VariousTimesManager::Instance().GetGameTipTimes("tip026"), 1);
  Child(kPartsWindow, "btn_back").Click();
  EXPECT_TRUE(windows.PanelIsShow(PanelName::MapPanel));
}

TEST_F(Arsenal, ForABossThePartsWindowLeadsBackToTheMapAndTakesNoStamina) {
  const int stamina = Stamina();
  // Reached as a preparation, a boss shows its cost of 2, but the button leads back to the map,
  // where the start is made and paid.
  windows.ShowPartsForMission(*Mission(36));
  EXPECT_EQ(TextOf(kPartsWindow, "com_start/btn_continue/text_PowerNumber"), "2");
  Child(kPartsWindow, "com_start/btn_continue").Click();
  Advance(1);
  EXPECT_FALSE(windows.PanelIsShow(PanelName::GunModePanel));
  EXPECT_FALSE(LoadingSceneManager::IsLoading());
  EXPECT_EQ(Stamina(), stamina);
}

TEST_F(Arsenal, ALostBossCostsAsMuchFromThePartsWindowAsFromTheMap) {
  UpgradeLesson::Finish();
  // The lost mission and the route must be in place before the windows open. From here the same
  // button does load the boss, and takes the 2 that it shows.
  MissionsManager::Instance().chooseChapterAndLevel = "1_36";
  windows.tiaoZhuanType = TiaoZhuanType::FailToUpgrade;
  windows.ShowPanelNew(PanelName::GunModePanel);
  windows.ShowPanelNew(kPartsWindow);
  EXPECT_EQ(TextOf(kPartsWindow, "com_start/btn_continue/text_PowerNumber"), "2");
  const int stamina = Stamina();
  Child(kPartsWindow, "com_start/btn_continue").Click();
  EXPECT_TRUE(AdvanceUntil(&LoadingSceneManager::IsLoading));
  EXPECT_EQ(Stamina(), stamina - 2);
}

TEST_F(Arsenal, AWeaponOfAnotherChapterEndsThePreparationForGood) {
  Demands().maxZoom = 6;
  PressStart();
  WeaponManager::Instance().UnlockWeapon("105");
  // Equipping a weapon of another chapter ends the preparation at once, so the tabs return. Hiding
  // and showing the list again must not revive it.
  WeaponManager::Instance().SelectWeapon("105");
  EXPECT_TRUE(Child(kGuns, "com_tabs").IsShown());

  windows.HideAllStopPanel();
  windows.ShowStopPanel(kGuns);
  EXPECT_EQ(GunOnShow(), "Heath");
  EXPECT_FALSE(Child(kGuns, "com_buttons/btn_continue").IsShown());
}

TEST_F(Arsenal, AGunThatIsMissingIsDownloadedAndThenStaged) {
  // The manifest names the bundle of 102 while its file is still absent. Manifest and applyAB must
  // be ready before the manager is destroyed, because the new one that takes its place reads them.
  BundleManifest manifest;
  BundleInfo& bundle = manifest.Bundles.emplace_back();
  bundle.Name = WeaponManager::GetWeaponEntity("102")->bundleName;
  bundle.Size = 1000;
  Files().Put("Bundles/Manifest", ToJson(manifest));
  GameController::Instance().applyAB = true;
  Destroy(BundlesManager::Instance());
  ASSERT_TRUE(AdvanceUntil([] { return BundlesManager::Instance().HasBundles(); }));

  windows.ShowWuQiKuPanel("102");
  EXPECT_TRUE(Child(kGuns, "com_download").IsShown());
  Advance(1);
  EXPECT_FALSE(GunModePanel::instance->GetManager());
  // The file is supplied only now, after the stage was seen empty, so that the retry button is
  // what brings the gun.
  Files().Put(LocalPacks::kFolder + bundle.Name, BundleContent{bundle.Name, {}, {}}.Write());
  Tap(kGuns, "com_download/btn_redownload");
  ASSERT_TRUE(AdvanceUntil([this] { return !Child(kGuns, "com_download").IsShown(); }));
  EXPECT_EQ(GunModePanel::instance->GetManager()->curWeaponID, "102");
}

TEST_F(Arsenal, ARouteWhoseWeaponTheListLacksOpensOnTheEquippedOneOrTheFirst) {
  // In the sniper list the jackpot's gun is missing, so the equipped Fell is shown. The special
  // list has it, Comet. The PVP route finds neither its own gun nor the equipped one there and
  // falls back to the first, Geyser.
  WeaponManager::Instance().SelectWeapon("103");
  windows.ShowGunList(TiaoZhuanType::JackpotToWeapon, WeaponType::Sniper);
  EXPECT_EQ(GunOnShow(), "Fell");
  windows.ShowGunList(TiaoZhuanType::JackpotToWeapon, WeaponType::Special);
  EXPECT_EQ(GunOnShow(), "Comet");
  windows.ShowGunList(TiaoZhuanType::PVPToWeapon, WeaponType::Special);
  EXPECT_EQ(GunOnShow(), "Geyser");
}

TEST_F(Arsenal, EachRifleOfTheListIsStrongerThanTheLast) {
  // is_sorted compares neighbours by damage and accepts equal ones.
  EXPECT_TRUE(std::ranges::is_sorted(GunList::WeaponsOf(WeaponType::Sniper), {},
                                     [](const WeaponData* rifle) { return rifle->weaponEntity->damage; }));
}

TEST_F(Menus, WhoStillCarriesTheBorrowedRifleIsLedToBuyHisOwn) {
  // No weapon is unlocked here, unlike in Arsenal. Once 101 is bought and installed, the same
  // start button loads the mission without a warning.
  PassUpTo(3);
  GoTo(PanelName::MapPanel);
  const auto press = [this](PanelName::Id panel, std::string_view button) {
    Tap(panel, button);
    Advance(1);
  };
  press(PanelName::MapPanel, "com_level/btn_start");
  press(kWarning, "shortagelabel/btn_change");
  press(PanelName::GuidPanel, "com_lifted/btn_money");
  press(PanelName::GetGunPanel, "btn_install");
  EXPECT_EQ(WeaponManager::Instance().curWeaponID, "101");
  EXPECT_TRUE(Child(kGuns, "btn_back/ggragh_effect").IsShown());
  press(kGuns, "btn_back");
  Tap(PanelName::MapPanel, "com_level/btn_start");
  EXPECT_TRUE(AdvanceUntil(&LoadingSceneManager::IsLoading));
}

TEST_F(Arsenal, BothOffersSellGaleAtTheirDiscountsWithoutEquippingIt) {
  const auto gale = std::make_shared<recomWeaponbase>();
  gale->id = "104";
  windows.ShowPanelNew(PanelName::RecommendPanel);
  EXPECT_EQ(TextOf(PanelName::RecommendPanel, "com_buttons/btn_diomand/text_number"), "192");
  // Too little for the first offer at 192, enough for the second: 150 less 144 leaves 6.
  ItemManager::Instance().SetItem(ItemType::Diamond, 150);
  Child(PanelName::RecommendPanel, "com_buttons/btn_diomand").Click();
  EXPECT_FALSE(WeaponManager::Instance().CheckWeaponUnlock("104"));

  windows.ShowPanelNew(PanelName::BlueWeaponRecomWindow, gale);
  Child(PanelName::BlueWeaponRecomWindow, "label_recomwindow/btn_buy").Click();
  EXPECT_FALSE(WeaponManager::Instance().CheckWeaponUnlock("104")) << "nothing is spent without a question";
  Child(PanelName::BuyTipPanel, "btn_yes").Click();
  EXPECT_TRUE(WeaponManager::Instance().CheckWeaponUnlock("104"));
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Diamond), 6);
  EXPECT_EQ(WeaponManager::Instance().curWeaponID, "101");
}

}  // namespace
