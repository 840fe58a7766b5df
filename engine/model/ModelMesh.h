#pragma once

#include <memory>

#include "engine/model/ModelFile.h"
#include "engine/render/Mesh.h"

// The shape of a node, with a sub-mesh for each of its parts and the bind poses of its skin. Throws when the skin
// doesn't fit the shape or the graphics card.
std::shared_ptr<Mesh> BuildMesh(const ModelFile& file, const ModelFile::Node& node);
