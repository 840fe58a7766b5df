/*
 * Checks waits that call back once, measured in game seconds, real seconds, frames or by a
 * condition, and methods that are called in each frame until removed. A test engine has to exist
 * before anything is started, and the test then steps its frames and compares when and how often
 * the callbacks came.
 */
#include "attic/core/CoroutineHelper.h"

#include <gmock/gmock.h>

#include "attic/core/UpdateManager.h"
#include "engine/scene/World.h"
#include "tests/support/TestEngine.h"

using testing::ElementsAre;

TEST(CoroutineHelper, EachWaitEndsInItsFrame) {
  using Start = void (*)(float, CoroutineHelper::Action);
  const Start seconds = CoroutineHelper::StartYieldWaitSecondsCallback;
  const Start realSeconds = CoroutineHelper::StartYieldWaitRealTimeSecondsCallback;
  const Start frames = CoroutineHelper::StartYieldWaitFramesCallback;
  // Frames last 1/60 second and the game runs at half pace, so 0.5 game seconds take 60 frames but
  // 0.5 real seconds take 30. Zero, negative and NaN amounts call back at once, and 2.5 frames
  // round up to 3.
  const std::tuple<Start, float, int> cases[] = {{seconds, 0, 0},      {seconds, NAN, 0},       {seconds, 0.5f, 60},
                                                 {realSeconds, -1, 0}, {realSeconds, 0.5f, 30}, {frames, 0, 0},
                                                 {frames, 1, 1},       {frames, 2.5f, 3}};
  for (const auto& [start, amount, frame] : cases) {
    TestEngine engine;
    SetPace(0.5f);
    std::vector<std::int64_t> calledIn;
    start(amount, [&] { calledIn.push_back(Time().FrameCount()); });
    // A wait has to outlast the scene it was started in.
    Objects().ReplaceScenes(std::make_unique<SceneObject>("Elsewhere"));
    engine.Advance(2);
    EXPECT_THAT(calledIn, ElementsAre(frame)) << amount;
  }
}

TEST(CoroutineHelper, CancellingWinsOverCompleting) {
  TestEngine engine;
  bool over = false;
  std::string calls;
  const auto isOver = [&] { return over; };
  const auto note = [&](const char* call) { return [&calls, call] { calls += call; }; };
  // Completing and cancelling share one condition, so both fall due in the same frame.
  CoroutineHelper::StartYieldWaitConditionCallback(isOver, isOver, note("complete "), note("cancel "), note("wait "));
  // Without conditions the wait completes in the next frame.
  CoroutineHelper::StartYieldWaitConditionCallback({}, {}, note("next "));
  EXPECT_EQ(calls, "");
  engine.Frames(2);
  over = true;
  engine.Frames(2);
  EXPECT_EQ(calls, "wait next wait cancel ");
}

TEST(CoroutineHelper, AFailingCallbackIsLoggedNowOrLater) {
  TestEngine engine;
  // With 0 the callback throws inside the starting call, with 1 in a later frame. Neither error
  // reaches the caller.
  for (const float frames : {0, 1}) {
    CoroutineHelper::StartYieldWaitFramesCallback(frames, [] { throw std::runtime_error("broken"); });
  }
  engine.Frames();
  EXPECT_THAT(engine.TakeErrors(), testing::ElementsAre(testing::HasSubstr("broken"), testing::HasSubstr("broken")));
}

TEST(UpdateManager, ACallIsKnownByItsObjectAndMethod) {
  struct Countdown : Tracked {
    float seconds = 0;
    void Tick(float delta) { seconds += delta; }
  };
  TestEngine engine;
  Countdown countdown;
  UpdateManager::AddUpdate("one", &countdown, &Countdown::Tick);
  UpdateManager::AddUpdate("two", &countdown, &Countdown::Tick);
  engine.Advance(1);
  // The label does not match, yet one of the two entries goes: two calls per frame give 2 seconds,
  // then one call adds 1.
  UpdateManager::RemoveUpdate("another", &countdown, &Countdown::Tick);
  engine.Advance(1);
  EXPECT_NEAR(countdown.seconds, 3, 0.001);
}
