#pragma once

#include <string>

// The diamonds that the map gives away every few hours.
namespace ChapterReward {

bool IsDue();
// Until it is: "02:59:58".
std::string TimeLeft();

}  // namespace ChapterReward
