#include "trials/TrialClasses.h"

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

void RegisterTrialClasses() {
  ClassRegistry& classes = Classes();
  classes.Add<DialogDesk>();
  classes.Add<Gallery, GalleryFigure, GalleryScore>();
  classes.Add<PeopleRangeCtrl, RangeCtrl, RangeTarget>();
  classes.Add<StreetHours, StreetPerson, StreetRifle, StreetSniper, StreetTraveller>();
}
