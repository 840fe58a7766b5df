#pragma once

#include "engine/base/Enum.h"

// What a piece of armour does. The Equipment table's `Extra` column names these by number.
NAMED_ENUM(AttributeprimeType, None = -1,
           生命力百分比提升,     // hit points, in percent
           生命力提升,           // hit points
           攻击力提升百分比,     // attack, in percent
           防御力百分比提升,     // defence, in percent
           防御力提升,           // defence
           暴击伤害百分比,       // damage to the head, in percent
           代币掉落百分比提升);  // tokens dropped, in percent
