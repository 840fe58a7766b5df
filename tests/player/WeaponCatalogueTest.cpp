/*
 * Takes the weapon data through upgrades, saving, repair, daily offers and advice, mostly on
 * weapon 101. The fixture changes state through the WeaponManager singleton, and Restart shows
 * what survives in the saved record. Since levels, prices and waits come from the game's own
 * tables, the expected sums are written out step by step. The advisor tests feed CompareStats
 * results into the proposal, and the last test needs no running game.
 */
#include <gmock/gmock.h>

#include "engine/base/WallClock.h"
#include "engine/storage/Preferences.h"
#include "game/core/TimeMgr.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/data/rows/WeaponUpgradeEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/weapons/DamageFactors.h"
#include "game/progression/weapons/UpgradeAdvisor.h"
#include "game/progression/weapons/WeaponManager.h"
#include "tests/support/GameTest.h"

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::Gt;
using testing::HasSubstr;
using testing::Le;
using testing::Test;
using enum ComponentCategory;

class WeaponCatalogueTest : public Test, public GameTest {
 protected:
  // Weapons and Moor look their object up at each call, so a test can go on using them after
  // Restart without holding on to an earlier reference.
  static WeaponManager& Weapons() { return WeaponManager::Instance(); }
  // Damage 85, range 540, stability 33, zoom 4, three rounds.
  static WeaponData& Moor() { return *Weapons().GetWeaponData("101"); }

  static void Raise(ComponentCategory part, int levels) {
    for (int level = 0; level < levels; ++level) Moor().Upgrade(part);
  }

  void RestartWithRecord(std::string_view json) {
    // The key is encrypted as well as the text, since the restarted game looks the record up under
    // the encrypted name.
    Restart([json] { Prefs().SetString(SaveManager::Encrypt("WeaponDatas"), SaveManager::Encrypt(json)); });
  }
};

TEST_F(WeaponCatalogueTest, UpgradesAddTheirStepsAndOutliveARestart) {
  Raise(ammo, 3);
  // Nine raises stop at level 5, and two raises of the muffler stop at 1. The damage is therefore
  // 85 + 25 from three ammunition steps + 32 from five muzzle steps = 142.
  Raise(muzzle, 9);
  Raise(muffler, 2);

  const auto expectUpgraded = [] {
    EXPECT_EQ(Moor().weaponProperty->damage, 85 + (8 + 8 + 9) + (5 + 6 + 6 + 7 + 8));
    EXPECT_EQ(Moor().weaponProperty->range, 540 + 125);
    EXPECT_EQ(Moor().GetComponentCategoryLevel(muzzle), 5);
    EXPECT_EQ(Moor().GetComponentCategoryLevel(muffler), 1);
    EXPECT_FALSE(Moor().GetNextLevelData(muffler));
    // The price covers the way from the present level 3 up to 5, that is the fourth and fifth
    // steps together: 3300.
    EXPECT_EQ(Moor().GetNextLevelPriceData(ammo, 5), 1380 + 1920);
  };
  expectUpgraded();
  Restart();
  expectUpgraded();
}

TEST_F(WeaponCatalogueTest, AWeaponOnLoanLeavesThePlayersOwnAlone) {
  const auto loan = Weapons().InitWeaponData("101", 2);
  // The loan has its parts at level 2 without touching the saved levels: muzzle 11, ammunition 16
  // and body 9 make 85 + 36 = 121.
  EXPECT_EQ(loan->weaponProperty->damage, 85 + (5 + 6) + (8 + 8) + (4 + 5));
  EXPECT_FALSE(loan->upgradeData->hasMuffler());

  loan->Upgrade(ammo);
  EXPECT_EQ(Moor().weaponProperty->damage, 85);
  Restart();
  EXPECT_EQ(Moor().GetComponentCategoryLevel(ammo), 0);
}

TEST_F(WeaponCatalogueTest, APaidUpgradeWaitsThreeQuartersOfItsMinutesOnce) {
  Frames(2);
  for (int step = 0; step < 3; ++step) Moor().UpgradeWithCoin(ammo);
  EXPECT_EQ(Moor().GetComponentCategoryLevel(ammo), 3) << "the first steps take no time";

  Moor().Upgrade(ammo);
  const DateTime paid = TimeMgr::Instance().NowTime();
  Moor().UpgradeWithCoin(ammo);
  Advance(3);
  // This second payment comes three seconds into the wait. Were it to start the wait afresh, the
  // end would lie about 183 seconds after the first payment and miss the upper bound of 181.
  Moor().UpgradeWithCoin(ammo);
  Restart();
  EXPECT_EQ(Moor().GetComponentCategoryLevel(ammo), 4);
  EXPECT_THAT((Moor().GetWaitTime(ammo).value() - paid).TotalSeconds(), AllOf(Gt(3 * 60), Le(3 * 60 + 1)));

  // A direct upgrade completes the step and clears the wait that belonged to it.
  Moor().Upgrade(ammo);
  EXPECT_FALSE(Moor().GetWaitTime(ammo));
}

