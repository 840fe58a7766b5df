/*
 * Gives the registry the component types that content can name, one call for each. They are passed
 * as template arguments and not as objects, so the header of each is included here. `LightBase`,
 * which only serves as a base, and `HighlightingCtrl`, which `HighlightingMgr` adds in code, are
 * not on the list.
 */
#include "game/effects/EffectsClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/effects/EffectController.h"
#include "game/effects/FireLine.h"
#include "game/effects/HighlightingMgr.h"
#include "game/effects/LightAmbient.h"
#include "game/effects/LightFPlayer.h"
#include "game/effects/LightGun.h"
#include "game/effects/LightMgr.h"
#include "game/effects/Mask.h"
#include "game/effects/NightVision.h"
#include "game/effects/PostEffect_BSC.h"
#include "game/effects/PostEffect_Bokeh.h"
#include "game/effects/PostEffect_GaussianBlur.h"
#include "game/effects/PostEffect_NightVision.h"
#include "game/effects/PostEffect_PreviewCamera.h"
#include "game/effects/PostEffect_Print.h"
#include "game/effects/PostEffect_RadialBlur.h"
#include "game/effects/RadialBlurEffect.h"
#include "game/effects/rockets/Missile.h"

// A new class that content is to name needs its header above and a line here. The list is in order
// of name.
void RegisterEffectsClasses(ClassRegistry& classes) {
  classes.Add<EffectController>();
  classes.Add<FireLine>();
  classes.Add<HighlightingMgr>();
  classes.Add<LightAmbient>();
  classes.Add<LightFPlayer>();
  classes.Add<LightGun>();
  classes.Add<LightMgr>();
  classes.Add<Mask>();
  classes.Add<Missile>();
  classes.Add<NightVision>();
  classes.Add<PostEffect_BSC>();
  classes.Add<PostEffect_Bokeh>();
  classes.Add<PostEffect_GaussianBlur>();
  classes.Add<PostEffect_NightVision>();
  classes.Add<PostEffect_PreviewCamera>();
  classes.Add<PostEffect_Print>();
  classes.Add<PostEffect_RadialBlur>();
  classes.Add<RadialBlurEffect>();
}
