#pragma once

#include <vector>

#include "game/npc/props/PropBase.h"

// After each hack, announces those of its sets of props that are now all set off, each once, by its index.
class PropGroup : public Component {
 public:
  struct GroupElement {
    std::vector<Ref<PropBase>> propList;
    bool trigger = false;

    DESCRIBE(GroupElement, (), propList)
  };

  std::vector<GroupElement> groupElementList;

  void OnCreate() override;

  // False for an empty list.
  static bool CheckAllPropTrigger(const std::vector<Ref<PropBase>>& props);

 private:
  void NotifEventCallback(const MissionEvent& event);

  DESCRIBE(PropGroup, (Component), groupElementList)
};
