#pragma once

#include "engine/base/Enum.h"

// What a prop tells the extra tasks that it is.
NAMED_ENUM(ExtraPropType, None = -1,
           油桶,     // oil drum
           电箱,     // fuse box
           灭火器,   // fire extinguisher
           坠落物,   // falling load
           警报车,   // car with an alarm
           消防栓,   // hydrant
           汽油桶);  // petrol drum
