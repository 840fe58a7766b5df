/*
 * Counts the captured lines that contain a text, and empties the list of lines.
 */
#include "engine/base/LogCapture.h"

#include <algorithm>

int LogCapture::Count(std::string_view part) const {
  return static_cast<int>(std::ranges::count_if(lines, [&](const std::string& line) { return Contains(line, part); }));
}

void LogCapture::Clear() { lines.clear(); }
