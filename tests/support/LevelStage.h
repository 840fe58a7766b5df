#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/core/MissionEvent.h"
#include "game/mission/MainController.h"
#include "game/npc/NpcController.h"
#include "tests/support/GameTest.h"

// A campaign level, written in the test, that plays in an empty scene.
class LevelStage : public GameTest, public Tracked {
 public:
  static constexpr const char* kLevelName = "Trial";

  // The file of a level: what stands in its controller, and what in its "Npc-Container". The controller's line is the
  // second, and the people begin in the fifth.
  static void Write(std::string_view rules, std::string_view people, std::string_view settings = {},
                    const std::string& level = kLevelName);
  // A person whom one shot kills, with these components.
  static std::string Person(std::string_view name, std::string_view position, std::string_view components = {});

  // Clones the written level as that mission, and lets its objects start.
  void Load(const std::string& missionId = "Main_01_02", const std::string& level = kLevelName);
  // Tells it that the loading is over, and leaves the briefing.
  void Begin();
  // All three.
  void Play(std::string_view rules, std::string_view people, std::string_view settings = {});

  NpcController& Npc(std::string_view name) const;
  void Strike(std::string_view name, HitType type, HitPos hitPos = HitPos::Body) const;
  void Signal(std::string_view name, const std::string& word) const;
  // The words of all signals so far, in their order.
  std::string Signals() const { return signals; }
  MissionState State() const { return mission->CurMissionState(); }

  Ref<MainController> mission;
  std::vector<MissionState> states;  // that the mission has entered

 private:
  std::string signals;
};
