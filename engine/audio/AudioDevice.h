#pragma once

#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <span>
#include <thread>
#include <vector>

#include "engine/audio/Voice.h"

struct ALCcontext_struct;
struct ALCdevice_struct;
class VoiceStream;

// Makes a list of voices heard. A sound card is fed by a thread of its own, so that decoding never costs a frame and
// music goes on while a scene loads. One device at a time.
class AudioDevice {
 public:
  static constexpr int kRecorderSampleRate = 44100;

  static std::unique_ptr<AudioDevice> OpenSoundCard();  // none when the machine has none
  static std::unique_ptr<AudioDevice> OpenRecorder();   // mixes only when `Record` asks
  ~AudioDevice();

  // All that is to be heard from now on: voices that are no longer listed stop.
  void Submit(const std::vector<Voice>& voices);

  // Of a recorder: the next stretch of sound, left and right interleaved.
  void Record(std::span<float> samples);

 private:
  static std::unique_ptr<AudioDevice> Open(ALCdevice_struct* device, const int* attributes);
  AudioDevice(ALCdevice_struct* device, ALCcontext_struct* context);

  void FeedUntilClosed();
  void Feed();

  ALCdevice_struct* const device;
  ALCcontext_struct* const context;

  std::mutex mutex;  // guards the next three
  std::vector<Voice> submitted;
  bool hasNews = false;
  bool isClosing = false;
  std::condition_variable news;

  // The feeder's own.
  std::vector<Voice> wanted;
  std::map<uint64_t, std::unique_ptr<VoiceStream>> streams;
  std::thread feeder;
};