TEST_F(WeaponCatalogueTest, ARifleThatIsBoughtBringsTheBestScopeOfTheOldOnes) {
  const auto Zoom = [](const char* id) { return Weapons().GetWeaponProperty(id)->zoomLevels; };
  Weapons().UnlockWeapon("101");
  for (int step = 0; step < 2; ++step) Moor().Upgrade(scope);
  // A rifle not yet owned follows the best scope among the owned ones. Unlocking 103 fixes its
  // level at that moment, so the next raise of 101 leaves it behind, while 102 keeps following.
  EXPECT_EQ(Zoom("103"), Zoom("101"));
  Weapons().UnlockWeapon("103");
  Moor().Upgrade(scope);
  EXPECT_LT(Zoom("103"), Zoom("101")) << "what he owns already he fits himself";
  Restart();
  EXPECT_LT(Zoom("103"), Zoom("101"));
  EXPECT_EQ(Zoom("102"), Zoom("101"));
}

TEST_F(WeaponCatalogueTest, ADamagedRecordIsMended) {
  // Levels out of range are brought back to the nearest bound: 77 to 5, -3 to 0, the muffler's 4
  // to 1. The second entry for 101 has no fields and must not overwrite the first, or the unlock
  // would be lost.
  RestartWithRecord(R"({"curWeaponID":"999","lstUpgradeData":[
      {"id":"101","isUnlock":true,"ammoLevel":77,"bodyLevel":-3,"mufflerLevel":4,"gripLevel":4,
       "upgradeDic":{"grip":"","scope":"gestern"}},
      {"id":"101"},{"id":"102","upgradeDic":null},{"id":"205","scopeLevel":2}]})");

  EXPECT_EQ(Weapons().curWeaponID, "101") << "the best that he owns";
  EXPECT_TRUE(Moor().IsUnlock());
  EXPECT_EQ(Moor().upgradeData->ammoLevel, 5);
  EXPECT_EQ(Moor().upgradeData->bodyLevel, 0);
  EXPECT_EQ(Moor().upgradeData->mufflerLevel, 1);
  EXPECT_EQ(Weapons().GetUpgradeData("205")->scopeLevel, 5);
  EXPECT_LT(Moor().GetWaitTime(scope).value(), DateTime::Now()) << "an unreadable wait is over";
  EXPECT_FALSE(Moor().GetWaitTime(grip));
  Moor().UpgradeWithCoin(grip);
  EXPECT_TRUE(Moor().GetWaitTime(grip)) << "an empty wait must not swallow the payment";

  // A null list still has to yield upgrade data for each weapon asked for, and a known current
  // weapon is kept.
  RestartWithRecord(R"({"curWeaponID":"102","lstUpgradeData":null})");
  EXPECT_EQ(Weapons().curWeaponID, "102");
  EXPECT_TRUE(Weapons().GetUpgradeData("101"));
}

TEST_F(WeaponCatalogueTest, ACellThatIsNoNumberCostsOnlyItsOwnStep) {
  WeaponUpgradeEntity row;
  row.gunID = "101";
  row.category = "ammo";
  row.damage = "1/two/4";
  // The bad cell counts as 0 and the cells around it stay: 1 + 0 + 4 = 5. Levels past the third
  // cell add nothing.
  EXPECT_EQ(ComponentData::Parse(row).TotalAt(5), (WeaponProperty{.damage = 5}));
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("101_ammo")));
}

TEST_F(WeaponCatalogueTest, TheScopesGradePicksTheZoomCurve) {
  const struct {
    float grade, first, top, third;
  } bands[] = {{7.9f, 2.5f, 5, 10}, {8, 4.2857f, 10, 23.333f}, {12, 5.625f, 15, 40}, {16, 6.6667f, 20, 60}};
  for (const auto& band : bands) {
    SCOPED_TRACE(band.grade);
    Moor().weaponProperty->zoomLevels = band.grade;
    EXPECT_EQ(Moor().GetZoom(0), 1);
    EXPECT_NEAR(Moor().GetZoom(1), band.first, 0.001f);
    EXPECT_EQ(Moor().GetZoom(2), band.top);
    EXPECT_EQ(Moor().GetMaxZoom(), band.top);
    EXPECT_NEAR(Moor().GetZoom(3), band.third, 0.001f);
  }
}

