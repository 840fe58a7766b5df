/*
 * Turns sequences into text and back, and steps an actor through them. `Advance` starts an
 * animation once the hold of the one before has run out, then asks `IndexAfter` for the next. A
 * used-up animation is marked in the sequence, not in the playback, so it stays used up when the
 * playback starts over.
 */
#include "game/npc/actions/AnimElement.h"

#include <optional>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/npc/AnimId.h"
#include "game/npc/IBehaviorAble.h"

namespace {

constexpr std::string_view kRandom = "random";
constexpr std::string_view kFor = "for";
constexpr std::string_view kOnce = "once";

bool ReadAnimation(const std::vector<std::string_view>& parts, AnimElement::AnimParam& animation) {
  animation.id = parts[0];
  animation.once = parts.size() == 3 && parts[2] == kOnce;
  // A third part is accepted only if it is `once`, and seconds must stand before it: "614:7:once"
  // is read, "614:once" isn't.
  if (!AnimId::IsOne(animation.id) || parts.size() > (animation.once ? 3 : 2)) return false;
  return parts.size() == 1 || FromText(parts[1], animation.duration);
}

}  // namespace

int AnimElement::IndexAfter(int index) const {
  const int count = static_cast<int>(animParams.size());
  if (mode == Mode::Random) return Random().Range(0, count);
  // The last step comes back to `index` itself, so a lone animation follows itself for as long as
  // it is able.
  for (int step = 1; step <= count; ++step) {
    const int candidate = (index + step) % count;
    if (animParams[candidate].Able) return candidate;
  }
  return -1;
}

bool FromText(std::string_view text, AnimElement& sequence) {
  // Filled apart from the caller's sequence, which stays untouched if any word can't be read.
  AnimElement read;
  std::optional<float> time;
  for (const std::string_view word : Words(text)) {
    const std::vector<std::string_view> parts = SplitViews(word, ':');
    if (word == kRandom) {
      read.mode = AnimElement::Mode::Random;
    } else if (parts.size() == 2 && parts[0] == kFor) {
      time = TryParse<float>(parts[1]);
      if (!time) return false;
    } else {
      if (!ReadAnimation(parts, read.animParams.emplace_back())) return false;
      read.time += read.animParams.back().duration;
    }
  }
  // "110:6 614:7" lasts 13 seconds; with "for:60" added, it lasts 60 and goes round.
  read.time = time.value_or(read.time);
  sequence = std::move(read);
  return true;
}

std::string ToText(const AnimElement& sequence) {
  std::vector<std::string> words;
  for (const AnimElement::AnimParam& animation : sequence.animParams) {
    std::string& word = words.emplace_back(animation.id);
    if (animation.duration < kInfinity) word += Format(":{0}", animation.duration);
    if (animation.once) word += Format(":{0}", kOnce);
  }
  if (sequence.time < kInfinity) words.push_back(Format("{0}:{1}", kFor, sequence.time));
  if (sequence.mode == AnimElement::Mode::Random) words.emplace_back(kRandom);
  return Join(words, " ");
}

bool AnimPlayback::Advance(AnimElement& sequence, IBehaviorAble& actor, float seconds) {
  elapsed += seconds;
  if (elapsed >= sequence.time || index < 0) {
    *this = AnimPlayback();
    return false;
  }
  if (hold > 0) {
    // The frame that uses up the hold starts nothing; the next animation begins a frame later.
    hold -= seconds;
  } else if (!sequence.animParams.empty()) {
    AnimElement::AnimParam& animation = sequence.animParams[index];
    // Must come before `IndexAfter`, which would otherwise be able to choose this one again.
    if (animation.once) animation.Able = false;
    actor.ChangeAnim(animation.id);
    hold = animation.duration;
    index = sequence.IndexAfter(index);
  }
  return true;
}
