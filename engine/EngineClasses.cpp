#include "engine/EngineClasses.h"

#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Outline.h"
#include "engine/render/OutlineEffect.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/ClassRegistry.h"

void RegisterEngineClasses(ClassRegistry& classes) {
  classes.Add<Camera, Light, MeshRenderer, Outline, OutlineEffect, SkinnedMeshRenderer>();
}
