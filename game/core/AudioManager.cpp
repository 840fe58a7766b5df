/*
 * Plays sounds through two growing pools of sources, and music through a menu and a mission
 * channel. A sound's name leads to its clip, then to a free source, which Start resets before
 * playing. Its volume is the caller's value times SoundValue and, in the world, a ratio for the
 * distance to the listener. The switches for sound and music are loaded at creation and saved at
 * each change. In modes with mutesOutsidePlay, changes of the mission's state also silence or
 * bring back world sounds, loops and music.
 */
#include "game/core/AudioManager.h"

#include <algorithm>

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/scene/Template.h"
#include "engine/storage/Preferences.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameManager.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/MissionStateChanged.h"

namespace {

// The volume of a sound in the world, for each band of distance from the listener. The last band has no end.
constexpr float kBandMetres = 10;
constexpr float kVolumeOfBand[] = {1, 0.9f, 0.8f, 0.7f, 0.6f, 0.5f, 0.4f, 0.3f, 0.2f, 0.1f};

constexpr float kMusicInRuns = 0.5f;  // below the shots that the player must hear
constexpr float kDullingMetres = 90;  // after which half of the highs are left
constexpr float kFadeOutSpeed = 2;    // volume a second
constexpr float kLeastPitch = 0.96f;
constexpr float kMostPitch = 1.04f;

using Clips = std::vector<std::shared_ptr<AudioClip>>;

std::shared_ptr<AudioClip> ClipOf(const Clips& clips, auto name) {
  const auto index = static_cast<size_t>(name);
  // The index is unsigned, so a negative name becomes huge and gives null like one past the end.
  return index < clips.size() ? clips[index] : nullptr;
}

std::shared_ptr<AudioClip> ClipToPlay(const Clips& clips, auto name) {
  std::shared_ptr<AudioClip> clip = ClipOf(clips, name);
  if (!clip) DebugUtil::LogError("{0} null!!!", name);
  return clip;
}

AudioSource* Start(AudioSource& source, std::shared_ptr<AudioClip> clip, bool loop, float volume) {
  source.clip = std::move(clip);
  source.loop = loop;
  source.volume = volume;
  // A pooled source still has the pitch and highs of its last sound. Vary and the dulling by
  // distance therefore have to come after Start, or they would be undone here.
  source.pitch = 1;
  source.highs = 1;
  source.Play();
  return &source;
}

float SoundValue() { return GameManager::Instance().SoundValue(); }

}  // namespace

template <class Act>
void AudioManager::ForEachPooled(Act act) {
  // The references are used unchecked: the pools hold sources that FreeSource has made as children
  // of this object.
  for (const Ref<AudioSource>& source : Audio2DList) act(*source);
  for (const Ref<AudioSource>& source : Audio3DList) act(*source);
}

void AudioManager::OnCreate() {
  // As a child it outlives the scenes.
  if (const SceneObject* ears = CloneTemplate("Prefabs/Listener", &Object())) listener = ears->Find<AudioListener>();
  menuMusic.source = &Object().AddChild("MusicSourceUI").Add<AudioSource>();
  missionMusic.source = &Object().AddChild("MusicSourceGame").Add<AudioSource>();
  menuMusic.source->yields = missionMusic.source->yields = true;
  // Without a saved choice the default of 1 turns sound on, and music likewise.
  sound = Prefs().GetInt(ConstsHelper::LocalRecorderKey::Sound_Key, 1) == 1;
  music = Prefs().GetInt(ConstsHelper::LocalRecorderKey::Music_Key, 1) == 1;
  EngineNotifications::MissionStateChanged.Add(this, &AudioManager::OnMissionStateChanged);
}

void AudioManager::OnFrame() {
  const float seconds = Time().Delta();
  menuMusic.Advance(seconds, musicMinVolume, musicMaxVolume);
  missionMusic.Advance(seconds, musicMinVolume, musicMaxVolume);
  soundFades.Advance(seconds);
}

void AudioManager::SetSound(bool on) {
  sound = on;
  Prefs().SetInt(ConstsHelper::LocalRecorderKey::Sound_Key, on ? 1 : 0);
  Prefs().Flush();
  // Muted, not stopped, so that loops run on unheard and are back when sound is turned on again.
  ForEachPooled([on](AudioSource& source) { source.mute = !on; });
}

void AudioManager::SetMusic(bool on) {
  music = on;
  Prefs().SetInt(ConstsHelper::LocalRecorderKey::Music_Key, on ? 1 : 0);
  Prefs().Flush();
  on ? UnPauseMusic() : PauseMusic();
}

