/*
 * Enters the window and panel classes of the HUD, with those for drone, photo and surveillance,
 * into the registry that the caller passes. Each is named as a template argument, so a new one
 * needs its include and its line here.
 */
#include "game/hud/HudClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/hud/CGMaskPanel.h"
#include "game/hud/CGPanel.h"
#include "game/hud/FightPanel.h"
#include "game/hud/GPSWindow.h"
#include "game/hud/HuodongTipInfoPanel.h"
#include "game/hud/KillNodePanel.h"
#include "game/hud/WindWindow.h"
#include "game/hud/drone/UAVShootPanel.h"
#include "game/hud/photo/CameraFightPanel.h"
#include "game/hud/surveillance/MonitorPanel.h"

void RegisterHudClasses(ClassRegistry& classes) {
  classes.Add<CGMaskPanel>();
  classes.Add<CGPanel>();
  classes.Add<CameraFightPanel>();
  classes.Add<FightPanel>();
  classes.Add<GPSWindow>();
  classes.Add<HuodongTipInfoPanel>();
  classes.Add<KillNodePanel>();
  classes.Add<MonitorPanel>();
  classes.Add<UAVShootPanel>();
  classes.Add<WindWindow>();
}
