/*
 * Reads an optional file into a JSON object and turns each failure into a null value, so callers
 * can look up keys without checking first.
 */
#include "game/sdk/local/InstalledJson.h"

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"

namespace {

constexpr size_t kLargestFile = 1 << 20;

}  // namespace

Json ReadInstalledJson(const std::string& path) {
  const std::optional<std::string> text = Files().Read(path);
  if (!text) {
    Log::WriteOnce(LogLevel::Info, Format("There is no {0}; it counts as empty", path));
    return {};
  }
  // The size is tested before parsing; a file of exactly 1,048,576 bytes still passes.
  const std::optional<Json> json = text->size() <= kLargestFile ? Json::Parse(*text) : std::nullopt;
  if (!json || !json->IsMap()) {
    Log::WriteOnce(LogLevel::Warning, Format("{0} is no JSON object of at most 1 MB; it counts as empty", path));
    return {};
  }
  return *json;
}
