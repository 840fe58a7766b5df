/*
 * Plays one short clip through an AudioSource and checks it in two ways: by the state of the
 * source and the mixer's voices, or by the samples that a recording device receives. Tests that
 * measure loudness call AttachRecorder first and then Listen, which moves the game on and records
 * frame by frame. Peaks are compared with a level that counts as audible, one that counts as
 * silent, or another peak.
 */
#include <gmock/gmock.h>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "tests/support/TestEngine.h"

namespace {

constexpr float kClipSeconds = 0.43f;
constexpr float kAudible = 0.02f;
constexpr float kSilent = 1e-3f;

class AudioTest : public testing::Test, public TestEngine {
 protected:
  AudioTest() { source.clip = Resources().Load<AudioClip>("Audios/ui/cancel"); }

  void AttachRecorder() {
    auto opened = AudioDevice::OpenRecorder();
    // The pointer is taken before the device is moved into the mixer, which owns it from then on.
    // Listen must not be called while it is still null.
    recorder = opened.get();
    Audio().SetDevice(std::move(opened));
  }

  // The loudest sample on the left and on the right while the game runs on.
  Vec2 Listen(double seconds) {
    // One frame's worth at 60 frames a second, left and right samples in turn. The time is rounded
    // to whole frames: 0.43 seconds become 26.
    std::vector<float> samples(2 * AudioDevice::kSampleRate / 60);
    Vec2 peak;
    for (int frame = 0; frame < RoundToInt(seconds * 60); ++frame) {
      Frames();
      recorder->Record(samples);
      for (size_t i = 0; i < samples.size(); i += 2) peak = Max(peak, {std::abs(samples[i]), std::abs(samples[i + 1])});
    }
    return peak;
  }

