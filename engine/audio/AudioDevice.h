#pragma once

#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <span>
#include <thread>
#include <vector>

#include "engine/audio/MasterBus.h"
#include "engine/audio/Voice.h"

struct ALCcontext_struct;
struct ALCdevice_struct;
class VoiceStream;

// Makes a list of voices heard. For a sound card, threads of their own decode and mix, so that sound never costs a
// frame and music goes on while a scene loads. A recorder gives the very same sound. One device at a time.
class AudioDevice {
 public:
  static constexpr int kSampleRate = 44100;

  static std::unique_ptr<AudioDevice> OpenSoundCard();  // none when the machine has none
  static std::unique_ptr<AudioDevice> OpenRecorder();   // mixes only when `Record` asks
  ~AudioDevice();

  // All that is to be heard from now on: voices that are no longer listed stop.
  void Submit(const std::vector<Voice>& voices);

  // Of a recorder: the next stretch of sound, left and right interleaved.
  void Record(std::span<float> samples);

 private:
  AudioDevice(ALCdevice_struct* mixer, ALCcontext_struct* context);

  void Mix(std::span<float> samples);
  void FeedUntilClosed();
  void Feed();

  ALCdevice_struct* const mixer;
  ALCcontext_struct* const context;
  MasterBus master;
  unsigned card = 0;  // of SDL's; 0 for a recorder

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
