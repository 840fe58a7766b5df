#include "game/hud/HudClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/hud/DiePanel.h"
#include "game/hud/FightPanel.h"
#include "game/hud/GPSWindow.h"
#include "game/hud/KillNodePanel.h"
#include "game/hud/WindWindow.h"
#include "game/player/cameras/CameraGps.h"
#include "game/player/cameras/Gps.h"

void RegisterHudClasses(ClassRegistry& classes) {
  classes.Add<DiePanel, FightPanel, GPSWindow, KillNodePanel, WindWindow>();
  classes.Add<Gps>();
}
