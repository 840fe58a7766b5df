#pragma once

#include <vector>

#include "engine/scene/Component.h"

class NpcController;
struct MissionEvent;

// Throws a death event of its own, once, when all people of an element are dead. The parameter is the element's index.
class NpcGroup : public Component {
 public:
  struct GroupElement {
    std::vector<Ref<NpcController>> npcList;
    bool trigger = false;  // it has been announced

    DESCRIBE(GroupElement, (), npcList)
  };

  std::vector<GroupElement> groupElementList;

  void OnCreate() override;

  // Whether his death would be announced as that of the last of them.
  bool WaitsOnlyFor(const NpcController& person) const;

 private:
  void HandleNotifEvent(const MissionEvent& event);

  DESCRIBE(NpcGroup, (Component), groupElementList)
};
