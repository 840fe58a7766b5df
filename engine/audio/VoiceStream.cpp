#include "engine/audio/VoiceStream.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <span>

#include "engine/audio/AudioClip.h"

namespace {

constexpr float kRadius = 1;               // as far as all voices are away
constexpr size_t kSamplesInBuffer = 8192;  // a tenth of a second in stereo

int StateOf(ALuint source, ALenum property) {
  ALint value = 0;
  alGetSourcei(source, property, &value);
  return value;
}

}  // namespace

VoiceStream::VoiceStream(const Voice& voice) : clip(voice.clip), decoder(clip->oggBytes) {
  if (!decoder.IsOpen()) return;
  alGenSources(1, &source);
  if (source == 0) return;
  if (voice.begin > 0) decoder.Seek(voice.begin);

  alGenBuffers(kBufferCount, buffers.data());
  idleBuffers.assign(buffers.begin(), buffers.end());
  alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
  alGenFilters(1, &air);
  alFilteri(air, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
}

VoiceStream::~VoiceStream() {
  if (source == 0) return;
  alDeleteSources(1, &source);
  alDeleteBuffers(kBufferCount, buffers.data());
  alDeleteFilters(1, &air);
}

void VoiceStream::Follow(const Voice& voice) {
  if (source == 0) return;
  alSourcef(source, AL_GAIN, voice.gain);
  alSourcef(source, AL_PITCH, voice.pitch);
  alFilterf(air, AL_LOWPASS_GAINHF, voice.highs);
  alSourcei(source, AL_DIRECT_FILTER, static_cast<ALint>(air));
  // What comes from one side is still heard a little in the other ear. Without a direction it fills both evenly anyway.
  alSourcef(source, AL_SOURCE_RADIUS, voice.direction == Vec3() ? 0 : kRadius);
  alSource3f(source, AL_POSITION, voice.direction.x, voice.direction.y, -voice.direction.z);  // its z points back

  // Asked before the refill: starting a source that has run dry since would repeat what is still in its queue.
  const bool isPlaying = StateOf(source, AL_SOURCE_STATE) == AL_PLAYING;
  Refill(voice.loop);
  if (voice.paused && isPlaying) alSourcePause(source);
  if (!voice.paused && !isPlaying && idleBuffers.size() < kBufferCount) alSourcePlay(source);
}

void VoiceStream::Refill(bool loop) {
  for (int played = StateOf(source, AL_BUFFERS_PROCESSED); played > 0; --played) {
    alSourceUnqueueBuffers(source, 1, &idleBuffers.emplace_back());
  }
  while (!idleBuffers.empty() && Enqueue(idleBuffers.back(), loop)) idleBuffers.pop_back();
}

bool VoiceStream::Enqueue(unsigned buffer, bool loop) {
  std::array<int16_t, kSamplesInBuffer> samples;
  size_t count = decoder.Read(samples);
  if (loop && count < samples.size()) {
    decoder.Seek(0);
    count += decoder.Read(std::span(samples).subspan(count));
  }
  if (count == 0) return false;

  const ALenum format = decoder.Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16;
  alBufferData(buffer, format, samples.data(), static_cast<ALsizei>(count * sizeof(int16_t)), decoder.SampleRate());
  alSourceQueueBuffers(source, 1, &buffer);
  return true;
}
