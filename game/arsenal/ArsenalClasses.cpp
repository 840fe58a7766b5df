/*
 * Makes the arsenal's classes known to the class registry, windows and scene components alike. It
 * keeps no state and only passes the types on, one call for each class, and each has its header
 * included above.
 */
#include "game/arsenal/ArsenalClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/arsenal/RoleShow.h"
#include "game/arsenal/armour/EqimentPlayerCtrl.h"
#include "game/arsenal/armour/EquListPanel.h"
#include "game/arsenal/armour/EquipmentPanel.h"
#include "game/arsenal/armour/EquipmentUpgradeWinow.h"
#include "game/arsenal/armour/EquipmentWindow.h"
#include "game/arsenal/guns/BlueWeaponRecomWindow.h"
#include "game/arsenal/guns/GunModePanel.h"
#include "game/arsenal/guns/GunPanel.h"
#include "game/arsenal/guns/RecommendPanel.h"
#include "game/arsenal/guns/ShortageWindow.h"
#include "game/arsenal/library/ArsenalPanel.h"
#include "game/arsenal/library/WuqikuPanel.h"
#include "game/arsenal/obtained/GetGunPanel.h"
#include "game/arsenal/obtained/GetLeadPanel.h"
#include "game/arsenal/parts/PartsPanel.h"
#include "game/arsenal/stage/WeaponShowManager.h"

// A new arsenal class needs both its include and a line here. The lines are in alphabetical order
// without regard to case, so EquipmentWindow stands before EquListPanel, and a gap or a double is
// easy to see.
void RegisterArsenalClasses(ClassRegistry& classes) {
  classes.Add<ArsenalPanel>();
  classes.Add<BlueWeaponRecomWindow>();
  classes.Add<EqimentPlayerCtrl>();
  classes.Add<EquipmentPanel>();
  classes.Add<EquipmentUpgradeWinow>();
  classes.Add<EquipmentWindow>();
  classes.Add<EquListPanel>();
  classes.Add<GetGunPanel>();
  classes.Add<GetLeadPanel>();
  classes.Add<GunModePanel>();
  classes.Add<GunPanel>();
  classes.Add<PartsPanel>();
  classes.Add<RecommendPanel>();
  classes.Add<RoleShow>();
  classes.Add<ShortageWindow>();
  classes.Add<WeaponShowManager>();
  classes.Add<WuqikuPanel>();
}
