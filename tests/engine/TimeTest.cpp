/*
 * Checks the clock and the routines and delayed calls that wait on it: game time, real time and
 * frame counts, the slowing of time, and what ends a routine early. Routines write to a string or
 * a counter, frames are then run one by one, and the text shows which stretches ran and in which
 * order.
 */
#include <gmock/gmock.h>

#include "tests/support/TestEngine.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class TimeTest : public testing::Test, public TestEngine {
 protected:
  // -1 when it is not over after ten seconds.
  int FramesUntilOver(Wait wait) {
    const std::int64_t start = Time().FrameCount();
    // The call itself does nothing; its handle tells when the wait is over.
    const RoutineHandle call = host.After(std::move(wait), {});
    return AdvanceUntil([&] { return !call.IsRunning(); }) ? static_cast<int>(Time().FrameCount() - start) : -1;
  }

  // Takes its texts by value, because the coroutine lives on after the caller's temporaries are
  // gone.
  Routine Tell(std::string first, Wait wait, std::string second) {
    story += first;
    co_await std::move(wait);
    story += second;
  }

  Component& host = Objects().Create("host").Add<Component>();
  std::string story;
};

TEST_F(TimeTest, WaitsFollowTheirOwnClock) {
  const struct {
    float scale;
    // Half a second is 30 frames at 60 a second. At half pace the game clock needs 60, and at pace
    // 0 it never gets there.
    int game, real, frames;
  } cases[] = {{1, 30, 30, 3}, {0.5f, 60, 30, 3}, {0, -1, 30, 3}};
  for (const auto& expected : cases) {
    SetPace(expected.scale);
    EXPECT_EQ(FramesUntilOver(Wait::Seconds(0.5f)), expected.game);
    EXPECT_EQ(FramesUntilOver(Wait::RealSeconds(0.5f)), expected.real);
    EXPECT_EQ(FramesUntilOver(Wait::Frames(3)), expected.frames);
  }
}

TEST_F(TimeTest, OfSeveralPacesTheSlowestHoldsUntilItsReasonIsGone) {
  const Tracked film, jump, pause;
  auto guide = std::make_unique<Tracked>();
  Time().Slow(film, 0.01f);
  Time().Slow(jump, 0.5f);
  Time().Hold(pause);
  Time().Hold(*guide);
  Time().Release(pause);
  // Replaces the film's 0.01 instead of adding a second entry, so 0.3 is the slowest once the
  // guide's hold ends with the guide.
  Time().Slow(film, 0.3f);
  EXPECT_EQ(Time().Scale(), 0);
  guide.reset();
  EXPECT_EQ(Time().Scale(), 0.3f);
  Time().Release(film);
  EXPECT_EQ(Time().Scale(), 0.5f);
  Time().Release(jump);
  EXPECT_EQ(Time().Scale(), 1);
}

TEST_F(TimeTest, AHitchReachesOnlyTheRealClock) {
  // One frame of ten minutes: the real time takes it in full, but both deltas are cut to the
  // longest frame.
  engine.Frame(600);
  EXPECT_EQ(Time().RealTime(), 600);
  EXPECT_EQ(Time().Delta(), Clock::kLongestFrame);
  EXPECT_EQ(Time().RealDelta(), Clock::kLongestFrame);
}

TEST_F(TimeTest, ARoutineRunsAtOnceAndNeverTwiceInOneFrame) {
  host.After(Wait::NextFrame(), [this] {
    host.StartRoutine(Tell("a", Wait::NextFrame(), "A"));
    host.StartRoutine(Tell("b", Wait::EndOfFrame(), "B"));
  });
  Frames();
  // Both routines run up to their wait at once. The end of this frame is still to come for b,
  // while a has to wait for another.
  EXPECT_EQ(story, "abB");
  Frames();
  EXPECT_EQ(story, "abBA");
}

Routine Jam() {
  co_await Wait::NextFrame();
  throw std::runtime_error("jammed");
}

Routine Count(int& count) {
  ++count;
  co_return;
}

Routine Shoot(int& count) {
  // Each awaited routine finishes without waiting, so so many in a row show that they don't pile
  // up on the stack.
  for (int i = 0; i < 100'000; ++i) co_await Count(count);
  try {
    co_await Jam();
  } catch (const std::runtime_error&) {
    count = -count;
  }
  // Not caught here, so it ends the routine and is logged; the count stays at -100,000.
  co_await Jam();
  count = 0;
}

TEST_F(TimeTest, RoutinesAwaitEachOtherAndPassTheirErrorsOutwards) {
  int count = 0;
  const RoutineHandle shooting = host.StartRoutine(Shoot(count));
  EXPECT_EQ(count, 100'000);
  Frames(3);
  EXPECT_EQ(count, -100'000);
  EXPECT_FALSE(shooting.IsRunning());
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("jammed")));
}

Routine DestroyOwnObject(Component& host, std::string& story) {
  co_await Wait::NextFrame();
  Destroy(host.Object());
  // The object can still be used up to the next wait, from which the routine doesn't return.
  story += host.Object().name;
  co_await Wait::NextFrame();
  story += " again";
}

TEST_F(TimeTest, ARoutineThatDestroysItsObjectFinishesThatStretchOnly) {
  host.StartRoutine(DestroyOwnObject(host, story));
  host.After(Wait::Frames(2), [this] { story += " late"; });
  Frames(3);
  EXPECT_EQ(story, "host");
}

TEST_F(TimeTest, DeactivatingStopsRoutinesForGoodButNotDelayedCalls) {
  host.StartRoutine(Tell("", Wait::NextFrame(), "routine"));
  host.After(Wait::NextFrame(), [this] { story += "call"; });
  host.After(Wait::NextFrame(), [this] { story += "stopped"; }).Stop();
  // Switching off ends the routine for good, even though the object is on again before the next
  // frame; the delayed call survives.
  host.Object().SetActive(false);
  host.Object().SetActive(true);
  Frames(2);
  EXPECT_EQ(story, "call");
}

TEST_F(TimeTest, ARoutineWaitsForARequest) {
  const auto request = std::make_shared<Request>();
  host.StartRoutine(Tell("", Wait::For(request), "done"));
  Frames(5);
  EXPECT_EQ(story, "");
  // Finishing with false ends the wait too, and the routine goes on in the next frame.
  request->Finish(false);
  Frames();
  EXPECT_EQ(story, "done");
}

}  // namespace
