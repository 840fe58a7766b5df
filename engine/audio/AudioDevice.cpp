/*
 * Turns submitted voices into sound in two halves that run side by side for a sound card. A feeder
 * thread takes the latest list, keeps one stream per voice id and tops up its buffers; the card's
 * callback renders what is queued and passes it through the master bus. A recorder has neither
 * thread, so it feeds and mixes in turn on the caller's.
 */
#include "engine/audio/AudioDevice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <SDL.h>

#include <algorithm>
#include <chrono>

#include "engine/audio/VoiceStream.h"

namespace {

// Six buffers of 8192 samples hold about 0.56 s of stereo at 44100 Hz, or 0.14 s at pitch 4, so
// full streams outlast a rest.
constexpr auto kLongestRest = std::chrono::milliseconds(50);
constexpr size_t kRecordedAtOnce = 2048;  // samples: well below what a stream has ready
constexpr int kMomentsAtOnce = 512;       // 12 ms, so that a shot is heard as it is fired

}  // namespace

std::unique_ptr<AudioDevice> AudioDevice::OpenSoundCard() {
  auto opened = OpenRecorder();
  if (!opened || SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return nullptr;
  SDL_AudioSpec format{};
  format.freq = kSampleRate;
  format.format = AUDIO_F32SYS;
  format.channels = 2;
  format.samples = kMomentsAtOnce;
  format.userdata = opened.get();
  format.callback = [](void* self, Uint8* bytes, int size) {
    static_cast<AudioDevice*>(self)->Mix({reinterpret_cast<float*>(bytes), static_cast<size_t>(size) / sizeof(float)});
  };
  opened->card = SDL_OpenAudioDevice(nullptr, /*iscapture=*/0, &format, nullptr, /*allowed_changes=*/0);
  if (opened->card == 0) return nullptr;
  opened->feeder = std::thread(&AudioDevice::FeedUntilClosed, opened.get());
  SDL_PauseAudioDevice(opened->card, 0);
  return opened;
}

std::unique_ptr<AudioDevice> AudioDevice::OpenRecorder() {
  ALCdevice* const mixer = alcLoopbackOpenDeviceSOFT(nullptr);
  if (!mixer) return nullptr;
  const int attributes[] = {
      ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, kSampleRate, 0};
  ALCcontext* const context = alcCreateContext(mixer, attributes);
  if (!context) {
    alcCloseDevice(mixer);
    return nullptr;
  }
  return std::unique_ptr<AudioDevice>(new AudioDevice(mixer, context));
}

AudioDevice::AudioDevice(ALCdevice* mixer, ALCcontext* context) : mixer(mixer), context(context) {
  alcMakeContextCurrent(context);
  alDistanceModel(AL_NONE);
}

AudioDevice::~AudioDevice() {
  {
    // Set under the lock, so that the feeder can't check it and fall asleep in between, missing
    // the notice.
    const std::scoped_lock lock(mutex);
    isClosing = true;
  }
  news.notify_one();
  // The feeder goes before the streams it uses, the card before the mixer its callback renders
  // from, and the streams while the context is still there to delete them in.
  if (feeder.joinable()) feeder.join();
  if (card != 0) SDL_CloseAudioDevice(card);
  streams.clear();
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(context);
  alcCloseDevice(mixer);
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
    Mix(samples.first(count));
    samples = samples.subspan(count);
  }
}

void AudioDevice::Mix(std::span<float> samples) {
  alcRenderSamplesSOFT(mixer, samples.data(), static_cast<ALCsizei>(samples.size() / 2));
  master.Process(samples);
}

void AudioDevice::FeedUntilClosed() {
  std::unique_lock lock(mutex);
  while (!isClosing) {
    lock.unlock();
    Feed();
    lock.lock();
    // News that came during the feeding ends the wait at once.
    news.wait_for(lock, kLongestRest, [this] { return hasNews || isClosing; });
  }
}

void AudioDevice::Feed() {
  {
    const std::scoped_lock lock(mutex);
    // Copied so that decoding happens outside the lock and Submit waits for no more than a copy.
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
