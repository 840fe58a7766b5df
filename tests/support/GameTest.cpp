#include "tests/support/GameTest.h"

#include <stdexcept>

#include "engine/scene/SceneLoader.h"
#include "engine/storage/FileStore.h"

GameTest::GameTest() : game({.contentFolder = PackedFolderOfProgram()}) {
  if (!game.Boot()) throw std::runtime_error("the game doesn't boot");
}

void GameTest::Load(const std::string& scene) {
  if (!Scenes().Load(scene)) throw std::runtime_error("there is no scene " + scene);
  Frames();
}
