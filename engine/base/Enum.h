#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Defines an enum class whose members can be turned into their names and back. Values, where given, are decimal
// literals. Inside a class use NAMED_MEMBER_ENUM.
//   NAMED_ENUM(MissionState, None, CG, Briefing, Paused = 5);
#define NAMED_ENUM(Name, ...)                                                           \
  enum class Name { __VA_ARGS__ };                                                      \
  [[maybe_unused]] constexpr std::string_view EnumSource(Name) { return #__VA_ARGS__; } \
  static_assert(true)

#define NAMED_MEMBER_ENUM(Name, ...)                                                           \
  enum class Name { __VA_ARGS__ };                                                             \
  [[maybe_unused]] friend constexpr std::string_view EnumSource(Name) { return #__VA_ARGS__; } \
  static_assert(true)

template <class E>
concept NamedEnum = requires(E value) {
  EnumSource(value);
};

// The members of a named enum, in the order of their definition.
class EnumTable {
 public:
  struct Member {
    std::string_view name;
    int value;
  };

  explicit EnumTable(std::string_view source);

  template <NamedEnum E>
  static const EnumTable& Of() {
    static const EnumTable table(EnumSource(E{}));
    return table;
  }

  const std::vector<Member>& Members() const { return members; }
  std::string_view NameOf(int value) const;
  std::optional<int> ValueOf(std::string_view name) const;

 private:
  std::vector<Member> members;
};

// Empty for a value that is no member.
template <NamedEnum E>
std::string_view NameOf(E value) {
  return EnumTable::Of<E>().NameOf(static_cast<int>(value));
}

// By the exact name.
template <NamedEnum E>
std::optional<E> EnumFromName(std::string_view name) {
  const std::optional<int> value = EnumTable::Of<E>().ValueOf(name);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

template <NamedEnum E>
std::vector<E> EnumValues() {
  std::vector<E> values;
  for (const EnumTable::Member& member : EnumTable::Of<E>().Members()) values.push_back(static_cast<E>(member.value));
  return values;
}

// The name, or the number of a value that has none.
template <NamedEnum E>
std::string ToText(E value) {
  const std::string_view name = NameOf(value);
  return name.empty() ? std::to_string(static_cast<int>(value)) : std::string(name);
}
