#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/ResourceCache.h"

// What a bundle's file holds.
struct BundleContent {
  std::string name;
  std::map<std::string, std::string> resourcePaths;  // by the name of the asset: "Track_01" is "Racing/Track_01"
  std::map<std::string, std::string> files;          // by their paths among the packed files

  std::string Write() const;
  // Nothing when the bytes are no whole bundle. What follows the bundle's end is ignored.
  static std::optional<BundleContent> Read(std::string_view bytes);
};

// Packed files that are delivered apart from the game. While a bundle is open its files are among `Files()`, so its
// scenes can be loaded like any other. It never replaces a file that is there already; each file belongs to one bundle.
// Destroying it unloads it: assets that are still held, and objects made of them, stay.
class AssetBundle {
 public:
  struct OpenRequest : Request {
    std::unique_ptr<AssetBundle> bundle;  // for the caller to take; null when it could not be opened
  };

  // The path is that of `ReadFileAsync`, and the bundle starts `offset` bytes into the file.
  static std::shared_ptr<OpenRequest> OpenAsync(std::string path, std::int64_t offset);

  explicit AssetBundle(BundleContent content);
  AssetBundle(const AssetBundle&) = delete;
  AssetBundle& operator=(const AssetBundle&) = delete;
  ~AssetBundle();

  const std::string& Name() const { return name; }

  // Null when the bundle has no asset of that name and class.
  template <class T>
  std::shared_ptr<T> LoadAsset(const std::string& assetName) {
    const auto found = resourcePaths.find(assetName);
    if (found == resourcePaths.end()) return nullptr;
    std::shared_ptr<T> asset = Resources().TryLoad<T>(found->second);
    if (asset) releases[found->second] = [](const std::string& path) { Resources().Release<T>(path); };
    return asset;
  }

 private:
  std::string name;
  std::map<std::string, std::string> resourcePaths;
  std::vector<std::string> addedFiles;
  std::map<std::string, void (*)(const std::string& path)> releases;  // of what was loaded, by resource path
};
