#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/audio/Voice.h"
#include "engine/base/Service.h"

class AudioDevice;
class AudioListener;
class AudioSource;

// Keeps the time of all that plays, by the engine's real clock, and tells the device once a frame what is to be heard.
// The game therefore behaves the same with a sound card and without one.
class AudioMixer : public Service<AudioMixer> {
 public:
  AudioMixer();
  ~AudioMixer() override;

  void SetDevice(std::unique_ptr<AudioDevice> opened);  // none at first

  // Silences everything, which goes on playing unheard: while a video shows.
  bool muted = false;

  // Lets a great sound stand out: what yields, like music, is softer until the first second of it has been heard.
  void MakeWay() { secondsSinceWay = 0; }

  const std::vector<Voice>& Voices() const { return voices; }  // as of the last update

  // The engine's: `Advance` when a frame begins, `Submit` after its late hooks.
  void Advance();
  void Submit();
  // Pauses all that is heard until the next `Submit`: in the background no frames run, but the device does.
  void Suspend();

 private:
  friend class AudioListener;
  friend class AudioSource;

  struct Playing {
    Ref<AudioSource> source;
    uint64_t id = 0;
    bool isCovered = false;
  };

  // The device starts a little late, so it is left a little longer with a clip that has run out.
  struct Ending {
    Voice voice;
    float secondsLeft = 0;
  };

  uint64_t Begin(AudioSource& source);
  void ForgetStopped();
  void CoverTwins();
  Voice VoiceOf(const AudioSource& source) const;

  std::vector<Playing> playing;
  std::vector<Ending> endings;
  std::vector<const AudioListener*> listeners;
  std::vector<Voice> voices;
  uint64_t lastId = 0;
  uint64_t lastHeard = 0;
  float secondsSinceWay = kInfinity;
  std::unique_ptr<AudioDevice> device;
};

inline AudioMixer& Audio() { return AudioMixer::Current(); }
