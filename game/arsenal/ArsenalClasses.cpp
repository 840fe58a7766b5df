#include "game/arsenal/ArsenalClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/arsenal/RoleShow.h"
#include "game/arsenal/classic/WeaponTipPanel.h"
#include "game/arsenal/obtained/GetGunPanel.h"
#include "game/arsenal/obtained/GetLeadPanel.h"
#include "game/arsenal/stage/WeaponShowManager.h"

void RegisterArsenalClasses(ClassRegistry& classes) {
  classes.Add<GetGunPanel>();
  classes.Add<GetLeadPanel>();
  classes.Add<RoleShow>();
  classes.Add<WeaponTipPanel>();
  classes.Add<WeaponShowManager>();
}
