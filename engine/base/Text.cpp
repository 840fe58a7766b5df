/*
 * Cuts, joins and converts UTF-8 text. The cutting functions work on views into the caller's text,
 * which must outlive them. Everything that counts or repairs characters goes through
 * TakeCharacter, which removes at least one byte per call, so those loops end on broken input too.
 * Numbers go through ReadNumber and PrintReal, which leave the locale out of it.
 */
#include "engine/base/Text.h"

#include <fast_float/fast_float.h>
#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <type_traits>

namespace {

constexpr std::string_view kBlanks = " \t\r\n";
constexpr char32_t kReplacement = 0xFFFD;

// Succeeds only if the number fills the whole trimmed text: "12px", an empty text and an int out
// of range all fail. `value` is written last, so a failure leaves it as it was.
template <class Number>
bool ReadNumber(std::string_view text, Number& value) {
  text = Trim(text);
  // from_chars takes no leading plus. "+5" loses it and reads as 5; "+-5" keeps it and so fails,
  // instead of passing as -5.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  Number read{};
  const char* const end = text.data() + text.size();
  const auto isWhole = [end](const auto& result) { return result.ec == std::errc() && result.ptr == end; };
  if constexpr (std::is_floating_point_v<Number>) {
    // Not every standard library reads them.
    if (!isWhole(fast_float::from_chars(text.data(), end, read)) || !std::isfinite(read)) return false;
  } else if (!isWhole(std::from_chars(text.data(), end, read))) {
    return false;
  }
  value = read;
  return true;
}

template <class Real>
std::string PrintReal(Real value) {
  std::array<char, 400> digits;  // the longest double without an exponent has 327 characters
  // Negative zero equals 0 too, and would otherwise print as "-0".
  const Real unsignedZero = value == 0 ? 0 : value;
  return {digits.data(), std::to_chars(digits.begin(), digits.end(), unsignedZero, std::chars_format::fixed).ptr};
}

std::string ShiftLetters(std::string_view text, char from, char to) {
  std::string shifted(text);
  for (char& letter : shifted) {
    // With 'A' to 'a', 'C' becomes 67 - 65 + 97 = 99, which is 'c'. The bytes of longer UTF-8
    // characters lie outside both ranges of letters and stay as they are.
    if (letter >= from && letter <= from + ('z' - 'a')) letter = static_cast<char>(letter - from + to);
  }
  return shifted;
}

}  // namespace