void AudioManager::PlaySound(UISound uiSound, bool loop, float volume) {
  PlaySound2D(ClipToPlay(uiSounds, uiSound), loop, volume);
}

void AudioManager::PlaySound(GameSound gameSound, bool loop, float volume) {
  Vary(PlaySound2D(ClipToPlay(gameSounds, gameSound), loop, volume));
}

void AudioManager::PlaySound3D(GameSound gameSound, Vec3 pos, bool loop, float volume) {
  Vary(PlaySound3D(ClipToPlay(gameSounds, gameSound), pos, loop, volume));
}

AudioSource* AudioManager::PlaySound2D(const std::shared_ptr<AudioClip>& clip, bool loop, float volume) {
  // Null tells the caller that nothing plays, whether sound is off or the clip is absent; Vary
  // accepts it.
  if (!sound || !clip) return nullptr;
  return Start(FreeSource(Audio2DList), clip, loop, volume * SoundValue());
}

AudioSource* AudioManager::PlaySound3D(const std::shared_ptr<AudioClip>& clip, Vec3 pos, bool loop, float volume) {
  if (!sound || !clip) return nullptr;
  AudioSource& source = FreeSource(Audio3DList);
  // FreeSource makes sources for both pools alike, so this is set here. UnPauseSounds reads it to
  // know which loops depend on distance.
  source.spatial = true;
  source.Object().SetPosition(pos);
  Start(source, clip, loop, GetVolumeRatio(pos) * volume * SoundValue());
  // At 30 m this gives 90 / 120 = 0.75 of the highs, at 90 m half.
  if (listener) source.highs = kDullingMetres / (kDullingMetres + Distance(listener->Object().Position(), pos));
  return &source;
}

void AudioManager::PlayShot3D(const std::shared_ptr<AudioClip>& clip, Vec3 pos, float volume, float leastVolume) {
  AudioSource* const source = PlaySound3D(clip, pos, /*loop=*/false, volume);
  // The floor is for distant shots: at 200 m with volume 1, leastVolume 0.3 and SoundValue 0.5,
  // the volume 0.05 rises to 0.15. A volume of 0 is left alone, so that a shot silenced by
  // isMute_3D stays silent.
  if (source && source->volume > 0) source->volume = std::max(source->volume, leastVolume * SoundValue());
  Vary(source);
}

void AudioManager::Vary(AudioSource* source) {
  // Single sounds get a slightly different pitch each time, so that repeated shots don't sound
  // identical. Loops keep theirs.
  if (source && !source->loop) source->pitch = dice.Range(kLeastPitch, kMostPitch);
}

void AudioManager::PlayGunReloadAudio(int index) { PlayGunSound(gunElementList, index); }

void AudioManager::PlayGunShootAudio(int index) { PlayGunSound(gunShootList, index); }

void AudioManager::PlayGunSound(const std::vector<MusicElement>& list, int index) {
  // The index comes from the caller, so both ends are checked before the list is read.
  if (index < 0 || index >= std::ssize(list)) return DebugUtil::LogError("There is no gun sound {0}.", index);
  Vary(PlaySound2D(list[index].audioClip, /*loop=*/false, list[index].maxVolume));
}

void AudioManager::FadeOutSound(UISound uiSound) {
  for (const Ref<AudioSource>& source : Audio2DList) {
    // An idle source keeps its last clip, so the clip alone would not show that the sound is still
    // running.
    if (source->IsPlaying() && source->clip == ClipOf(uiSounds, uiSound)) RegisterSoundFadeOut(*source, kFadeOutSpeed);
  }
}

void AudioManager::StopSound(GameSound gameSound) {
  ForEachPooled([clip = GetGameClip(gameSound)](AudioSource& source) {
    if (source.clip == clip) source.Stop();
  });
}

void AudioManager::StopSounds() {
  ForEachPooled([](AudioSource& source) {
    // Only loops have to be ended; the other sounds run out by themselves.
    if (source.loop) source.Stop();
  });
}

void AudioManager::PauseSounds() {
  ForEachPooled([](AudioSource& source) {
    // The loop plays on at volume 0. Were it stopped, FreeSource would take its source for another
    // sound, and UnPauseSounds could not bring it back.
    if (source.loop) source.volume = 0;
  });
}

