#pragma once

#include "game/ui/FairyUIBase.h"

// A reserved name of the candy shop: it shows nothing.
class SugarSwitchWindow : public FairyUIBase {};
