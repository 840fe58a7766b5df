#pragma once

#include <string_view>

#include "engine/base/Log.h"
#include "engine/base/Service.h"

// The game's switchable logger: `DebugUtil::Log("Loaded {0}", id)`. It starts on, in a released build off, and then
// follows the platform's parameters. While it is off, nothing is formatted. What must never go unseen belongs in `Log`.
namespace DebugUtil {

// While one exists the logger is on, whatever the platform says: tests and scripts must see every error.
class KeptOn : public Service<KeptOn> {};

bool IsDebugOn();
void SetDebugMode(bool isOn);

template <class... Args>
void Log(std::string_view format, const Args&... args) {
  if (IsDebugOn()) ::Log::Info(format, args...);
}

template <class... Args>
void LogWarning(std::string_view format, const Args&... args) {
  if (IsDebugOn()) ::Log::Warning(format, args...);
}

template <class... Args>
void LogError(std::string_view format, const Args&... args) {
  if (IsDebugOn()) ::Log::Error(format, args...);
}

}  // namespace DebugUtil
