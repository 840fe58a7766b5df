#pragma once

#include <array>

#include "engine/base/Enum.h"

template <class E>
struct EnumWord {
  E value;
  std::string_view word;
};

// Gives members of a named enum the English words by which files spell them. It stands right after the enum.
//   ENUM_WORDS(FindPathMode, {路径点, "waypoints"}, {算法, "search"});
#define ENUM_WORDS(Name, ...)                            \
  [[maybe_unused]] constexpr auto EnumWords(Name) {      \
    using enum Name;                                     \
    return std::to_array<EnumWord<Name>>({__VA_ARGS__}); \
  }                                                      \
  static_assert(AreDistinct(EnumWords(Name{})), "a member or a word is given twice")

template <class E, std::size_t Count>
constexpr bool AreDistinct(const std::array<EnumWord<E>, Count>& words) {
  for (std::size_t i = 0; i < Count; ++i) {
    for (std::size_t earlier = 0; earlier < i; ++earlier) {
      if (words[i].value == words[earlier].value || words[i].word == words[earlier].word) return false;
    }
  }
  return true;
}

// An enum that gives none.
template <NamedEnum E>
constexpr std::array<EnumWord<E>, 0> EnumWords(E) {
  return {};
}

// How a file spells the value: its word, or else its name or number.
template <NamedEnum E>
std::string WordOf(E value) {
  for (const EnumWord<E>& entry : EnumWords(value)) {
    if (entry.value == value) return std::string(entry.word);
  }
  return ToText(value);
}

// By the exact word or name.
template <NamedEnum E>
std::optional<E> EnumFromWord(std::string_view word) {
  for (const EnumWord<E>& entry : EnumWords(E{})) {
    if (entry.word == word) return entry.value;
  }
  return EnumFromName<E>(word);
}
