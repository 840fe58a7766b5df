#pragma once

// What more than one class of a match goes by.
namespace PvpRules {

inline constexpr float kInvincibleSeconds = 3;  // of each new life in a team match

// How an opponent of a duel fights. They take turns from level to level, and so do his numbers in the table PvpAI.
enum class Manner { Patient, Quick, Steady };
inline Manner MannerOf(int level) { return static_cast<Manner>(level % 3); }

// So many shots of each round the first levels' opponents of a duel aim past the player, who still learns to search.
inline int MissesOf(int level) { return level == 1 ? 2 : level == 2 ? 1 : 0; }

}  // namespace PvpRules
