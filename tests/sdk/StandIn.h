#pragma once

#include <string>

#include "engine/storage/FileStore.h"
#include "game/sdk/UPelduro.h"
#include "game/sdk/local/LocalPlatform.h"
#include "tests/support/GameTest.h"

// Gives the platform's stand-in another parameter file, and lets its list arrive.
inline void SetParameterFile(Stepping& game, std::string json) {
  game.Frames(2);  // the list that the boot asked for
  Files().Put(LocalPlatform::kParameterFile, std::move(json));
  UPelduro::getPackageListData();
  game.Frames(2);
}
