#include "game/activities/ActivitiesClasses.h"

#include "engine/scene/ClassRegistry.h"

void RegisterActivitiesClasses([[maybe_unused]] ClassRegistry& classes) {}
