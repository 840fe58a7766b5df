#pragma once

// The player's first rifle of his own, which takes the borrowed one's place after the opening missions.
namespace FirstRifle {

// Never while guides are switched off.
bool IsDue();
// As a gift, in the window of new weapons, which also equips it.
void HandOver();

}  // namespace FirstRifle
