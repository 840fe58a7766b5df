#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Describe.h"

// One bundle as the manifest lists it. The fields are named as the manifest's members.
struct BundleInfo {
  std::string Name;          // also the name of its asset pack, and in lower case of its file
  std::int64_t Size = 0;     // bytes
  bool Included = false;     // shipped inside the application
  bool Preload = false;      // loaded at launch and kept for good
  bool PreDownload = false;  // fetched ahead of need by the start screen, and not loaded when it arrives
  bool IsScene = false;      // its `Assets` are scenes
  std::vector<std::string> Assets;

  DESCRIBE(BundleInfo, (), Name, Size, Included, Preload, PreDownload, IsScene, Assets)
};
