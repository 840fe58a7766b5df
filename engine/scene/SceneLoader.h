#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/base/Request.h"
#include "engine/base/Service.h"

enum class SceneMode {
  Replace,  // all objects but the persistent ones are destroyed first
  Beside,
};

// Loads the scenes of content/scenes by name. When one is missing, that is logged and the world stays as it is.
class SceneLoader : public Service<SceneLoader> {
 public:
  // After the creation hooks of the scene's objects, before their start hooks.
  Event<const std::string&, SceneMode> Loaded;

  // Of the last one that replaced the others.
  const std::string& ActiveName() const;
  bool Exists(std::string_view name) const;

  // Inside the call; says whether it worked.
  bool Load(const std::string& name, SceneMode mode = SceneMode::Replace);
  // These two are done in the next frame. Only a scene that was loaded beside another can be unloaded.
  std::shared_ptr<const Request> LoadAsync(std::string name, SceneMode mode = SceneMode::Replace);
  std::shared_ptr<const Request> UnloadAsync(std::string name);

 private:
  std::shared_ptr<const Request> InNextFrame(std::function<bool()> work);
};

inline SceneLoader& Scenes() { return SceneLoader::Current(); }
