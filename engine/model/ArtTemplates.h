#pragma once

#include <memory>
#include <string_view>

class SceneObject;

// The tree of a template that is art and needs no XML: a "model" or "effect" of the resource list
// ("Prefabs/NpcModel/abel"), or a model by its file ("art/weapons/pad.glb", "art/weapons/pad.glb#gun"). The root is
// named by the path's last word. Null when there is none.
std::unique_ptr<SceneObject> BuildArtTemplate(std::string_view path);
