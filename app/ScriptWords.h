#pragma once

#include <span>
#include <stdexcept>
#include <string_view>

#include "engine/base/Text.h"

// What the commands of a script share: reading their words, and failing.

template <class... Arguments>
[[noreturn]] void Fail(std::string_view reason, const Arguments&... arguments) {
  throw std::runtime_error(Format(reason, arguments...));
}

inline float Number(std::string_view word) {
  const std::optional<float> number = TryParse<float>(word);
  if (!number) Fail("'{0}' is no number", word);
  return *number;
}

// The words with the blanks between them, as the line has them.
inline std::string_view TextOf(std::span<const std::string_view> words) {
  return words.empty() ? std::string_view() : std::string_view(words.front().begin(), words.back().end());
}