TEST_F(WeaponCatalogueTest, TheDaysOfferIsARifleThatThePlayerLacks) {
  const std::string first = Weapons().pushWeaponID;
  EXPECT_EQ(WeaponManager::GetWeaponType(first), WeaponType::Sniper);
  for (const auto& [id, weapon] : Weapons().weaponDataPool) {
    if (id != "101" && id != "113" && id != "201") Weapons().UnlockWeapon(id);
  }
  // The offer was drawn before the purchases and holds for the day, even if the loop has just
  // unlocked that very rifle.
  Restart();
  EXPECT_EQ(Weapons().pushWeaponID, first) << "the same day";

  // Neither the first rifle nor, this early in the campaign, a launcher.
  for (int day = 0; day < 10; ++day) {
    DeviceClock().Skip(TimeSpan::FromDays(1));
    Weapons().ArsenalPanelGetWeapon_Daily();
    EXPECT_EQ(Weapons().pushWeaponID, "113");
  }
  EXPECT_EQ(Weapons().GetHasMaxWeapon(), "114");
}

TEST_F(WeaponCatalogueTest, PricesNameTheirCurrency) {
  EXPECT_EQ(Weapons().ReturnWeaponPrice("101"), "Item_Coin_540");
  EXPECT_EQ(Weapons().ReturnWeaponPrice("104"), "Item_Diamond_144");
  EXPECT_EQ(Weapons().GetDiamondWeapon(1), "104");
  Weapons().UnlockWeapon("104");
  EXPECT_EQ(Weapons().GetDiamondWeapon(1), "");
}

// The first steps add: muzzle 5 damage and 20 range; body 4 damage, 15 range and 0.5 stability; ammunition 8 damage;
// grip 1 stability.
TEST_F(WeaponCatalogueTest, TheAdvisorPicksTheSmallestStepThatIsEnough) {
  // Moor starts at 85, 540 and 33, and a single step is weighed against what is missing. A range
  // of 550 lacks 10, which the body's 15 covers more tightly than the muzzle's 20; with damage 90
  // as well the body's 4 falls short of 5, so the muzzle takes both. When no step is enough the
  // largest is proposed.
  const struct {
    const char* why;
    float damage, range, stability;
    std::vector<ComponentCategory> proposed;
  } cases[] = {
      {"all is met", 85, 540, 33, {}},
      {"either gives the range", 85, 550, 33, {body}},
      {"only the muzzle gives it", 85, 558, 33, {muzzle}},
      {"neither: the greater step", 85, 900, 33, {muzzle}},
      {"the muzzle gives the damage too", 90, 550, 33, {muzzle}},
      {"the body gives the stability too", 85, 550, 33.5f, {body}},
      {"only the grip is steady enough", 85, 540, 34, {grip}},
      {"the least damage that is enough", 89, 540, 33, {body}},
      {"none is: the most", 200, 540, 33, {ammo}},
      {"range, stability, damage", 200, 900, 50, {muzzle, grip, ammo}},
  };
  for (const auto& [why, damage, range, stability, proposed] : cases) {
    MissionEntity mission;
    mission.damage = damage;
    mission.range = range;
    mission.stability = stability;
    std::vector<ComponentCategory> parts;
    const RequirementChecks checks = Requirements::CompareStats(*Moor().weaponProperty, mission);
    for (const NeedUpComponent& part : UpgradeAdvisor::Propose(Moor(), checks, mission)) parts.push_back(part.category);
    EXPECT_EQ(parts, proposed) << why;
  }
}

TEST_F(WeaponCatalogueTest, TheAdvisorAsksForTheMoneyOfAPartThatCanStillBeRaised) {
  Weapons().SelectWeapon("101");
  MissionEntity mission;
  // Out of reach on purpose, so that damage stays unmet however far the parts are raised.
  mission.damage = 1000;
  const auto canUpgrade = [&] {
    return Weapons().CheckCurrCanUpgradeWeapon(Requirements::CompareStats(*Moor().weaponProperty, mission), mission);
  };
  Raise(ammo, 5);
  Raise(muzzle, 5);
  Raise(body, 4);

  ItemManager& items = ItemManager::Instance();
  // Adding the difference brings the balance to exactly 1769 whatever the player starts with, one
  // coin short of the body's last step.
  items.AddItem(ItemType::Coin, 1769 - items.GetItem(ItemType::Coin));
  EXPECT_FALSE(canUpgrade());
  items.AddItem(ItemType::Coin, 1);
  EXPECT_TRUE(canUpgrade());
  // With the body at its limit too, the coins no longer help, as no part that adds damage has a
  // step left.
  Raise(body, 1);
  EXPECT_FALSE(canUpgrade());
}

TEST(DamageFactorsTest, BonusesMultiplyAndTooShortARangeCostsAFifth) {
  // A range equal to the required one is enough; one unit less costs a fifth. The bonuses
  // multiply: 100 * 1.5 * 1.1 * 2 = 330, where adding them up would give 260.
  EXPECT_EQ(DamageFactors{.requiredRange = 600}.Apply(100, 600), 100);
  EXPECT_FLOAT_EQ(DamageFactors{.requiredRange = 601}.Apply(100, 600), 80);
  EXPECT_FLOAT_EQ((DamageFactors{.card = 50, .armour = 10, .rageCards = 100}.Apply(100, 600)), 330);
}

}  // namespace
