#pragma once

#include <string>

#include "engine/base/OrderedMap.h"

// Lays these settings over those in the parameter file of the platform's stand-in, for this run.
void OverrideStandIn(const OrderedMap<std::string, std::string>& settings);
