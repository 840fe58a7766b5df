#pragma once

// Brings the managers up: the mission's event bus, the tables, the saved records, then whatever joins the two.
//
// False when a table could not be read. Nothing has been loaded from the store then: managers without their rows would
// save damaged records over the player's progress.
bool BootManagers();
