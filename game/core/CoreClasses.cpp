#include "game/core/CoreClasses.h"

#include "engine/effects/TrailRenderer.h"
#include "engine/scene/ClassRegistry.h"
#include "game/core/AnimListener.h"
#include "game/core/AudioManager.h"
#include "game/core/DontDestroyGameObject.h"
#include "game/core/GameController.h"
#include "game/core/StorageWatch.h"
#include "game/core/TestNeed.h"
#include "game/core/TimeMgr.h"
#include "game/core/helpers/BraskCameraFade.h"
#include "game/core/helpers/BraskFPS.h"
#include "game/core/helpers/BraskLog.h"
#include "game/core/helpers/BraskLookAt.h"
#include "game/core/helpers/BraskMonoRotation.h"
#include "game/core/helpers/BraskRenderQueue.h"
#include "game/core/helpers/BraskResources.h"
#include "game/core/helpers/BraskUVAnim.h"
#include "game/core/helpers/FPSPrinter.h"
#include "game/core/helpers/TrailRendererClear.h"

void RegisterCoreClasses(ClassRegistry& classes) {
  classes.Add<AnimListener>();
  classes.Add<AudioManager>();
  classes.Add<DontDestroyGameObject>();
  classes.Add<GameController>();
  classes.Add<StorageWatch>();
  classes.Add<TestNeed>();
  classes.Add<TimeMgr>();

  classes.Add<BraskCameraFade>();
  classes.Add<BraskFPS>();
  classes.Add<BraskLog>();
  classes.Add<BraskLookAt>();
  classes.Add<BraskMonoRotation>();
  classes.Add<BraskRenderQueue>();
  classes.Add<BraskResources>();
  classes.Add<BraskUVAnim>();
  classes.Add<FPSPrinter>();
  classes.Add<TrailRendererClear>();
}
