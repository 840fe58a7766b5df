#include "game/arsenal/ArsenalClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/arsenal/RoleShow.h"

void RegisterArsenalClasses(ClassRegistry& classes) { classes.Add<RoleShow>(); }
