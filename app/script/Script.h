#pragma once

#include <string>
#include <vector>

// A line of a script that does something.
struct ScriptStep {
  std::string place;  // "street.script:12"
  std::string text;   // without its comment
  int partner = 0;    // of a loop's first step its `end`, and the other way round
};

// The steps of that file, with those of the files that it includes in their places. Throws the reason, with file and
// line, when one can't be read or a loop isn't closed in the file that opens it.
std::vector<ScriptStep> ReadScript(const std::string& file);
