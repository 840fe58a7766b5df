/*
 * Fills the places of a pattern such as "{0:F1}" with arguments. FormatList walks the pattern and
 * hands what stands between braces to Fill, which picks the argument by its index and lets it
 * Print itself. Print turns the value into text first; ReadStyle and ApplyStyle then work on the
 * digits of that text. A place that can't be filled is no error: it stays in the result as
 * written.
 */
#include <algorithm>

#include "engine/base/Text.h"

namespace {

struct NumberStyle {
  std::size_t wholeDigits = 1;
  std::size_t leastDecimals = 0;
  std::size_t mostDecimals = 0;
};

// Knows two forms. In a picture each 0 is a digit that must appear and each # a decimal that may:
// "0.0#" gives one to two decimals. A letter with a count is the other: D3 writes 7 as 007, F2
// writes it as 7.00. Nothing for any other style, and the number then stays as it is.
std::optional<NumberStyle> ReadStyle(std::string_view style) {
  constexpr std::size_t kMostDigits = 30;
  if (style.empty()) return std::nullopt;
  if (style.find_first_not_of("0#.") == std::string_view::npos) {
    const std::string_view whole = style.substr(0, style.find('.'));
    // Without a point, `whole` is the entire style, and the limit keeps substr from starting past
    // its end and throwing.
    const std::string_view decimals = style.substr(std::min(whole.size() + 1, style.size()));
    const auto zeros = [](std::string_view part) { return static_cast<std::size_t>(std::ranges::count(part, '0')); };
    return NumberStyle{std::max<std::size_t>(zeros(whole), 1), zeros(decimals), decimals.size()};
  }
  const std::optional<std::uint32_t> digits = TryParse<std::uint32_t>(style.substr(1));
  if (!digits || *digits > kMostDigits) return std::nullopt;
  if (style[0] == 'D' || style[0] == 'd') return NumberStyle{*digits, 0, 0};
  if (style[0] == 'F' || style[0] == 'f') return NumberStyle{1, *digits, *digits};
  return std::nullopt;
}

// Carries through the nines: 129 becomes 130, and 99 becomes 100, one digit longer.
void AddOne(std::string& digits) {
  auto digit = digits.rbegin();
  for (; digit != digits.rend() && *digit == '9'; ++digit) *digit = '0';
  if (digit == digits.rend()) {
    digits.insert(digits.begin(), '1');
  } else {
    ++*digit;
  }
}

// Rounds the number as it is written, not its binary value: 0.15 gives 0.2, as a player would work it out.
std::string ApplyStyle(std::string_view number, const NumberStyle& style) {
  // Exponents and words such as "inf" have no plain digits to round, so they pass unchanged.
  if (number.find_first_not_of("-.0123456789") != std::string_view::npos) return std::string(number);
  const bool negative = number.starts_with('-');
  if (negative) number.remove_prefix(1);

  const std::size_t point = std::min(number.find('.'), number.size());
  std::string digits = Replace(number, ".", "");
  // Keeps exactly one digit more than is shown, cut or padded with zeros; that digit alone decides
  // the rounding.
  digits.resize(point + style.mostDecimals + 1, '0');
  const bool roundsUp = digits.back() >= '5';
  digits.pop_back();
  if (roundsUp) AddOne(digits);

  // Counted from the end, because AddOne may have lengthened the number: 9.96 to one decimal goes
  // from 99 to 100, and so to 10.0.
  std::string whole = digits.substr(0, digits.size() - style.mostDecimals);
  std::string decimals = digits.substr(whole.size());
  while (decimals.size() > style.leastDecimals && decimals.back() == '0') decimals.pop_back();
  if (whole.size() < style.wholeDigits) whole.insert(0, style.wholeDigits - whole.size(), '0');

  // No minus for what was rounded to nothing: -0.04 to one decimal is 0.0.
  std::string text = negative && digits.find_first_not_of('0') != std::string::npos ? "-" : "";
  text += whole;
  if (!decimals.empty()) text.append(".").append(decimals);
  return text;
}

// `place` is what stands between the braces.
std::optional<std::string> Fill(std::string_view place, std::span<const FormatArgument> arguments) {
  const std::size_t colon = std::min(place.find(':'), place.size());
  const std::optional<std::uint32_t> index = TryParse<std::uint32_t>(place.substr(0, colon));
  if (!index || *index >= arguments.size()) return std::nullopt;
  return arguments[*index].Print(place.substr(std::min(colon + 1, place.size())));
}

}  // namespace

std::string FormatArgument::Print(std::string_view style) const {
  std::string text = std::visit([](const auto& held) { return ToText(held); }, value);
  const bool isText = std::holds_alternative<std::string_view>(value) || std::holds_alternative<std::string>(value);
  const std::optional<NumberStyle> numberStyle = isText ? std::nullopt : ReadStyle(style);
  return numberStyle ? ApplyStyle(text, *numberStyle) : text;
}

std::string FormatList(std::string_view pattern, std::span<const FormatArgument> arguments) {
  std::string text;
  while (!pattern.empty()) {
    std::size_t used = 1;
    std::optional<std::string> filled;
    if (pattern.starts_with("{{") || pattern.starts_with("}}")) {
      used = 2;
    } else if (const std::size_t close = pattern[0] == '{' ? pattern.find('}') : std::string_view::npos;
               close != std::string_view::npos) {
      filled = Fill(pattern.substr(1, close - 1), arguments);
      if (filled) used = close + 1;
    }
    // Either the filled text or one character of the pattern. A doubled brace thus gives a single
    // one, and filled text is never searched for places itself.
    text += filled ? std::string_view(*filled) : pattern.substr(0, 1);
    pattern.remove_prefix(used);
  }
  return text;
}
