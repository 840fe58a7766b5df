#pragma once

#include "game/ui/FairyUIBase.h"

// The older face of the loot boxes: a picture of the two, which does nothing. `CommonBoxPanel` sells them.
class SupplyBoxPanel : public FairyUIBase {};
