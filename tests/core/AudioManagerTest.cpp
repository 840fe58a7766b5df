/*
 * Plays sounds and music through the one audio manager and reads the result from the sources
 * themselves: their volume, mute flag and whether they play. Music has a menu channel and a
 * mission channel, each fading on its own, while sounds in the world get sources from a pool. The
 * tests mix pauses, switches, volume settings and fades in awkward orders, because these all act
 * on the same sources. Time passes when a test advances it, so fades are checked midway as well as
 * at their end.
 */
#include "game/core/AudioManager.h"

#include <gmock/gmock.h>

#include "engine/audio/AudioSource.h"
#include "engine/scene/World.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "tests/support/GameTest.h"

namespace {

using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::NotNull;
using testing::SizeIs;
using testing::Test;

class AudioManagerTest : public Test, public GameTest {
 protected:
  static AudioManager& Sounds() { return AudioManager::Instance(); }
  static AudioSource& MenuChannel() { return *Sounds().Object().Child("MusicSourceUI")->Find<AudioSource>(); }
  static AudioSource& MissionChannel() { return *Sounds().Object().Child("MusicSourceGame")->Find<AudioSource>(); }
  // Loops, so it is still sounding when a test pauses or switches later. The result is null while
  // sound is switched off.
  static AudioSource* PlayEngine() { return Sounds().PlaySound2D(Sounds().GetGameClip(GameSound::CarMove), true); }
};

TEST_F(AudioManagerTest, EveryNameHasItsClip) {
  // The last names of both enums give the expected sizes, so a name added behind them has to take
  // their place here.
  EXPECT_THAT(Sounds().uiSounds, AllOf(SizeIs(static_cast<size_t>(UISound::GetRole) + 1), Each(NotNull())));
  EXPECT_THAT(Sounds().gameSounds, AllOf(SizeIs(static_cast<size_t>(GameSound::MonitorLock) + 1), Each(NotNull())));

  Sounds().uiSounds.clear();
  Sounds().PlaySound(UISound::Win);
  EXPECT_THAT(TakeErrors(), ElementsAre("Win null!!!"));
}

TEST_F(AudioManagerTest, ASoundInTheWorldIsSofterFarAwayAlsoInALaterScene) {
  const auto clip = Sounds().GetGameClip(GameSound::HitItem);
  Load("empty");
  GameManager::Instance().SetSoundValue(0.5f);
  // The volume is the setting of 0.5 times a ratio for the distance: 1 at 9.9 m, 0.9 at 10 m and
  // 0.1 at 250 m.
  const std::pair<float, float> cases[] = {{9.9f, 0.5f}, {10, 0.45f}, {250, 0.05f}};
  std::vector<AudioSource*> used;
  for (const auto& [metres, volume] : cases) {
    used.push_back(Sounds().PlaySound3D(clip, {0, 0, metres}));
    EXPECT_FLOAT_EQ(used.back()->volume, volume) << metres;
  }
  EXPECT_EQ(used.back()->Object().name, "AudioSource_03");

  // Once the clip has run out its source is free, and the next sound takes the first one again.
  Advance(clip->seconds + 0.1);
  EXPECT_EQ(Sounds().PlaySound3D(clip, Vec3::Zero), used.front());

  // At 95 m the ratio is already down to 0.1, which gives 0.05. Restoring the plain setting after
  // a pause or a switch would give 0.5 instead.
  const AudioSource* const alarm = Sounds().PlaySound3D(clip, {0, 0, 95}, /*loop=*/true);
  Sounds().PauseSounds();
  Sounds().UnPauseSounds();
  EXPECT_FLOAT_EQ(alarm->volume, 0.05f) << "a pause brings nothing nearer";
  for (const bool on : {false, true}) Sounds().SetSound(on);
  EXPECT_FLOAT_EQ(alarm->volume, 0.05f) << "nor does the switch";
  EXPECT_FALSE(alarm->mute);
}

TEST_F(AudioManagerTest, WhatIsSwitchedOffStaysSilentAfterAPauseAndARestart) {
  const AudioSource& engine = *PlayEngine();
  Sounds().PlayMusic_Game(Sounds().gameMusicList.at(1));
  // The pause comes before the switch, so resuming has to respect a switch that was turned while
  // everything stood still.
  Sounds().PauseSounds();
  Sounds().PauseMusic_Game();
  Sounds().SetSound(false);
  Sounds().SetMusic(false);

  Sounds().UnPauseSounds();
  Sounds().UnPauseMusic_Game();
  EXPECT_TRUE(engine.mute);
  EXPECT_FALSE(MissionChannel().IsPlaying());

  // The switches outlast the restart: a sound gets no source, while a music request is kept and
  // starts as soon as music is on.
  Restart();
  EXPECT_FALSE(PlayEngine());
  Sounds().PlayMusic_UI(Sounds().uiMusic);
  EXPECT_FALSE(MenuChannel().IsPlaying());
  Sounds().SetMusic(true);
  EXPECT_TRUE(MenuChannel().IsPlaying());
}

TEST_F(AudioManagerTest, ATrackThatWasDueWhileMusicWasOffIsHeardOnceItIsOn) {
  Sounds().PlayMusic_UI(Sounds().uiMusic);
  Advance(1);
  // Leaves the menu channel faded out, so the volume check at the end proves that the later
  // request raises it again and does not merely play in silence.
  Sounds().StopMusic_UI();
  Advance(1);
  Sounds().SetMusic(false);
  Sounds().PlayMusic_UI(Sounds().uiMusic);
  Sounds().PlayMusic_Game(Sounds().gameMusicList.at(1));
  Advance(1);
  EXPECT_FALSE(MissionChannel().IsPlaying());

  Sounds().SetMusic(true);
  Sounds().UnPauseMusic_Game();
  Advance(1);
  for (const AudioSource* const channel : {&MenuChannel(), &MissionChannel()}) {
    EXPECT_TRUE(channel->IsPlaying());
    EXPECT_GT(channel->volume, 0);
  }
}

TEST_F(AudioManagerTest, MusicFadesInAndOutAndTheSettingDoesNotWakeAFadedTrack) {
  GameManager::Instance().SetMusicValue(0.25f);
  // The target is 0.8 * 0.25 = 0.2, and the fade takes two seconds, so 0.1 is reached after one.
  Sounds().PlayMusic_UI({Sounds().uiMusic.audioClip, 0.8f});
  Advance(1);
  EXPECT_NEAR(MenuChannel().volume, 0.1f, 0.01f);
  Advance(1.5);
  EXPECT_FLOAT_EQ(MenuChannel().volume, 0.2f);

  GameManager::Instance().SetMusicValue(0.5f);
  Sounds().RaiseGlobalMusicVolumeChanged();
  EXPECT_FLOAT_EQ(MenuChannel().volume, 0.4f);

  Sounds().StopMusic_UI();
  Advance(0.5);
  // The fade-out is over by now. Applying the setting to a stopped track would make it audible
  // again.
  Sounds().RaiseGlobalMusicVolumeChanged();
  EXPECT_EQ(MenuChannel().volume, 0);
}

TEST_F(AudioManagerTest, MenuMusicThatIsStillFadingInDoesNotGoOnIntoTheMission) {
  Sounds().PlayMusic_UI(Sounds().uiMusic);
  Advance(3);
  EXPECT_GT(MenuChannel().volume, 0.2f);
  // The stop has to replace the running fade-in, which would otherwise keep raising the volume.
  Sounds().StopMusic_UI();
  Advance(1);
  EXPECT_EQ(MenuChannel().volume, 0);
}

TEST_F(AudioManagerTest, MusicThatIsTurnedDownWhileItFadesInStaysDown) {
  Sounds().PlayMusic_UI(Sounds().uiMusic);
  Advance(0.5);
  // The running fade must take up the new target, or it would climb on to the old one.
  GameManager::Instance().SetMusicValue(0);
  Sounds().RaiseGlobalMusicVolumeChanged();
  Advance(0.5);
  EXPECT_EQ(MenuChannel().volume, 0);
}

TEST_F(AudioManagerTest, ASourceHasOneFadeAtATimeAndItsCallbackMayStartTheNext) {
  AudioSource& source = Objects().Create("Car").Add<AudioSource>();
  std::string story;
  Sounds().PlaySound(source, GameSound::CarMove, true, 1, true, 1, [&] { story += "replaced "; });
  Advance(0.2);
  // Replaces the fade that began 0.2 seconds ago, whose callback is then dropped.
  Sounds().RegisterSoundFadeIn(source, 0.5f, 2, [&] {
    story += "loud ";
    // Starts a fade from within the callback of the one just ending, so clearing up the old fade
    // must not remove the new one.
    Sounds().StopSound(source, true, 2, [&] { story += "silent"; });
  });
  Advance(1.5);
  EXPECT_EQ(story, "loud silent");
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioManagerTest, OnlyAnAgentRunIsHushedBetweenItsFights) {
  const AudioSource& engine = *PlayEngine();
  EngineNotifications::RaiseMissionStateChanged(MissionState::Sniping, MissionState::Paused);
  EXPECT_EQ(engine.volume, 1);

  // The same change of state that left the engine at full volume before now silences it.
  GameController::Instance().missionType = MissionType::Agent;
  EngineNotifications::RaiseMissionStateChanged(MissionState::Sniping, MissionState::Paused);
  EXPECT_EQ(engine.volume, 0);
  EXPECT_EQ(Sounds().GetVolumeRatio(Vec3::Zero), 0);

  // The ratio follows the mission type at the moment of asking, so no further change of state is
  // needed to lift the hush.
  GameController::Instance().missionType = MissionType::Main;
  EXPECT_EQ(Sounds().GetVolumeRatio(Vec3::Zero), 1) << "a run that was given up must not mute the campaign";
}

}  // namespace
