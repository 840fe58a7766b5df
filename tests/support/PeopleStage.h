#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/animation/HumanBone.h"
#include "game/core/MissionEvent.h"
#include "game/mission/MissionDirector.h"
#include "game/npc/NpcController.h"
#include "tests/support/GameTest.h"

// A floor, and a mission in play that never judges: all that people need.
class PeopleStage : public GameTest {
 public:
  class Mission : public MissionDirector {
   public:
    std::vector<Ref<NpcController>> targets;
    std::vector<MissionEvent> heard;

    std::string GetMissionID() const override { return "Stage"; }
    bool CheckKillTarget(const NpcController* npc) const override;
    bool CheckTarget(const NpcController* npc) const override { return CheckKillTarget(npc); }

   protected:
    void HandleNotifEvent(const MissionEvent& event) override { heard.push_back(event); }
  };

  PeopleStage();

  Ref<Mission> mission;

  // Facing +z, with a name of its own. It starts with the next frame: until then the caller is its author.
  NpcController& Place(Vec3 position = {}, std::string_view templatePath = "Npc/Person");
  // What the gun does when its ray meets that bone from the front.
  static void Shoot(NpcController& npc, HumanBone bone, float damage);
  // The first parameter of each such event so far; empty for one without.
  std::vector<std::string> Heard(MissionEventType type, const Component& sender) const;

 private:
  int placed = 0;
};
