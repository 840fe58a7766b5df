#pragma once

#include <string>

#include "game/progression/ItemType.h"

// A line in the list of what an agent run has brought. It has been paid already.
struct AgentRewardEntity {
  ItemType type = ItemType::None;
  int count = 0;
  bool extra = false;  // from the air drop: listed by itself, never summed

  std::string Code() const;

  bool operator==(const AgentRewardEntity&) const = default;
};
