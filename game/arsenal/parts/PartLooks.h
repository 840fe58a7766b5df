#pragma once

#include <string>

#include "game/progression/weapons/ComponentCategory.h"

class WeaponData;

// How windows name and picture the parts of a weapon. Both are empty for `none`.
namespace PartLooks {

std::string NameId(ComponentCategory part);
// Some parts of a rocket launcher have icons of their own.
std::string Icon(ComponentCategory part, const WeaponData& weapon);

}  // namespace PartLooks
