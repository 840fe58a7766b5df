#pragma once

// The numbers that more than one class of a match goes by.
namespace PvpRules {

inline constexpr float kInvincibleSeconds = 3;  // of each new life in a team match

}  // namespace PvpRules
