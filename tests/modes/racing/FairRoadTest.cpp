/*
 * Checks by simulated drives that the racing roads are fair. The fixed tracks must be passable
 * without a scratch, yet lost by someone who steers badly, and the endless road must wear down
 * even the best driver. Most drives leave the wheel to RaceDriver, while a few hold one direction
 * or do not steer at all. Each test starts its race in a fresh GameTest and steps it until the
 * race is over or a limit of time or distance is reached.
 */
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/World.h"
#include "game/data/ConfigManager.h"
#include "game/modes/racing/road/RacingTrackCtrl.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/NewFailPanel.h"
#include "tests/support/RaceDriver.h"

namespace {

constexpr int kBehindGuides = 440;  // metres, for a beginner on his first track

// A track takes a minute, the endless road the best driver ten at most: who still drives after that never arrives.
bool IsRacing() { return RacingCtrl::IsSniping() && Time().GameTime() < 600; }

// The parameters are the track and the car, and each pair is driven as a test of its own.
class FairTrack : public testing::TestWithParam<std::tuple<const char*, const char*>> {};

TEST_P(FairTrack, CanBeDrivenWithoutTouchingAnything) {
  GameTest game;
  RacingCtrl& race = StartRace(game, std::get<0>(GetParam()), std::get<1>(GetParam()));
  RaceDriver driver;
  while (IsRacing()) {
    // Zombies are cleared before each step, so lost health can only come from the road itself.
    RemoveZombies(race);
    driver.Drive(game);
    const Vec3 place = race.carCtrl->Object().Position();
    // Stages are 300 metres long and begin 10 metres before a multiple of that. At z 640 the
    // message says 50 m into the stage.
    ASSERT_EQ(race.carCtrl->curHp, race.carCtrl->maxHp)
        << "x " << place.x << ", " << Repeat(place.z + 10, 300) << " m into stage " << race.passTrack + 1;
  }
  EXPECT_EQ(race.CurMissionState(), MissionState::Pass);
  EXPECT_EQ(race.stageCount, std::ssize(race.stageElements.front().stageList));
}
// The first car, and the Walrus, which is the longest and steers worst.
INSTANTIATE_TEST_SUITE_P(Race, FairTrack,
                         testing::Combine(testing::Values("Racing_01_01", "Racing_01_02", "Racing_02_01",
                                                          "Racing_02_02", "Racing_03_01", "Racing_03_02",
                                                          "Racing_04_01", "Racing_04_02"),
                                          testing::Values("101", "105")));

TEST(Race, WhoLeansOnTheRailLosesEvenTheFirstTrackAndWhoDoesNotSteerEachLaterOne) {
  for (const std::string track : {"Racing_01_01", "Racing_01_02", "Racing_02_01", "Racing_04_02"}) {
    // Each direction is tried twice, with bursts on the even ways and without on the odd ones. Way
    // 3, for instance, holds left and does not burst.
    for (int way = 0; way < 6; ++way) {
      const auto held = std::array{Steering::Dir::Forward, Steering::Dir::Left, Steering::Dir::Right}[way / 2];
      // The first track forgives a driver who does not steer, so this pair is left out.
      if (track == "Racing_01_01" && held == Steering::Dir::Forward) continue;
      const bool bursts = way % 2 == 0;
      GameTest game;
      const RacingCtrl& race = StartRace(game, track);
      while (race.maxDis < kBehindGuides) game.game->Frame(Clock::kLongestFrame, Picture::Skip);
      // This one burst happens in all ways, and the flag decides only about later ones.
      race.carCtrl->ChangeRunningMode(RunningMode::Burst);  // as the guide wants it
      while (IsRacing()) {
        if (bursts && race.carCtrl->CheckBurstReady()) race.carCtrl->ChangeRunningMode(RunningMode::Burst);
        // The turn is asked for again before each frame, as by a key that is held down.
        if (held == Steering::Dir::Left) race.carCtrl->TurningLeft();
        if (held == Steering::Dir::Right) race.carCtrl->TurningRight();
        game.game->Frame(Clock::kLongestFrame, Picture::Skip);
      }
      EXPECT_EQ(race.CurMissionState(), MissionState::Fail)
          << track << ", held " << static_cast<int>(held) << (bursts ? ", bursts" : "");
      game.Advance(2.1);
      EXPECT_TRUE(FairyUIManager::Instance().PanelIsShow(PanelName::NewFailPanel));
    }
  }
}

TEST(Race, ABeginnerMeetsNothingUntilWellAfterBothGuides) {
  GameTest game;
  const RacingCtrl& race = StartRace(game, "Racing_01_01");
  // Nobody steers here, so the car would run into whatever stood in its lane.
  ASSERT_TRUE(game.AdvanceUntil([&] { return race.maxDis > kBehindGuides; }, 10));
  EXPECT_EQ(race.carCtrl->curHp, race.carCtrl->maxHp);
}

// In the first car, by one who looks away for half a second in every three. The roads are drawn by lot.
TEST(Race, AnEndlessRunLastsOneToThreeMinutes) {
  // Only the middle one of three runs is judged, so a single lucky or unlucky road decides
  // nothing. Runs of 50, 90 and 200 seconds pass with 90. The stop at 200 lies above the upper
  // bound, so a run cut off there still counts as too long.
  std::array<double, 3> seconds{};
  for (size_t run = 0; run < seconds.size(); ++run) {
    GameTest game;
    // Seeded before the race starts, because the road is drawn from these numbers.
    Random().Seed(run);
    StartRace(game, "Racing_01_03");
    RaceDriver driver;
    const double start = Time().GameTime();
    while (RacingCtrl::IsSniping() && seconds[run] < 200) {
      driver.Race(game, 4);
      seconds[run] = Time().GameTime() - start;
    }
  }
  std::ranges::sort(seconds);
  EXPECT_GT(seconds[1], 60);
  EXPECT_LT(seconds[1], 180);
}

TEST(Race, TheEndlessRoadWearsDownTheBestDriverInTheStrongestCar) {
  GameTest game;
  for (int level = 0; level < 5; ++level) RacingCarMgr::Instance().UpgradeCar("105");
  const RacingCtrl& race = StartRace(game, "Racing_01_03", "105");
  RaceDriver driver;
  const double start = Time().GameTime();
  while (IsRacing()) driver.Race(game, 0);
  // The loop also ends at the time limit, so the failure has to be checked by itself: a driver who
  // is still on the road then has not failed.
  EXPECT_EQ(race.CurMissionState(), MissionState::Fail);
  EXPECT_GT(Time().GameTime() - start, 180);
}

TEST(Race, TheWinnerStopsAndIsPaidLessTheNextTime) {
  GameTest game;
  const RacingCtrl& race = StartRace(game, "Racing_01_01");
  EXPECT_EQ(race.Earnings().reward, 3000);
  RaceDriver driver;
  while (IsRacing()) driver.Drive(game);
  ASSERT_EQ(race.CurMissionState(), MissionState::Pass);
  game.Advance(6);
  EXPECT_EQ(race.carCtrl->Speed.z, 0);
  EXPECT_NEAR(race.carCtrl->Object().Position().y, 0, 0.1f);
  EXPECT_TRUE(RacingMgr::Instance().CheckPass("Racing_01_01"));
  // The same race now reports the lower reward, because its track counts as passed.
  EXPECT_EQ(race.Earnings().reward, 1200);
}

TEST(Race, ThirtyKilometresLeaveNothingBehind) {
  GameTest game;
  RacingCtrl& race = StartRace(game, "Racing_01_03");
  // The most of each that there were on the way to that kilometre.
  const auto driveTo = [&](int kilometre) {
    // Keeps the peak of each of the seven counts, not the last value, since stages differ in how
    // much they hold.
    std::array<size_t, 7> most{};
    while (race.maxDis < kilometre * 1000 && RacingCtrl::IsSniping()) {
      // Health and energy are refilled each round, so the run is not cut short and bursts, taken
      // in about one round of ten, belong to the load.
      race.carCtrl->curHp = 1000;
      race.carCtrl->AddEnergy(100);
      if (race.carCtrl->CheckBurstReady() && Random().Index(10) == 0) {
        race.carCtrl->ChangeRunningMode(RunningMode::Burst);
      }
      for (int frame = 0; frame < 5; ++frame) game.game->Frame(Clock::kLongestFrame, Picture::Skip);

      size_t objects = 0;
      // Inactive objects are counted too, or hidden leftovers would go unnoticed.
      race.Object().Walk(Inactive::Include, [&](const SceneObject&) { ++objects; });
      const std::array now{objects,
                           Physics().colliders.All().size(),
                           Rendering().Renderers().size(),
                           race.zombieList.size(),
                           race.obstacleList.size(),
                           race.effectList.size(),
                           race.AllNpcList.size() + race.DieNpcList.size() + race.DieBehaviorAbleList.size()};
      std::ranges::transform(most, now, most.begin(), [](size_t a, size_t b) { return std::max(a, b); });
      EXPECT_EQ(race.trackList.size(), 2);
    }
    return most;
  };
  const auto early = driveTo(10);
  // The second call drives on from where the first stopped, so it covers kilometres 10 to 30.
  const auto late = driveTo(30);
  // Had the race ended early, the loop would have stopped quietly and the comparison would mean
  // little.
  EXPECT_GE(race.maxDis, 30'000);
  EXPECT_EQ(race.carCtrl->MaxSpeed, 88);
  // By lot, the fullest stages may follow each other late.
  for (size_t i = 0; i < early.size(); ++i) EXPECT_LE(late[i], early[i] * 2) << i;
}

}  // namespace
