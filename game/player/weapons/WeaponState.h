#pragma once

#include "engine/base/Enum.h"

// What the equipped gun does. The numbers are the animator's "state" and the ids that its states report.
NAMED_ENUM(WeaponState,
           Idle,    // at the hip
           Fire,    // the shot's animation
           Lift,    // the scope comes up
           Open,    // the eye is at the scope
           Down,    // the scope goes down
           Reload,  //
           LS,      // the bolt cycle
           LS_2);   // its second half, which only the animator enters
