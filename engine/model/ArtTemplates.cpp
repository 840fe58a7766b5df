/*
 * Builds the object tree for a path that names art. The resource list is asked first, for a model
 * and then for an effect, and after that the path is tried as a model file. Whichever way
 * succeeds, the root gets its name at the end.
 */
#include "engine/model/ArtTemplates.h"

#include "engine/base/Text.h"
#include "engine/effects/EffectTable.h"
#include "engine/model/ModelFile.h"
#include "engine/model/ModelTree.h"
#include "engine/scene/Template.h"
#include "engine/storage/FileStore.h"

namespace {

constexpr std::string_view kModelExtension = ".glb";

std::unique_ptr<SceneObject> BuildFromModelFile(std::string_view path) {
  const std::vector<std::string> fileAndNode = Split(path, '#');
  const std::string& file = fileAndNode.front();
  // Tested before loading, because `ModelFile::Load` logs an error for a missing file, and here a
  // path may well be no model at all.
  if (!file.ends_with(kModelExtension) || !Files().Exists(file)) return nullptr;
  const std::shared_ptr<ModelFile> model = ModelFile::Load(file);
  return model ? BuildModelTree(*model, fileAndNode.size() > 1 ? fileAndNode.back() : "") : nullptr;
}

// By way of the file's own template, so that all resources of one file share its meshes.
std::unique_ptr<SceneObject> BuildListedModel(const ResourceFile& file) {
  const auto original = Resources().TryLoad<Template>(file.part.empty() ? file.path : file.path + "#" + file.part);
  return original ? CopyTree(original->Root()) : nullptr;
}

std::unique_ptr<SceneObject> BuildListedEffect(const ResourceFile& file) {
  const std::shared_ptr<EffectTable> table = Resources().TryLoad<EffectTable>(file.path);
  return table ? table->Build(file.part) : nullptr;
}

std::unique_ptr<SceneObject> BuildUnnamed(std::string_view path) {
  // The first match decides: if a listed model fails to load, the result is null and no effect is
  // tried.
  if (const auto& files = Resources().Locate(path, "model"); !files.empty()) return BuildListedModel(files.front());
  if (const auto& files = Resources().Locate(path, "effect"); !files.empty()) return BuildListedEffect(files.front());
  return BuildFromModelFile(path);
}

}  // namespace

std::unique_ptr<SceneObject> BuildArtTemplate(std::string_view path) {
  std::unique_ptr<SceneObject> root = BuildUnnamed(path);
  // "art/weapons/pad.glb#gun" gives "gun", and "art/weapons/pad.glb" gives "pad". Without a
  // separator `find_last_of` returns `npos`, and adding 1 wraps to 0, so the whole path is taken.
  if (root) root->name = Replace(path.substr(path.find_last_of("/#") + 1), kModelExtension, "");
  return root;
}
