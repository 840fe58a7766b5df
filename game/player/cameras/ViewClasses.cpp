/*
 * Hands the component classes of the view to a registry, one template call for each, so that their
 * list stands in one place and the caller needs none of their headers.
 */
#include "game/player/cameras/ViewClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/text/SceneText.h"
#include "game/player/cameras/CameraCG.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraGps.h"
#include "game/player/cameras/CameraMove.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/CameraShaker.h"
#include "game/player/cameras/CameraSpecial.h"
#include "game/player/cameras/CameraUI.h"
#include "game/player/cameras/CameraWeapon.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/cameras/SightGradElement.h"
#include "game/player/cameras/SightLine.h"
#include "game/player/effects/BlackScreen.h"
#include "game/player/effects/LightAmbient.h"
#include "game/player/effects/LightGun.h"
#include "game/player/effects/LightMgr.h"
#include "game/player/effects/Mask.h"
#include "game/player/effects/MissionEffectCtrl.h"
#include "game/player/effects/NightVision.h"
#include "game/player/effects/PostEffect_BSC.h"
#include "game/player/effects/PostEffect_GaussianBlur.h"
#include "game/player/effects/PostEffect_NightVision.h"
#include "game/player/effects/PostEffect_PreviewCamera.h"
#include "game/player/effects/PostEffect_RadialBlur.h"

// The type is the template argument, so a further class needs its header above and a line of its
// own here, but no instance. The registry belongs to the caller and is filled in place through the
// reference.
void RegisterViewClasses(ClassRegistry& classes) {
  classes.Add<CameraCG>();
  classes.Add<CameraDeath>();
  classes.Add<CameraGps>();
  classes.Add<CameraMove>();
  classes.Add<CameraPlayer>();
  classes.Add<CameraShaker>();
  classes.Add<CameraSpecial>();
  classes.Add<CameraUI>();
  classes.Add<CameraWeapon>();
  classes.Add<SightCtrl>();
  classes.Add<SightGradElement>();
  classes.Add<SightLine>();

  // Image effects and lights follow, apart from the cameras and the reticle for the reader's sake.
  // No call takes anything from the one before it.
  classes.Add<BlackScreen>();
  classes.Add<LightAmbient>();
  classes.Add<LightGun>();
  classes.Add<LightMgr>();
  classes.Add<Mask>();
  classes.Add<MissionEffectCtrl>();
  classes.Add<NightVision>();
  classes.Add<PostEffect_BSC>();
  classes.Add<PostEffect_GaussianBlur>();
  classes.Add<PostEffect_NightVision>();
  classes.Add<PostEffect_PreviewCamera>();
  classes.Add<PostEffect_RadialBlur>();
}
