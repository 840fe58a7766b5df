#include "engine/audio/AudioDevice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <chrono>

#include "engine/audio/VoiceStream.h"

namespace {

constexpr auto kLongestRest = std::chrono::milliseconds(50);
constexpr size_t kRecordedAtOnce = 2048;  // samples: well below what a stream has ready

}  // namespace

std::unique_ptr<AudioDevice> AudioDevice::OpenSoundCard() {
  auto opened = Open(alcOpenDevice(nullptr), nullptr);
  if (opened) opened->feeder = std::thread(&AudioDevice::FeedUntilClosed, opened.get());
  return opened;
}

std::unique_ptr<AudioDevice> AudioDevice::OpenRecorder() {
  const int attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                            ALC_STEREO_SOFT,
                            ALC_FORMAT_TYPE_SOFT,
                            ALC_FLOAT_SOFT,
                            ALC_FREQUENCY,
                            kRecorderSampleRate,
                            0};
  return Open(alcLoopbackOpenDeviceSOFT(nullptr), attributes);
}

std::unique_ptr<AudioDevice> AudioDevice::Open(ALCdevice* device, const int* attributes) {
  if (!device) return nullptr;
  ALCcontext* context = alcCreateContext(device, attributes);
  if (!context) {
    alcCloseDevice(device);
    return nullptr;
  }
  return std::unique_ptr<AudioDevice>(new AudioDevice(device, context));
}

AudioDevice::AudioDevice(ALCdevice* device, ALCcontext* context) : device(device), context(context) {
  alcMakeContextCurrent(context);
  alDistanceModel(AL_NONE);
}

AudioDevice::~AudioDevice() {
  {
    const std::scoped_lock lock(mutex);
    isClosing = true;
  }
  news.notify_one();
  if (feeder.joinable()) feeder.join();
  streams.clear();
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(context);
  alcCloseDevice(device);
}

void AudioDevice::Submit(const std::vector<Voice>& voices) {
  {
    const std::scoped_lock lock(mutex);
    submitted = voices;
    hasNews = true;
  }
  news.notify_one();
}

void AudioDevice::Record(std::span<float> samples) {
  while (!samples.empty()) {
    const size_t count = std::min(samples.size(), kRecordedAtOnce);
    Feed();
    alcRenderSamplesSOFT(device, samples.data(), static_cast<ALCsizei>(count / 2));
    samples = samples.subspan(count);
  }
}

void AudioDevice::FeedUntilClosed() {
  std::unique_lock lock(mutex);
  while (!isClosing) {
    lock.unlock();
    Feed();
    lock.lock();
    news.wait_for(lock, kLongestRest, [this] { return hasNews || isClosing; });
  }
}

void AudioDevice::Feed() {
  {
    const std::scoped_lock lock(mutex);
    wanted = submitted;
    hasNews = false;
  }
  std::erase_if(streams, [this](const auto& entry) {
    return std::ranges::find(wanted, entry.first, &Voice::id) == wanted.end();
  });
  for (const Voice& voice : wanted) {
    auto& stream = streams[voice.id];
    if (!stream) stream = std::make_unique<VoiceStream>(voice);
    stream->Follow(voice);
  }
}
