#pragma once

#include "engine/base/EnumWords.h"

// What a prop tells the extra tasks that it is.
NAMED_ENUM(ExtraPropType, None = -1, 油桶, 电箱, 灭火器, 坠落物, 警报车, 消防栓, 汽油桶);
ENUM_WORDS(ExtraPropType, {油桶, "oilDrum"}, {电箱, "fuseBox"}, {灭火器, "extinguisher"}, {坠落物, "fallingLoad"},
           {警报车, "alarmCar"}, {消防栓, "hydrant"}, {汽油桶, "petrolDrum"});
