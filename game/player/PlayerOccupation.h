#pragma once

// What the player of a mission is busy with.
enum class PlayerOccupation {
  Weapon,  // his rifle or his photo camera
  Pad,     // he takes the pad out or puts it away: he can look around, but not shoot
  Remote,  // a surveillance camera or a drone holds the screen and gets his drags
};
