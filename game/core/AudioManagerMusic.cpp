/*
 * Starts, pauses and fades the music of both channels. Every start goes through StartTrack, which
 * hands the track to its channel and then sets musicMaxVolume, the one ceiling that both channels
 * share. Fade-outs take no speed here, since each channel was given its own when it was built.
 */
#include "engine/audio/AudioSource.h"
#include "game/core/AudioManager.h"
#include "game/core/GameManager.h"

namespace {

// Volume a second.
constexpr float kFadeInSpeed = 0.1f;
// From 0 to 1 takes 4 seconds at this speed, 10 at the one above.
constexpr float kQuickFadeInSpeed = 0.25f;

}  // namespace

void AudioManager::StartTrack(MusicChannel& channel, const MusicElement& element, float fadeSpeed) {
  if (!element.audioClip) return;
  channel.Play(element, fadeSpeed);
  // It waits for the switch. Otherwise that would bring back silence, or the track of an earlier mission.
  if (!music) channel.source->Pause();
  // A track of 0.8 at a setting of 0.5 fades in to 0.4.
  musicMaxVolume = element.maxVolume * GameManager::Instance().MusicValue();
}

void AudioManager::PlayMusic_UI(const MusicElement& element) { StartTrack(menuMusic, element, kFadeInSpeed); }

void AudioManager::StopMusic_UI() { menuMusic.FadeOut(); }

void AudioManager::PlayMusic_Game(const MusicElement& element) { StartTrack(missionMusic, element, kFadeInSpeed); }

void AudioManager::StopMusic_Game() { missionMusic.FadeOut(); }

void AudioManager::PauseMusic_Game() { missionMusic.source->Pause(); }

void AudioManager::UnPauseMusic_Game() {
  if (music) missionMusic.source->Resume();
}

void AudioManager::PlayMusicFade(const MusicElement& element) { StartTrack(menuMusic, element, kQuickFadeInSpeed); }

void AudioManager::PauseMusic() { menuMusic.source->Pause(); }

void AudioManager::UnPauseMusic() {
  // With no track to resume, the menus' own music starts instead.
  if (!menuMusic.HasTrack()) return PlayMusicFade(uiMusic);
  menuMusic.source->Resume();
}

void AudioManager::StopMusic() { menuMusic.Stop(); }

void AudioManager::RaiseGlobalMusicVolumeChanged() {
  const float setting = GameManager::Instance().MusicValue();
  menuMusic.ApplyVolume(setting);
  missionMusic.ApplyVolume(setting);
}
