/*
 * Strips the URL scheme and schedules the read, so the caller holds the request before it
 * finishes.
 */
#include "engine/storage/FileRequest.h"

#include "engine/base/Scheduler.h"
#include "engine/storage/FileStore.h"

std::shared_ptr<const FileRequest> ReadFileAsync(std::string place) {
  constexpr std::string_view kFileScheme = "file://";
  if (place.starts_with(kFileScheme)) place.erase(0, kFileScheme.size());

  const auto request = std::make_shared<FileRequest>();
  Schedule().After(Files(), Wait::NextFrame(), [request, path = std::move(place)] {
    std::optional<std::string> content = path.starts_with('/') ? ReadWholeFile(path) : Files().Read(path);
    if (content) request->content = std::move(*content);
    request->Finish(content.has_value());
  });
  return request;
}
