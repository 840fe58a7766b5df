#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <unordered_set>

#include "engine/base/Service.h"
#include "engine/base/Text.h"

enum class LogLevel { Info, Warning, Error };

// The plain log, always written. With arguments a line is a pattern for Format; without, it is written as it stands.
class Log : public Service<Log> {
 public:
  template <class... Arguments>
  static void Info(std::string_view line, const Arguments&... arguments) {
    Write(LogLevel::Info, Compose(line, arguments...));
  }
  template <class... Arguments>
  static void Warning(std::string_view line, const Arguments&... arguments) {
    Write(LogLevel::Warning, Compose(line, arguments...));
  }
  template <class... Arguments>
  static void Error(std::string_view line, const Arguments&... arguments) {
    Write(LogLevel::Error, Compose(line, arguments...));
  }
  // For missing content, which may be asked for in every frame: each distinct line is written once in a game.
  template <class... Arguments>
  static void ErrorOnce(std::string_view line, const Arguments&... arguments) {
    WriteOnce(LogLevel::Error, Compose(line, arguments...));
  }

  static void Write(LogLevel level, const std::string& line);
  static void WriteOnce(LogLevel level, const std::string& line);

 private:
  template <class... Arguments>
  static std::string Compose(std::string_view line, const Arguments&... arguments) {
    return sizeof...(arguments) == 0 ? std::string(line) : Format(line, arguments...);
  }

  std::unordered_set<std::string> written;
};

// How the engine calls into game code: a failure is logged, and the caller goes on. Says whether the call went through.
template <class Call>
bool Guarded(std::string_view what, Call&& call) {
  try {
    call();
    return true;
  } catch (const std::exception& error) {
    Log::Error("{0} failed: {1}", what, error.what());
    return false;
  }
}
