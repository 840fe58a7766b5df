/*
 * Turns each value into bracketed text, joins the pieces and passes the line to one writer with
 * its level. The overloads of `TextOf` pick the form by type and lead back to `TextOf` for what
 * they hold, so containers and optionals may nest.
 */
#pragma once

#include <array>
#include <cstddef>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/TSingleton.h"

// Logs any values in one line with the time: `BraskLog::Log("hit", 3)` gives " [hit]  [3] [时间: 07:15.2500]".
class BraskLog : public TSingleton<BraskLog> {
 public:
  bool isOpen = true;

  // The fold starts from an empty string, so a call without values makes an empty line, which
  // `Write` drops.
  static void Log(const auto&... values) { Write(LogLevel::Info, (std::string() + ... + Item(values))); }
  static void Print(const auto&... values) { Log(values...); }
  static void Error(const auto&... values) { Write(LogLevel::Error, (std::string() + ... + Item(values))); }

 private:
  static void Write(LogLevel level, const std::string& items);

  static std::string Item(const auto& value) { return " [" + TextOf(value) + "] "; }

  static std::string TextOf(const auto& value) { return Format("{0}", value); }
  static std::string TextOf(std::nullptr_t) { return "Null"; }
  template <class T>
  static std::string TextOf(const std::optional<T>& value) {
    return value ? TextOf(*value) : TextOf(nullptr);
  }
  template <class T, std::size_t kCount>
  static std::string TextOf(const std::array<T, kCount>& values) {
    return "Array:" + Items(values);
  }
  template <class T>
  static std::string TextOf(const std::vector<T>& values) {
    return "List:" + Items(values);
  }

  // Items keep their own brackets and spaces: a vector of 1 and 2 is logged as " [List: [1] , [2]
  // ] ".
  static std::string Items(const auto& values) {
    std::vector<std::string> items;
    for (const auto& value : values) items.push_back(Item(value));
    return Join(items, ",");
  }

  DESCRIBE(BraskLog, (Component), isOpen)
};
