#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/scene/TSingleton.h"
#include "game/core/GameSound.h"
#include "game/core/MissionState.h"
#include "game/core/MusicChannel.h"
#include "game/core/SoundFades.h"
#include "game/core/UISound.h"

class AudioListener;
class AudioSource;

// Plays all the game's sounds, on sources that it reuses, and its music: one channel for the menus, one for missions.
// Fades follow game time. The music is in AudioManagerMusic.cpp.
class AudioManager : public TSingleton<AudioManager> {
 public:
  using Callback = std::function<void()>;

  // ---- Authored

  MusicElement uiMusic;
  std::vector<MusicElement> gameMusicList;             // night, day, dusk
  float musicMinVolume = 0;                            // where fade-outs end
  std::vector<std::shared_ptr<AudioClip>> uiSounds;    // by UISound
  std::vector<std::shared_ptr<AudioClip>> gameSounds;  // by GameSound
  std::vector<MusicElement> gunElementList;            // the sounds of reloading
  std::vector<MusicElement> gunShootList;

  void OnCreate() override;
  void OnFrame() override;

  // ---- The player's switches, kept between runs

  bool Sound() const { return sound; }
  void SetSound(bool on);
  bool Music() const { return music; }
  void SetMusic(bool on);

  // ---- Sounds. With the switch off none starts.

  void PlaySound(UISound uiSound, bool loop = false, float volume = 1);
  void PlaySound(GameSound gameSound, bool loop = false, float volume = 1);
  // As loud as its distance from the listener allows when it starts.
  void PlaySound3D(GameSound gameSound, Vec3 pos, bool loop = false, float volume = 1);
  // The source is the caller's only while it plays this sound (`AudioSource::PlayId`); null when nothing started.
  AudioSource* PlaySound2D(const std::shared_ptr<AudioClip>& clip, bool loop = false, float volume = 1);
  AudioSource* PlaySound3D(const std::shared_ptr<AudioClip>& clip, Vec3 pos, bool loop = false, float volume = 1);
  // The shot of somebody else: never softer than `leastVolume`, however far away.
  void PlayShot3D(const std::shared_ptr<AudioClip>& clip, Vec3 pos, float volume, float leastVolume);
  // No two shots, bolts or hits are quite alike: gives what doesn't loop a pitch of its own. Null does nothing.
  void Vary(AudioSource* source);
  void PlayGunReloadAudio(int index);
  void PlayGunShootAudio(int index);

  void FadeOutSound(UISound uiSound);
  void StopSound(GameSound gameSound);
  // These three concern only what loops.
  void StopSounds();
  void PauseSounds();
  void UnPauseSounds();
  void StopAllSound();

  bool CheckClipPlaying(UISound uiSound) const;
  std::shared_ptr<AudioClip> GetGameClip(GameSound gameSound) const;
  float GetVolumeRatio(Vec3 sourcePos) const;

  // ---- On the caller's own source. The callbacks run when a fade ends, and never without one.

  void PlaySound(AudioSource& source, GameSound gameSound, bool loop = false, float volume = 1, bool fadeIn = false,
                 float fadeInSpeed = 1, Callback callBack = {});
  void StopSound(AudioSource& source, bool fadeOut = false, float fadeOutSpeed = 1, Callback callBack = {});
  void RegisterSoundFadeIn(AudioSource& source, float maxVolume, float fadeInSpeed = 1, Callback callback = {});
  void RegisterSoundFadeOut(AudioSource& source, float fadeOutSpeed = 1, Callback callback = {});

  // ---- Music. With the switch off none starts.

  // Both fade in and out.
  void PlayMusic_UI(const MusicElement& element);
  void StopMusic_UI();
  void PlayMusic_Game(const MusicElement& element);
  void StopMusic_Game();
  void PauseMusic_Game();
  void UnPauseMusic_Game();
  // Of the menus' channel: a quicker fade-in, a pause, and a stop at once.
  void PlayMusicFade(const MusicElement& element);
  void PauseMusic();
  void UnPauseMusic();
  void StopMusic();
  // After `GameManager::SetMusicValue`. The volume of sounds counts for those that start afterwards.
  void RaiseGlobalMusicVolumeChanged();

 private:
  using Pool = std::vector<Ref<AudioSource>>;

  static constexpr float kMenuFadeOutSpeed = 1;
  static constexpr float kMissionFadeOutSpeed = 0.25f;

  AudioSource& FreeSource(Pool& pool);
  void PlayGunSound(const std::vector<MusicElement>& list, int index);
  template <class Act>
  void ForEachPooled(Act act);
  void StartTrack(MusicChannel& channel, const MusicElement& element, float fadeSpeed);
  void OnMissionStateChanged(MissionState oldState, MissionState newState);

  bool sound = true;
  bool music = true;
  bool isMute_3D = false;
  Ref<AudioListener> listener;
  Pool Audio2DList;
  Pool Audio3DList;
  SoundFades soundFades;
  RandomGenerator dice;  // its own: sound must not change what happens in the game
  MusicChannel menuMusic{kMenuFadeOutSpeed};
  MusicChannel missionMusic{kMissionFadeOutSpeed};
  float musicMaxVolume = 1;  // where fade-ins end, on both channels

  DESCRIBE(AudioManager, (Component), uiMusic, gameMusicList, musicMinVolume, uiSounds, gameSounds, gunElementList,
           gunShootList)
};
