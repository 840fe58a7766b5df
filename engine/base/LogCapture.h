#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Log.h"

// While one exists, the log's lines go to it instead of the terminal.
class LogCapture : public Service<LogCapture> {
 public:
  std::vector<std::string> lines;  // of every level
  std::vector<std::string> errors;

  int Count(std::string_view part) const;  // of the lines that contain it
  void Clear();                            // the lines; errors stay until somebody takes them
};
