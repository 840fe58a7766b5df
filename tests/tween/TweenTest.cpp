/*
 * Checks the easing functions by themselves and then tweens on one scene object, by advancing the
 * clock in fixed amounts and comparing values worked out by hand. Callbacks write their names into
 * a shared list, which shows both whether they ran and in what order. Exact comparisons are used
 * where a tween has to land on its end value, tolerances where it is still on its way.
 */
#include <gmock/gmock.h>

#include "engine/base/Curve.h"
#include "engine/scene/World.h"
#include "engine/tween/TweenAnimation.h"
#include "engine/tween/Tweener.h"
#include "tests/support/TestEngine.h"

namespace {

using testing::ElementsAre;

class TweenTest : public testing::Test, public TestEngine {
 protected:
  // Base classes are built before members, so the engine is already there when this is created.
  SceneObject& object = Objects().Create("thing");
  std::vector<std::string> calls;

  // The name is copied into the callback, which runs long after this returns; the fixture itself
  // is held by pointer and has to be alive then.
  std::function<void()> Note(std::string call) {
    return [this, call] { calls.push_back(call); };
  }
};

TEST(EaseTest, EveryEaseRunsFromZeroToOneWithoutAJump) {
  constexpr int kSamples = 2000;
  // InOutBounce has to stay the last ease, or those after it are not tested.
  for (int ease = 0; ease <= static_cast<int>(Ease::InOutBounce); ++ease) {
    float last = 0;
    for (int i = 0; i <= kSamples; ++i) {
      const float value = Eased(static_cast<Ease>(ease), static_cast<float>(i) / kSamples);
      // At sample 0 the last value is 0, so this also checks the start. Later it limits the change
      // in one step of 1/2000.
      ASSERT_NEAR(value, last, 0.04f) << NameOf(static_cast<Ease>(ease)) << " at sample " << i;
      last = value;
    }
    EXPECT_EQ(last, 1);
  }
  EXPECT_FLOAT_EQ(Eased(Ease::OutQuad, 0.5f), 0.75f);
  EXPECT_FLOAT_EQ(Eased(Ease::OutQuart, 0.5f), 0.9375f);
  EXPECT_NEAR(Eased(Ease::InOutSine, 0.25f), 0.1464f, 1e-4f);
  EXPECT_NEAR(Eased(Ease::OutBounce, 0.5f), 0.7656f, 1e-4f);
}

TEST_F(TweenTest, ReadsItsStartValueWhenTheDelayIsOverAndEndsExactly) {
  const Tween tween = Tweens().LocalMove(object, {10, 0, 0}, 1).SetEase(Ease::Linear).SetDelay(0.5f);
  tween.OnStart(Note("start")).OnComplete(Note("end"));
  Advance(0.25);
  // The move falls within the delay, so the tween has to start from 2. At 1 second it is half
  // done: 2 + 8 * 0.5 = 6.
  object.SetLocalPosition({2, 0, 0});
  EXPECT_TRUE(calls.empty());

  Advance(0.75);
  EXPECT_NEAR(object.LocalPosition().x, 6, 1e-3f);
  EXPECT_TRUE(Tweens().IsTweening(object));

  Advance(0.5);
  EXPECT_EQ(object.LocalPosition().x, 10);
  EXPECT_THAT(calls, ElementsAre("start", "end"));
  EXPECT_FALSE(Tweens().IsTweening(object));
  // The handle outlives its tween, and killing one that has ended must do nothing.
  tween.Kill();
}

TEST_F(TweenTest, OnlyRealTimeGoesOnInAPause) {
  int game = -1;
  int real = -1;
  Tweens().Value(object, 0, 100, 1, [&](int value) { game = value; });
  Tweens().Value(object, 0, 100, 1, [&](int value) { real = value; }).SetClock(TimeBase::Real);
  SetPace(0);
  Advance(0.5);
  EXPECT_EQ(game, -1);
  // With no ease set, OutQuad applies: half the time gives 0.75 of 100. The other value keeps its
  // -1, which shows that its setter was not called even once.
  EXPECT_EQ(real, 75);
}

TEST_F(TweenTest, DiesSilentlyWithItsTargetEvenInItsLastStep) {
  // With a duration of 0 the first step is also the last, so the target dies between that step and
  // the completion, which must then not be reported.
  Tweens().Scale(object, Vec3::Zero, 0).OnStep([&](const TweenStep&) { Destroy(object); }).OnComplete(Note("first"));
  const Tween second = Tweens().Move(object, Vec3::One, 1).OnComplete(Note("second"));
  Advance(2);
  EXPECT_TRUE(calls.empty());
  EXPECT_FALSE(second.IsActive());
}

TEST_F(TweenTest, TwoOnOneValueBothEndAndTheLaterWins) {
  Tweens().LocalMove(object, {1, 0, 0}, 1).OnComplete(Note("first"));
  Tweens().LocalMove(object, {2, 0, 0}, 1).OnComplete(Note("second"));
  Advance(1);
  EXPECT_EQ(object.LocalPosition().x, 2);
  EXPECT_THAT(calls, ElementsAre("first", "second"));
}

TEST_F(TweenTest, TurnsTheShortWayThereAndBackWithoutEnd) {
  object.SetLocalAngles({0, 350, 0});
  const Tween tween = Tweens().LocalRotate(object, {0, 30, 0}, 1).SetEase(Ease::Linear);
  tween.SetLoops(Tween::kEndless, LoopKind::Yoyo);
  Advance(0.5);
  EXPECT_NEAR(object.LocalAngles().y, 10, 0.01f);
  Advance(3.4);
  // From 350 to 30 is 40 degrees by way of 360. After 3.9 seconds the fourth leg, a backward one,
  // is 0.9 done: 30 - 36 = -6, or 354.
  EXPECT_NEAR(object.LocalAngles().y, 354, 0.01f);
  EXPECT_TRUE(tween.IsPlaying());
}

TEST_F(TweenTest, ASequenceGoesOnAfterAFailingCallbackAndRestartsFromItsOwnEnd) {
  const Tween sequence = Tweens().Sequence(object).AppendCallback([] { throw std::runtime_error("broken"); });
  sequence.AppendInterval(0.5f).AppendCallback(Note("a")).AppendInterval(0.5f).AppendCallback(Note("b"));
  sequence.OnComplete([sequence] { sequence.Restart(); });
  Advance(0.45);
  EXPECT_TRUE(calls.empty());
  Advance(1.1);
  // The first run gives a at 0.5 and b at 1.0, then restarts; 1.55 is just past the second a. The
  // throwing callback runs in both rounds, hence two errors below.
  EXPECT_THAT(calls, ElementsAre("a", "b", "a"));
  sequence.Kill();
  Advance(1);
  EXPECT_EQ(calls.size(), 3u);
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("broken"), testing::HasSubstr("broken")));
}

