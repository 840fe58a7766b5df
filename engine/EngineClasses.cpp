#include "engine/EngineClasses.h"

#include "engine/scene/ClassRegistry.h"

void RegisterEngineClasses([[maybe_unused]] ClassRegistry& classes) {}
