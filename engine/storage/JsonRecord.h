#pragma once

#include <string>
#include <string_view>

#include "engine/base/TypeOf.h"
#include "engine/storage/Json.h"

// Any described record as JSON: its described fields by their names and in their order, nested records and maps as
// objects, lists as arrays, enums as numbers, what is absent as null, and every other plain value as its text.
// Described const functions follow the fields; they are only written.
//
// Reading ignores members that have no field and leaves alone the fields that have no member. A null empties a text,
// a list, a map or an optional, and leaves anything else alone. It fails on a member that doesn't fit its field; the
// record may then be partly filled.

Json WriteJsonValue(const Type& type, const void* value);
bool ReadJsonValue(const Json& json, const Type& type, void* value);

template <IsDescribed T>
std::string ToJson(const T& record) {
  return WriteJsonValue(TypeOf<T>(), &record).Write();
}

template <IsDescribed T>
bool ReadJson(const Json& json, T& record) {
  return json.IsMap() && ReadJsonValue(json, TypeOf<T>(), &record);
}

template <IsDescribed T>
bool FromJson(std::string_view text, T& record) {
  const std::optional<Json> json = Json::Parse(text);
  return json && ReadJson(*json, record);
}