TEST_F(TweenTest, FollowsACurveStretchedOverItsDuration) {
  float value = 0;
  // The keys span 0 to 4 but the tween lasts 1 second, so its middle reads the key at 2: 1.5 * 10
  // = 15, beyond the end value.
  Tweens().Value(object, 0.0f, 10, 1, [&](float now) { value = now; }).SetEase(Curve{{0, 0}, {2, 1.5f}, {4, 1}});
  Advance(0.5);
  EXPECT_NEAR(value, 15, 1e-2f);
}

TEST_F(TweenTest, AShakeStaysWithinItsStrengthAndEndsWhereItBegan) {
  const Quat rest = Quat::Euler(10, 70, 0);
  object.SetLocalRotation(rest);
  Tweens().ShakeRotation(object, 1, {3, 3, 3});
  float widest = 0;
  for (int frame = 0; frame < 60; ++frame) {
    Frames();
    widest = std::max(widest, Angle(object.LocalRotation(), rest));
  }
  EXPECT_GT(widest, 2);
  // Leaves a little room above the strength of 3, while the lower bound makes sure that it shook
  // at all.
  EXPECT_LT(widest, 3.1f);
  EXPECT_LT(Angle(object.LocalRotation(), rest), 1e-3f);
}

TEST_F(TweenTest, AnAuthoredTweenWaitsForPlayAndPauses) {
  auto& animation = object.Add<TweenAnimation>();
  animation.endValue = {0, 4, 0};
  animation.ease = Ease::Linear;
  animation.Build();
  Advance(1);
  animation.Play();
  Advance(0.25);
  animation.Pause();
  Advance(1);
  // The second before Play and the one after Pause don't count: 0.25 seconds at 4 units a second
  // make 1.
  EXPECT_NEAR(object.LocalPosition().y, 1, 1e-3f);
}

TEST_F(TweenTest, AnAuthoredTweenMayComeInToWhereItStands) {
  object.SetLocalPosition({1, 0, 0});
  auto& animation = object.Add<TweenAnimation>();
  animation.endValue = {5, 0, 0};
  animation.delay = 1;
  animation.comesIn = true;
  animation.Play();
  // With comesIn the end value is where it begins. It jumps there at Play, before the delay, and
  // then travels back to where it stood.
  EXPECT_EQ(object.LocalPosition().x, 5);
  Advance(0.9);
  EXPECT_EQ(object.LocalPosition().x, 5);
  Advance(1.2);
  EXPECT_EQ(object.LocalPosition().x, 1);
}

}  // namespace
