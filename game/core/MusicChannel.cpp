/*
 * Steps the volume of a looping source toward a ceiling or a floor, driven by repeated calls of
 * Advance. Flags hold the state of the fades between those calls.
 */
#include "game/core/MusicChannel.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/base/Clock.h"

bool MusicChannel::IsOn() const { return source->PlayId() != 0 && !fadingOut && !fadedOut; }

void MusicChannel::Play(const MusicElement& element, float fadeSpeed) {
  track = element;
  source->clip = track.audioClip;
  source->loop = true;
  source->volume = 0;
  source->Play(Time().RealTime());
  fadeInSpeed = fadeSpeed;
  fadingIn = true;
  // fadingOut stays as it is, so a fade-out under way resumes once the fade-in has reached the
  // ceiling.
  fadedOut = false;
}

void MusicChannel::FadeOut() {
  if (!source->IsPlaying()) return;
  fadingOut = true;
  fadingIn = false;
}

void MusicChannel::Stop() {
  source->Stop();
  fadingIn = fadingOut = false;
}

void MusicChannel::ApplyVolume(float setting) {
  if (!HasTrack() || fadedOut) return;
  source->volume = setting * track.maxVolume;
  fadingIn = false;  // it would lead back to the old setting
}

void MusicChannel::Advance(float seconds, float floor, float ceiling) {
  float& volume = source->volume;
  if (fadingIn) {
    volume = std::min(volume + fadeInSpeed * seconds, ceiling);
    fadingIn = volume < ceiling;
  } else if (fadingOut) {
    volume = std::max(volume - fadeOutSpeed * seconds, floor);
    fadingOut = volume > floor;
    // Set with the first step, not at the floor, so ApplyVolume leaves the track alone from then
    // on.
    fadedOut = true;
  }
}
