#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"
#include "engine/storage/Json.h"

// Getters over a JSON map. Unlike `Json`'s own they convert between flags, numbers and texts, and throw a
// `std::runtime_error` for what doesn't convert.
namespace GameUtil {

// For bool, int, std::uint32_t, std::int64_t, float, double and std::string. Null is 0, false or empty; halves round to
// the even integer. An unsigned number takes the low 32 bits of any integer.
template <class T>
T Convert(const Json& value);

// "Int64", "String", "Dictionary" ...
std::string_view TypeNameOf(const Json& value);

// Empty only when the key is missing.
template <class T>
std::optional<T> GetNullable(const Json& map, std::string_view key) {
  const Json* const value = map.Find(key);
  return value ? std::optional(Convert<T>(*value)) : std::nullopt;
}

template <class T>
T GetOrDefault(const Json& map, std::string_view key, T fallback) {
  return GetNullable<T>(map, key).value_or(std::move(fallback));
}

// ---- These convert nothing. T is what a `Json` holds: bool, std::int64_t, double, std::string, Json::List, Json::Map.

// Empty for null. The key must be there, with a T.
template <class T>
std::optional<T> GetOrThrow(const Json& map, std::string_view key);

// Some senders write an empty map as an empty list, or the other way round: both of these forgive that.
// The first is empty for anything but a map. The second is empty for a missing key and for null, and throws for
// anything but a list of T and nulls.
std::optional<Json::Map> GetDictionary(const Json& map, std::string_view key);
template <class T = Json::Map>
std::optional<std::vector<std::optional<T>>> GetList(const Json& map, std::string_view key);

// An integer, or a text that reads as one.
std::int64_t GetOrParseLongOrThrow(const Json& map, std::string_view key);

// ---- For an `OrderedMap`

template <class Map, class Key, class Value>
auto Fetch(const Map& map, const Key& key, Value fallback) {
  return map.ValueOr(key, std::move(fallback));
}

template <class Map, class Key>
auto GetValue(const Map& map, const Key& key) {
  return map.ValueOr(key, {});
}

}  // namespace GameUtil
