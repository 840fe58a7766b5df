/*
 * Keeps a list of fades, at most one for each source, and moves them on in Advance; finished
 * entries are emptied and used again.
 */
#include "game/core/SoundFades.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"

void SoundFades::FadeIn(AudioSource& source, float volume, float speed, Callback done) {
  source.volume = 0;
  Start({&source, true, volume, speed, std::move(done)});
}

void SoundFades::FadeOut(AudioSource& source, float speed, Callback done) {
  Start({&source, false, 0, speed, std::move(done)});
}

void SoundFades::Start(Fade fade) {
  // A new fade replaces the one its source has, whose callback is then never called.
  auto place = std::ranges::find(fades, fade.source, &Fade::source);
  if (place == fades.end()) place = std::ranges::find_if(fades, [](const Fade& other) { return !other.source; });
  if (place == fades.end()) return fades.push_back(std::move(fade));
  *place = std::move(fade);
}

void SoundFades::Advance(float seconds) {
  // By index: a callback may start further fades.
  for (size_t index = 0; index < fades.size(); ++index) {
    Fade& fade = fades[index];
    if (!fade.source) continue;
    float& volume = fade.source->volume;
    const float step = fade.speed * seconds;
    volume = fade.rising ? std::min(volume + step, fade.target) : std::max(volume - step, fade.target);
    // On arrival min and max return the target itself, so the exact comparison works.
    if (volume != fade.target) continue;

    // The entry is emptied first: the callback may start a fade, which can take this place or move
    // the list's storage and leave the reference dangling.
    const Fade ended = std::exchange(fade, {});
    if (!ended.rising) ended.source->Stop();
    if (ended.done) ended.done();
  }
}
