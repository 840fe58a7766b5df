#pragma once

#include <optional>
#include <string>

#include "game/progression/ActivityType.h"
#include "game/progression/modes/PlaysLeft.h"
#include "game/ui/pieces/DownloadPage.h"

// What the hub and its entries know of each special mode.
namespace SpecialMode {

inline constexpr int kTicketsAPlay = 1;

struct Look {
  std::string lockHintId;
  std::string tipId;     // introduces it
  std::string badgeUrl;  // what it mainly pays
};

const Look& LookOf(ActivityType type);
bool IsOpen(ActivityType type);
// None for a mode that is not counted by the day.
std::optional<PlaysLeft> PlaysOf(ActivityType type);
// Its bundles; the region matters to the agent mode alone.
Download ContentOf(ActivityType type, int agentRegion);

}  // namespace SpecialMode
