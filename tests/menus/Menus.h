/*
 * Gives menu tests a small campaign and the steps to move through it. The constructor replaces the
 * level files before a test begins. PassUpTo then records wins, and GoTo loads a menu screen and
 * waits until it can be used, so wins that the screen should show are recorded first.
 */
#pragma once

#include <initializer_list>

#include "engine/storage/FileStore.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "tests/ui/GameWindows.h"

// The game with a campaign of its own: missions 1-1 to 1-5 and 1-7, each a copy of the example level.
class Menus : public GameWindows {
 protected:
  static constexpr std::string_view kLevels = "templates/Bundles/MissionPrefabs/";

  Menus() {
    // Read before the loop below, which removes the example along with the other levels.
    const std::string example = *Files().Read(Format("{0}Example.xml", kLevels));
    for (const std::string& file : Files().List(kLevels)) Files().Remove(file);
    for (const int level : {1, 2, 3, 4, 5, 7}) Files().Put(FileOf(level), example);
  }

  // The file is named after the level field of the mission's row and not after the number passed
  // in.
  static std::string FileOf(int level) { return Format("{0}{1}.xml", kLevels, Mission(level)->level); }
  static const MissionEntity* Mission(int level) { return ConfigManager::Instance().GetMissionEntity(1, level); }
  static const MissionEntity* Playing() { return GameController::Instance().CurMissionEntity(); }
  static int Stamina() { return ItemManager::Instance().GetItem(ItemType::Power); }

  // Wins are recorded in order from the first mission. Zero records none, and otherwise the last
  // one passed stays the current mission.
  static void PassUpTo(int last) {
    for (int level = 1; level <= last; ++level) {
      GameController::Instance().SetCurMissionEntity(Mission(level));
      MissionsManager::Instance().RegisterMainPass(Mission(level)->id);
    }
  }

  void AwaitArrival() {
    // A failed ASSERT leaves this function but not the test that called it.
    ASSERT_TRUE(AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); }));
  }

  // Returns when the window takes touches.
  void GoTo(PanelName::Id panel) {
    LoadingSceneManager::Instance().LoadUI(panel);
    AwaitArrival();
    Advance(1);
  }
};
