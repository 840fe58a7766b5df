#pragma once

struct MissionEntity;

namespace ui {
class Panel;
}

// The card on which the map tells about a mission: its story, what it asks of the player's gear, what it pays and what
// it costs.
namespace MissionCard {

void Present(const MissionEntity& mission, ui::Panel& card);

}  // namespace MissionCard
