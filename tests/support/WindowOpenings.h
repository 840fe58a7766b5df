#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "game/ui/PanelName.h"
#include "tests/support/GameTest.h"

// For the tests that go through all windows. A window is shown without a record, over the menus or, if its layer is a
// mission's, in a mission. One that needs more has a line in `Openings`.

NAMED_ENUM(WindowPlace, Menus, Mission, Race);

// All that have a class. It boots a game of its own: ask while no other lives.
std::vector<PanelName::Id> BuiltWindows();
WindowPlace PlaceOf(PanelName::Id panel);
// Loads the home screen, or begins to play.
void GoToPlaceOf(GameTest& game, PanelName::Id panel);
void OpenWindow(PanelName::Id panel);
