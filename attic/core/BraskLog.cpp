/*
 * Stamps a line with the time and hands it to the engine's log, unless it is empty or logging is
 * closed.
 */
#include "attic/core/BraskLog.h"

#include "engine/base/DateTime.h"

void BraskLog::Write(LogLevel level, const std::string& items) {
  if (items.empty() || !Instance().isOpen) return;
  constexpr std::int64_t kPartsOfSecond = 10'000;
  const DateTime now = DateTime::Now();
  // Whole seconds drop out in the remainder: 0.25 s past one gives 2500.
  const std::int64_t parts = now.Ticks() / (TimeSpan::kTicksPerSecond / kPartsOfSecond) % kPartsOfSecond;
  ::Log::Write(level, Format("{0}[时间: {1}.{2:D4}]", items, now.ToString("mm:ss"), parts));
}
