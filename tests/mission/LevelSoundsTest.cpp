/*
 * Checks which sounds are heard at which stage of a mission: its own or the usual music, the noise
 * of the city, and a band placed in the level. The tests play a trial level with one target,
 * change the mission's state or strike the target, and ask IsHeard or read the position of the
 * music source.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/mission/MainController.h"
#include "tests/support/LevelStage.h"

namespace {

// Compares clips by pointer, which relies on the cache giving the same clip for the same path. A
// source that plays at volume 0 doesn't count as heard.
bool IsHeard(const std::string& path) {
  const std::shared_ptr<AudioClip> clip = Resources().Load<AudioClip>(path);
  return std::ranges::any_of(
      AudioManager::Instance().Object().FindAllBelow<AudioSource>(),
      [&](const AudioSource* source) { return source->clip == clip && source->IsPlaying() && source->volume > 0; });
}

TEST(LevelSounds, ALevelsOwnMusicLastsAsLongAsPlayAndTheCitysNoiseUntilThePlayerLeaves) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/A"/><music audioClip="Audios/music/wedding"/>)",
             LevelStage::Person("A", "0 0 0"));
  stage.Advance(1);
  EXPECT_TRUE(IsHeard("Audios/music/wedding"));
  EXPECT_FALSE(IsHeard("Audios/music/day"));
  EXPECT_TRUE(IsHeard("Audios/world/city_day"));

  stage.mission->SetCurMissionState(MissionState::Paused);
  EXPECT_FALSE(IsHeard("Audios/world/city_day"));
  stage.mission->SetCurMissionState(MissionState::Sniping);
  EXPECT_TRUE(IsHeard("Audios/world/city_day"));

  stage.Strike("A", HitType::Bullet);
  stage.Advance(1);
  // Striking the one target ends play, and the music with it; the city goes on until the state
  // becomes None.
  EXPECT_FALSE(IsHeard("Audios/music/wedding"));
  EXPECT_TRUE(IsHeard("Audios/world/city_day"));
  stage.mission->SetCurMissionState(MissionState::None);
  EXPECT_FALSE(IsHeard("Audios/world/city_day"));
}

TEST(LevelSounds, PlayBeginsCalmlyAndAShotLeadsToTheClimaxOfTheMusic) {
  LevelStage stage;
  const std::shared_ptr<AudioClip> day = Resources().Load<AudioClip>("Audios/music/day");
  stage.Advance(0.9 * day->seconds);  // the radio has come to its climax
  stage.Play(R"(<PassElement Targets="**/A"/>)", LevelStage::Person("A", "0 0 0"));
  stage.Advance(1);
  const AudioSource& music = *AudioManager::Instance().Object().Child("MusicSourceGame")->Find<AudioSource>();
  ASSERT_EQ(music.clip, day);
  // The radio stood near 0.9 of the same clip, so a position below 0.7 shows that play didn't
  // simply carry on from there.
  EXPECT_LT(music.Seconds(), 0.7f * day->seconds);

  // The first shot moves the music to three quarters of the clip. The second comes 1 s later and
  // must find it past that point, still running.
  EngineNotifications::RaiseShootEnter();
  EXPECT_NEAR(music.Seconds(), 0.75f * day->seconds, 0.1f);
  stage.Advance(1);
  EngineNotifications::RaiseShootEnter();
  EXPECT_GT(music.Seconds(), 0.75f * day->seconds + 0.9f) << "a second shot doesn't begin it again";
}

TEST(LevelSounds, ABandPlaysFromCueToCueAndNotBeyondTheMission) {
  LevelStage stage;
  stage.Play(R"(<PassElement Targets="**/A"/>)", LevelStage::Person("A", "0 0 0", R"(
    <CuedEffect clip="Audios/music/dirge" loop="true" triggerEvents="signal:play" delay="1" stopEvents="signal:hush"/>)"));
  // Sends the signal first and then lets time pass, so the calls below build on one another and
  // can't be reordered.
  const auto isHeardAfter = [&](const std::string& word, float seconds) {
    stage.Signal("A", word);
    stage.Advance(seconds);
    return IsHeard("Audios/music/dirge");
  };
  EXPECT_FALSE(isHeardAfter("play", 0.5f));
  // The word other has no effect: the band begins because 1.5 s have passed since play, more than
  // its delay of 1 s.
  EXPECT_TRUE(isHeardAfter("other", 1));
  EXPECT_TRUE(isHeardAfter("play", 1.5f));
  EXPECT_FALSE(isHeardAfter("hush", 0.1f)) << "the second cue must not have begun a second band";
  EXPECT_TRUE(isHeardAfter("play", 1.5f));

  stage.Strike("A", HitType::Bullet);
  stage.Advance(1);
  EXPECT_FALSE(IsHeard("Audios/music/dirge"));
}

}  // namespace
