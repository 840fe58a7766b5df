#pragma once

#include <span>
#include <stdexcept>
#include <string_view>

#include "engine/base/Text.h"

// What the commands of a script share: reading their words, and failing.

// The words of a line behind its command.
using Arguments = std::span<const std::string_view>;

template <class... Values>
[[noreturn]] void Fail(std::string_view reason, const Values&... values) {
  throw std::runtime_error(Format(reason, values...));
}

inline float Number(std::string_view word) {
  const std::optional<float> number = TryParse<float>(word);
  if (!number) Fail("'{0}' is no number", word);
  return *number;
}

// The words with the blanks between them, as the line has them.
inline std::string_view TextOf(Arguments words) {
  return words.empty() ? std::string_view() : std::string_view(words.front().begin(), words.back().end());
}

// A "*" of the pattern stands for any characters, or none.
inline bool Matches(std::string_view text, std::string_view pattern) {
  const std::size_t star = pattern.find('*');
  if (star == pattern.npos) return text == pattern;
  if (!text.starts_with(pattern.substr(0, star))) return false;
  for (std::size_t rest = star; rest <= text.size(); ++rest) {
    if (Matches(text.substr(rest), pattern.substr(star + 1))) return true;
  }
  return false;
}
