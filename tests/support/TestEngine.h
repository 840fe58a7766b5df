#pragma once

#include "engine/storage/FileStore.h"
#include "game/core/Layers.h"
#include "tests/support/Stepping.h"

// The engine without the game, on the packed content. `Files().Put` adds a test's own files, `Classes().Add` its
// classes.
class TestEngine : public Stepping {
 public:
  Engine engine{{.contentFolder = PackedFolderOfProgram(), .layerNames = kLayerNames}};

 private:
  Engine& Stepped() override { return engine; }
};
