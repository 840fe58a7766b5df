/*
 * Loads shared assets on request and looks up which files a resource is made of. Obtain files an
 * entry by type and lower-case path, runs the loader, and ties the result to the asset being
 * loaded around it, if there is one. ReleaseUnused goes by the number of owners, so those ties
 * keep an asset's parts alive. The resource list is read at the first Locate or PathsOfKind.
 */
#include "engine/storage/ResourceCache.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/storage/FileStore.h"

namespace {

constexpr std::string_view kList = "resources.tsv";

// "weapons/pad.glb#gun|weapons/arms.glb"
std::vector<ResourceFile> ReadFilesCell(std::string_view cell) {
  std::vector<ResourceFile> files;
  if (cell.empty()) return files;
  for (const std::string_view entry : SplitViews(cell, '|')) {
    const std::size_t mark = entry.find('#');
    ResourceFile& file = files.emplace_back();
    file.path.append("art/").append(entry.substr(0, mark));
    if (mark != std::string_view::npos) file.part = entry.substr(mark + 1);
  }
  return files;
}

}  // namespace

const std::vector<ResourceFile>& ResourceCache::Locate(std::string_view path, std::string_view kind) {
  static const std::vector<ResourceFile> none;
  ReadListOnce();
  const auto found = files.find({std::string(kind), ToLower(path)});
  return found == files.end() ? none : found->second;
}

std::vector<std::string> ResourceCache::PathsOfKind(std::string_view kind) {
  ReadListOnce();
  std::vector<std::string> paths;
  for (const auto& [listedKind, path] : kindsAndPaths) {
    if (listedKind == kind) paths.push_back(path);
  }
  return paths;
}

std::shared_ptr<Asset> ResourceCache::Obtain(const std::type_info& type, std::string_view path, Loader loader) {
  // The entry goes in with a null asset before the loader runs, so a loader that comes back to its
  // own key, directly or through others, reaches the error branch instead of recursing for ever.
  // Map nodes stay put, so `entry` holds through nested insertions.
  const auto [place, isNew] = assets.try_emplace({type, ToLower(path)});
  Entry& entry = place->second;
  // The maximum keeps kForGood from being lowered by a later request.
  entry.lastAsked = std::max(entry.lastAsked, scene);
  if (isNew) {
    std::shared_ptr<Asset> asset;
    Entry* const outer = std::exchange(beingLoaded, &entry);
    Guarded(Format("Loading '{0}'", path), [&] { asset = loader(std::string(path)); });
    beingLoaded = outer;
    // A failure is not kept: the file may yet come with a bundle.
    if (!asset) {
      assets.erase(place);
      return nullptr;
    }
    entry.asset = std::move(asset);
  } else if (!entry.asset) {
    Log::ErrorOnce("The {0} '{1}' needs itself", ClassName(type), path);
    return nullptr;
  }
  if (beingLoaded) beingLoaded->needs.insert(entry.asset);
  return entry.asset;
}

void ResourceCache::Forget(const std::type_info& type, std::string_view path) {
  const auto found = assets.find({type, ToLower(path)});
  // An entry without an asset is still being loaded, and Obtain goes on using it afterwards.
  if (found != assets.end() && found->second.asset) assets.erase(found);
}

void ResourceCache::ReleaseUnused() {
  ++scene;
  const auto isUnused = [this](const auto& place) {
    const Entry& entry = place.second;
    // A count of 1 is the cache's own pointer. An asset last asked for in scene 5 survives the
    // move to scene 7, as 5 < 5 is false, and may go at scene 8.
    return entry.asset.use_count() == 1 && entry.lastAsked < scene - 2;
  };
  while (std::erase_if(assets, isUnused) > 0) {  // what they needed goes in the next round
  }
}

void ResourceCache::ReportMissing(const std::type_info& type, std::string_view path) {
  Log::ErrorOnce("There is no {0} '{1}'", ClassName(type), path);
}

void ResourceCache::ReadListOnce() {
  if (std::exchange(listRead, true)) return;
  const std::string list = Files().Read(kList).value_or("");
  const std::vector<std::string_view> lines = Lines(list);
  for (std::size_t line = 1; line < lines.size(); ++line) {  // after the heading
    const std::vector<std::string> cells = Split(lines[line], '\t');
    if (cells.size() != 3) {
      Log::Error("content/{0}:{1}: a row has three cells: resource, kind, file", kList, line + 1);
      continue;
    }
    kindsAndPaths.emplace_back(cells[1], cells[0]);
    // When rows repeat a kind and path, the last one's files win, though PathsOfKind lists the
    // path each time.
    files[{cells[1], ToLower(cells[0])}] = ReadFilesCell(cells[2]);
  }
}
