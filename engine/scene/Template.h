#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/Clone.h"
#include "engine/storage/ResourceCache.h"

// A tree of objects that is only ever cloned; its hooks never run. "Npc/Man" is content/templates/Npc/Man.xml.
// A path without such a file may name a model or an effect (engine/model/ArtTemplates.h).
class Template : public Asset {
 public:
  explicit Template(std::unique_ptr<SceneObject> root) : root(std::move(root)) {}

  static std::shared_ptr<Template> Load(const std::string& path);

  SceneObject& Root() const { return *root; }

 private:
  std::unique_ptr<SceneObject> root;
};

// The root, to be cloned now: it may be gone two scenes later. Null, and one line in the log, when there is none.
SceneObject* LoadTemplate(std::string_view path);
// Null likewise.
SceneObject* CloneTemplate(std::string_view path, SceneObject* parent = nullptr);
