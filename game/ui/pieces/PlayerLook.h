#pragma once

#include <string>
#include <string_view>

// How the things look that boards and matches know of a player. What the tables lack gives an empty picture.
namespace PlayerLook {

std::string Flag(std::string_view countryId);
std::string TierIcon(int level);
std::string TierName(int level);

}  // namespace PlayerLook
