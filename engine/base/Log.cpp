/*
 * Sends lines to the LogCapture while one exists, otherwise to stderr with a mark for the level.
 */
#include "engine/base/Log.h"

#include <cstdio>

#include "engine/base/LogCapture.h"

void Log::Write(LogLevel level, const std::string& line) {
  if (LogCapture::Exists()) {
    LogCapture::Current().lines.push_back(line);
    if (level == LogLevel::Error) LogCapture::Current().errors.push_back(line);
    return;
  }
  const char* const mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
  std::fprintf(stderr, "%s%s\n", mark, line.c_str());
}

void Log::WriteOnce(LogLevel level, const std::string& line) {
  // Without a Log there is nowhere to remember lines, so repeats are written too. The level plays
  // no part in the comparison.
  if (!Exists() || Current().written.insert(line).second) Write(level, line);
}
