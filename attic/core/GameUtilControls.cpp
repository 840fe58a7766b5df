/*
 * Guards simple setters against null, and writes text in over time. For that it first notes where
 * each visible letter ends, then tweens the number of letters written and builds the shown text
 * anew from that number at each step.
 */
#include "attic/core/GameUtilControls.h"

#include <vector>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/tween/Tweener.h"
#include "engine/ui/objects/Image.h"
#include "engine/ui/objects/Slider.h"
#include "engine/ui/objects/Text.h"

namespace {

std::string_view ScrambleLetters(ScrambleMode mode) {
  constexpr std::string_view kAll = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  switch (mode) {
    case ScrambleMode::All: return kAll;
    case ScrambleMode::Uppercase: return kAll.substr(0, 26);
    case ScrambleMode::Lowercase: return kAll.substr(26, 26);
    case ScrambleMode::Numerals: return kAll.substr(52);
    default: return {};
  }
}

// For each letter, the length of the text up to and with it.
std::vector<std::size_t> LetterEnds(std::string_view text, bool hasMarkup) {
  // With markup, "[b]Hi[/b]" gives 4 and 5: a tag adds no entry, but its length counts in the end
  // of the next letter. A bracket that is never closed counts as a letter.
  std::vector<std::size_t> ends;
  for (std::string_view rest = text; !rest.empty();) {
    if (const std::size_t close = rest.find(']'); hasMarkup && rest.front() == '[' && close != rest.npos) {
      rest.remove_prefix(close + 1);
    } else {
      TakeCharacter(rest);
      ends.push_back(text.size() - rest.size());
    }
  }
  return ends;
}

}  // namespace

void GameUtil::SetText(ui::Text* label, const std::string& text, float seconds, ScrambleMode scramble) {
  if (!label) return;
  // Ends an earlier writing of this label, which would otherwise go on and overwrite the new text.
  Tweens().KillAll(*label);
  label->SetText(seconds > 0 ? "" : text);
  if (seconds <= 0) return;

  const std::vector<std::size_t> ends = LetterEnds(text, label->Look().markup);
  const int count = static_cast<int>(ends.size());
  auto show = [=, noise = ScrambleLetters(scramble), chance = RandomGenerator()](int written) mutable {
    // The last step takes the whole text, since a cut after the last letter would lose a closing
    // tag.
    std::string shown = written == count ? text : text.substr(0, written > 0 ? ends[written - 1] : 0);
    for (int i = written; i < count && !noise.empty(); ++i) {
      // One random letter for each still to come, drawn anew at each step.
      shown += noise[chance.Range(0, static_cast<int>(noise.size()))];
    }
    label->SetText(shown);
  };
  Tweens().Value(*label, 0, count, seconds, show).SetEase(Ease::Linear).SetClock(TimeBase::Real);
}

void GameUtil::SetSliderValue(ui::Slider* slider, float value) {
  if (slider) slider->SetValue(value);
}

void GameUtil::SetImage(ui::Image* image, std::shared_ptr<Texture> sprite) {
  if (image) image->SetTexture(std::move(sprite));
}
