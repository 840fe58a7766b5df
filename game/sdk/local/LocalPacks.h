#pragma once

#include <set>
#include <string>

#include "engine/base/Routine.h"
#include "engine/storage/PlatformClassList.h"
#include "game/data/AppBundleDownloadStatus.h"

struct LocalSettings;

// The stand-in's asset-pack service. It serves a folder of the installation, in which each pack is one file.
class LocalPacks final : public PlatformClass {
 public:
  static constexpr const char* kFolder = "platform/packs/";

  // The settings must outlive it, and may change.
  explicit LocalPacks(const LocalSettings& settings);

  std::string CallStatic(std::string_view function, const std::vector<std::string>& arguments) override;

 private:
  std::string LocationOf(const std::string& pack) const;
  Routine Deliver(std::string pack);
  void Report(const std::string& pack, AppBundleDownloadStatus status, const std::string& text = {}) const;

  const LocalSettings& settings;
  std::string receiverName;
  std::string receiverFunction;
  std::set<std::string> delivered;
};
