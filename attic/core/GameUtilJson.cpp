/*
 * Reads typed values out of parsed JSON in two ways. `Convert` is lenient: it turns null, flags,
 * numbers and text into the type asked for where that works, and throws otherwise. The templated
 * getters are strict: through `HeldBy` they demand the exact kind of value, and they differ in how
 * they treat a null or wrong entry. Both ways share `TryConvert`, which reports failure as an
 * empty optional.
 */
#include "attic/core/GameUtilJson.h"

#include <cmath>
#include <limits>
#include <utility>

namespace {

// Marked as never returning, so functions that end in it need no return value there.
template <class... Arguments>
[[noreturn]] void RefuseJson(std::string_view pattern, const Arguments&... arguments) {
  throw std::runtime_error(Format(pattern, arguments...));
}

template <std::integral T>
std::optional<T> WholeNumberOf(const Json& number) {
  if (number.IsInteger()) {
    // An unsigned target takes any integer and keeps its low bits: -1 becomes 4294967295 in 32
    // bits.
    const bool fits = std::is_unsigned_v<T> || std::in_range<T>(number.AsInt64());
    return fits ? std::optional(static_cast<T>(number.AsInt64())) : std::nullopt;
  }
  // Halves go to the even neighbour in the default rounding mode: 2.5 gives 2, 3.5 gives 4.
  const double rounded = std::nearbyint(number.AsDouble());
  // One past the largest value: a power of two, which a double holds exactly, unlike the largest
  // 64-bit integer itself. A NaN fails both comparisons below and so doesn't fit.
  const double beyond = std::ldexp(1.0, std::numeric_limits<T>::digits);
  const bool fits = rounded >= static_cast<double>(std::numeric_limits<T>::min()) && rounded < beyond;
  return fits ? std::optional(static_cast<T>(rounded)) : std::nullopt;
}

template <class T>
std::optional<T> TryConvert(const Json& value) {
  // Null becomes the default: 0, false or empty text.
  if (value.IsNull()) return T();
  if (value.IsList() || value.IsMap()) return std::nullopt;
  if constexpr (std::same_as<T, std::string>) {
    if (value.IsText()) return value.AsText();
    return value.IsBool() ? ToText(value.AsBool()) : value.Write();
  } else {
    if (value.IsBool()) return static_cast<T>(value.AsBool());
    // Lowered first, so that the case of the letters doesn't matter.
    if (value.IsText()) return TryParse<T>(ToLower(value.AsText()));
    if constexpr (std::integral<T> && !std::same_as<T, bool>) {
      return WholeNumberOf<T>(value);
    } else {
      // For bool, a number other than 0 is true.
      return static_cast<T>(value.AsDouble());
    }
  }
}

// Wraps a default value to get its name, so the names in messages and checks stay in step with
// `TypeNameOf`.
template <class T>
std::string_view NameOfHeld() {
  return GameUtil::TypeNameOf(Json(T()));
}

template <class T>
std::optional<T> HeldBy(const Json& value) {
  // Numbers don't change kind here: an integer is refused where a double is asked for.
  if (GameUtil::TypeNameOf(value) != NameOfHeld<T>()) return std::nullopt;
  if constexpr (std::same_as<T, Json::Map>) {
    return value.AsMap();
  } else if constexpr (std::same_as<T, Json::List>) {
    return value.AsList();
  } else {
    return TryConvert<T>(value);
  }
}

}  // namespace

namespace GameUtil {

template <class T>
T Convert(const Json& value) {
  const std::optional<T> converted = TryConvert<T>(value);
  if (!converted) RefuseJson("The {0} {1} doesn't convert", TypeNameOf(value), value.Write());
  return *converted;
}

std::string_view TypeNameOf(const Json& value) {
  if (value.IsBool()) return "Boolean";
  if (value.IsInteger()) return "Int64";
  if (value.IsDouble()) return "Double";
  if (value.IsText()) return "String";
  if (value.IsList()) return "List";
  return value.IsMap() ? "Dictionary" : "Null";
}

template <class T>
std::optional<T> GetOrThrow(const Json& map, std::string_view key) {
  const Json* const value = map.Find(key);
  if (!value) RefuseJson("Expected argument {0} of type {1}", key, NameOfHeld<T>());
  std::optional<T> held = HeldBy<T>(*value);
  // A null entry gives an empty optional, while a missing key or a wrong kind throws.
  if (held || value->IsNull()) return held;
  RefuseJson("Expected argument {0} to have type {1} but had type {2}", key, NameOfHeld<T>(), TypeNameOf(*value));
}

std::optional<Json::Map> GetDictionary(const Json& map, std::string_view key) {
  const Json& value = map[key];
  // An empty list stands for an empty map. Other kinds give an empty optional here, without a
  // throw.
  return value == Json(Json::List()) ? Json::Map() : HeldBy<Json::Map>(value);
}

template <class T>
std::optional<std::vector<std::optional<T>>> GetList(const Json& map, std::string_view key) {
  const auto refuse = [key](const Json& found) {
    RefuseJson("GetList(\"{0}\") -- Type is actually: {1}", key, TypeNameOf(found));
  };
  const Json& value = map[key];
  if (value.IsNull()) return std::nullopt;
  // An empty map passes for an empty list.
  if (!value.IsList() && value != Json(Json::Map())) refuse(value);

  std::vector<std::optional<T>> items;
  for (const Json& item : value.AsList()) {
    // A null item stays as an empty optional, so the positions match the JSON, but an item of a
    // wrong kind throws.
    if (!items.emplace_back(HeldBy<T>(item)) && !item.IsNull()) refuse(item);
  }
  return items;
}

std::int64_t GetOrParseLongOrThrow(const Json& map, std::string_view key) {
  const Json* const value = map.Find(key);
  if (!value) RefuseJson("Expected argument {0} of type Int64 or string.", key);
  if (value->IsInteger()) return value->AsInt64();
  // A value held as a double is refused, even a whole one.
  if (!value->IsText()) {
    RefuseJson("Expected argument {0} to have type Int64 or string, but had type {1}", key, TypeNameOf(*value));
  }
  if (const auto number = TryParse<std::int64_t>(value->AsText())) return *number;
  RefuseJson(
      "Expected argument {0} to have type Int64 or a parsable string, but was neither. It was type: {1} with value: "
      "{2}",
      key, TypeNameOf(*value), value->AsText());
}

// The templates are defined in this source file, so other sources can link only with the types
// instantiated here.
template bool Convert(const Json&);
template int Convert(const Json&);
template std::uint32_t Convert(const Json&);
template std::int64_t Convert(const Json&);
template float Convert(const Json&);
template double Convert(const Json&);
template std::string Convert(const Json&);

#define FOR_HELD_TYPE(T)                                               \
  template std::optional<T> GetOrThrow(const Json&, std::string_view); \
  template std::optional<std::vector<std::optional<T>>> GetList(const Json&, std::string_view);
FOR_HELD_TYPE(bool)
FOR_HELD_TYPE(std::int64_t)
FOR_HELD_TYPE(double)
FOR_HELD_TYPE(std::string)
FOR_HELD_TYPE(Json::List)
FOR_HELD_TYPE(Json::Map)
#undef FOR_HELD_TYPE

}  // namespace GameUtil
