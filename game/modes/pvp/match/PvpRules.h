#pragma once

// What more than one class of a match goes by.
namespace PvpRules {

inline constexpr float kInvincibleSeconds = 3;  // of each new life in a team match

// How an opponent of a duel fights. They take turns from level to level, and so do his numbers in the table PvpAI.
enum class Manner { Patient, Quick, Steady };
inline Manner MannerOf(int level) { return static_cast<Manner>(level % 3); }

}  // namespace PvpRules
