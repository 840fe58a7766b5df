/*
 * Plays are tracked here by id and clock, with no word back from the device. The start of a frame
 * moves each one's time on and stops those that have run out; the end of it drops what was stopped
 * meanwhile, covers duplicates and builds the full list of voices for the device. An entry lives
 * as long as its source still has the same play id, so stopping a source needs no call to here.
 */
#include "engine/audio/AudioMixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr float kEndingSeconds = 0.25f;
constexpr std::size_t kUsualEndings = 16;
constexpr float kLowestPitch = 0.05f;
constexpr float kHighestPitch = 4;
constexpr float kYieldedVolume = 0.5f;
constexpr float kYieldedSeconds = 0.6f;
constexpr float kReturnSeconds = 0.9f;

float PitchOf(const AudioSource& source) { return Clamp(source.pitch, kLowestPitch, kHighestPitch); }

}  // namespace

AudioMixer::AudioMixer() { endings.reserve(kUsualEndings); }

AudioMixer::~AudioMixer() = default;

void AudioMixer::SetDevice(std::unique_ptr<AudioDevice> opened) { device = std::move(opened); }

void AudioMixer::Advance() {
  const float elapsed = Time().RealDelta();
  secondsSinceWay += elapsed;
  for (Ending& ending : endings) ending.secondsLeft -= elapsed;
  std::erase_if(endings, [](const Ending& ending) { return ending.secondsLeft <= 0; });

  ForgetStopped();
  for (const Playing& each : playing) {
    AudioSource& source = *each.source;
    if (source.paused) continue;
    source.seconds += elapsed * PitchOf(source);
    if (source.seconds < source.playing->seconds) continue;
    if (source.loop) {
      // Keeps the overshoot: 2.1 s into a clip of 2 s goes on at 0.1.
      source.seconds = std::fmod(source.seconds, source.playing->seconds);
    } else {
      // The voice is made before Stop, which drops the clip it must carry.
      if (!each.isCovered) endings.push_back({VoiceOf(source), kEndingSeconds});
      source.Stop();
    }
  }
}

void AudioMixer::Submit() {
  ForgetStopped();
  CoverTwins();
  voices.clear();
  for (const Playing& each : playing) {
    if (!each.isCovered) voices.push_back(VoiceOf(*each.source));
  }
  for (const Ending& ending : endings) voices.push_back(ending.voice);
  // Voices stay listed at gain 0, since the device would end those left out.
  if (muted) {
    for (Voice& voice : voices) voice.gain = 0;
  }
  if (device) device->Submit(voices);
}

void AudioMixer::Suspend() {
  for (Voice& voice : voices) voice.paused = true;
  if (device) device->Submit(voices);
}

uint64_t AudioMixer::Begin(AudioSource& source) {
  playing.push_back({&source, ++lastId});
  return lastId;
}

void AudioMixer::ForgetStopped() {
  // A stopped source gives 0 and a restarted one a newer id; the ids given out begin at 1.
  std::erase_if(playing, [](const Playing& each) { return !each.source || each.source->PlayId() != each.id; });
}

// A blast that blows up a car is one blast. The same recording twice at once would be far too loud and sound as if it
// came through a pipe, so the loudest stands for all that begin in a frame.
void AudioMixer::CoverTwins() {
  const auto isNew = [this](const Playing& each) { return each.id > lastHeard && !each.source->loop; };
  const auto loudness = [](const Playing& each) { return each.source->mute ? 0 : each.source->volume; };
  for (Playing& one : playing) {
    if (!isNew(one)) continue;
    one.isCovered = std::ranges::any_of(playing, [&](const Playing& other) {
      if (!isNew(other) || other.source->playing != one.source->playing) return false;
      // Of equals the earliest is heard: with ids 7 and 8 both at volume 1, (1, 8) > (1, 7) covers
      // 8, while (1, 7) > (1, 8) fails for 7.
      return std::pair(loudness(other), one.id) > std::pair(loudness(one), other.id);
    });
  }
  // From here on these are no longer new, so a covered one stays covered until it ends.
  lastHeard = lastId;
}

Voice AudioMixer::VoiceOf(const AudioSource& source) const {
  Vec3 direction;
  if (source.spatial && !listeners.empty()) {
    const SceneObject& ears = listeners.back()->Object();
    direction = Normalize(Inverse(ears.Rotation()) * (source.Object().Position() - ears.Position()));
  }
  // Half volume for 0.6 s, then back over 0.9 s: at 1.05 s it is halfway, which gives 0.75.
  const float returned = source.yields ? SmoothStep((secondsSinceWay - kYieldedSeconds) / kReturnSeconds) : 1;
  return {.id = source.playId,
          .clip = source.playing,
          .begin = source.begin,
          .gain = source.mute ? 0 : Clamp01(source.volume) * Lerp(kYieldedVolume, 1, returned),
          .pitch = PitchOf(source),
          .highs = source.highs,
          .direction = direction,
          .loop = source.loop,
          .paused = source.paused};
}
