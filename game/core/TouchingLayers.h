#pragma once

#include "engine/physics/LayerTable.h"

// Which of the game's layers push each other and report contacts.
LayerTable TouchingLayers();
