#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

// All text is UTF-8. Nothing here depends on the device's language: the decimal sign is always ".".

// ---- Cutting and joining

std::string_view Trim(std::string_view text);
// Keeps empty parts; an empty text gives one empty part.
std::vector<std::string> Split(std::string_view text, char separator);
std::vector<std::string_view> SplitViews(std::string_view text, char separator);
// What stands between blanks; never an empty part.
std::vector<std::string_view> Words(std::string_view text);
// Without their line ends; a last line end starts no further line.
std::vector<std::string_view> Lines(std::string_view text);
std::string Join(std::span<const std::string> parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);
inline bool Contains(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }
// These two change the letters A to Z only.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

// ---- Characters

// Takes the first character off a text that is not empty. A bad byte reads as U+FFFD.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);
int CountCharacters(std::string_view text);
std::string_view FirstCharacters(std::string_view text, int count);
// With U+FFFD in place of every bad byte.
std::string ToValidUtf8(std::string_view bytes);

// ---- Values
// A type with a `FromText` and a `ToText` is a plain value: data may set it, and Format prints it. `FromText` says
// whether the whole text, blanks around it aside, was a value, and leaves `value` alone otherwise.

bool FromText(std::string_view text, bool& value);  // "true", "True", "false", "False"
bool FromText(std::string_view text, int& value);
bool FromText(std::string_view text, std::uint32_t& value);
bool FromText(std::string_view text, std::int64_t& value);
bool FromText(std::string_view text, float& value);  // finite numbers only
bool FromText(std::string_view text, double& value);
bool FromText(std::string_view text, std::string& value);
// Exactly as many numbers as there are places, separated by blanks.
bool FromText(std::string_view text, std::initializer_list<float*> places);

template <std::same_as<bool> Bool>  // a template, so that pointers don't pass for bools
std::string ToText(Bool value) {
  return value ? "True" : "False";
}
std::string ToText(int value);
std::string ToText(std::uint32_t value);
std::string ToText(std::int64_t value);
std::string ToText(float value);  // the shortest form that reads back: 152, 2.5, 0.2
std::string ToText(double value);
inline std::string ToText(std::string_view value) { return std::string(value); }

template <class T>
std::optional<T> TryParse(std::string_view text) {
  T value{};
  return FromText(text, value) ? std::optional(value) : std::nullopt;
}
// 0 when bad.
inline int ParseInt(std::string_view text) { return TryParse<int>(text).value_or(0); }
inline float ParseFloat(std::string_view text) { return TryParse<float>(text).value_or(0); }
inline bool ParseBool(std::string_view text) { return text == "True"; }

// ---- Formatting

class FormatArgument {
 public:
  template <class T>
  FormatArgument(const T& argument) {
    if constexpr (std::same_as<T, char>) {
      value = std::string(1, argument);
    } else if constexpr (std::integral<T> && !std::same_as<T, bool>) {
      value = static_cast<std::int64_t>(argument);
    } else if constexpr (std::floating_point<T>) {
      value = argument;
    } else if constexpr (std::convertible_to<const T&, std::string_view>) {
      value = std::string_view(argument);
    } else if constexpr (requires { ToText(argument); }) {
      value = ToText(argument);
    } else {
      static_assert(std::is_enum_v<T>, "this type has no ToText");
      value = static_cast<std::int64_t>(argument);
    }
  }

  std::string Print(std::string_view style) const;

 private:
  std::variant<std::int64_t, float, double, std::string_view, std::string> value;
};

std::string FormatList(std::string_view pattern, std::span<const FormatArgument> arguments);

// Fills "{0}", "{1}" ... A number may carry a style: "{0:D2}" and "{0:00}" at least two digits, "{0:f1}" and "{0:0.0}"
// one decimal, "{0:0.##}" at most two. Halves round away from zero. "{{" and "}}" are braces. A bad place, or one
// without an argument, stays as it is written: patterns come from translators.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  const std::initializer_list<FormatArgument> list{FormatArgument(arguments)...};
  return FormatList(pattern, std::span(list.begin(), list.size()));
}
