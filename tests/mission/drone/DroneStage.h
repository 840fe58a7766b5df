#pragma once

#include "game/mission/drone/UavGatling.h"
#include "game/player/PlayerController.h"
#include "game/player/pad/UavBase.h"
#include "tests/support/LevelStage.h"

// A level with a drone, whose rifle's part is to kill "Boss". He stands far behind it.
class DroneStage : public LevelStage {
 public:
  // At the height of a chest, looking along z.
  static std::string Drone(std::string_view kind, std::string_view components = {}) {
    return Format(R"(<object name="Drone" template="Prefabs/Drone/{0}" position="0 1.2 0">{1}</object>)", kind,
                  components);
  }
  static void WriteLevel(const std::string& rules, const std::string& objects) {
    Write(R"(<PassElement Targets="**/Boss"/>)" + rules, objects + Person("Boss", "0 0 -30"));
  }

  void Start(const std::string& rules, const std::string& objects) {
    WriteLevel(rules, objects);
    Load();
    Begin();
  }
  bool AwaitView() {
    return AdvanceUntil([this] { return Uav().Mode() != UavMode::None; });
  }

  PlayerController& Player() const { return *mission->PlayerCtrl(); }
  UavBase& Uav() const { return *Player().m_Uav; }
  UavGatling& Gatling() const { return *Uav().uavGatling; }
};
