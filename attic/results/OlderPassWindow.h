#pragma once

#include "game/results/PassWindow.h"

// The older windows of a won mission lead to the gun list or the map.
class OlderPassWindow : public PassWindow {
 protected:
  // To the next of the opening missions, if one is due. Else to the menus: on the gun list after the opening, otherwise
  // on the map.
  static void GoOnToGunListOrMap();
};
