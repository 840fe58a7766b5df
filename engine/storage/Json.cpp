#include "engine/storage/Json.h"

#include <fast_float/fast_float.h>
#include <array>
#include <charconv>
#include <nlohmann/json.hpp>

namespace {

using Document = nlohmann::ordered_json;

// Values are copied, compared and freed by recursion, so foreign text must not decide how deep it goes.
constexpr int kDeepestNesting = 64;

// One static empty value per type, so the returned reference stays valid when the variant holds
// something else.
template <class T, class Variant>
const T& HeldOrEmpty(const Variant& value) {
  static const T kEmpty;
  const T* held = std::get_if<T>(&value);
  return held ? *held : kEmpty;
}

const Json& Null() {
  static const Json kNull;
  return kNull;
}

Json FromDocument(const Document& document) {
  if (document.is_boolean()) return document.get<bool>();
  if (document.is_string()) return document.get<std::string>();
  if (document.is_number()) {
    // Whole numbers above the int64_t range, such as 9223372036854775808, become doubles and may
    // lose their last digits.
    const bool tooLarge = document.is_number_unsigned() && !std::in_range<int64_t>(document.get<uint64_t>());
    if (document.is_number_float() || tooLarge) return document.get<double>();
    return document.get<int64_t>();
  }
  if (document.is_array()) {
    Json::List items;
    items.reserve(document.size());
    for (const Document& item : document) items.push_back(FromDocument(item));
    return items;
  }
  if (document.is_object()) {
    Json::Map members;
    members.reserve(document.size());
    for (const auto& [key, member] : document.items()) members.emplace_back(key, FromDocument(member));
    return members;
  }
  return {};
}

Document ToDocument(const Json& json) {
  if (json.IsBool()) return json.AsBool();
  if (json.IsInteger()) return json.AsInt64();
  if (json.IsDouble()) return json.AsDouble();
  if (json.IsText()) return json.AsText();
  if (json.IsList()) {
    Document items = Document::array();
    for (const Json& item : json.AsList()) items.push_back(ToDocument(item));
    return items;
  }
  if (json.IsMap()) {
    Document members = Document::object();
    for (const auto& [key, member] : json.AsMap()) members[key] = ToDocument(member);
    return members;
  }
  return nullptr;
}

// Widening 0.2f directly gives 0.20000000298..., whereas its shortest digits, "0.2", read back as
// the double 0.2.
double WidenByDigits(float number) {
  std::array<char, 32> digits;
  const char* end = std::to_chars(digits.begin(), digits.end(), number).ptr;
  double wide = number;
  fast_float::from_chars(digits.data(), end, wide);
  return wide;
}

}  // namespace

Json::Json(float number) : value(WidenByDigits(number)) {}

std::optional<Json> Json::Parse(std::string_view text) {
  bool tooDeep = false;
  const auto keep = [&tooDeep](int depth, Document::parse_event_t, const Document&) {
    // Returning false merely drops the deep part and parses on, so the flag is needed to refuse
    // the whole text.
    tooDeep = tooDeep || depth > kDeepestNesting;
    return depth <= kDeepestNesting;
  };
  const Document document = Document::parse(text, keep, /*allow_exceptions=*/false);
  if (tooDeep || document.is_discarded()) return std::nullopt;
  return FromDocument(document);
}

std::string Json::Write() const {
  constexpr int kOneLine = -1;
  return ToDocument(*this).dump(kOneLine, ' ', /*ensure_ascii=*/false, Document::error_handler_t::replace);
}

bool Json::AsBool(bool fallback) const { return IsBool() ? std::get<bool>(value) : fallback; }

// 2.9 gives 2, while 3000000000 fits int64_t but not a 32-bit int and gives the fallback.
int Json::AsInt(int fallback) const {
  const int64_t number = AsInt64(fallback);
  return std::in_range<int>(number) ? static_cast<int>(number) : fallback;
}

int64_t Json::AsInt64(int64_t fallback) const {
  if (IsInteger()) return std::get<int64_t>(value);
  // Casting a double outside the range of int64_t is undefined, so the size is checked first. NaN
  // fails the comparison and gives the fallback too.
  constexpr double kLimit = 0x1p63;
  return IsDouble() && std::abs(AsDouble()) < kLimit ? static_cast<int64_t>(AsDouble()) : fallback;
}

double Json::AsDouble(double fallback) const {
  if (IsInteger()) return static_cast<double>(std::get<int64_t>(value));
  return IsDouble() ? std::get<double>(value) : fallback;
}

const std::string& Json::AsText() const { return HeldOrEmpty<std::string>(value); }
const Json::List& Json::AsList() const { return HeldOrEmpty<List>(value); }
const Json::Map& Json::AsMap() const { return HeldOrEmpty<Map>(value); }

// Searches from the front. The pointer leads into this value's own list of members, so adding a
// member may invalidate it.
const Json* Json::Find(std::string_view key) const {
  for (const auto& [name, member] : AsMap()) {
    if (name == key) return &member;
  }
  return nullptr;
}

const Json& Json::operator[](std::string_view key) const {
  const Json* member = Find(key);
  return member ? *member : Null();
}

const Json& Json::operator[](size_t index) const { return index < AsList().size() ? AsList()[index] : Null(); }

// An existing member keeps its place, a new one goes to the end. `member` is a copy of its own, so
// it may come from this same value.
void Json::Set(std::string_view key, Json member) {
  Map& members = IsMap() ? std::get<Map>(value) : value.emplace<Map>();
  const auto place = std::ranges::find(members, key, &Map::value_type::first);
  if (place != members.end()) {
    place->second = std::move(member);
  } else {
    members.emplace_back(key, std::move(member));
  }
}

void Json::Add(Json item) {
  // Anything but a list is discarded here, not kept as the first item.
  List& items = IsList() ? std::get<List>(value) : value.emplace<List>();
  items.push_back(std::move(item));
}

// Kinds are compared before contents, so the integer 1 differs from the double 1.0. Maps are equal
// only with their members in the same order.
bool Json::operator==(const Json& other) const { return value == other.value; }
