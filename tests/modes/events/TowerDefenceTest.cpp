/*
 * Plays nights in which waves of thieves carry parcels off from a guarded tree, and checks the
 * stock, the timing of waves, the pay, the choice of levels and the layout of the thieves' ways.
 * Tests that need a scene use WinterNight, which starts a mission and steers the TowerDefenseCtrl
 * singleton by felling thieves or throwing the events they would cause. Tests of pay and level
 * choice need only a GameTest and ask TowerDefenseMgr directly. The manager keeps the day's totals
 * and the held levels between calls, so the order of calls within those tests matters.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/animation/HumanBone.h"
#include "game/core/EventsManager.h"
#include "game/core/TimeMgr.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/modes/tower/TowerDefenseCtrl.h"
#include "game/npc/NpcController.h"
#include "game/npc/actions/Jump.h"
#include "game/npc/actions/Move.h"
#include "game/npc/actions/Spawn.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/panels/SuccessWindow.h"
#include "tests/support/EventStage.h"

namespace {

// Added to a foot position to get the point that is aimed at and tested for cover.
constexpr Vec3 kChestHeight{0, 1.2f, 0};

struct WinterNight : EventStage {
  static TowerDefenseCtrl& Tower() { return *TowerDefenseCtrl::Instance; }
  // Goes through Succumb, not OnHit, so it takes no damage figure or hit position. The armour test
  // needs those and therefore hits for itself.
  static void Fell(NpcController& npc) { npc.Succumb(HitType::RPG, HumanBone::Spine); }
  static void FellAll() {
    // Walks the controller's live list, so felling a thief must not erase entries before the loop
    // is over.
    for (const auto& thief : Tower().npcStatusList) Fell(*thief.npcCtrl);
  }
  // Reports a theft or an escape in the thief's name, so a test need not wait for him to walk
  // there.
  static void Throw(MissionEventType type, NpcController& npc) {
    EventsManager::Instance().ThrowEvent(type, nullptr, &npc.Object());
  }

  // Clears the first wave away, and waits for one of that size.
  std::vector<Ref<NpcController>> AwaitWaveOf(int count) {
    // For a count of 3 both bounds become 2, and the extra thief makes it 3. The bounds are set
    // before the first wave is felled, so the second wave is drawn from them.
    Tower().minNpcCount = Tower().maxNpcCount = count - 1;  // the full tree draws one more
    Frames(3);
    FellAll();
    if (!AdvanceUntil([] { return Tower().curWave == 2; })) throw std::runtime_error("no second wave");
    Frames(3);
    // Copies the references, so the thieves can still be reached after the controller has changed
    // its own list.
    std::vector<Ref<NpcController>> thieves;
    for (const auto& thief : Tower().npcStatusList) thieves.push_back(thief.npcCtrl);
    return thieves;
  }
};

// Null unless he comes by air.
const Jump* FlightOf(const NpcController& thief) { return thief.Object().Find<Jump>(); }

// A point every half metre, from his start or landing to his end.
std::vector<Vec3> WayOf(const NpcController& thief) {
  const Jump* const flight = FlightOf(thief);
  // A thief who comes by air is followed from where his first jump ends; the others from where
  // they stand.
  std::vector<Vec3> way{flight ? flight->jumpActions.front().endPoint->Position() : thief.Object().Position()};
  // Taken by value, because gathering the waypoints changes the leg; the thief's own action stays
  // untouched.
  for (MoveAction leg : thief.Object().Find<Move>()->moveActions) {
    leg.GatherWaypoints(way.back());
    // Steps of half a metre with a shorter last one: a stretch of 1.2 m adds points at 0.5, 1 and
    // 1.2. The loop relies on the last step landing exactly on the waypoint.
    for (const Waypoint& next : leg.waypoints) {
      while (way.back() != next.Position()) way.push_back(MoveTowards(way.back(), next.Position(), 0.5f));
    }
  }
  return way;
}

// The panel shows what still lies at the tree, while RealScore also counts parcels on the run. A
// theft lowers the first by 5, an escape lowers the second too, and felling the thief in time
// restores the first.
TEST(TowerDefence, TheStockFollowsTheParcelsAndTheCitizens) {
  using enum MissionEventType;
  WinterNight night;
  night.Play(MissionType::Tower, "Tower_01_01");
  TowerDefenseCtrl& tower = night.Tower();
  const auto thieves = night.AwaitWaveOf(3);
  ASSERT_EQ(thieves.size(), 3u);
  const auto stock = [&] { return Format("{0} of {1}", night.Shown("text_giftnumble"), tower.RealScore()); };

  night.Throw(偷取, *thieves[0]);
  EXPECT_EQ(stock(), "95 of 100");
  // One gift under the tree stands for five in stock, so at 95 the twentieth is gone and the
  // nineteenth still there.
  EXPECT_FALSE(tower.Object().Descendant("gift_20")->IsActive());
  EXPECT_TRUE(tower.Object().Descendant("gift_19")->IsActive());
  night.Throw(偷取, *thieves[0]);
  EXPECT_EQ(stock(), "90 of 100") << "he has a sack";
  EXPECT_EQ(night.Shown("text_carried"), "10 on the run");
  night.Fell(*thieves[0]);
  EXPECT_EQ(stock(), "100 of 100") << "won back";

  night.Throw(偷取, *thieves[1]);
  night.Throw(到达终点, *thieves[1]);
  // He has reached the end already, so felling him brings nothing back.
  night.Fell(*thieves[1]);
  EXPECT_EQ(stock(), "95 of 95") << "too late";
  EXPECT_EQ(night.Shown("text_carried"), "not shown");

  night.Fell(*tower.nonTargetNpcList.front());
  EXPECT_EQ(stock(), "90 of 90") << "as dear as a theft";

  const float pause = tower.spawnInterval / 2;  // the first wave came in vain
  // Longer than the whole pause, yet no wave comes, because the pause starts when the last thief
  // has stolen.
  night.Advance(pause + 0.5);
  EXPECT_EQ(tower.curWave, 2) << "one has not stolen yet";
  night.Throw(偷取, *thieves[2]);
  // Just short of the pause, counted from the theft. The 0.2 s that follow carry it past the end,
  // and the third wave must be there.
  night.Advance(pause - 0.1);
  EXPECT_EQ(tower.curWave, 2);
  night.Advance(0.2);
  EXPECT_EQ(tower.curWave, 3);
}

TEST(TowerDefence, ACitizenCarriesASavedParcelBackToTheTree) {
  WinterNight night;
  night.Play(MissionType::Tower, "Tower_01_01");
  const TowerDefenseCtrl& tower = night.Tower();
  night.Frames(3);
  const Ref<NpcController> thief = tower.npcStatusList.front().npcCtrl;
  const Vec3 parcel = tower.nonTargetNpcList.front()->Object().Position() + Vec3::Forward * 6.f;
  // He is moved before the theft and the fall, so that the parcel drops six units from a citizen
  // and well away from the tree.
  thief->Object().SetPosition(parcel);
  night.Throw(MissionEventType::偷取, *thief);
  night.Fell(*thief);
  // Asks for the animation as well as the place, so a citizen who merely passes by does not count.
  const auto isSomebodyNear = [&](Vec3 place, const char* anim) {
    return std::ranges::any_of(tower.nonTargetNpcList, [&](const auto& citizen) {
      return citizen->curAnimId == anim && Distance(citizen->Object().Position(), place) < 3;
    });
  };
  constexpr char kBends[] = "635";
  // The two waits come in this order on purpose: first somebody bends at the parcel, then somebody
  // bends at the tree.
  EXPECT_TRUE(night.AdvanceUntil([&] { return isSomebodyNear(parcel, kBends); }, 15));
  const Vec3 tree = tower.Object().Descendant("Gifts")->Position();
  EXPECT_TRUE(night.AdvanceUntil([&] { return isSomebodyNear(tree, kBends); }, 25));
}

TEST(TowerDefence, TheWavesGrowWithTheHour) {
  WinterNight night;
  for (const TowerDefenseEntity& row : ConfigManager::Instance().lstTowerEntity) {
    night.Play(MissionType::Tower, row.id);
    TowerDefenseCtrl& tower = night.Tower();
    night.Frames(3);
    // The first wave stays near the lower bound, with one thief more for the full tree; the wave
    // drawn after the change of clock must come within one of the upper bound.
    EXPECT_LE(std::ssize(tower.npcStatusList), tower.minNpcCount + 1) << row.id;
    tower.missionTime = 12;
    night.FellAll();
    ASSERT_TRUE(night.AdvanceUntil([&] { return tower.curWave == 2; }, 5));
    EXPECT_GE(std::ssize(tower.npcStatusList), tower.maxNpcCount - 1) << row.id;
  }
}

TEST(TowerDefence, TheNightEndsWithItsLastWave) {
  WinterNight night;
  night.Play(MissionType::Tower, "Tower_01_01");
  TowerDefenseCtrl& tower = night.Tower();
  night.Frames(3);
  tower.missionTime = 34.5f;
  ASSERT_TRUE(night.AdvanceUntil([&] { return tower.isLastWave; }, 1));
  EXPECT_EQ(night.Shown("text_wave"), "Last wave");
  night.Frames(3);
  EXPECT_GE(std::ssize(tower.npcStatusList), tower.maxNpcCount) << "with whoever is left of the first";
  night.FellAll();
  night.Frames(3);
  EXPECT_EQ(tower.CurMissionState(), MissionState::Pass);
  // The clock is still far from zero, so the night was won by clearing the last wave and not by
  // time running out.
  EXPECT_GT(tower.missionTime, 30);
}

TEST(TowerDefence, WhoIsRidOfAWaveLateMeetsTheLastOneNext) {
  WinterNight night;
  night.Play(MissionType::Tower, "Tower_01_01");
  TowerDefenseCtrl& tower = night.Tower();
  night.Frames(3);
  // Late enough that an ordinary second wave would be followed closely by the last one, so the
  // second wave must itself be the last.
  tower.missionTime = 46;
  night.FellAll();
  ASSERT_TRUE(night.AdvanceUntil([&] { return tower.curWave == 2; }, 5));
  EXPECT_TRUE(tower.isLastWave) << "and not two in a row";
}

TEST(TowerDefence, ArmourStopsABulletButNotInTheHead) {
  WinterNight night;
  night.Play(MissionType::Tower, "Tower_01_02");
  const auto shoot = [&](HitPos where) {
    // Spawns a fresh copy for each shot, so the body shot cannot weaken the thief who takes the
    // head shot. Returns whether he lives.
    NpcController& thief = Spawn::SpawnCopyOf(
        *night.Tower().Object().Descendant("ThiefInSteel1")->Find<NpcController>(), nullptr, "Knight");
    night.Frames(2);
    thief.OnHit({.damage = 100, .hitPos = where, .hitType = HitType::Bullet});
    return thief.IsAlive();
  };
  EXPECT_TRUE(shoot(HitPos::Body));
  EXPECT_FALSE(shoot(HitPos::Head));
}

TEST(TowerDefence, LeftAloneTheThievesEmptyTheStockAndTheNightStillPaysItsBase) {
  WinterNight night;
  MissionsManager::Instance().SetMaxUnlockedLevel("Main_01_09");
  for (const TowerDefenseEntity& row : ConfigManager::Instance().lstTowerEntity) {
    SCOPED_TRACE(row.id);
    // Read again for each row, since the nights before have already paid into the same purse.
    const int candy = ItemManager::Instance().GetItem(ItemType::Candy);
    const int coins = ItemManager::Instance().GetItem(ItemType::Coin);
    night.Play(MissionType::Tower, row.id);
    night.Tower().minNpcCount = night.Tower().maxNpcCount = 5;
    ASSERT_TRUE(night.AdvanceUntil([] { return ui::FindShown("NewVictoryPanel"); }, 140));
    EXPECT_EQ(night.Tower().ShowScore(), 0);
    // Nothing is left at the tree, and at least 60 of the 100 have left for good; what remains is
    // still being carried.
    EXPECT_LE(night.Tower().RealScore(), 40) << "all but the last wave have got away";
    EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Candy), candy + 30);
    EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), coins);
  }
}

TEST(TowerDefence, ThePayStopsAtTheDaysCaps) {
  struct Night {
    int giftsLeft, coins, candy;
  };
  GameTest game;
  // The rows share one manager and one day, so their order counts. The first three pay 458 coins
  // and 244 candy; the fourth gets the 142 and 56 that are left up to 600 and 300, and the fifth
  // gets nothing.
  for (const Night night : {Night{30, 60, 51}, {99, 198, 93}, {100, 200, 100}, {100, 142, 56}, {100, 0, 0}}) {
    // Starting from -1 shows that both results are written, even when the pay is zero.
    int coins = -1;
    int candy = -1;
    TowerDefenseMgr::Instance().GetTowerDefenseCandy(night.giftsLeft, coins, candy);
    EXPECT_EQ(std::pair(coins, candy), std::pair(night.coins, night.candy));
  }
}

TEST(TowerDefence, WhoPlaysOnPastMidnightGetsTheNewDaysCaps) {
  GameTest game;
  TowerDefenseMgr& tower = TowerDefenseMgr::Instance();
  int coins = 0;
  int candy = 0;
  tower.UpdatePrevPlayDate();
  tower.GetTowerDefenseCandy(100, coins, candy);
  // A second call on the same day must keep the total; the call after the clock has moved on a day
  // clears it.
  tower.UpdatePrevPlayDate();
  EXPECT_EQ(tower.TodayCandyNum(), 100);
  TimeMgr::Instance().SetNowTime(TimeMgr::Instance().NowTime().AddDays(1));
  tower.UpdatePrevPlayDate();
  EXPECT_EQ(tower.TodayCandyNum(), 0);
}

TEST(TowerDefence, TheOlderVictoryWindowPaysAHeldNightTheSameWithoutVideo) {
  WinterNight night;
  MissionsManager::Instance().SetMaxUnlockedLevel("Main_01_09");
  night.Play(MissionType::Tower, "Tower_01_01");
  const int coins = ItemManager::Instance().GetItem(ItemType::Coin);
  FairyUIManager::Instance().ShowPanelNew(PanelName::SuccessWindow);
  night.Advance(1);
  // The stock is untouched, so its 100 gifts pay two coins each; every star adds 1230 + 615 =
  // 1845, which makes 5735 in all.
  const int paid = 200 + 3 * (1230 + 1230 / 2);  // for the gifts, and a mission for each star
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), coins + paid);
  EXPECT_EQ(night.Shown("SuccessWindow/text_get"), Format("+{0}", paid));
  EXPECT_EQ(night.Shown("SuccessWindow/text_daycandynumber"), "100/300");
  EXPECT_FALSE(ui::FindShown("SuccessWindow/btn_ad"));
}

TEST(TowerDefence, ThreeNightsTakeTurnsAndAHeldOneMakesRoomForAHarderOne) {
  GameTest game;
  TowerDefenseMgr& levels = TowerDefenseMgr::Instance();
  // Collects the distinct levels of several draws. Three draws that give three levels mean that
  // none was repeated.
  const auto draw = [&](int times) {
    std::set<const TowerDefenseEntity*> drawn;
    while (times-- > 0) drawn.insert(levels.GetTowerRandom());
    return drawn;
  };
  const auto& all = levels.towerList;
  for (int round = 0; round < 4; ++round) EXPECT_EQ(draw(3), (std::set{all[0], all[1], all[2]}));
  // The held level leaves the three in turn and the next harder one takes its place, without
  // waiting for a new round.
  levels.RegisterHeld(all[1]->id);
  EXPECT_EQ(levels.Tonight(), all[3]) << "at once";
  EXPECT_EQ(draw(3), (std::set{all[0], all[2], all[3]}));
  for (const auto* const level : all) levels.RegisterHeld(level->id);
  // These draws are thrown away, so that turns begun before the levels were held cannot reach the
  // set checked next.
  draw(20);
  EXPECT_EQ(draw(6), (std::set(all.end() - 3, all.end())));
}

TEST(TowerDefence, ABonusIsForTheDaysFirstHeldNightAndForEachNewOne) {
  GameTest game;
  TowerDefenseMgr& levels = TowerDefenseMgr::Instance();
  levels.UpdatePrevPlayDate();
  // True stands for a bonus. The second call repeats a tower on the same day and gets none, while
  // the third is a new tower and gets one though it is not the day's first.
  EXPECT_TRUE(levels.RegisterHeld("Tower_01_01"));
  EXPECT_FALSE(levels.RegisterHeld("Tower_01_01"));
  EXPECT_TRUE(levels.RegisterHeld("Tower_02_01"));
  TimeMgr::Instance().SetNowTime(TimeMgr::Instance().NowTime().AddDays(1));
  levels.UpdatePrevPlayDate();
  // A known tower earns a bonus here as the first of the new day; the next one is known and
  // second, so it earns none.
  EXPECT_TRUE(levels.RegisterHeld("Tower_01_01"));
  EXPECT_FALSE(levels.RegisterHeld("Tower_02_01"));
}

TEST(TowerDefence, EveryWayBeginsAndEndsBehindAVanAndIsOpenInBetween) {
  constexpr float kReachOfPlainScope = 51;
  constexpr float kFarthestWay = 86;
  constexpr float kNearCitizen = 1.5f;
  WinterNight night;
  for (const TowerDefenseEntity& row : ConfigManager::Instance().lstTowerEntity) {
    night.Play(MissionType::Tower, row.id);
    const TowerDefenseCtrl& tower = night.Tower();
    EXPECT_GE(std::ssize(tower.templateNpcList), 2 * tower.maxNpcCount) << row.id;
    EXPECT_LE(Distance(tower.Object().Descendant("Tree")->Position(), night.Eye()), kReachOfPlainScope) << row.id;

    // A foot position counts as open when nothing covers the chest above it and no citizen stands
    // within a metre and a half.
    const auto isClearShot = [&](Vec3 foot) {
      const auto isNear = [foot](const auto& one) { return Distance(one->Object().Position(), foot) < kNearCitizen; };
      return !night.IsCovered(foot + kChestHeight) && std::ranges::none_of(tower.nonTargetNpcList, isNear);
    };
    for (const Ref<NpcController>& thief : tower.templateNpcList) {
      SCOPED_TRACE(row.id + " " + thief->Name());
      const std::vector<Vec3> way = WayOf(*thief);
      EXPECT_TRUE(night.IsCovered(way.back() + Vec3::Up * 1.9f));
      // A walker must start out of sight. One who comes by air starts in view, so for him it is
      // enough that the player can turn to him.
      EXPECT_TRUE(FlightOf(*thief) ? night.CanTurnTo(thief->Object().Position())
                                   : night.IsCovered(way.front() + Vec3::Up * 1.9f));
      EXPECT_TRUE(std::ranges::all_of(way, [&](Vec3 foot) {
        return night.CanTurnTo(foot + kChestHeight) && Distance(foot, night.Eye()) <= kFarthestWay;
      }));
      // The points are evenly spaced, so their share stands for a share of the way: of 50 points
      // at least 30 must offer a clear shot.
      EXPECT_GE(std::ranges::count_if(way, isClearShot), std::ssize(way) * 0.6);
    }
  }
}

TEST(TowerDefence, TheLentRifleHoldsEveryTower) {
  constexpr double kSecondsToAim = 1.5;
  WinterNight night;
  for (const TowerDefenseEntity& row : ConfigManager::Instance().lstTowerEntity) {
    night.Play(MissionType::Tower, row.id, std::make_shared<WeaponTrial>(103, 5));
    const TowerDefenseCtrl& tower = night.Tower();
    const auto isInTheOpen = [&](const TowerDefenseCtrl::NpcStatus& thief) {
      return thief.npcCtrl->IsAlive() && !night.IsCovered(thief.npcCtrl->Object().Position() + kChestHeight);
    };
    while (MissionCtrl::IsSniping()) {
      // Stands first in the loop, so time passes even when there is no target or the gun is not
      // ready.
      night.Advance(0.1);
      const auto found = std::ranges::find_if(tower.npcStatusList, isInTheOpen);
      if (found == tower.npcStatusList.end() || !night.IsGunReady()) continue;
      // The reference is copied because the list may change while aiming, which would leave the
      // iterator invalid. He may be gone by then, hence the test before firing.
      const Ref<NpcController> thief = found->npcCtrl;
      night.Advance(kSecondsToAim);
      if (thief) night.FireAt(thief->Object().Position() + kChestHeight);
    }
    EXPECT_GE(tower.ShowScore(), row.id.ends_with("_01") ? 50 : 35) << row.id;
  }
}

}  // namespace
