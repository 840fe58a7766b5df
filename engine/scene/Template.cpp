/*
 * Gets a template by path, from its file or else from BuildArtTemplate, and clones it. Loading
 * goes through the resource cache.
 */
#include "engine/scene/Template.h"

#include "engine/model/ArtTemplates.h"
#include "engine/scene/TreeReader.h"

std::shared_ptr<Template> Template::Load(const std::string& path) {
  std::unique_ptr<SceneObject> root = ReadTemplateFile(path);
  if (!root) root = BuildArtTemplate(path);
  return root ? std::make_shared<Template>(std::move(root)) : nullptr;
}

SceneObject* LoadTemplate(std::string_view path) {
  const std::shared_ptr<Template> loaded = Resources().Load<Template>(path);
  // The plain pointer holds no share in the template, so it must not be kept.
  return loaded ? &loaded->Root() : nullptr;
}

SceneObject* CloneTemplate(std::string_view path, SceneObject* parent) {
  const SceneObject* const original = LoadTemplate(path);
  return original ? &Clone(*original, parent) : nullptr;
}
