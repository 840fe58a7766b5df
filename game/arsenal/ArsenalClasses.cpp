#include "game/arsenal/ArsenalClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/arsenal/RoleShow.h"
#include "game/arsenal/stage/WeaponShowManager.h"

void RegisterArsenalClasses(ClassRegistry& classes) {
  classes.Add<RoleShow>();
  classes.Add<WeaponShowManager>();
}
