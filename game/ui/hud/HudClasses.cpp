/*
 * Enters the panels and windows of the hud, together with the Gps component, in the class registry
 * that the caller passes in.
 */
#include "game/ui/hud/HudClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/player/cameras/CameraGps.h"
#include "game/player/cameras/Gps.h"
#include "game/ui/hud/DiePanel.h"
#include "game/ui/hud/FightPanel.h"
#include "game/ui/hud/GPSWindow.h"
#include "game/ui/hud/KillNodePanel.h"
#include "game/ui/hud/WindWindow.h"

void RegisterHudClasses(ClassRegistry& classes) {
  classes.Add<DiePanel, FightPanel, GPSWindow, KillNodePanel, WindWindow>();
  classes.Add<Gps>();
}
