#pragma once

#include "engine/base/Enum.h"

// How a cut-scene is framed: narrow bars, wide bars, dark corners, or not at all.
NAMED_ENUM(CGPanelType, Com_Mask1, Com_Mask2, Com_Mask3, None);
