/*
 * Starts a clip under a fresh id from the mixer, which from then on moves its time.
 */
#include "engine/audio/AudioSource.h"

#include <cmath>

#include "engine/audio/AudioMixer.h"

void AudioSource::OnEnable() {
  if (playOnEnable) Play();
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::Play(double from) {
  Stop();
  if (!clip || !IsRunning()) return;
  playing = clip;
  // Wraps the start: 7 s into a clip of 3 s begins at 1.
  seconds = begin = std::fmod(from, clip->seconds);
  playId = Audio().Begin(*this);
}

void AudioSource::Stop() {
  playing.reset();
  seconds = 0;
  paused = false;
}

void AudioSource::Pause() { paused = true; }

void AudioSource::Resume() { paused = false; }
