#pragma once

#include <string>

#include "engine/scene/TSingleton.h"

// Switches for those who develop and test the game. A released build starts with the first three off, whatever its
// content or its preferences say.
class TestNeed : public TSingleton<TestNeed> {
 public:
#ifdef GAME_RELEASE
  static constexpr bool kCanUnlock = false;
#else
  static constexpr bool kCanUnlock = true;
#endif

  bool testLevel = false;      // every mission counts as passed
  bool checkLevel = false;     // the map doesn't check the weapon before a level
  bool noGuid = false;         // no tutorial; the counters of tips read -1
  bool offersUnlock = false;   // the home screen has a button for these three
  bool loadByResource = true;  // without bundles, templates come from the resources; off, none is found
  std::string agentMissionID;  // when set, the only level of every agent turn
  bool showPhotoSliderValue = false;
  bool openGuidEquip = false;  // the loot boxes point at the first special box

  void OnCreate() override;

  // Sets the first three switches together, for this run. They stay off unless `kCanUnlock`.
  void SetUnlocked(bool unlocked);
  // The stored switch that does the same at every start.
  static bool TestUnlockAllLevel();
  static void SetTestUnlockAllLevel(bool on);

  DESCRIBE(TestNeed, (Component), testLevel, checkLevel, noGuid, openGuidEquip, loadByResource, agentMissionID,
           showPhotoSliderValue)
};