  AudioSource& source = Objects().Create("source").Add<AudioSource>();
  AudioDevice* recorder = nullptr;
};

TEST_F(AudioTest, PlaysByTheRealClockWithoutADevice) {
  ASSERT_NEAR(source.clip->seconds, kClipSeconds, 0.01f);
  // Game time stands still, yet the clip runs on. The pause does not count: 0.3 and 0.1 seconds
  // are still within the 0.43, and 0.05 more pass its end. Resume does not revive a clip that has
  // finished.
  SetPace(0);
  source.Play();
  Advance(0.3);
  EXPECT_TRUE(source.IsPlaying());

  source.Pause();
  Advance(1);
  EXPECT_FALSE(source.IsPlaying());
  source.Resume();
  Advance(0.1);
  EXPECT_TRUE(source.IsPlaying());
  Advance(0.05);
  EXPECT_FALSE(source.IsPlaying());

  source.Resume();
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, MayBeginAnywhereInItsClipRoundAndRound) {
  AttachRecorder();
  // 1.6 rounds begin at 0.6 of the clip. The remaining 0.4 are over within the 0.45 listened to,
  // so the source has stopped.
  source.Play(1.6 * kClipSeconds);
  const float end = Listen(0.45 * kClipSeconds).x;
  EXPECT_FALSE(source.IsPlaying());
  source.Play();
  EXPECT_GT(Listen(kClipSeconds).x, 3 * end) << "a blow, which fades";
}

TEST_F(AudioTest, NothingIsHeardWhileTheGameIsInTheBackground) {
  AttachRecorder();
  source.loop = true;
  source.Play();
  ASSERT_GT(Listen(kClipSeconds).x, kAudible);

  engine.SetPaused(true);
  std::vector<float> second(2 * AudioDevice::kSampleRate);
  // A sixtieth of a second is recorded and left unjudged, as the sound may still be fading out in
  // it.
  std::vector<float> fading(second.size() / 60);
  recorder->Record(fading);
  recorder->Record(second);
  EXPECT_LT(std::ranges::max(second), kSilent);

  engine.SetPaused(false);
  EXPECT_GT(Listen(kClipSeconds).x, kAudible);
}

TEST_F(AudioTest, EachPlayingHasItsOwnIdAndEndsWithItsObject) {
  source.loop = true;
  source.Play();
  const uint64_t first = source.PlayId();
  // Playing again replaces the first voice, so one remains under a new id.
  source.Play();
  EXPECT_NE(source.PlayId(), first);
  Advance(1);
  EXPECT_EQ(Audio().Voices().size(), 1u);

  Destroy(source.Object());
  // The voice is gone once a frame has run after Destroy. The source reference must not be used
  // from here on.
  Frames();
  EXPECT_TRUE(Audio().Voices().empty());
}

TEST_F(AudioTest, IsHeardFromItsSideHoweverFarAndOnlyOnce) {
  AttachRecorder();
  // The turn puts the source on the listener's right, which is y in the measured peak.
  Objects().Create("ears").Add<AudioListener>().Object().SetAngles({0, 90, 0});
  source.Object().SetPosition({0, 0, -500});
  source.spatial = true;
  source.Play();

  const Vec2 peak = Listen(kClipSeconds + 0.05);
  EXPECT_GT(peak.y, 5 * kAudible);
  EXPECT_GT(peak.y, 2 * peak.x);
  EXPECT_LT(Length(Listen(1)), kSilent);
}

TEST_F(AudioTest, OfTheSameBlastTwiceAtOnceTheLouderIsHeard) {
  AttachRecorder();
  source.Play();
  const float alone = Listen(kClipSeconds).x;
  AudioSource& twin = Objects().Create("twin").Add<AudioSource>();
  twin.clip = source.clip;
  source.volume = 0.5f;
  source.Play();
  twin.Play();
  // Adding the two would give one and a half times the peak; it has to stay within 2 percent of
  // the one alone.
  EXPECT_NEAR(Listen(2 * kClipSeconds).x, alone, 0.02f * alone);

  twin.volume = 0.5f;
  source.Play();
  Listen(0.05);
  twin.Play();
  Frames();
  EXPECT_EQ(Audio().Voices().size(), 2u) << "one that follows is another";
}

TEST_F(AudioTest, MusicMakesWayForAShotAndComesBack) {
  source.loop = source.yields = true;
  source.Play();
  Frames();
  ASSERT_EQ(Audio().Voices().front().gain, 1);
  Audio().MakeWay();
  Frames();
  EXPECT_LT(Audio().Voices().front().gain, 0.6f);
  Advance(1.6);
  EXPECT_EQ(Audio().Voices().front().gain, 1);
}

TEST_F(AudioTest, ALoopGoesOnThroughMutingAndPausing) {
  AttachRecorder();
  source.loop = true;
  source.Play();
  Listen(3);
  // Half a second is longer than the clip, so it takes in a whole round and cannot fall into a
  // quiet end.
  EXPECT_GT(Listen(0.5).x, kAudible);

  Audio().muted = true;
  // The sound has a tenth of a second to die away before silence is measured. A muted source still
  // counts as playing.
  Listen(0.1);
  EXPECT_LT(Listen(0.5).x, kSilent);
  EXPECT_TRUE(source.IsPlaying());

  Audio().muted = false;
  source.Pause();
  Listen(0.1);
  EXPECT_LT(Listen(0.5).x, kSilent);
  source.Resume();
  EXPECT_GT(Listen(0.5).x, kAudible);
}

TEST_F(AudioTest, ABrokenFileGivesNoClipAndPlayingNothingIsHarmless) {
  // The file must be in place before the load. Each failure leaves one error, first for the file
  // and then for the clip, and TakeErrors collects both.
  Files().Put("art/sounds/ui/click.ogg", "OggS and nothing else");
  source.clip = Resources().Load<AudioClip>("Audios/ui/click");
  source.Play();
  EXPECT_FALSE(source.clip);
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("click.ogg"), testing::HasSubstr("no AudioClip")));
}

}  // namespace
