#pragma once

#include "engine/base/Enum.h"

// The hundreds of a Vehicle row's id: car, boat, helicopter, paraglider, train.
NAMED_ENUM(VehicleCategory, None, 车辆, 船, 直升机, 滑翔伞, 火车);
