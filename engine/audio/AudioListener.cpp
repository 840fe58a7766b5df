/*
 * Keeps the mixer's list of enabled listeners, the latest enabled last.
 */
#include "engine/audio/AudioListener.h"

#include "engine/audio/AudioMixer.h"

void AudioListener::OnEnable() { Audio().listeners.push_back(this); }

void AudioListener::OnDisable() { std::erase(Audio().listeners, this); }