void AudioManager::UnPauseSounds() {
  ForEachPooled([this](AudioSource& source) {
    // The distance is measured afresh, since the listener may have moved while the loops were
    // silent.
    if (source.loop) source.volume = SoundValue() * (source.spatial ? GetVolumeRatio(source.Object().Position()) : 1);
  });
}

void AudioManager::StopAllSound() {
  ForEachPooled([](AudioSource& source) { source.Stop(); });
}

bool AudioManager::CheckClipPlaying(UISound uiSound) const {
  return std::ranges::any_of(Audio2DList, [clip = ClipOf(uiSounds, uiSound)](const Ref<AudioSource>& source) {
    return source->IsPlaying() && source->clip == clip;
  });
}

std::shared_ptr<AudioClip> AudioManager::GetGameClip(GameSound gameSound) const {
  return ClipOf(gameSounds, gameSound);
}

float AudioManager::GetVolumeRatio(Vec3 sourcePos) const {
  // Nothing clears the flag when the mode that has set it is left.
  if (isMute_3D && CurrentMode().rules.mutesOutsidePlay) return 0;
  // With no listener there is no distance to measure, so the sound gets its full volume.
  if (!listener) return 1;
  // At 34 m the quotient is 3.4, which gives band 3 and volume 0.7. At 250 m the index 25 is
  // clamped to 9, the last band, with 0.1.
  const int band = ToInt(Distance(listener->Object().Position(), sourcePos) / kBandMetres);
  return kVolumeOfBand[std::clamp<int>(band, 0, std::ssize(kVolumeOfBand) - 1)];
}

// Plays on a source that the caller supplies. One from outside the pools is not reached by
// SetSound, StopSounds or StopAllSound, so its owner has to stop it. `volume` is used as given,
// without SoundValue. With sound off nothing starts and callBack is not run.
void AudioManager::PlaySound(AudioSource& source, GameSound gameSound, bool loop, float volume, bool fadeIn,
                             float fadeInSpeed, Callback callBack) {
  if (!sound) return;
  Start(source, ClipToPlay(gameSounds, gameSound), loop, volume);
  if (fadeIn) RegisterSoundFadeIn(source, volume, fadeInSpeed, std::move(callBack));
}

void AudioManager::StopSound(AudioSource& source, bool fadeOut, float fadeOutSpeed, Callback callBack) {
  // A stop without a fade is immediate and does not run callBack.
  if (!fadeOut) return source.Stop();
  RegisterSoundFadeOut(source, fadeOutSpeed, std::move(callBack));
}

void AudioManager::RegisterSoundFadeIn(AudioSource& source, float maxVolume, float fadeInSpeed, Callback callback) {
  soundFades.FadeIn(source, maxVolume, fadeInSpeed, std::move(callback));
}

void AudioManager::RegisterSoundFadeOut(AudioSource& source, float fadeOutSpeed, Callback callback) {
  soundFades.FadeOut(source, fadeOutSpeed, std::move(callback));
}

AudioSource& AudioManager::FreeSource(Pool& pool) {
  for (const Ref<AudioSource>& source : pool) {
    // Whatever has finished playing is free, so the pool grows only to the largest number of
    // sounds heard at once.
    if (!source->IsPlaying()) return *source;
  }
  const size_t number = pool.size() + 1;
  // Two digits up to 99: the seventh is AudioSource_07, the twelfth AudioSource_12.
  const std::string name = Format("AudioSource_{0}{1}", number / 10, number % 10);
  return *pool.emplace_back(&Object().AddChild(name).Add<AudioSource>());
}

// An agent run is played to the menus' music, which its loading has faded out.
void AudioManager::OnMissionStateChanged(MissionState, MissionState newState) {
  if (!CurrentMode().rules.mutesOutsidePlay) return;
  // Set before the sounds are touched below, because UnPauseSounds reads it through
  // GetVolumeRatio. Briefing sets it too but passes the next test, so there music and flat loops
  // return while world loops stay at volume 0.
  isMute_3D = newState != MissionState::Sniping && newState != MissionState::Pass;
  if (isMute_3D && newState != MissionState::Briefing) {
    PauseMusic();
    PauseSounds();
    return;
  }
  // Music that is already on continues through the change of state instead of starting over.
  if (!menuMusic.IsOn()) {
    StopMusic();
    PlayMusicFade({.audioClip = uiMusic.audioClip, .maxVolume = kMusicInRuns});
  }
  // Asked here so that a player who has turned music off doesn't get it back with the next state.
  if (music) UnPauseMusic();
  UnPauseSounds();
}
