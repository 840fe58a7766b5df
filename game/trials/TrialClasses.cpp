#include "game/trials/TrialClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/trials/DialogDesk.h"
#include "game/trials/StreetHours.h"
#include "game/trials/StreetPerson.h"
#include "game/trials/StreetRifle.h"
#include "game/trials/StreetSniper.h"
#include "game/trials/StreetTraveller.h"

void RegisterTrialClasses(ClassRegistry& classes) {
  classes.Add<DialogDesk, StreetHours, StreetPerson, StreetRifle, StreetSniper, StreetTraveller>();
}
