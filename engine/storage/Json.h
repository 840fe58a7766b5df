#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

// A JSON value. Maps keep the order of their members. Reading never fails: what is missing reads as null, and what
// is of another kind as the fallback.
//
//   Json reply = Json::Map{{"status", 1}, {"data", Json::List{"a", "b"}}};
//   int status = Json::Parse(text).value_or(Json())["status"].AsInt();
//
// Described records go to and from JSON with JsonRecord.h.
class Json {
 public:
  using List = std::vector<Json>;
  using Map = std::vector<std::pair<std::string, Json>>;

  Json() = default;  // null
  Json(bool flag) : value(flag) {}
  Json(std::integral auto number) : value(static_cast<int64_t>(number)) {}
  Json(double number) : value(number) {}
  Json(float number);  // by its shortest decimal form: 0.2f is written as 0.2
  Json(std::string text) : value(std::move(text)) {}
  Json(std::string_view text) : value(std::string(text)) {}
  Json(const char* text) : value(std::string(text)) {}
  Json(List items) : value(std::move(items)) {}
  Json(Map members) : value(std::move(members)) {}

  // None when the text is not JSON, or is nested deeper than any honest document.
  static std::optional<Json> Parse(std::string_view text);
  // Without blanks. Bytes that are not UTF-8 become U+FFFD, numbers that are not finite become null.
  std::string Write() const;

  bool IsNull() const { return std::holds_alternative<std::monostate>(value); }
  bool IsBool() const { return std::holds_alternative<bool>(value); }
  bool IsInteger() const { return std::holds_alternative<int64_t>(value); }  // written without a point
  bool IsDouble() const { return std::holds_alternative<double>(value); }
  bool IsNumber() const { return IsInteger() || IsDouble(); }
  bool IsText() const { return std::holds_alternative<std::string>(value); }
  bool IsList() const { return std::holds_alternative<List>(value); }
  bool IsMap() const { return std::holds_alternative<Map>(value); }

  bool AsBool(bool fallback = false) const;
  // Any number that fits; a fraction is cut off.
  int AsInt(int fallback = 0) const;
  int64_t AsInt64(int64_t fallback = 0) const;
  double AsDouble(double fallback = 0) const;
  float AsFloat(float fallback = 0) const { return static_cast<float>(AsDouble(fallback)); }
  // These are empty for a value of another kind.
  const std::string& AsText() const;
  const List& AsList() const;
  const Map& AsMap() const;

  // A member of a map. Find tells a missing one from one that is null.
  const Json* Find(std::string_view key) const;
  const Json& operator[](std::string_view key) const;
  // An item of a list.
  const Json& operator[](size_t index) const;

  // A value that is not yet a map, or a list, becomes an empty one first.
  void Set(std::string_view key, Json member);
  void Add(Json item);

  bool operator==(const Json& other) const;

 private:
  std::variant<std::monostate, bool, int64_t, double, std::string, List, Map> value;
};
