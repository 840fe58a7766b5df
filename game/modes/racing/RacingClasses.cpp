/*
 * Hands the classes of the racing mode to a ClassRegistry in one call. They go in by group: the
 * race with its car and camera, the road and what stands on it, the zombies, the crew, and the
 * windows. The types are template arguments, so a new class has to be written into one of these
 * lists for this function to register it.
 */
#include "game/modes/racing/RacingClasses.h"

#include "engine/animation/Animator.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ClassRegistry.h"
#include "game/effects/EffectController.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/CameraRacing.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/car/RacingCarLook.h"
#include "game/modes/racing/car/RadialBlur.h"
#include "game/modes/racing/car/WinnersCar.h"
#include "game/modes/racing/crew/RacingPlayerCtrl.h"
#include "game/modes/racing/crew/RacingTeammateCtrl.h"
#include "game/modes/racing/road/RacingEffectCtrl.h"
#include "game/modes/racing/road/RacingObstaclePass.h"
#include "game/modes/racing/road/RacingObstacleSpringboard.h"
#include "game/modes/racing/road/RacingSceneCtrl.h"
#include "game/modes/racing/road/RacingStageCtrl.h"
#include "game/modes/racing/road/RacingTrackCtrl.h"
#include "game/modes/racing/road/RoadCrowd.h"
#include "game/modes/racing/road/RoadSection.h"
#include "game/modes/racing/road/RoadTraveller.h"
#include "game/modes/racing/windows/RacingFightPanel.h"
#include "game/modes/racing/windows/RacingGaragePanel.h"
#include "game/modes/racing/windows/RacingPauseWindow.h"
#include "game/modes/racing/zombies/RacingZombieBomb.h"
#include "game/modes/racing/zombies/RacingZombieChase.h"
#include "game/modes/racing/zombies/RacingZombieStrong.h"
#include "game/player/PlayerController.h"

void RegisterRacingClasses(ClassRegistry& classes) {
  classes.Add<RacingCtrl, CameraRacing, RacingCarCtrl, RacingCarLook, RadialBlur, WinnersCar>();
  // RacingObstacleCtrl has no include line of its own above; its name comes in through the other
  // headers, so take care when removing one of them.
  classes.Add<RacingEffectCtrl, RacingObstacleCtrl, RacingObstaclePass, RacingObstacleSpringboard, RacingSceneCtrl,
              RacingStageCtrl, RacingTrackCtrl, RoadCrowd, RoadSection, RoadTraveller>();
  // The same holds for RacingZombieCtrl, which stands here beside the three special kinds.
  classes.Add<RacingZombieCtrl, RacingZombieBomb, RacingZombieChase, RacingZombieStrong>();
  classes.Add<RacingPlayerCtrl, RacingTeammateCtrl>();
  classes.Add<RacingFightPanel, RacingGaragePanel, RacingPauseWindow>();
}
