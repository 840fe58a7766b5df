#pragma once

#include "engine/base/Enum.h"

// A kind of in-mission prop. Its name is the id of its row in the GameItem table; its number is what is saved.
NAMED_ENUM(GameItemType, Bullet, Shield, Gps);
