/*
 * Adds the classes of the trials to the registry that the caller passes in, grouped into desk,
 * gallery, range and street. They are passed as template arguments, so a new one needs its header
 * here as well as a place in a group.
 */
#include "game/trials/TrialClasses.h"

#include "engine/effects/DecalRenderer.h"
#include "engine/scene/ClassRegistry.h"
#include "game/player/PlayerController.h"
#include "game/trials/DialogDesk.h"
#include "game/trials/StreetHours.h"
#include "game/trials/StreetPerson.h"
#include "game/trials/StreetRifle.h"
#include "game/trials/StreetSniper.h"
#include "game/trials/StreetTraveller.h"
#include "game/trials/gallery/Gallery.h"
#include "game/trials/gallery/GalleryScore.h"
#include "game/trials/range/PeopleRangeCtrl.h"
#include "game/trials/range/RangeCtrl.h"
#include "game/trials/range/RangeTarget.h"

void RegisterTrialClasses(ClassRegistry& classes) {
  classes.Add<DialogDesk>();
  classes.Add<Gallery, GalleryFigure, GalleryScore>();
  classes.Add<PeopleRangeCtrl, RangeCtrl, RangeTarget>();
  classes.Add<StreetHours, StreetPerson, StreetRifle, StreetSniper, StreetTraveller>();
}
