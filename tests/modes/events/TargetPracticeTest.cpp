/*
 * Plays the target range through its real controller and checks which hits count, how the clock
 * gains and loses time, when waves and courses change, and whether a run can be won. A test starts
 * a mission with Play, takes the TargetCtrl singleton, then moves simulated time on so that boards
 * rise and waves follow. Many tests write straight into the controller's public fields to reach a
 * state at once, so they rely on the controller reading those fields live. Hits are mostly handed
 * to OnHit directly; the rifle test alone fires the gun.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/physics/Collider.h"
#include "engine/tween/TweenAnimation.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/TargetEntity.h"
#include "game/modes/target/TargetCtrl.h"
#include "game/modes/target/TargetSpawn.h"
#include "game/progression/CardMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/TargetManager.h"
#include "tests/support/EventStage.h"

namespace {

using BoardState = TargetBase::State;

// The helpers look boards up afresh at every call and keep no board of their own, so they stay
// right when a test starts several missions in turn.
struct PracticeRange : EventStage {
  // Dereferences the singleton unchecked, so Play has to come first. Tests that play several rows
  // fetch the reference again after each Play.
  static TargetCtrl& Run() { return *TargetCtrl::Instance; }

  // Null when there is none.
  static TargetBase* Standing(bool valid) {
    for (const Ref<TargetSpawn>& place : Run().usedSpawnList) {
      TargetBase& board = *place->target;
      // Comparing the colour match with the argument lets one search serve both cases: for valid
      // == false, a board of another type gives false == false and is returned.
      if (board.CurState() == BoardState::Reveal && (board.type == Run().targetType) == valid) return &board;
    }
    return nullptr;
  }

  // Lets up to 30 s pass until such a board stands. Giving up with an exception ends the test
  // there, where a null board would be dereferenced. No time passes before the second lookup, so
  // it finds the same board.
  TargetBase& Await(bool valid) {
    if (!AdvanceUntil([valid] { return Standing(valid); }, 30)) throw std::runtime_error("no such board rises");
    return *Standing(valid);
  }

  // Gives no hit point, so tests that care where the board is struck call OnHit themselves.
  void Knock(bool valid) { Await(valid).OnHit({.direction = Vec3::Forward}); }
};

TEST(TargetPractice, OnlyABoardThatStandsCountsAndAWrongOneCostsTenSeconds) {
  PracticeRange range;
  range.Play(MissionType::Target, "Target_01_01");
  TargetCtrl& run = range.Run();
  TargetBase& first = *run.usedSpawnList.front()->target;
  ASSERT_EQ(first.type, run.targetType);
  // Struck straight after the start, before the board has reached Reveal, so this hit must leave
  // the count at 0.
  first.OnHit({.direction = Vec3::Forward});
  EXPECT_EQ(run.validHitNum, 0) << "it is still rising";
  range.Advance(0.6);
  first.OnHit({.direction = Vec3::Forward});
  // The second hit falls on a board that is already down; the panel must still read 01 of 18.
  first.OnHit({.direction = Vec3::Forward});
  EXPECT_EQ(range.Shown("HuodongTipInfoPanel/text_num"), "01/18");

  TargetBase& wrong = range.Await(false);
  // 29.9 less the 10 s penalty is 19.9, and the panel drops the fraction: 00:19.
  run.totalTime = 29.9f;
  wrong.OnHit({.direction = Vec3::Forward});
  range.Frames();
  EXPECT_EQ(range.Shown("HuodongTipInfoPanel/text_time"), "00:19");

  run.totalTime = 30;  // it may rise with the next wave only
  TargetBase& fatal = range.Await(false);
  // Less than the penalty of 10 s, so this wrong hit uses up the clock and the run fails.
  run.totalTime = 4;
  fatal.OnHit({.direction = Vec3::Forward});
  range.Frames();
  EXPECT_EQ(run.CurMissionState(), MissionState::Fail);
  range.Advance(2);
  EXPECT_TRUE(ui::FindShown("DBFailedWindow"));
  EXPECT_FALSE(ui::FindShown("HuodongTipInfoPanel"));
  EXPECT_EQ(TargetManager::Instance().Left().free, 1) << "a lost run counts no play";
}

TEST(TargetPractice, BullsEyesAndFiveInARowWinTimeAndAMissEndsTheRow) {
  PracticeRange range;
  range.Play(MissionType::Target, "Target_01_01");
  TargetCtrl& run = range.Run();
  // Takes away the plain gain for a hit, so what secondsWon returns is the bonus alone.
  run.secondsAHit = 0;
  const float fullClock = run.totalTime;
  float clock = 20;
  // Sets the clock after the wait, since waiting uses time up, and reads it again with no frame in
  // between. The difference is thus what the hit itself won. It sees later changes of clock, as it
  // captures by reference.
  const auto secondsWon = [&](Vec3 spot) {
    TargetBase& board = range.Await(true);
    const float before = run.totalTime = clock;
    // The spot is given in the board's own space, so the same constant means the same place on a
    // board wherever it stands.
    board.OnHit({.point = board.Object().ToWorld(spot), .direction = Vec3::Forward});
    return run.totalTime - before;
  };
  constexpr Vec3 kMiddle{-0.04f, 1, 0.08f};
  constexpr Vec3 kShoulder{-0.04f, 1.2f, 0.2f};
  EXPECT_FLOAT_EQ(secondsWon(kShoulder), 0);
  EXPECT_FLOAT_EQ(secondsWon(kMiddle), 1);
  // OnHit is called without the gun, so the shots are counted by hand: two fired for one hit means
  // one miss, and the row starts again at 1.
  run.ShootBulletNum += 2;
  EXPECT_FLOAT_EQ(secondsWon(kMiddle), 1);
  EXPECT_EQ(run.streak, 1) << "one of two shots went astray";
  for (int hit = 2; hit <= 4; ++hit) secondsWon(kShoulder);
  // The fifth hit in a row and a bull's eye at once: 1 s for the middle and 2 s for the row. The
  // hits before it were one middle and three shoulders.
  EXPECT_FLOAT_EQ(secondsWon(kMiddle), 3);
  EXPECT_EQ(run.bestStreak, 5);
  EXPECT_EQ(run.bullsEyes, 3);
  clock = fullClock;
  // The clock now stands at its starting value, which is also its upper limit, so the same hit
  // adds nothing.
  EXPECT_FLOAT_EQ(secondsWon(kMiddle), 0) << "a full clock takes no more";
}

TEST(TargetPractice, AFarHitWinsMoreTimeThanANearOne) {
  PracticeRange range;
  range.Play(MissionType::Target, "Target_01_01");
  TargetCtrl& run = range.Run();
  // The map sorts by distance, so begin() is the nearest board that was hit and rbegin() the
  // farthest.
  std::map<float, float> wonAt;  // by distance
  for (int hit = 0; hit < 20; ++hit) {
    TargetBase& board = range.Await(true);
    // Without this the fifth hit in a row would add its own bonus and blur the effect of distance.
    run.streak = 0;
    // Holding the count at half also keeps the run from being won during the 20 hits.
    run.validHitNum = run.targetNum / 2;  // the last hits win less than the first
    const float before = run.totalTime = 20;
    board.OnHit({.direction = Vec3::Forward});
    wonAt[Distance(board.Object().Position(), range.Eye())] = run.totalTime - before;
  }
  EXPECT_GE(wonAt.begin()->second, 1);
  EXPECT_GE(wonAt.rbegin()->second, wonAt.begin()->second + 2);
}

TEST(TargetPractice, AWaveDoesNotWaitOnceItsValidBoardsAreDown) {
  PracticeRange range;
  range.Play(MissionType::Target, "Target_01_01");
  TargetCtrl& run = range.Run();
  // With a minute for each wave and far more hits wanted than the loop makes, neither the timer
  // nor a win should end the second wave; the hits have to.
  run.waveDurationMin = run.waveDurationMax = 60;
  run.targetNum = 100;
  ASSERT_TRUE(range.AdvanceUntil([&] { return run.waveIndex == 2; }, 30));
  range.Advance(0.6);
  while (run.waveIndex == 2) range.Knock(true);
  EXPECT_EQ(run.waveIndex, 3) << "in the moment of the last hit";
}

TEST(TargetPractice, ACourseTurnsAfterSomeHits) {
  PracticeRange range;
  // Plays a row until its colour or wind changes and tells which of the two did. The loop gives up
  // after twice hitsATurn hits, so a course that stays as it was fails the test and does not hang
  // it.
  const auto turned = [&](const char* rowId) {
    range.Play(MissionType::Target, rowId);
    const TargetCtrl& run = range.Run();
    const BoardColor color = run.targetType;
    const float wind = run.Wind;
    while (run.validHitNum < 2 * run.hitsATurn && run.targetType == color && run.Wind == wind) range.Knock(true);
    EXPECT_GE(run.validHitNum, run.hitsATurn);
    // The product is negative just when the wind has changed sides; a mere change of strength does
    // not count.
    return std::pair(run.targetType != color, run.Wind * wind < 0);
  };
  EXPECT_EQ(turned("Target_02_01"), std::pair(false, true)) << "the wind";
  EXPECT_EQ(turned("Target_04_01"), std::pair(true, false)) << "the colour";
}

TEST(TargetPractice, TheLastWaveHoldsAllThatIsStillWanted) {
  PracticeRange range;
  for (const TargetEntity& row : ConfigManager::Instance().lstTargetEntity) {
    SCOPED_TRACE(row.id);
    range.Play(MissionType::Target, row.id);
    TargetCtrl& run = range.Run();
    // Leaves three hits to make, so the second wave must be the last one and hold at least three
    // valid boards.
    run.validHitNum = run.targetNum - 3;
    run.totalTime = 100;
    // The first wave may run its longest time, and one second more is left for the change.
    ASSERT_TRUE(range.AdvanceUntil([&] { return run.waveIndex == 2; }, run.waveDurationMax + 1));
    EXPECT_TRUE(range.Shown("text_newwave").starts_with("Last wave"));
    for (int hit = 0; hit < 3; ++hit) range.Knock(true);
    EXPECT_EQ(run.waveIndex, 2);
    range.Advance(0.6);
    EXPECT_EQ(run.CurMissionState(), MissionState::Pass);
  }
}

TEST(TargetPractice, WhoLeavesAfterTheLastHitHasWonAndGetsNoResultOverTheMenus) {
  PracticeRange range;
  range.Play(MissionType::Target, "Target_01_01");
  const int coins = ItemManager::Instance().GetItem(ItemType::Coin);
  range.Run().targetNum = 1;
  range.Knock(true);
  // Long enough for the state to turn to Pass, while the result window is still to come. Leaving
  // at this moment must stop the window but not the coins.
  range.Advance(1.9);
  ASSERT_EQ(range.Run().CurMissionState(), MissionState::Pass);
  range.Run().SetCurMissionState(MissionState::None);
  LoadingSceneManager::Instance().LoadScene();
  range.Advance(4);
  EXPECT_FALSE(ui::FindShown("DBSuccessWindow"));
  EXPECT_GT(ItemManager::Instance().GetItem(ItemType::Coin), coins);
}

TEST(TargetPractice, AWrongBoardAfterTheWinningHitTakesNoTime) {
  PracticeRange range;
  range.Play(MissionType::Target, "Target_01_01");
  TargetCtrl& run = range.Run();
  // The wrong board is awaited before the win, because afterwards no new wave needs to bring one.
  TargetBase& wrong = range.Await(false);
  run.targetNum = run.validHitNum + 1;
  range.Knock(true);
  // Read after the winning hit. The exact comparison below therefore also fails if the clock runs
  // on during the following second.
  const float left = run.totalTime;
  wrong.OnHit({.direction = Vec3::Forward});
  range.Advance(1);
  ASSERT_EQ(run.CurMissionState(), MissionState::Pass);
  EXPECT_EQ(run.totalTime, left);
  EXPECT_EQ(TargetManager::BestTime("Target_01_01"), ToInt(left));
}

// A board's head, that is: screens may hide the rest, but never in the middle of its way.
TEST(TargetPractice, EveryBoardCanBeSeenAndAimedAtOnAllOfItsWay) {
  constexpr float kReachOfPlainScope = 51;
  constexpr double kSecondsOfARide = 6;
  PracticeRange range;
  for (const TargetEntity& row : ConfigManager::Instance().lstTargetEntity) {
    range.Play(MissionType::Target, row.id);
    range.Run().waveDurationMin = range.Run().waveDurationMax = 60;
    EXPECT_GE(std::ssize(range.Run().allSpawnList), 2 * range.Run().waveTargetMax) << row.id;
    // Looks five times, at 0, 1.5, 3, 4.5 and 6 s, so moving screens and boards are met in several
    // positions.
    for (double second = 0; second <= kSecondsOfARide;
         second += kSecondsOfARide / 4, range.Advance(kSecondsOfARide / 4)) {
      for (const Ref<TargetSpawn>& place : range.Run().allSpawnList) {
        const SceneObject& foot = place->Object();
        SCOPED_TRACE(Format("{0} {1} after {2} s", row.id, foot.Parent()->name, second));
        if (!foot.Find<TweenAnimation>()) {
          // A place without a tween stands still, and its right axis must point away from the
          // player; 0.9 allows about 26 degrees of turn.
          EXPECT_GT(Dot(foot.Right(), Normalize(foot.Position() - range.Eye())), 0.9f) << "it faces the player";
        }
        // Goes from one end of the ride to the other: with a moveDis of 2 the heads checked lie at
        // -2, -1, 0, 1 and 2 along the forward axis.
        for (const float side : {-1.f, -0.5f, 0.f, 0.5f, 1.f}) {
          const Vec3 head = foot.Position() + foot.Forward() * (side * place->moveDis) + Vec3::Up * 1.5f;
          EXPECT_LE(Distance(head, range.Eye()), kReachOfPlainScope);
          EXPECT_TRUE(range.CanTurnTo(head)) << side;
          EXPECT_FALSE(range.IsCovered(head)) << side;
        }
        EXPECT_FALSE(range.IsCovered(foot.Position() + Vec3::Up));
      }
    }
  }
}

// The ranges take turns, so that each is won too.
TEST(TargetPractice, EveryLentRifleWinsWithOneShotInThreeMissed) {
  constexpr double kSecondsToAim = 1.2;
  PracticeRange range;
  const auto& rows = ConfigManager::Instance().lstTargetEntity;
  size_t turn = 0;
  for (const std::shared_ptr<WeaponTrial>& rifle : CardMgr::Instance().weaponTrialList) {
    const std::string& rowId = rows[turn++ % rows.size()].id;
    SCOPED_TRACE(Format("rifle {0} on {1}", rifle->id, rowId));
    range.Play(MissionType::Target, rowId, rifle);
    range.Gun().SetCross(0.5f);
    // Frames runs in the loop header, so time also passes on each continue, and the run ends by a
    // win or by its own clock.
    for (int shots = 0; MissionCtrl::IsSniping(); range.Frames()) {
      const Ref<TargetBase> board = range.IsGunReady() ? range.Standing(true) : nullptr;
      if (!board) continue;
      // Aiming takes its full time unless the board leaves Reveal meanwhile; then the shot is
      // saved, as a real player would save it.
      range.AdvanceUntil([&] { return board->CurState() != BoardState::Reveal; }, kSecondsToAim);
      if (board->CurState() != BoardState::Reveal) continue;
      // Read after aiming, since the board may have moved.
      const Vec3 bull = board->CurCollider()->Placed().pose.position;
      // Shots 0 and 1 aim at the middle and shot 2 goes two units above it, then the cycle
      // repeats. Adding FireAt's result keeps a shot that was not fired from moving the cycle on.
      shots += range.FireAt(shots % 3 == 2 ? bull + Vec3::Up * 2.f : bull);
    }
    EXPECT_EQ(range.Run().CurMissionState(), MissionState::Pass) << range.Run().validHitNum << " hits";
  }
}

}  // namespace
