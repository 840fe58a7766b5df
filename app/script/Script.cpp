/*
 * Reads a script into one flat list of steps. Each line loses its comment, an `include` gives way
 * to the steps of its file, and both ends of a loop learn each other's index, by which the player
 * jumps.
 */
#include "app/script/Script.h"

#include <filesystem>

#include "app/script/Words.h"
#include "engine/storage/FileStore.h"

namespace {

constexpr int kDeepestInclude = 8;

// A comment starts the line, or stands behind a command as " # ...": texts may hold a "#1".
std::string_view WithoutComment(std::string_view line) {
  return Trim(line).starts_with('#') ? std::string_view() : Trim(line.substr(0, line.find(" # ")));
}

// `includedAt` is empty for the script itself.
void AppendSteps(const std::string& file, const std::string& includedAt, int depth, std::vector<ScriptStep>& steps) {
  const std::optional<std::string> content = ReadWholeFile(file);
  if (!content) Fail("{0}{1} can't be read", includedAt, file);
  // The script itself has depth 0, so eight levels of includes pass and the ninth fails. A circle
  // of includes ends here too.
  if (depth > kDeepestInclude) Fail("{0}{1} includes itself", includedAt, file);

  // Each file has its own, so an `end` can't close a loop of the including file. The indices count
  // in the shared list and hold across includes.
  std::vector<int> openLoops;
  int lineNumber = 0;
  for (const std::string_view line : Lines(*content)) {
    const std::string place = Format("{0}:{1}", file, ++lineNumber);
    const std::vector<std::string_view> words = Words(WithoutComment(line));
    if (words.empty()) continue;
    if (words[0] == "include" && words.size() == 2) {
      // Names are relative to the including file: "../b.script" in "tests/a.script" means
      // "b.script".
      const auto included = std::filesystem::path(file).replace_filename(words[1]).lexically_normal();
      AppendSteps(included, place + ": ", depth + 1, steps);
      continue;
    }

    const int index = static_cast<int>(steps.size());
    steps.push_back({place, std::string(TextOf(words))});
    if (words[0] == "repeat" || words[0] == "while") {
      openLoops.push_back(index);
    } else if (words[0] == "end") {
      if (openLoops.empty()) Fail("{0}: this `end` closes no loop", place);
      steps[index].partner = openLoops.back();
      steps[openLoops.back()].partner = index;
      openLoops.pop_back();
    }
  }
  if (!openLoops.empty()) Fail("{0}: this loop has no `end`", steps[openLoops.back()].place);
}

}  // namespace

std::vector<ScriptStep> ReadScript(const std::string& file) {
  std::vector<ScriptStep> steps;
  AppendSteps(file, "", 0, steps);
  return steps;
}