std::string_view Trim(std::string_view text) {
  const std::size_t first = text.find_first_not_of(kBlanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

// Gives one part more than there are separators, so the result is never empty: "a,,b" gives "a",
// "" and "b".
std::vector<std::string_view> SplitViews(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (std::size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1)) {
    parts.push_back(text.substr(0, end));
  }
  parts.push_back(text);
  return parts;
}

std::vector<std::string> Split(std::string_view text, char separator) {
  const std::vector<std::string_view> parts = SplitViews(text, separator);
  return {parts.begin(), parts.end()};
}

std::vector<std::string_view> Words(std::string_view text) {
  std::vector<std::string_view> words;
  // After Trim the text starts with a non-blank, so each word has at least one letter and the loop
  // moves on. For the last word find_first_of gives npos, and substr takes the rest.
  for (text = Trim(text); !text.empty(); text = Trim(text.substr(words.back().size()))) {
    words.push_back(text.substr(0, text.find_first_of(kBlanks)));
  }
  return words;
}

std::vector<std::string_view> Lines(std::string_view text) {
  std::vector<std::string_view> lines = SplitViews(text, '\n');
  // Drops just one empty part: "a\r\nb\n" gives "a" and "b", "a\n\n" gives "a" and "", and an
  // empty text gives no lines.
  if (lines.back().empty()) lines.pop_back();
  for (std::string_view& line : lines) {
    if (line.ends_with('\r')) line.remove_suffix(1);
  }
  return lines;
}

std::string Join(std::span<const std::string> parts, std::string_view separator) {
  std::string joined;
  for (const std::string& part : parts) {
    // Compares addresses, not contents, so that empty or equal parts get their separators too.
    if (&part != parts.data()) joined += separator;
    joined += part;
  }
  return joined;
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
  std::string replaced;
  // An empty `from` would be found at 0 for ever, so the text then comes back unchanged. What was
  // put in is not searched again: replacing "a" by "aa" in "aa" gives "aaaa" and ends.
  for (std::size_t at; !from.empty() && (at = text.find(from)) != std::string_view::npos;) {
    replaced.append(text.substr(0, at)).append(to);
    text.remove_prefix(at + from.size());
  }
  return replaced.append(text);
}

std::string ToLower(std::string_view text) { return ShiftLetters(text, 'A', 'a'); }

std::string ToUpper(std::string_view text) { return ShiftLetters(text, 'a', 'A'); }

char32_t TakeCharacter(std::string_view& text) {
  const auto lead = static_cast<unsigned char>(text.front());
  text.remove_prefix(1);
  if (lead < 0x80) return lead;
  // 0x80 to 0xBF only continue a character, 0xC0 and 0xC1 could only start needlessly long forms,
  // and leads above 0xF4 pass 0x10FFFF.
  if (lead < 0xC2 || lead > 0xF4) return kReplacement;

  const std::size_t following = lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : 3;
  // The mask keeps 5, 4 or 3 bits of the lead. For E2 82 AC it leaves 2, and the loop makes that
  // 0x82, then 0x20AC.
  char32_t character = lead & (0x3F >> following);
  for (std::size_t i = 0; i < following; ++i) {
    // Only the lead has been taken by now, so the byte that broke the sequence is read afresh: E2
    // 41 gives U+FFFD, then "A".
    if (i == text.size() || (text[i] & 0xC0) != 0x80) return kReplacement;
    character = character << 6 | (text[i] & 0x3F);
  }
  // The smallest character that needs this many following bytes. Longer forms than necessary are
  // refused: E0 80 80 decodes to 0, below 0x800.
  constexpr std::array<char32_t, 4> kSmallest = {0, 0x80, 0x800, 0x10000};
  const bool surrogate = character >= 0xD800 && character <= 0xDFFF;
  if (character < kSmallest[following] || character > 0x10FFFF || surrogate) return kReplacement;
  text.remove_prefix(following);
  return character;
}

// Expects no surrogate and nothing above 0x10FFFF. 0x20AC has two following bytes: the lead is E0
// | 2, then come 82 and AC, six bits each from the top.
void AppendCharacter(std::string& text, char32_t character) {
  constexpr std::array<char32_t, 4> kLeads = {0, 0xC0, 0xE0, 0xF0};
  int following = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  text += static_cast<char>(kLeads[following] | character >> 6 * following);
  while (following-- > 0) text += static_cast<char>(0x80 | (character >> 6 * following & 0x3F));
}

int CountCharacters(std::string_view text) {
  int count = 0;
  for (; !text.empty(); ++count) TakeCharacter(text);
  return count;
}

// Cuts between characters only. A count of 0 or less gives an empty view, and bad bytes within the
// part stay as they are.
std::string_view FirstCharacters(std::string_view text, int count) {
  std::string_view rest = text;
  for (; count > 0 && !rest.empty(); --count) TakeCharacter(rest);
  return text.substr(0, text.size() - rest.size());
}

std::string ToValidUtf8(std::string_view bytes) {
  std::string text;
  while (!bytes.empty()) AppendCharacter(text, TakeCharacter(bytes));
  return text;
}

bool FromText(std::string_view text, bool& value) {
  text = Trim(text);
  const bool isTrue = text == "true" || text == "True";
  if (!isTrue && text != "false" && text != "False") return false;
  value = isTrue;
  return true;
}

bool FromText(std::string_view text, int& value) { return ReadNumber(text, value); }
bool FromText(std::string_view text, std::uint32_t& value) { return ReadNumber(text, value); }
bool FromText(std::string_view text, std::int64_t& value) { return ReadNumber(text, value); }
bool FromText(std::string_view text, float& value) { return ReadNumber(text, value); }
bool FromText(std::string_view text, double& value) { return ReadNumber(text, value); }

// Takes the text as it is, with the blanks around it.
bool FromText(std::string_view text, std::string& value) {
  value = text;
  return true;
}

bool FromText(std::string_view text, std::initializer_list<float*> places) {
  const std::vector<std::string_view> words = Words(text);
  const auto isNumber = [](std::string_view word) { return TryParse<float>(word).has_value(); };
  // Every word is checked before the first place is written, so "1 2 x" changes none of the three.
  if (words.size() != places.size() || !std::ranges::all_of(words, isNumber)) return false;
  for (auto word = words.begin(); float* place : places) FromText(*word++, *place);
  return true;
}

std::string ToText(int value) { return std::to_string(value); }
std::string ToText(std::uint32_t value) { return std::to_string(value); }
std::string ToText(std::int64_t value) { return std::to_string(value); }
// Stays a float on the way to to_chars: widened to a double, 0.2 would print with many more
// digits.
std::string ToText(float value) { return PrintReal(value); }
std::string ToText(double value) { return PrintReal(value); }
