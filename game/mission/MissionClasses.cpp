/*
 * Enters the mission's component classes in the registry that the caller passes, with one Add for
 * a class. The calls stand in four blocks: the controller with films and photographs,
 * surveillance, drones, and scenery. Nothing is kept here; the result lies wholly in the registry.
 */
#include "game/mission/MissionClasses.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "game/mission/CGCtrl.h"
#include "game/mission/Casting.h"
#include "game/mission/MainController.h"
#include "game/mission/drone/CameraUavGatling.h"
#include "game/mission/drone/GatlingMod.h"
#include "game/mission/drone/UavGatling.h"
#include "game/mission/drone/UavMonitor.h"
#include "game/mission/films/CGFigure.h"
#include "game/mission/films/CGRifle.h"
#include "game/mission/films/CGShots.h"
#include "game/mission/photo/Photo.h"
#include "game/mission/scenery/Carried.h"
#include "game/mission/scenery/CityLife.h"
#include "game/mission/scenery/CuedEffect.h"
#include "game/mission/scenery/Entrance.h"
#include "game/mission/scenery/Figure.h"
#include "game/mission/scenery/GivesWay.h"
#include "game/mission/scenery/KeepClear.h"
#include "game/mission/scenery/Procession.h"
#include "game/mission/scenery/RotationController.h"
#include "game/mission/scenery/ScenePerformanceController.h"
#include "game/mission/scenery/Skittish.h"
#include "game/mission/scenery/Weather.h"
#include "game/mission/surveillance/CameraUavMonitor.h"
#include "game/mission/surveillance/Monitor.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/npc/IVehicle.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/pad/UavBase.h"

// A new class needs its header above and a line here. The compiler reports a missing header, but
// not a missing line.
void RegisterMissionClasses(ClassRegistry& classes) {
  classes.Add<CGCtrl>();
  classes.Add<CGFigure>();
  classes.Add<CGRifle>();
  classes.Add<CGShots>();
  classes.Add<Casting>();
  // The base MissionCtrl can't be listed beside it: GetMissionID is pure virtual there, so no
  // object of that class can exist.
  classes.Add<MainController>();
  classes.Add<Photo>();

  // No header above bears this class's name; its declaration comes in through one of the others.
  classes.Add<CameraMonitor>();
  classes.Add<CameraUavMonitor>();
  classes.Add<Monitor>();
  classes.Add<MonitorMgr>();

  classes.Add<CameraUavGatling>();
  classes.Add<GatlingMod>();
  // Belongs to this block although its header lies under game/player/pad.
  classes.Add<UavBase>();
  classes.Add<UavGatling>();
  classes.Add<UavMonitor>();

  classes.Add<Carried>();
  classes.Add<CityLife>();
  classes.Add<CuedEffect>();
  classes.Add<Entrance>();
  classes.Add<Figure>();
  classes.Add<GivesWay>();
  classes.Add<KeepClear>();
  classes.Add<Procession>();
  classes.Add<RotationController>();
  classes.Add<Skittish>();
  classes.Add<ScenePerformanceController>();
  classes.Add<Weather>();
}
