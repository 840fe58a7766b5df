#pragma once

#include <memory>
#include <string_view>

#include "engine/scene/SceneObject.h"

// Templates, scenes and managers' data share one format, which content/README.md describes. A mistake is logged with
// file and line, and the rest is still read. The trees are not yet in the world; null when there is no such file.

// content/templates/PATH.xml
std::unique_ptr<SceneObject> ReadTemplateFile(std::string_view path);
// content/scenes/NAME.xml: an object of that name, whose children are the scene's roots.
std::unique_ptr<SceneObject> ReadSceneFile(std::string_view name);
// Sets a component's fields from content/managers/CLASS.xml, if there is such a file.
void ReadManagerData(Component& manager);
