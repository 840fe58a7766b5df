/*
 * Enters the trial components in the class registry, after those of the attic, so that one call
 * covers both. The lists follow the folders and themes of the trials, from the desk and the
 * gallery to the final bullet. Nothing is kept here: all goes into the registry that Classes()
 * returns.
 */
#include "trials/TrialClasses.h"

#include "attic/AtticClasses.h"
#include "engine/effects/DecalRenderer.h"
#include "engine/scene/ClassRegistry.h"
#include "game/player/PlayerController.h"
#include "trials/DialogDesk.h"
#include "trials/StreetHours.h"
#include "trials/StreetPerson.h"
#include "trials/StreetRifle.h"
#include "trials/StreetSniper.h"
#include "trials/StreetTraveller.h"
#include "trials/gallery/Gallery.h"
#include "trials/gallery/GalleryScore.h"
#include "trials/range/PeopleRangeCtrl.h"
#include "trials/range/RangeCtrl.h"
#include "trials/range/RangeTarget.h"
#include "trials/workshop/HighlightingController.h"
#include "trials/workshop/TestNeedButtons.h"
#include "trials/workshop/Test_CG.h"
#include "trials/workshop/Test_FeiNieEr.h"
#include "trials/workshop/Test_Jump.h"
#include "trials/workshop/Test_OldTV.h"
#include "trials/workshop/Test_Ragdoll.h"
#include "trials/workshop/Test_Rotate.h"
#include "trials/workshop/Test_Shader.h"
#include "trials/workshop/Test_Shader2.h"
#include "trials/workshop/Test_Transform.h"
#include "trials/workshop/bullet/CameraFinalBullet.h"
#include "trials/workshop/bullet/SnipeFinalBullet.h"
#include "trials/workshop/bullet/Test_FinalBullet.h"
#include "trials/workshop/guns/Gun.h"
#include "trials/workshop/guns/Test_GunRotate.h"
#include "trials/workshop/guns/Test_WeaponCtrl.h"

// A new trial component needs its header above and its name in one of these lists.
void RegisterTrialClasses() {
  RegisterAtticClasses();

  ClassRegistry& classes = Classes();
  classes.Add<DialogDesk>();
  // GalleryFigure comes in through Gallery.h. IKnockable stays out, being an abstract interface
  // without a DESCRIBE of its own.
  classes.Add<Gallery, GalleryFigure, GalleryScore>();
  // RangeCtrl is listed beside PeopleRangeCtrl, which derives from it, because it also serves as a
  // component in its own right.
  classes.Add<PeopleRangeCtrl, RangeCtrl, RangeTarget>();
  classes.Add<StreetHours, StreetPerson, StreetRifle, StreetSniper, StreetTraveller>();
  classes.Add<TestNeedButtons, HighlightingController, Test_CG, Test_FeiNieEr, Test_Jump, Test_OldTV, Test_Ragdoll,
              Test_Rotate, Test_Shader, Test_Shader2, Test_Transform>();
  classes.Add<Gun, Test_GunRotate, Test_WeaponCtrl>();
  classes.Add<CameraFinalBullet, SnipeFinalActionListener, SnipeFinalBullet, Test_FinalBullet>();
}
