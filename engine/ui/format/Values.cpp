/*
 * Reads the values of attributes: distances, sizes, sides, gaps, numbers, colors and eases. Names
 * and plain spaces go to the current style through Ui(), so the stage must be there before any of
 * them is read. A value made of several words is good only if each word is, and a bad one gives
 * none, which leaves the report to the caller.
 */
#include "engine/ui/format/Values.h"

#include "engine/ui/stage/Stage.h"
#include "engine/ui/style/Style.h"

namespace ui {
namespace {

std::optional<Dimension> ReadUnitsOrShare(std::string_view text) {
  if (text.ends_with('%')) {
    // "25%" is stored as the share 0.25.
    const std::optional<float> percent = TryParse<float>(text.substr(0, text.size() - 1));
    return percent ? std::optional(Dimension::Share(*percent / 100)) : std::nullopt;
  }
  const std::optional<float> units = ReadSpace(text);
  return units ? std::optional(Dimension::Units(*units)) : std::nullopt;
}

}  // namespace

std::optional<std::array<std::string_view, 4>> ClockwiseSides(std::string_view text) {
  std::vector<std::string_view> words = Words(text);
  if (words.empty() || words.size() > 4) return std::nullopt;
  // Doubled first, because the loop below looks two words back. "4 8" grows to 4 8 4 8 and "1 2 3"
  // to 1 2 3 2.
  if (words.size() == 1) words.push_back(words.front());
  while (words.size() < 4) words.push_back(words[words.size() - 2]);
  return std::array{words[0], words[1], words[2], words[3]};
}

std::optional<float> ReadSpace(std::string_view text) { return Ui().GetStyle().FindSpace(text); }

std::optional<Dimension> ReadDistance(std::string_view text) {
  // "none" is a valid value that unsets the distance, unlike the empty optional of a text that
  // can't be read.
  return text == "none" ? Dimension() : ReadUnitsOrShare(text);
}

std::optional<Dimension> ReadSize(std::string_view text) {
  constexpr std::string_view kWeighted = "fill:";
  if (text == "auto") return Dimension();
  if (text == "fill") return Dimension::Fill();
  if (!text.starts_with(kWeighted)) return ReadUnitsOrShare(text);
  // Weights must be above zero, since Line divides the free room by their sum.
  const float weight = ParseFloat(text.substr(kWeighted.size()));
  return weight > 0 ? std::optional(Dimension::Fill(weight)) : std::nullopt;
}

std::optional<PerAxis<Sides>> ReadSides(std::string_view text) {
  const auto words = ClockwiseSides(text);
  if (!words) return std::nullopt;
  const auto [top, right, bottom, left] =
      std::array{ReadSpace((*words)[0]), ReadSpace((*words)[1]), ReadSpace((*words)[2]), ReadSpace((*words)[3])};
  if (!top || !right || !bottom || !left) return std::nullopt;
  // The words come clockwise from the top, while the result is grouped by axis.
  return PerAxis<Sides>{{*left, *right}, {*top, *bottom}};
}

std::optional<PerAxis<float>> ReadGap(std::string_view text) {
  const std::vector<std::string_view> words = Words(text);
  if (words.empty() || words.size() > 2) return std::nullopt;
  // With a single word, front and back are the same one, so it serves both axes.
  const std::optional<float> across = ReadSpace(words.front());
  const std::optional<float> down = ReadSpace(words.back());
  return across && down ? std::optional(PerAxis<float>{*across, *down}) : std::nullopt;
}

std::optional<std::vector<float>> ReadNumbers(std::string_view text) {
  std::vector<float> numbers;
  for (const std::string_view word : Words(text)) {
    // The slot is added before it is parsed, but one bad word drops the whole list.
    if (!FromText(word, numbers.emplace_back())) return std::nullopt;
  }
  return numbers.empty() ? std::nullopt : std::optional(numbers);
}

std::optional<Color> ReadColor(std::string_view text) { return Ui().GetStyle().FindColor(text); }

std::optional<Ease> ReadEase(std::string_view text) {
  if (text == "linear") return Ease::Linear;
  const std::vector<std::string> parts = Split(text, '_');
  if (parts.size() != 2 || parts[0].empty()) return std::nullopt;
  const std::string curve = ToUpper(parts[0].substr(0, 1)) + parts[0].substr(1);
  // "quad_out" becomes "outQuad" and "sine_io" becomes "inOutSine"; ReadEnum then raises the first
  // letter to match the member's name.
  return ReadEnum<Ease>((parts[1] == "io" ? "inOut" : parts[1]) + curve);
}

}  // namespace ui
