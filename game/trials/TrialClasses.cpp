#include "game/trials/TrialClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/trials/DialogDesk.h"

void RegisterTrialClasses(ClassRegistry& classes) { classes.Add<DialogDesk>(); }
