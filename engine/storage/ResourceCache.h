#pragma once

#include <limits>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Request.h"
#include "engine/base/Scheduler.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"

// One of the files that content/resources.tsv gives for a resource.
struct ResourceFile {
  std::string path;  // for Files(): "art/weapons/pad.glb"
  std::string part;  // a node, clip or row of it: "gun"; empty for the whole
};

template <class T>
struct AssetRequest : Request {
  std::shared_ptr<T> asset;
};

// Loads assets by kind and path, and shares them. Paths have no extension, and their case doesn't matter. A class of
// assets finds and reads its own files, in `static std::shared_ptr<T> Load(const std::string& path)`, which gives null
// without a word when there is no such asset.
//
// An asset keeps all that it asked for while it was loaded. One that nobody holds stays for another two scenes, so that
// whoever returns to a place finds it loaded.
class ResourceCache : public Service<ResourceCache> {
 public:
  // Null, and one line in the log, when there is none.
  template <class T>
  std::shared_ptr<T> Load(std::string_view path) {
    std::shared_ptr<T> asset = TryLoad<T>(path);
    if (!asset) ReportMissing(typeid(T), path);
    return asset;
  }
  // For a caller to whom a missing asset is no mistake.
  template <class T>
  std::shared_ptr<T> TryLoad(std::string_view path) {
    const Loader loader = [](const std::string& wanted) -> std::shared_ptr<Asset> { return T::Load(wanted); };
    return std::static_pointer_cast<T>(Obtain(typeid(T), path, loader));
  }
  // Done in the next frame.
  template <class T>
  std::shared_ptr<AssetRequest<T>> LoadAsync(std::string path) {
    auto request = std::make_shared<AssetRequest<T>>();
    Schedule().After(*this, Wait::NextFrame(), [this, request, path] {
      request->asset = Load<T>(path);
      request->Finish(request->asset != nullptr);
    });
    return request;
  }
  // The asset then lives only as long as others hold it.
  template <class T>
  void Release(std::string_view path) {
    Forget(typeid(T), path);
  }

  // For whoever points at it without holding it. It stays as long as the asset that is being loaded, and outside of a
  // load as long as the game.
  template <class T>
  std::shared_ptr<T> TryLoadToPointAt(std::string_view path) {
    std::shared_ptr<T> asset = TryLoad<T>(path);
    if (asset && !beingLoaded) assets.at({typeid(T), ToLower(path)}).lastAsked = kForGood;
    return asset;
  }
  // At each new scene: lets go of what nobody holds or has asked for since the scene before the last.
  void ReleaseUnused();

  // Empty when the list has no such row. Kinds: model, clip, scene, effect, texture, material, picture, address, sound.
  const std::vector<ResourceFile>& Locate(std::string_view path, std::string_view kind);
  // In the order of the list.
  std::vector<std::string> PathsOfKind(std::string_view kind);

 private:
  using Loader = std::shared_ptr<Asset> (*)(const std::string& path);
  using Key = std::pair<std::type_index, std::string>;

  struct Entry {
    std::shared_ptr<Asset> asset;  // null while being loaded
    int lastAsked = 0;             // in which scene
    std::set<std::shared_ptr<Asset>> needs;
  };
  static constexpr int kForGood = std::numeric_limits<int>::max();

  std::shared_ptr<Asset> Obtain(const std::type_info& type, std::string_view path, Loader loader);
  void Forget(const std::type_info& type, std::string_view path);
  static void ReportMissing(const std::type_info& type, std::string_view path);
  void ReadListOnce();

  std::map<Key, Entry> assets;
  Entry* beingLoaded = nullptr;
  int scene = 0;
  bool listRead = false;
  std::vector<std::pair<std::string, std::string>> kindsAndPaths;
  std::map<std::pair<std::string, std::string>, std::vector<ResourceFile>> files;  // by kind and lower-case path
};

inline ResourceCache& Resources() { return ResourceCache::Current(); }

template <class T>
std::shared_ptr<T> LoadAsset(std::string_view path) {
  return Resources().TryLoad<T>(path);
}
