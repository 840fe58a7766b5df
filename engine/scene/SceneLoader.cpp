/*
 * Reads scene files into object trees and hands them to the world, at once or through a Request
 * that is finished in the next frame.
 */
#include "engine/scene/SceneLoader.h"

#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"
#include "engine/storage/FileStore.h"

const std::string& SceneLoader::ActiveName() const { return Objects().ActiveSceneName(); }

bool SceneLoader::Exists(std::string_view name) const { return Files().Exists(Format("scenes/{0}.xml", name)); }

bool SceneLoader::Load(const std::string& name, SceneMode mode) {
  // Read in full before the world is changed, so a scene that fails to load doesn't cost the
  // present ones.
  std::unique_ptr<SceneObject> scene = ReadSceneFile(name);
  if (!scene) {
    Log::Error("The scene '{0}' can't be loaded", name);
    return false;
  }
  if (mode == SceneMode::Replace) {
    Objects().ReplaceScenes(std::move(scene));
  } else {
    Objects().AddScene(std::move(scene));
  }
  Loaded.RaiseGuarded("A listener for loaded scenes", name, mode);
  return true;
}

std::shared_ptr<const Request> SceneLoader::LoadAsync(std::string name, SceneMode mode) {
  return InNextFrame([this, name = std::move(name), mode] { return Load(name, mode); });
}

std::shared_ptr<const Request> SceneLoader::UnloadAsync(std::string name) {
  return InNextFrame([name = std::move(name)] { return Objects().RemoveScene(name); });
}

std::shared_ptr<const Request> SceneLoader::InNextFrame(std::function<bool()> work) {
  auto request = std::make_shared<Request>();
  // The caller and the waiting call share the request, so the caller may drop it early. The work's
  // result, false for a failed load too, is what finishes it.
  Schedule().After(*this, Wait::NextFrame(), [request, work = std::move(work)] { request->Finish(work()); });
  return request;
}
