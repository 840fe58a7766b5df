/*
 * Acts as the pack service that the game calls by class and function name. `init` stores where
 * reports go, `getAssetsPath` answers at once, and `downloadAssets` starts a routine that reports
 * its progress by message. A pack that the settings hold back has no location until such a routine
 * has delivered it, which lasts for this run.
 */
#include "game/sdk/local/LocalPacks.h"

#include "engine/base/Scheduler.h"
#include "engine/base/Text.h"
#include "engine/scene/MessageQueue.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/Json.h"
#include "game/data/AppBundleUtils.h"
#include "game/sdk/local/LocalSettings.h"

namespace {

constexpr int kProgressSteps = 4;

}  // namespace

LocalPacks::LocalPacks(const LocalSettings& settings) : settings(settings) {
  PlatformClasses().Add(AppBundleUtils::kServiceClass, *this);
}

std::string LocalPacks::CallStatic(std::string_view function, const std::vector<std::string>& arguments) {
  if (function == "getAssetsPath") return LocationOf(arguments.at(0));
  // `init` has to come first, because the reports go to the receiver that it names.
  if (function == "downloadAssets") Schedule().Start(*this, Deliver(arguments.at(0)));
  if (function == "init") {
    receiverName = arguments.at(0);
    receiverFunction = arguments.at(1);
  }
  return {};
}

std::string LocalPacks::LocationOf(const std::string& pack) const {
  // A held pack counts as absent even though its file exists.
  if (settings.heldPacks.Contains(pack) && !delivered.contains(pack)) return {};
  const std::string path = kFolder + pack;
  const std::optional<std::string> file = Files().Read(path);
  // A pack is a whole file, so it starts at offset 0.
  return file ? Json(Json::Map{{"path", path}, {"offset", 0}, {"size", file->size()}}).Write() : std::string();
}

// Takes the name by value, since the routine outlives the caller's argument.
Routine LocalPacks::Deliver(std::string pack) {
  co_await Wait::EndOfFrame();
  if (!Files().Exists(kFolder + pack)) {
    Report(pack, AppBundleDownloadStatus::FAILED);
    co_return;
  }
  // A pack that isn't held takes 0 seconds and skips the progress reports.
  const float seconds = settings.heldPacks.ValueOr(pack, 0);
  // With 8 seconds it reports 0, 0.25, 0.5 and 0.75, and waits 2 seconds after each.
  for (int step = 0; step < kProgressSteps && seconds > 0; ++step) {
    Report(pack, AppBundleDownloadStatus::DOWNLOADING, ToText(static_cast<float>(step) / kProgressSteps));
    co_await Wait::RealSeconds(seconds / kProgressSteps);
  }
  // Marked before the report, so a receiver that asks for the location in response gets it.
  delivered.insert(pack);
  Report(pack, AppBundleDownloadStatus::COMPLETED);
}

void LocalPacks::Report(const std::string& pack, AppBundleDownloadStatus status, const std::string& text) const {
  const Json message = Json::Map{{"packName", pack}, {"code", static_cast<int>(status)}, {"msg", text}};
  Messages().Send(receiverName, receiverFunction, message.Write());
}
