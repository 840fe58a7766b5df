#pragma once

#include <memory>
#include <string_view>

class SceneObject;
struct ModelFile;

// A model as a tree of objects for a template, one for each node and named as it:
// - shapes get a MeshRenderer, skinned ones a SkinnedMeshRenderer; hidden nodes are inactive;
// - a collision node ("body_col") gets a BoxCollider around its shape, disabled until a template or code wants it;
// - with skins or clips, the root gets an Animator that knows the clips but has no controller yet.
// The root holds the file's top nodes; a single one that only groups the others is left out. With `nodeName`, that node
// is the root instead, and null says that there is none.
std::unique_ptr<SceneObject> BuildModelTree(const ModelFile& file, std::string_view nodeName = {});
